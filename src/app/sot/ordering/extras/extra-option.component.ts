/*
 * Presents one option of an extra group for a basket line and turns touches into changes of that
 * line. It holds no count of its own: count, limit and availability are computed from the line and
 * the option by the functions of extras-selection, and both handlers write to the line through the
 * same module. The `look` input also decides whether a description and a picture are supplied.
 */
import { Component, computed, inject, input } from '@angular/core';
import { InlineSVGDirective } from '../../../core/icons/inline-svg.directive';
import { LangKeyDirective } from '../../../core/language/lang-key.directive';
import { CoreImageDirective } from '../../../core/pictures/core-image.directive';
import { SOTBasketProductViewModel } from '../../service/models/basket-line';
import { SOTPricePipe } from '../../service/sot-price.pipe';
import { SOTService } from '../../service/sot.service';
import { SOTAmountComponent } from '../widgets/sot-amount.component';
import {
  ExtraOption,
  getCount,
  isExtraAvailable,
  onDishClick,
  priceOf,
  remainingCapacity,
  setExtraCountTo,
  titleOf,
} from './extras-selection';

/** One extra to choose: a tile with picture and description, or a plain row. */
@Component({
  selector: 'sot-extra-option',
  imports: [
    CoreImageDirective,
    InlineSVGDirective,
    LangKeyDirective,
    SOTAmountComponent,
    SOTPricePipe,
  ],
  templateUrl: './extra-option.component.html',
  styleUrl: './extra-option.component.scss',
  host: {
    role: 'group',
    '[attr.aria-label]': 'title()',
    '[class]': 'look()',
    '[class.active]': 'count() > 0',
    '[class.not-avail]': '!isAvailable()',
    '[class.noimg]': '!picture()',
    '[class.small]': 'isSmall()',
  },
})
export class ExtraOptionComponent {
  private readonly sot = inject(SOTService);

  readonly line = input.required<SOTBasketProductViewModel>();
  readonly option = input.required<ExtraOption>();
  readonly look = input<'tile' | 'row'>('tile');

  protected readonly title = computed(() => titleOf(this.option().item, this.option().sub));
  protected readonly price = computed(() => priceOf(this.option()));
  protected readonly isAvailable = computed(() => isExtraAvailable(this.option()));
  /**
   * Counts the extras of the group, not their variants, and applies from six extras on.
   */
  protected readonly isSmall = computed(() => this.option().group.extra_items.length > 5);
  protected readonly count = computed(() => getCount(this.line(), this.option()));
  /**
   * What the option already has plus the free room of its group. With `max_choices` 5, two units
   * of this option and one of another, that is 2 + (5 - 3) = 4. If the extra is unavailable, the
   * limit equals the count, so it can go down but not up.
   */
  protected readonly max = computed(
    () =>
      this.count() + (this.isAvailable() ? remainingCapacity(this.line(), this.option().group) : 0),
  );
  protected readonly description = computed(() => {
    // The default makes an extra without variants describe itself. A variant uses its own product
    // only; if that is missing, the result is undefined and not the extra's description.
    const { item, sub = item } = this.option();
    return this.look() === 'tile' ? sub.product?.details.description : '';
  });
  protected readonly picture = computed(() => {
    const { item, sub } = this.option();
    const isWanted = this.look() === 'tile' && this.sot.GetSettings().extra_as_image;
    // With `||` instead of `??`, a variant whose image path is empty also falls back to the
    // extra's picture.
    return isWanted ? sub?.product?.image_path || item.product?.image_path : '';
  });

  protected onDishClick(): void {
    // The bare name is the imported function, not this method, so nothing recurses. In a group
    // with `max_choices` 1 it switches the choice, otherwise it adds one unit.
    onDishClick(this.line(), this.option());
  }

  protected setExtraCountTo(count: number): void {
    // Goes unit by unit and stops once a step changes nothing, so the line may end below the
    // requested count.
    setExtraCountTo(this.line(), count, this.option());
  }
}
