/*
 * Warns of an order that was sent but not confirmed, as far as it belongs to the kind of page
 * shown. SentOrders holds the orders; the component refreshes them when it is created and derives
 * the warning from the signal, so the text appears or goes without further calls. A change of
 * login refreshes them again while a warning is visible.
 */
import { Component, computed, inject, input } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter } from 'rxjs';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { WebshopService } from '../../webshop/order/webshop.service';
import { SentOrders } from '../payment/sent-orders';
import { unconfirmedOrderText, unconfirmedOrderTitle } from '../payment/unconfirmed-order-text';

/** Says that an earlier order may have arrived. Empty while there is no such order. */
@Component({
  selector: 'qd-unconfirmedorder',
  imports: [InlineSVGDirective, LangKeyDirective],
  host: { role: 'status' },
  template: `
    @if (warning(); as warning) {
      <div>
        <span inlineSVG="tessaro-achtung.svg"></span>
        <p>
          <strong [langkey]="warning.title"></strong>
          {{ warning.text }}
        </p>
      </div>
    }
  `,
  styles: `
    :host,
    strong {
      display: block;
    }
    div {
      display: grid;
      grid-template-columns: 24px minmax(0, 1fr);
      gap: var(--space-3);
      margin: 0 var(--page-edge) var(--space-3);
      padding: var(--space-4);
      border-radius: var(--corner);
      background: var(--app-note);
    }
  `,
})
export class UnconfirmedOrderComponent {
  private readonly language = inject(CoreLanguageService);
  private readonly sentOrders = inject(SentOrders);

  /** A table's pages speak only of payments at a table, and the others never. */
  readonly isAtTable = input.required<boolean>();

  protected readonly warning = computed(() => {
    // The last match in the list wins. An order without the isAtTable flag counts as not at a
    // table, since the double negation turns undefined into false.
    const order = this.sentOrders
      .unconfirmed()
      .findLast(({ isAtTable }) => !!isAtTable === this.isAtTable());
    // With undefined the template renders nothing, but the host with its status role stays, so a
    // screen reader can announce a warning that appears later.
    return order
      ? { title: unconfirmedOrderTitle(order), text: unconfirmedOrderText(this.language, order) }
      : undefined;
  });

  /**
   * The subscription has to be made here: inject and takeUntilDestroyed without an argument work
   * only in an injection context. It ends with the component.
   */
  constructor() {
    void this.sentOrders.refresh();
    // The order may be that of the customer before.
    inject(WebshopService)
      .webshopOrderDataViewModelChangedAfterUserLoginStatusChangedObserver.pipe(
        filter(() => !!this.warning()),
        takeUntilDestroyed(),
      )
      .subscribe(() => void this.sentOrders.refresh());
  }
}
