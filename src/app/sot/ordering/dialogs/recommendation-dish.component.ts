/*
 * Renders a product card purely from its inputs: picture, title, price and, where the product
 * cannot be had, the reason. It injects no service and keeps no state. The two availability flags
 * together set the host's class and the button's `aria-disabled`, which informs assistive
 * technology but does not stop a click by itself.
 */
import { Component, input } from '@angular/core';
import { InlineSVGDirective } from '../../../core/icons/inline-svg.directive';
import { LangKeyDirective } from '../../../core/language/lang-key.directive';
import { SOTPricePipe } from '../../service/sot-price.pipe';
import { ProductPictureComponent } from '../widgets/product-picture.component';
import { TruncateTextDirective } from '../widgets/truncate-text.directive';

/** The card of a recommended product. Whoever uses it listens for the click on the element. */
@Component({
  selector: 'sot-recommendationDish',
  imports: [
    InlineSVGDirective,
    LangKeyDirective,
    ProductPictureComponent,
    SOTPricePipe,
    TruncateTextDirective,
  ],
  host: { class: 'dish', '[class.not-avail]': '!available() || !schedule_active()' },
  template: `
    <sot-product-picture [path]="image()" [label]="title()" />
    <h3 [originalText]="title()"></h3>
    <button
      type="button"
      class="qd-card-target"
      [attr.aria-label]="title()"
      [attr.aria-disabled]="!available() || !schedule_active()"
    ></button>
    @if (!schedule_active()) {
      <strong class="why">{{ schedule_hint() }}</strong>
    } @else if (!available()) {
      <strong class="why" langkey="details_not_available"></strong>
    }
    <footer>
      @let amount = price() | sotPrice;
      <span class="price" [class.long]="amount.length > 10">{{ amount }}</span>
      <span class="add"><span inlineSVG="sot/done.svg"></span></span>
    </footer>
  `,
  styles: `
    h3 {
      margin: 14px 20px 0;
      overflow-wrap: break-word;
    }
  `,
})
export class RecommendationDishComponent {
  readonly title = input.required<string>();
  readonly image = input.required<string>();
  /**
   * The length of the formatted text, not the number, decides on the `long` class: 10 characters
   * do not get it, 11 do.
   */
  readonly price = input.required<number>();
  readonly available = input(true);
  /**
   * Comes before `available` in the message: if both are false, the card shows `schedule_hint` and
   * not the general text.
   */
  readonly schedule_active = input(true);
  readonly schedule_hint = input('');
}
