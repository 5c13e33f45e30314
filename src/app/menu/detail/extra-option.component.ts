/*
 * Shows one answer with its price and turns taps into changes of the chosen map. The checkbox
 * sends 1 or the negative of the whole count, and the amount control sends its own differences, so
 * both go through change. The limit of that control is what this option has plus what the question
 * has left: with a maximum of 3, two chosen in all and one of them here, it is 1 + 3 - 2 = 2.
 */
import { Component, computed, inject, input, model } from '@angular/core';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { AmountComponent } from '../../core/widgets/amount.component';
import { WebshopService } from '../../webshop/order/webshop.service';
import {
  changeCount,
  ChoiceExtraGroupViewModel,
  ChoiceExtraItemViewModel,
  ChosenExtras,
} from './extra-choices';

/**
 * An answer to a question of the product page. An extra with a single sub extra is shown as one
 * row.
 */
@Component({
  selector: 'qd-extraoption',
  imports: [AmountComponent, InlineSVGDirective, LangKeyDirective],
  host: { '[class.out]': '!option().isAvailable' },
  template: `
    @if (option().isAvailable) {
      <button
        type="button"
        role="checkbox"
        class="choice"
        [class.on]="option().count > 0"
        [attr.aria-checked]="option().count > 0"
        [attr.aria-disabled]="!option().count && group().count === group().max"
        (click)="change(option().count > 0 ? -option().count : 1)"
      >
        <span class="box" inlineSVG="done.svg"></span>
        {{ label() }}
      </button>
      @if (group().max > 1 && option().count > 0) {
        <qd-amount
          role="group"
          [attr.aria-label]="label()"
          [value]="option().count"
          [max]="option().count + group().max - group().count"
          (changed)="change($event)"
        />
      }
    } @else {
      <span class="choice" tabindex="-1">
        <span inlineSVG="tessaro-achtung.svg"></span>
        <span>
          <small>[<span langkey="phProductDetail_CurrentlyNotAvailable"></span>]</small>
          {{ label() }}
        </span>
      </span>
    }
    <span class="cost">{{ price() }}</span>
  `,
  styleUrl: './extra-option.component.scss',
})
export class ExtraOptionComponent {
  private readonly webshop = inject(WebshopService);

  readonly group = input.required<ChoiceExtraGroupViewModel>();
  readonly item = input.required<ChoiceExtraItemViewModel>();
  readonly chosen = model.required<ChosenExtras>();

  /**
   * The count belongs to the sub extra when there is one, because an extra with subs cannot be
   * chosen itself. Availability and taps therefore refer to this option, while name and price
   * combine both.
   */
  protected readonly option = computed(() => this.item().subExtras[0] ?? this.item());
  protected readonly label = computed(() => {
    const { label, subExtras } = this.item();
    return subExtras.length ? `${label} (${subExtras[0].label})` : label;
  });
  /**
   * An extra at 1.00 with a sub extra at 0.50 shows 1.50. The 0 applies when there is no sub
   * extra.
   */
  protected readonly price = computed(() => {
    const { price, subExtras } = this.item();
    return this.webshop.formatCurrency(price + (subExtras[0]?.price ?? 0));
  });

  /**
   * A full question is only marked as disabled for assistive technology, and its button still
   * reacts. In that case changeCount returns the same map, so the signal does not change and
   * nothing is redrawn.
   */
  protected change(difference: number): void {
    this.chosen.update((chosen) => changeCount(chosen, this.group(), this.option(), difference));
  }
}
