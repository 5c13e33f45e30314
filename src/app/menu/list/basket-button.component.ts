/*
 * Shows a link to the basket with the number of items in it and their discounted, formatted sum,
 * and draws nothing while there are none. The cart's observable becomes a signal, the computed
 * value below turns its lines into count and sum, and the template reads that one value. A new
 * emission of the cart is therefore enough to redraw the button.
 */
import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { WebshopService } from '../../webshop/order/webshop.service';

/**
 * The basket and what it comes to, always at hand at the lower end of a small screen. Stands last in
 * the screen, whose content ends above it.
 */
@Component({
  selector: 'qd-basketbutton',
  imports: [InlineSVGDirective, LangKeyDirective, RouterLink],
  template: `
    @if (basket(); as basket) {
      <a class="qd-button" routerLink="/webshop" animate.enter="plop-in" animate.leave="plop-out">
        <span class="sign">
          <span inlineSVG="tessaro-warenkorp.svg"></span>
          <span class="badge">{{ basket.count }}</span>
        </span>
        <span langkey="phWebshop_View_Cart"></span>
        <strong>{{ basket.sum }}</strong>
      </a>
    }
  `,
  styles: `
    :host {
      position: sticky;
      z-index: 2;
      bottom: 0;
      display: block;
      margin-top: auto;

      &:has(a) {
        padding: var(--space-4) var(--page-edge) var(--space-2);
        background: linear-gradient(transparent, var(--brand-page) 40%);
      }
      @media (min-width: 785px) {
        display: none;
      }
    }
    // Beside it stands the digital menu's language button.
    :host-context(.plavo):has(a) {
      padding-right: calc(var(--touch) + 2 * var(--space-3));
    }
    a {
      display: flex;
      justify-content: start;
      gap: var(--space-3);
      min-height: 56px;
      padding: 0 var(--space-4);
      box-shadow: var(--depth-float);
    }
    .sign {
      position: relative;
      margin: 0 2px 0 8px;

      .icon {
        width: 28px;
      }
    }
    .badge {
      position: absolute;
      bottom: -7px;
      left: -10px;
      min-width: 20px;
      padding: 0 5px;
      border-radius: var(--corner-round);
      background: var(--brand-on-action);
      color: var(--brand-action);
      font: 700 13px/20px var(--brand-font-text);
      text-align: center;
    }
    strong {
      margin-left: auto;
      font: var(--type-price);
    }
    .badge,
    strong {
      font-variant-numeric: tabular-nums;
    }
  `,
})
export class BasketButtonComponent {
  private readonly webshop = inject(WebshopService);
  /**
   * With requireSync the cart has to emit as soon as it is subscribed to, or Angular throws here.
   * In return lines() has no undefined state to handle.
   */
  private readonly lines = toSignal(this.webshop.ShippingCartObserver, { requireSync: true });

  /** Unset while it is empty. */
  protected readonly basket = computed(() => {
    // Quantities are added up, not lines: two lines with counts 2 and 3 give 5 on the badge.
    const count = this.lines().reduce((sum, line) => sum + line.count, 0);
    // The sum comes from the service, not from the lines; reading lines() above is what has it
    // fetched again when the cart emits.
    const sum = this.webshop.formatCurrency(this.webshop.getBasketSumDiscounted());
    return count > 0 ? { count, sum } : undefined;
  });
}
