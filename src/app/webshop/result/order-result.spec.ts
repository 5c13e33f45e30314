/*
 * Checks how tickets and vouchers are read from their texts, and the result page as a guest sees
 * it. The tests of the page go through show, which fills a basket, puts given values in place of
 * the payment and the last order, and creates the component. They then look at the visible text,
 * the number of items left or the saved address. The demo shop is made anew for each test and
 * closed after it.
 */
import { TestBed } from '@angular/core/testing';
import { DemoShop } from '../../../testing/demo-shop';
import { CheckoutPaymentModel, LastOrderInfo } from '../../checkout/payment/checkout-models';
import { CheckoutService } from '../../checkout/payment/checkout.service';
import { WebShopMode } from '../../core/enumerations';
import { IconCacheService } from '../../core/icons/icon-cache.service';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { RouterHelperService } from '../../shell/routing/router-helper.service';
import { UserHelperService } from '../../store/user/user-helper.service';
import { extractTickets, extractWebvouchers } from './order-documents';
import { OrderResultComponent } from './order-result.component';

describe('documents of an order', () => {
  it('reads tickets column by column, with every comma of a label', () => {
    // Each column holds one entry per ticket, so 19,49 are two amounts and not one price. The
    // factor has a single entry, and the second ticket gets 0. A comma within a label is written
    // as \-// and comes back as a comma.
    const text =
      '987654321987654321, 8|20261224,0|0,0|0,0|0,0|Jazz\\-// Brunch\\-// See,Kurs|19,49|1|a,b';
    expect(extractTickets(text)).toMatchObject([
      {
        nr: '987654321987654321',
        valid_date_start_ymd: 20261224,
        label: 'Jazz, Brunch, See',
        factor: 1,
        pdf: 'a',
      },
      { nr: '8', valid_date_start_ymd: 0, label: 'Kurs', factor: 0, pdf: 'b' },
    ]);
  });

  // One or three columns give nothing, as nine are expected. Eight bars make nine empty columns,
  // and splitting an empty column still gives one entry, hence one ticket.
  it.each([
    ['', 0],
    [null, 0],
    ['1|2|3', 0],
    ['||||||||', 1],
  ])('finds in %j %i tickets', (text, count) => {
    expect(extractTickets(text)).toHaveLength(count);
  });

  it('keeps all digits of a voucher', () => {
    // Above 2 to the power of 53 a number no longer holds each digit, so this nr has to stay a
    // text.
    expect(extractWebvouchers('987654321987654321|25.5|v')).toEqual([
      { nr: '987654321987654321', amount: 25.5, pdf: 'v' },
    ]);
  });
});

describe('the result page', () => {
  let shop: DemoShop;
  const { Delivery, TakeAway } = WebShopMode;
  const lastOrder = {
    id: '71',
    handoverDate: 20261220,
    handoverTime: 90500,
    handoverStreet: 'Hauptstr. 1',
    customerMail: '',
  };

  beforeEach(() => {
    shop = new DemoShop();
    // More than 0, so the guest had a choice of day and the page names it.
    shop.company.settings['order_day_limit'] = 3;
  });
  afterEach(() => shop.close());

  async function show(mode: WebShopMode, answer: object, last?: Partial<LastOrderInfo>) {
    // A done within answer replaces the default, as later sources win in Object.assign.
    const payment = Object.assign(new CheckoutPaymentModel(), { done: 'Authorised' }, answer);
    const getLastOrderInfo = async () => last ?? Promise.reject(new Error('unreadable'));
    // Providers have to be set before the first inject. The promise for the icons never settles,
    // so no icon is drawn.
    TestBed.configureTestingModule({
      providers: [
        { provide: IconCacheService, useValue: { getSVG: () => new Promise(() => {}) } },
        { provide: RouterHelperService, useValue: { getRouteTargetData: () => payment } },
        { provide: CheckoutService, useValue: { getLastOrderInfo } },
      ],
    });
    await shop.open();
    TestBed.inject(UserHelperService).SetIsRegistered(!!shop.customer.record);
    const order = await shop.choose(mode);
    // Put in before the component exists, since that may empty the basket.
    await order.addItemToShippingCart(101, 1);
    const save = vi.spyOn(order, 'saveNewCustomerFurtherAddress').mockReturnValue();
    const screen = TestBed.createComponent(OrderResultComponent);
    // The page does not wait for initialize. The timer lets its pending promises go on, and the
    // second whenStable waits for what they have changed.
    const text = async () => {
      await screen.whenStable();
      await new Promise((resolve) => setTimeout(resolve));
      await screen.whenStable();
      return (screen.nativeElement as HTMLElement).textContent!;
    };
    await text();
    return { order, save, text };
  }

  it.each([
    [
      TakeAway,
      {},
      '(Nr. 71) ist am Sonntag, 20.12.2026 gegen 9:05 zur Abholung in der Hauptstr. 1',
    ],
    [TakeAway, { handoverStreet: '' }, '(Nr. 71) ist gegen 9:05 zur Abholung bereit'],
    [Delivery, { handoverDate: -20261220 }, 'wird so schnell wie möglich in der Hauptstr. 1'],
    [
      Delivery,
      { handoverDate: -20261220, namesTime: true },
      'wird so schnell wie möglich (ab 9:05) in der Hauptstr. 1',
    ],
    [Delivery, { handoverStreet: '<b>$& {day}' }, 'in der <b>$& {day} ausgeliefert'],
  ])('says when and where: %i %j', async (mode, change, expected) => {
    // The street with special signs must appear letter by letter: not read as markup, not taken as
    // a replacement pattern and not filled in a second time.
    const { text } = await show(mode, {}, { ...lastOrder, ...change });
    expect(await text()).toContain(expected);
  });

  it('follows the language, points included', async () => {
    const bonuspoints = 'version=1|1|Pizza-Bonus§x§12~10|Kaffee§y§1~0|Eis§z§3~3';
    const { text } = await show(TakeAway, { bonuspoints }, lastOrder);
    // Of the three actions, 12~10 is shown as 2 points, 1~0 as 1 in the singular, and 3~3 not at
    // all.
    expect(await text()).toMatch(/2 Punkte für die Bonusaktion Pizza-Bonus.*1 Punkt für/);
    expect(await text()).not.toContain('Eis');
    TestBed.inject(CoreLanguageService).setCurrentLanguage('en');
    expect(await text()).toContain('Sunday, 20.12.2026');
    TestBed.inject(CoreLanguageService).setCurrentLanguage('de');
  });

  it.each([
    ['Authorised', 'Zum Startbildschirm', 0],
    ['Cancelled', 'Dein Warenkorb ist noch gespeichert', 1],
    ['Refused', 'Zurück zum Check-Out', 1],
    ['Pending', 'Zum Startbildschirm', 1],
  ])('after %s, even without a last order, leads on: %s', async (done, wayOn, pieces) => {
    // No last order is given, so reading it fails; an authorised payment empties the basket
    // nevertheless.
    const { order, text } = await show(TakeAway, { done });
    expect(await text()).toContain(wayOn);
    expect(order.getTotalCountOfItems()).toBe(pieces);
  });

  it.each([
    ['is emptied', TakeAway, 101, [7, 1], 0],
    ['stays when another service was chosen since', Delivery, 101, [1], 1],
    ['stays when another location was chosen since', TakeAway, 102, [1], 1],
    ['stays when it holds nothing of the order', TakeAway, 101, [7], 1],
  ])('the basket %s', async (_, service, location, products, pieces) => {
    const basket = { service, voucherservice: null, location, products };
    const { order, text } = await show(TakeAway, {}, { ...lastOrder, basket });
    expect(order.getTotalCountOfItems()).toBe(pieces);
    // The page speaks of the service that was paid, which may differ from that of the basket now
    // open.
    expect(await text()).toContain(service === Delivery ? 'ausgeliefert' : 'zur Abholung');
  });

  it.each([
    ['Authorised', { id: '', address: 'Nebenstr. 5' }, 1],
    ['Refused', { id: '', address: 'Nebenstr. 5' }, 0],
    ['Authorised', { id: '', address: '' }, 0],
    ['Authorised', { id: 'office', address: 'Nebenstr. 5' }, 0],
  ])('after %s saves %j to the account %i times', async (done, address, times) => {
    shop.customer.record = { fname: 'Emma', loaded: true };
    const last = { ...lastOrder, deliveryAddressViewModel: address };
    const { save } = await show(Delivery, { done }, last);
    // Saved once, and only for an authorised order whose address is filled in and has no id.
    expect(save).toHaveBeenCalledTimes(times);
  });

  it('does not link to a return address that is no web page', async () => {
    // This address does not pass isWebAddress, so the page offers the way to the start screen
    // instead.
    const { text } = await show(TakeAway, {}, { ...lastOrder, returnURLSuccess: 'javascript:x' });
    expect(await text()).toContain('Zum Startbildschirm');
  });
});
