/*
 * Runs the webshop page at a table against a demo shop and checks three things: which calls reach
 * the table, which step is shown and what is left in the basket. sitDown prepares the shop, the
 * table and the page, in that order, and returns the handles the tests use. Two empty components
 * take the places of the basket and the payment step, so a test triggers their outputs and signals
 * itself. The table's answers arrive asynchronously, so results are polled with vi.waitFor.
 */
import { Component, forwardRef, input, output, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { Router } from '@angular/router';
import { DemoShop } from '../../../testing/demo-shop';
import { CheckoutService } from '../../checkout/payment/checkout.service';
import { CheckoutComponent } from '../../checkout/step/checkout.component';
import { WebShopMode } from '../../core/enumerations';
import { ErrorNotice } from '../../core/http/error-notice';
import { IconCacheService } from '../../core/icons/icon-cache.service';
import { InHouseOrderService } from '../../inhouse/table/in-house-order.service';
import { HubRequestStatus } from '../../server/table-records';
import { RouterHelperService } from '../../shell/routing/router-helper.service';
import { ScrollHelper } from '../../shell/routing/scroll-helper';
import { BasketComponent } from '../basket/basket.component';
import { OrderCustomer } from '../order/order-customer';
import { TableSummary } from '../order/table-summary';
import { WebshopComponent } from './webshop.component';

@Component({ selector: 'qd-basket', template: '' })
class Basket {
  readonly isShown = input<boolean>();
  readonly onContinue = output<{ to_group_basket: boolean }>();
}

/**
 * Answers to the CheckoutComponent token as well, so a lookup by that token finds this instance.
 * forwardRef is needed because the decorator names the class before it is defined.
 */
@Component({
  selector: 'qd-checkout',
  template: '',
  providers: [{ provide: CheckoutComponent, useExisting: forwardRef(() => Payment) }],
})
class Payment {
  showWebDropIn = false;
  isPaying = signal(false);
  initilize = vi.fn();
  toggleWebDropInVisibility = (isShown: boolean) => (this.showWebDropIn = isShown);
}

let shop: DemoShop;
beforeEach(() => (shop = new DemoShop()));
afterEach(() => shop.close());

/**
 * The options argument has no default, so a plain visit passes {}: no payment, no group, every
 * table call answered Okay.
 */
async function sitDown({ pays = false, group = '', status = HubRequestStatus.Okay, reads = true }) {
  const calls: string[] = [];
  const methods = ['Order', 'MoveToGroupBasket', 'StartPaymentSelect', 'AbortPaymentSelect'];
  // Each method notes its name before it answers, so calls keeps the order of sending, refused
  // requests included.
  const table = Object.fromEntries(
    [...methods, 'openInHauseLandingPage'].map((name) => [
      name,
      async () => (calls.push(name), { status }),
    ]),
  );
  // A filled UserToken gets TableOrder past its first check. GetTable rejects, so the line count
  // is undefined and never 0, and a refused basket is not mistaken for one already taken.
  const seat = {
    UserToken: 'seat',
    whenSettled: async () => {},
    GetTable: () => Promise.reject(new Error('no table')),
    lines: { syncQDSServerBasketToLocal: async () => {} },
  };
  shop.company.settings['order_inhouse_without_payment'] = !pays;
  TestBed.configureTestingModule({
    providers: [
      { provide: InHouseOrderService, useValue: { ...table, ...seat } },
      { provide: ErrorNotice, useValue: {} },
      { provide: CheckoutService, useValue: { isOutsidePaymentOpen: () => false } },
      { provide: IconCacheService, useValue: { getSVG: () => new Promise(() => {}) } },
      { provide: RouterHelperService, useValue: {} },
      { provide: ScrollHelper, useValue: { ScrollElementToTop: () => {} } },
    ],
  }).overrideComponent(WebshopComponent, {
    remove: { imports: [BasketComponent, CheckoutComponent] },
    add: { imports: [Basket, Payment] },
  });
  await shop.open();
  Object.assign(TestBed.inject(Router), { config: [] });
  const order = await shop.choose(WebShopMode.OrderToTable);
  await order.addItemToShippingCart(101, 1, {}, false);
  TestBed.inject(TableSummary).current().group_code = group;
  if (!reads) {
    // Set only now, so that opening the shop and adding the item still use the real method.
    vi.spyOn(order, 'getWebshopSettingsDataModel').mockRejectedValue(new Error('unreadable'));
  }

  const screen = TestBed.createComponent(WebshopComponent);
  const element: HTMLElement = screen.nativeElement;
  // Looks the component up on every call, so it returns the one rendered at that moment and throws
  // if its step is not on screen.
  const part = <T>(type: new () => T): T =>
    screen.debugElement.query(By.directive(type)).componentInstance;
  const step = () => element.querySelector('[aria-current]')!.textContent;
  await new Promise((resolve) => setTimeout(resolve));
  await screen.whenStable();
  const goOn = (to_group_basket = false) => part(Basket).onContinue.emit({ to_group_basket });
  const goBack = () => element.querySelector<HTMLElement>('qd-subheader button')!.click();
  return { screen, order, calls, part, step, goOn, goBack };
}

it('sends the basket to the kitchen once, however often the guest taps', async () => {
  const { order, calls, goOn } = await sitDown({});
  goOn();
  // The second tap comes before the first has been answered, yet only one Order may go out.
  goOn();
  // TableOrder empties the basket before it navigates, so once the page is recorded the count must
  // be 0.
  await vi.waitFor(() => expect(shop.pages).toEqual(['/inHauseOrderConfirm']));
  expect([calls, order.getTotalCountOfItems()]).toEqual([['Order'], 0]);
});

// Payment is switched on here, so the exact list of calls also proves that StartPaymentSelect was
// not sent.
it('lets nobody in a group pay here', async () => {
  const { calls, goOn } = await sitDown({ pays: true, group: 'G1' });
  goOn(true);
  await vi.waitFor(() => expect(calls).toEqual(['MoveToGroupBasket', 'openInHauseLandingPage']));
});

// Each row holds the test name, the options for sitDown and the calls expected. In the last row
// nothing may be sent at all.
it.each([
  ['the table refuses the order', { status: HubRequestStatus.Error }, ['Order']],
  [
    'it refuses the payment',
    { pays: true, status: HubRequestStatus.Error },
    ['StartPaymentSelect'],
  ],
  ['nobody knows whether payment is due', { pays: true, reads: false }, []],
])('stays on the basket when %s', async (_, table, sent) => {
  const { order, calls, step, goOn } = await sitDown(table);
  // Drops whatever the setup reported, since the list must match exactly one failure.
  shop.messages.length = 0;
  goOn();
  await vi.waitFor(() => expect(shop.messages).toEqual(['failed']));
  expect([calls, step(), order.getTotalCountOfItems()]).toEqual([sent, 'Warenkorb', 1]);
});

it('leaves no payment open at the table', async () => {
  const { screen, calls, part, step, goOn, goBack } = await sitDown({ pays: true });
  const reach = (name: string) => vi.waitFor(() => expect(step()).toBe(name));
  goOn();
  await reach('Bezahlung');
  expect(part(Payment).initilize.mock.calls).toMatchObject([[{ grossprice: 9.5 }, null]]);
  part(Payment).showWebDropIn = true;
  // With the drop-in open, going back only hides it; the next step back leaves the payment.
  goBack();
  await screen.whenStable();
  expect([step(), part(Payment).showWebDropIn]).toEqual(['Bezahlung', false]);
  goBack();
  await reach('Warenkorb');
  goOn();
  await reach('Bezahlung');
  // Destroying the page must end the second selection too. Two starts and two aborts are expected
  // in turn, one abort for each start.
  screen.destroy();
  const visit = ['StartPaymentSelect', 'AbortPaymentSelect'];
  await vi.waitFor(() => expect(calls).toEqual([...visit, ...visit]));
});

it('does not offer an order for payment whose customer has signed out, but lets one finish', async () => {
  const { screen, part, step, goOn } = await sitDown({ pays: true });
  goOn();
  await vi.waitFor(() => expect(step()).toBe('Bezahlung'));
  part(Payment).isPaying.set(true);
  await screen.whenStable();
  // While a payment is running, a change of customer must not move the guest off the step.
  TestBed.inject(OrderCustomer).customerChanged.next();
  await screen.whenStable();
  expect(step()).toBe('Bezahlung');
  // No second customer event is sent: the end of the payment alone brings the basket back.
  part(Payment).isPaying.set(false);
  await vi.waitFor(() => expect(step()).toBe('Warenkorb'));
});
