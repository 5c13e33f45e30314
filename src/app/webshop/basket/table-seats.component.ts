/*
 * Lists the seats of a table with the name of each guest, and unfolds what they ordered. One
 * signal, flipped by the button in the heading, drives the whole view: closed, it shows the names
 * and the open total of the table; open, it replaces that total by the items of each seat. Seats
 * and table come from the parent, and nothing here changes them. The naming of a guest depends on
 * the same signal and on whether the table is a group.
 */
import { Component, inject, input, signal } from '@angular/core';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { WebshopService } from '../order/webshop.service';
import { BasketTableInfo, guestName, TableSeatViewModel } from './basket-view-models';

/** Who at the table has ordered, and on a tap, what. */
@Component({
  selector: 'qd-tableseats',
  imports: [InlineSVGDirective, LangKeyDirective],
  template: `
    <h2>
      <button
        type="button"
        [attr.aria-expanded]="displayListDetails()"
        (click)="displayListDetails.set(!displayListDetails())"
      >
        <span
          [langkey]="
            table().group ? 'phGroupOrder_Order_Overview' : 'phInHouseLocalBasket_Order_Overview'
          "
        ></span>
        <span inlineSVG="tessaro-pfeil-unten-voll.svg"></span>
      </button>
    </h2>
    @for (seat of seats(); track seat.id) {
      <section [class.detailed]="displayListDetails()">
        <p class="guest"><span inlineSVG="tessaro-user-single.svg"></span>{{ nameOf(seat) }}</p>
        @if (displayListDetails()) {
          @for (item of seat.items; track item.id) {
            <p class="row">
              <span>{{ item.count > 1 ? item.count + 'x ' : '' }}{{ item.label }}</span>
              <span>{{ webshop.formatCurrency(item.price * item.count) }}</span>
            </p>
          }
        }
      </section>
    }
    @if (!displayListDetails()) {
      <p class="row total">
        <span langkey="phInHouseLocalBasket_Order_List_total"></span>
        <span>{{ webshop.formatCurrency(table().open_price) }}</span>
      </p>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    button {
      display: flex;
      align-items: center;
      justify-content: space-between;
      width: 100%;
      height: var(--touch);
      margin-top: calc(-1 * var(--space-2));
      padding: 0;
      border: 0;
      background: none;
      color: inherit;
      font: var(--type-name);
      font-size: 19px;
      cursor: pointer;
    }
    .icon {
      flex: none;
      width: 20px;
      transition: rotate var(--motion-bar) var(--ease);
    }
    [aria-expanded='true'] .icon {
      rotate: 180deg;
    }
    .detailed {
      margin-top: var(--space-2);
      padding: var(--space-2) var(--space-3);
      border-radius: var(--corner-small);
      background: var(--brand-page);
    }
    .guest,
    .row {
      display: flex;
      align-items: center;
      gap: var(--space-2);
      padding: var(--space-1) 0;
    }
    .guest {
      font-weight: 600;
    }
    .row {
      font-variant-numeric: tabular-nums;
      white-space: nowrap;

      :first-child {
        flex: 1;
        overflow: hidden;
        text-overflow: ellipsis;
      }
    }
    .total {
      margin-top: var(--space-2);
      padding: var(--space-3) 0 0;
      border-top: 1px solid var(--app-line);
      font: var(--type-price);
    }
  `,
})
export class TableSeatsComponent {
  private readonly language = inject(CoreLanguageService);
  protected readonly webshop = inject(WebshopService);

  /**
   * Supplies the total of the short list as `open_price`, which is not summed from the seats here.
   * Its `group` flag picks the heading and takes part in the naming.
   */
  readonly table = input.required<BasketTableInfo>();
  /**
   * The template tracks seats and their items by `id`, so each id has to be unique within its
   * list.
   */
  readonly seats = input.required<readonly TableSeatViewModel[]>();

  /**
   * Starts closed on each creation, since the state is held here and not in the order.
   */
  protected readonly displayListDetails = signal(false);

  /** A group names its guests in full in the short list, a table in the long one. */
  protected nameOf({ nickname, isGuest, seat }: TableSeatViewModel): string {
    // The two flags must differ for the full form. A group in the closed list gives true !==
    // false, so full; opened, true !== true, so short. A table without a group gives the reverse.
    // The full form passes the real seat number and the nickname of guests only; the short form
    // passes the nickname of everyone and 0 as the seat.
    const isInFull = !!this.table().group !== this.displayListDetails();
    return isInFull
      ? guestName(this.language, isGuest ? nickname : '', seat)
      : guestName(this.language, nickname, 0);
  }
}
