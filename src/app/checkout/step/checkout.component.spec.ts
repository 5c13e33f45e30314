/*
 * Drives the payment step in a demo shop whose checkout calls are answered by a small table of
 * functions. `openStep` puts one item into a take-away basket, creates the component and hands it
 * the order. The tests then tap controls by their visible German text and compare the requests,
 * sheets, messages and pages that the shop has recorded. `shop` is shared by the module and filled
 * by `openStep`, so a test has to call that first. An answer to a sheet is queued in
 * `shop.answers` before the tap that opens the sheet.
 */
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, Router } from '@angular/router';
import { of } from 'rxjs';
import { DemoShop } from '../../../testing/demo-shop';
import { Ordertype, WebShopMode } from '../../core/enumerations';
import { ErrorNotice } from '../../core/http/error-notice';
import { InHouseOrderService } from '../../inhouse/table/in-house-order.service';
import { NotSent } from '../../server/quendo-server-api';
import { RouterHelperService } from '../../shell/routing/router-helper.service';
import { UserWebvoucherBalance } from '../../store/models/order-data';
import { ValueStorage } from '../../store/value-storage';
import { OrderCustomer } from '../../webshop/order/order-customer';
import { OrderState } from '../../webshop/order/order-state';
import { ServiceTimes } from '../../webshop/order/service-times';
import type { AddPurchaseOrderDataModel } from '../../webshop/rules/purchase-order';
import { CheckoutService } from '../payment/checkout.service';
import { PaymentReturn } from '../payment/payment-return';
import { SentOrders } from '../payment/sent-orders';
import { CheckoutComponent } from './checkout.component';

const seat = { table_no: '7', place_no: 2, user_token: 'seat' };
let shop: DemoShop;

// Closes the shop of the finished test before the next `openStep` puts another into the same
// variable.
afterEach(() => shop.close());

/** The step with one pizza; `backend` answers the checkout's paths, or fails. */
async function openStep(change: Partial<AddPurchaseOrderDataModel> = {}) {
  shop = new DemoShop();
  const table = {
    suppressNextTableClosedWarning: false,
    GetInHouseDataModelForCheckout: () => seat,
    SyncConnectionWithServer: vi.fn(async () => true),
  };
  // Looked up by name at every call, so a test can swap an entry after the step has opened. A
  // deleted entry makes the call throw, which the step takes for a lost answer.
  const backend: Record<string, () => object> = {
    GetPaymentMethods: () => ({ payments: ['tr_paypal', 'tr_mpa', 'tr_webvoucher'] }),
    MakeAccountingPayment: () => ({ done: 'Authorised', order_id: '42' }),
  };
  // The shop's own answers are kept for all paths outside the checkout. Of
  // "checkout/GetPaymentMethods" the second part is the name in the table.
  const content = shop.device.answer;
  shop.device.answer = (path, body) =>
    path.startsWith('checkout/') ? backend[path.split('/')[1]]() : content(path, body);
  TestBed.configureTestingModule({
    providers: [
      { provide: InHouseOrderService, useValue: table },
      { provide: ActivatedRoute, useValue: { data: of({}) } },
      { provide: ErrorNotice, useValue: { show: vi.fn() } },
      { provide: RouterHelperService, useValue: { setRouteTargetDataByKey: vi.fn() } },
      { provide: ServiceTimes, useValue: { canMake: async () => true } },
    ],
  });
  await shop.open();
  const webshop = await shop.choose(WebShopMode.TakeAway);
  await webshop.addItemToShippingCart(101, 1);
  // The change is laid over a finished order, so a table order or one that costs nothing needs no
  // basket of its own kind.
  const order = { ...(await webshop.createAddPurchaseOrderDataModel()), ...change };
  // Without the accepted terms `isAllowedToPay` stays false, and a tap on the pay button would
  // send nothing.
  webshop.hasAcceptedAGB = true;

  const fixture = TestBed.createComponent(CheckoutComponent);
  const element: HTMLElement = fixture.nativeElement;
  const settle = async () => {
    await vi.waitFor(() => expect(document.querySelector('overlayspinner')).toBeNull());
    await fixture.whenStable();
  };
  // Takes the first label or button that contains the text, and throws if there is none. The
  // timeout gives the tap a turn to put up the spinner; otherwise `settle` could find none and go
  // on too early.
  const tap = async (text: string) => {
    const controls = [...element.querySelectorAll<HTMLElement>('label, button')];
    controls.find(({ textContent }) => textContent.includes(text))!.click();
    await new Promise((resolve) => setTimeout(resolve));
    await settle();
  };
  // Hands over the same order each time, as a host does when the step opens again.
  const handOver = (voucher?: UserWebvoucherBalance) => {
    fixture.componentInstance.initilize(order, voucher);
    return settle();
  };
  // The bodies in the order of sending, so index 1 belongs to the second request of that name.
  const sent = (name: string) =>
    shop.device.requests.filter(({ path }) => path === `checkout/${name}`).map(({ body }) => body);
  await handOver();
  const { isPaying } = fixture.componentInstance;
  return { webshop, element, table, backend, tap, handOver, sent, isPaying };
}

it('pays at a table with the seat, and expects the table to close only if that worked', async () => {
  const { element, table, backend, tap, sent } = await openStep({ ordertype: Ordertype.inHouse });
  const accept = backend['MakeAccountingPayment'];
  expect(element.querySelector('textarea')).toBeNull();

  // With the entry gone the request is recorded but its answer fails, so the app cannot know
  // whether the order has arrived.
  delete backend['MakeAccountingPayment'];
  await tap('Auf Rechnung');
  await tap('Jetzt bezahlen');
  expect([table.suppressNextTableClosedWarning, shop.messages]).toEqual([false, []]);
  expect(TestBed.inject(ErrorNotice).show).toHaveBeenCalledExactlyOnceWith(
    'phInHouse_Payment_Unconfirmed_Title',
    expect.any(String),
  );
  // The table has closed meanwhile, so there is no bill to go back to.
  expect(shop.pages.splice(0)).toEqual(['/']);

  backend['MakeAccountingPayment'] = accept;
  // False stands for the second button, to pay again. `isOnPurpose` goes on for that answer alone.
  shop.answers.push(false);
  await tap('Jetzt bezahlen');
  await vi.waitFor(() => expect(shop.pages).toHaveLength(1));
  expect(shop.sheets).toMatchObject([{ title: 'phInHouse_Payment_Unconfirmed_Title' }]);
  expect(table.suppressNextTableClosedWarning).toBe(true);
  expect(table.SyncConnectionWithServer).toHaveBeenCalledTimes(3);
  // Index 0 is the attempt whose answer was lost.
  expect(sent('MakeAccountingPayment')[1]['ih_data']).toEqual(seat);
  expect(shop.pages).toEqual(['/inHouseOrderresult']);
});

it('takes no payment for a basket that the table holds otherwise', async () => {
  const { webshop, tap, sent } = await openStep({ ordertype: Ordertype.inHouse });
  // The comparison fails after the guest has confirmed, and has to stop the payment before any
  // request.
  vi.spyOn(webshop, 'syncAndCompareBasket').mockResolvedValue(false);
  await tap('Auf Rechnung');
  await tap('Jetzt bezahlen');
  expect([sent('MakeAccountingPayment'), shop.messages]).toEqual([[], []]);
});

it('leaves a voucher with a discount out at a table, and says so', async () => {
  const { webshop, handOver, sent } = await openStep({ ordertype: Ordertype.inHouse });
  vi.spyOn(webshop, 'getServiceMode').mockReturnValue(WebShopMode.OrderToTable);
  const values = { cardnumber: '1'.repeat(18), balance: 5, balanceBonus: 0, discountBonus: 10 };
  // The second handover, now with a voucher. The first one, in `openStep`, had none.
  await handOver(Object.assign(new UserWebvoucherBalance(), values));

  expect(shop.sheets).toMatchObject([{ description: 'phInHouse_Voucher_Info' }]);
  // Index 1 is the request made for the handover with the voucher.
  expect(sent('GetPaymentMethods')[1]['order']).toMatchObject({ partialpaymentInfo: '' });
});

it('forgets a ticked method once it is no longer offered', async () => {
  const { element, backend, tap, handOver } = await openStep();
  const all = backend['GetPaymentMethods'];
  await tap('PayPal');
  // PayPal is ticked, then missing from the offer, then back again. The tick must not come back
  // with it, or the guest would pay by a method not chosen this time.
  backend['GetPaymentMethods'] = () => ({ payments: ['tr_mpa'] });
  await handOver();
  backend['GetPaymentMethods'] = all;
  await handOver();

  expect(element.querySelector('qd-paymentmethods :checked')).toBeNull();
  expect(element.querySelector('button')!.disabled).toBe(true);
});

it('says so when nothing can be ticked, and asks again', async () => {
  const { element, backend, tap, handOver } = await openStep();
  const all = backend['GetPaymentMethods'];
  // An empty offer is a valid answer and no failure, so the step has to explain it by itself.
  backend['GetPaymentMethods'] = () => ({ payments: [] });
  await handOver();
  expect(element.textContent).toContain('keine Zahlungsart verfügbar');

  backend['GetPaymentMethods'] = all;
  // The retry asks the backend again without a new handover by the host.
  await tap('Erneut versuchen');
  expect(element.textContent).toContain('PayPal');
});

it.each([
  ['Authorised', false],
  ['Refused', false],
  ['Pending', true],
  [undefined, true],
])('after the result %s, asks before another order: %s', async (done, asks) => {
  // Both taps on the pay button meet the same result. Authorised and Refused settle the order, so
  // two requests go out and no sheet opens. Pending and a missing result leave it open, so the
  // second tap gets a sheet. No answer is queued for that, and the count stays at one request.
  const { backend, tap, sent } = await openStep();
  backend['MakeAccountingPayment'] = () => ({ done, order_id: '42' });
  await tap('Auf Rechnung');
  await tap('kostenpflichtig');
  await tap('kostenpflichtig');

  expect(sent('MakeAccountingPayment')).toHaveLength(asks ? 1 : 2);
  expect(shop.sheets).toHaveLength(asks ? 1 : 0);
});

it('warns of no order once a later one with the same number went well', async () => {
  const { backend, tap } = await openStep();
  // Both orders get the id "0" from the backend, so only the app's own key can tell them apart.
  backend['MakeAccountingPayment'] = () => ({ done: 'Pending', order_id: '0' });
  await tap('Auf Rechnung');
  await tap('kostenpflichtig');
  backend['MakeAccountingPayment'] = () => ({ done: 'Authorised', order_id: '0' });
  // Lets the second order go out although the first is still open.
  shop.answers.push(false);
  await tap('kostenpflichtig');
  await vi.waitFor(() => expect(shop.pages).toHaveLength(2));
  // The first order is still without an outcome, but a later one of the same kind was taken, which
  // is enough for `refresh` to leave it out. The wait allows for the outcome being stored after
  // the page has opened.
  await vi.waitFor(async () => expect(await TestBed.inject(SentOrders).refresh()).toEqual([]));
});

// The subjects are wrapped in functions because this table is built before any test has set up the
// injector.
it.each([
  ['another tab has changed the basket', () => TestBed.inject(OrderState).takenOver],
  ['the customer has signed out', () => TestBed.inject(OrderCustomer).customerChanged],
])('sends nothing once %s, and says so', async (_, changeOf) => {
  const { tap, sent } = await openStep();
  await tap('Auf Rechnung');
  vi.spyOn(TestBed.inject(ServiceTimes), 'canMake').mockResolvedValue(false);
  // The event arrives in the middle of the first wait after the tap, when the order has already
  // passed the check at the start. The empty list means that no question about an earlier order
  // holds up the payment.
  vi.spyOn(TestBed.inject(SentOrders), 'refresh').mockImplementation(async () => {
    changeOf().next();
    return [];
  });
  await tap('kostenpflichtig');
  // The order is gone by then, so the only sign is the message about the changed basket, with no
  // sheet and no request.
  expect([sent('MakeAccountingPayment'), shop.sheets, shop.messages]).toEqual([
    [],
    [],
    ['basketChanged'],
  ]);
});

it('says only that it failed when a payment has not left the device', async () => {
  const { backend, tap, sent } = await openStep();
  // `NotSent` tells that the request never went out, unlike an error after sending. Nothing can
  // have arrived, so the second tap is neither questioned nor held back, and no warning appears.
  backend['MakeAccountingPayment'] = () => {
    throw new NotSent();
  };
  await tap('Auf Rechnung');
  await tap('kostenpflichtig');
  await tap('kostenpflichtig');
  expect(sent('MakeAccountingPayment')).toHaveLength(2);
  expect([shop.sheets, shop.messages]).toEqual([[], ['failed', 'failed']]);
  expect(TestBed.inject(ErrorNotice).show).not.toHaveBeenCalled();
});

it('no longer counts as paying once the guest closes the phone’s form over the bank’s question', async () => {
  const { backend, tap, handOver, isPaying } = await openStep();
  const form = { presentDropIn: vi.fn(), handleAction: vi.fn() };
  vi.stubGlobal('Adyen', form);
  shop.device.client.isMobile = true;
  backend['GetPaymentMethods'] = () => ({ payments: ['adyen'] });
  backend['GetPublicKey'] = () => ({ public_key: 'key' });
  // The bank wants to ask the guest something, so the payment is not decided by this answer.
  backend['MakeAdyenPayment'] = () => ({ done: 'DoAction', order_id: '42', action_json: '{}' });
  await handOver();
  await tap('Weitere');
  await tap('kostenpflichtig');
  // The third argument is the callback for errors, by which the form also reports that the guest
  // has closed it.
  const [options, , fail] = form.presentDropIn.mock.lastCall!;
  options.onSubmit({ data: {} });
  await vi.waitFor(() => expect(form.handleAction).toHaveBeenCalled());
  expect(isPaying()).toBe(true);
  // Once the spinner is gone the request is over, and only the open question still counts as
  // paying.
  await vi.waitFor(() => expect(document.querySelector('overlayspinner')).toBeNull());
  fail('closed');
  expect(isPaying()).toBe(false);
  vi.unstubAllGlobals();
});

it('closes the phone’s form when the customer has been signed out while it was open', async () => {
  const { backend, tap, handOver, sent } = await openStep();
  const form = { presentDropIn: vi.fn(), errorDropIn: vi.fn() };
  vi.stubGlobal('Adyen', form);
  shop.device.client.isMobile = true;
  backend['GetPaymentMethods'] = () => ({ payments: ['adyen'] });
  backend['GetPublicKey'] = () => ({ public_key: 'key' });
  await handOver();
  await tap('Weitere');
  await tap('kostenpflichtig');
  vi.spyOn(TestBed.inject(ServiceTimes), 'canMake').mockResolvedValue(true);
  // Withdraws the order while the form is open, so the submit that follows has nothing left to pay
  // for.
  TestBed.inject(OrderCustomer).customerChanged.next();
  form.presentDropIn.mock.lastCall![0].onSubmit({ data: {} });
  // The form has to be told of the failure, or it would go on waiting for a result.
  await vi.waitFor(() => expect(form.errorDropIn).toHaveBeenCalledOnce());
  expect(sent('MakeAdyenPayment')).toEqual([]);
  vi.unstubAllGlobals();
});

it('completes an order that costs nothing by the first direct method', async () => {
  const { tap, sent } = await openStep({ grossprice: 0 });
  // Nothing is ticked here. An amount of 0 unlocks the button, and the first direct method on
  // offer is used.
  await tap('kostenpflichtig');
  expect(sent('MakeAccountingPayment')).toHaveLength(1);
});

it('shows a paid order although the device stores nothing and the page opens late', async () => {
  const { webshop, tap, sent } = await openStep();
  vi.spyOn(webshop, 'getLocationPhoneNumber').mockRejectedValue(new Error('unreadable'));
  vi.spyOn(TestBed.inject(ValueStorage), 'set').mockRejectedValue(new Error('full'));
  // Only the first navigation fails. The first tap pays without showing the result, and the second
  // shows it without paying again, hence one request and one page.
  vi.spyOn(TestBed.inject(Router), 'navigateByUrl').mockRejectedValueOnce(new Error('offline'));
  await tap('Auf Rechnung');
  await tap('kostenpflichtig');
  await tap('kostenpflichtig');

  expect(sent('MakeAccountingPayment')).toHaveLength(1);
  expect(shop.pages).toEqual(['/orderresult']);
  // The info is still found although the storage refused it. The phone number that could not be
  // read is left empty and does not spoil the rest.
  expect(await TestBed.inject(CheckoutService).getLastOrderInfo()).toMatchObject({
    id: '42',
    locTele: '',
    handoverStreet: 'Hauptstr. 1',
  });
});

it('takes a return link only for an order that is out, and shows its result once', async () => {
  const { backend, tap, sent } = await openStep();
  backend['MakePayPalPayment'] = () => ({ done: 'Pending', order_id: '43' });
  backend['GetStoredCheckoutPaymentModel'] = () => ({ done: 'Authorised', order_id: '43' });
  const comeBack = () =>
    TestBed.inject(PaymentReturn).onExternIntent(
      'app://type=checkout&token=a+%25252B&outside=true',
    );
  // No order is out yet, so this return must not lead to a request.
  await comeBack();
  await tap('PayPal');
  await tap('kostenpflichtig');
  // Leaves only the pages that the returns open.
  shop.pages.length = 0;
  await comeBack();
  await comeBack();

  // Three returns lead to one request. The end of the token needs three rounds of decoding, from
  // "%25252B" to "%252B", "%2B" and "+", while the plus before it must not turn into a space.
  expect(sent('GetStoredCheckoutPaymentModel')).toEqual([{ token: 'a++', order_id: '43' }]);
  expect(shop.pages).toEqual(['/orderresult']);
});
