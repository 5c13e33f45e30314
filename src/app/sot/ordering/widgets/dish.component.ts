/*
 * Draws one product as a card and reports touches to its parent, which decides what opening or
 * adding means. Whether the product can be ordered is derived from the product input, and that one
 * answer drives the card's class, the note on why it is blocked, the add button and the opening
 * itself. An inactive schedule shows its own hint; an active one with an unavailable product shows
 * the general text.
 */
import { Component, computed, input, output } from '@angular/core';
import { InlineSVGDirective } from '../../../core/icons/inline-svg.directive';
import { LangKeyDirective } from '../../../core/language/lang-key.directive';
import { CoreImageDirective } from '../../../core/pictures/core-image.directive';
import { SOTMenuEntry } from '../../service/models/recipe-linking-view-model';
import { SOTPricePipe } from '../../service/sot-price.pipe';
import { ProductTagsComponent } from './product-tags.component';
import { SOTTextPipe } from './sot-text.pipe';
import { TruncateTextDirective } from './truncate-text.directive';

/** The card of a product in a list. */
@Component({
  selector: 'article[sot-dish]',
  imports: [
    CoreImageDirective,
    InlineSVGDirective,
    LangKeyDirective,
    ProductTagsComponent,
    SOTPricePipe,
    SOTTextPipe,
    TruncateTextDirective,
  ],
  host: {
    class: 'dish',
    '[attr.aria-label]': 'product().label',
    '[class.noimg]': '!product().has_image',
    '[class.nodesc]': '!description()',
    '[class.not-avail]': '!canBeOrdered()',
  },
  template: `
    @if (product().has_image) {
      <div class="photo"><img class="qd_image" [src]="product().image_path" alt="" /></div>
    }
    <div class="text">
      <h3>{{ product().label }}</h3>
      <p class="note" [originalText]="description()"></p>
    </div>
    <button
      type="button"
      class="qd-card-target"
      [attr.aria-label]="product().label"
      [attr.aria-disabled]="!canBeOrdered()"
      (click)="open()"
    ></button>
    @if (!schedule().active) {
      <strong class="why">{{ schedule().hint }}</strong>
    } @else if (!canBeOrdered()) {
      <strong class="why" langkey="details_not_available"></strong>
    }
    <footer>
      @let amount = price() | sotPrice;
      <span class="price" [class.long]="amount.length > 10">
        {{ amount }}
        @if (depositKey()) {
          <small>(<span [langkey]="depositKey()"></span>)</small>
        }
      </span>
      @if (showsTags()) {
        <sot-tags [ids]="product().product_tag_ids" />
      }
      @if (addsAtOnce() && canBeOrdered()) {
        <button
          type="button"
          class="add"
          [attr.aria-label]="'button_add' | sotText"
          (click)="added.emit()"
        >
          <span inlineSVG="sot/plus.svg"></span>
        </button>
      } @else {
        <span class="add btn-icon"><span inlineSVG="sot/forward.svg"></span></span>
      }
    </footer>
  `,
  styles: `
    sot-tags {
      z-index: 0;
      column-gap: 4px;
      pointer-events: none;
    }
    /* The plate is seen only where the tags lie on the picture. */
    .photo ~ footer sot-tags {
      border-radius: var(--corner-round);
      background: var(--app-card);
      box-shadow: 0 0 0 8px var(--app-card);
    }
    sot-tags:empty {
      display: none;
    }
  `,
})
export class DishComponent {
  readonly product = input.required<SOTMenuEntry>();
  /**
   * Handed in apart from the product, so the parent settles which price the card shows. Once
   * formatted, a text of 11 characters or more gets the class for long prices, while one of 10
   * does not.
   */
  readonly price = input.required<number>();
  readonly showsTags = input(false);
  /** The key of the note below the price, if there is one. */
  readonly depositKey = input('');
  /**
   * Swaps the forward arrow for a button that adds without opening. A product that cannot be
   * ordered keeps the arrow.
   */
  readonly addsAtOnce = input(false);
  readonly opened = output<void>();
  /**
   * Needs no check of its own, since the button that emits it is drawn only while the product can
   * be ordered.
   */
  readonly added = output<void>();

  protected readonly description = computed(() => this.product().details.description);
  protected readonly schedule = computed(() => this.product().schadule);
  /**
   * Both conditions must hold: an available product outside its schedule is blocked just as an
   * unavailable one within it.
   */
  protected readonly canBeOrdered = computed(
    () => this.schedule().active && this.product().is_available,
  );

  /**
   * The card's button is marked with aria-disabled, which leaves it focusable and still delivers
   * clicks. This check is what keeps a blocked product closed.
   */
  protected open(): void {
    if (this.canBeOrdered()) {
      this.opened.emit();
    }
  }
}
