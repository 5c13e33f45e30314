/*
 * Tests how the pages of a table behave when the seat, the connection or an answer of the hub is
 * lost. A demo table stands in for shop and hub: each test sits down, scripts the next replies of
 * the hub, lets fake time pass and then compares the sheet, messages and pages that were recorded.
 * Pages are built as bare classes, so nothing here checks a template.
 */
import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { DemoHub, DemoTable, withDemoTable } from '../../../testing/demo-table';
import { CheckoutService } from '../../checkout/payment/checkout.service';
import { WebShopMode } from '../../core/enumerations';
import { ViewTypeService } from '../../core/views/view-type.service';
import { GroupBasketComponent } from '../../grouporder/parts/group-basket.component';
import { GroupTable } from '../../grouporder/parts/group-table';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';
import { RouterHelperService } from '../../shell/routing/router-helper.service';
import { FeatureServices } from '../../shell/start/feature-services';
import { TableReturn } from '../../shell/start/table-return';
import { PaidOrder } from '../../webshop/result/paid-order';
import { InHouseTableOrderOverviewService } from '../overview/in-house-table-order-overview.service';
import { InHouseTableOverviewComponent } from '../overview/in-house-table-overview.component';
import { InHouseOrderResultComponent } from '../pay/in-house-order-result.component';
import { InHauseServiceSelectorComponent } from './in-hause-service-selector.component';
import { InHauseServiceSelectorService } from './in-hause-service-selector.service';

let table: DemoTable;
let hub: DemoHub;
/**
 * Replaceable by a test; the setup puts back the default, which answers true.
 */
let hasPayment: () => Promise<boolean>;
withDemoTable((made) => {
  ({ hub } = table = made);
  hasPayment = async () => true;
  // Calls through an arrow function, so that a test can swap hasPayment after the hub is made.
  // Passing hasPayment itself would tie the hub to the default.
  Object.assign(hub, { HasPaymentOnServer: () => hasPayment() });
  table.shop.providers.push(
    GroupTable,
    InHauseServiceSelectorService,
    InHouseTableOrderOverviewService,
    { provide: ViewTypeService, useValue: {} },
    { provide: OverlaySpinnerService, useValue: { during: (work: unknown) => work } },
    {
      provide: FeatureServices,
      useValue: {
        inHouseOrder: async () => table.service,
        webshop: async () => table.shop.service,
      },
    },
  );
});

/**
 * Moves the fake clock on and lets the promises that are due in between settle.
 */
const pass = (milliseconds: number) => vi.advanceTimersByTimeAsync(milliseconds);

/** The page's logic, without its view. */
async function open<Page>(type: Type<Page>): Promise<Page> {
  // The constructor needs an injection context for its inject calls. Providers in a component's
  // decorator do not apply to a class made with new, which is why the setup adds such services
  // itself.
  const page = TestBed.runInInjectionContext(() => new type());
  // Gives the requests that the constructor starts time to be answered.
  await pass(100);
  return page;
}

describe.each<[string, Type<unknown>]>([
  ['the landing page', InHauseServiceSelectorComponent],
  ['the overview', InHouseTableOverviewComponent],
])('%s', (_, page) => {
  it('tells of a seat that a pause has cost, and is left', async () => {
    const service = await table.sitDown();
    await open(page);
    service.Pause();
    // Scripted between Pause and Resume, so that the seat is still good while the page opens and
    // is found lost only on the way back.
    hub.script('GetPlace', { status: 1 });
    service.Resume();
    await pass(100);
    expect([table.sheet?.name, table.shop.pages]).toEqual([
      'phInHouse_LostConnection_Title',
      ['/'],
    ]);
  });

  it('is not left without a word when the hub does not give its status', async () => {
    await table.sitDown();
    hub.script('GetStatus', new Error('lost'));
    await open(page);
    expect(table.shop.pages).toContain('/');
    // Exactly one notice, whichever kind it is: one message and no sheet gives 1, and so does the
    // reverse. Silence gives 0 and a double notice 2, and both fail.
    expect(table.shop.messages.length + Number(!!table.sheet)).toBe(1);
  });
});

describe('the question whether guests can pay here', () => {
  it('keeps nobody from ordering when its answer is late', async () => {
    await table.sitDown();
    // The third argument of setTimeout is what the promise resolves with: true, after 10 seconds.
    hasPayment = () => new Promise((resolve) => setTimeout(resolve, 10_000, true));
    await open(InHauseServiceSelectorComponent);
    const landing = TestBed.inject(InHauseServiceSelectorService);
    await pass(3000);
    // At 3.1 seconds the question is still open: the page counts as loaded, and payment as not
    // possible for now.
    expect([landing.isLoaded(), landing.hasPayment()]).toEqual([true, false]);
    // 100 + 3000 + 7000 milliseconds make 10.1 seconds, so the late answer has arrived even if it
    // was asked for only at the end of open.
    await pass(7000);
    expect(landing.hasPayment()).toBe(true);
  });

  it('does not take the pay button away without a word when it fails', async () => {
    await table.sitDown();
    hasPayment = () => Promise.reject(new Error('lost'));
    await open(InHauseServiceSelectorComponent);
    // One message and no navigation: the guest stays on the page and can go on ordering.
    expect([table.shop.messages, table.shop.pages]).toEqual([['failed'], []]);
  });
});

it('says so when the seat cannot be asked for after a reload', async () => {
  await table.sitDown();
  table.start();
  hub.script('GetPlace', new Error('lost'));
  const back = TestBed.inject(TableReturn).TryGetBackToStoredTableOrGroup();
  // The error has to reach the caller as well; the message alone would not tell it that the return
  // failed.
  await expect(table.run(back)).rejects.toThrow();
  expect(table.shop.messages).toEqual(['failed']);
});

// Each row holds the end of the test's name, what the guest does before the table is closed, and
// the sheets she should see in this order.
it.each<[string, (() => unknown) | undefined, string[]]>([
  ['hears of it', undefined, ['phInHouse_TableClosed_Title']],
  [
    'hears of it once she has read that her order may have arrived',
    () => table.service.warnOfUnconfirmedOrder(),
    ['phPayment_Unconfirmed_Title', 'phInHouse_TableClosed_Title'],
  ],
  ['does not if she has left', () => table.service.leaveByChoice(), []],
  ['does not if she orders elsewhere', () => table.shop.choose(WebShopMode.TakeAway), []],
  [
    'does not if she has ordered elsewhere',
    async () => (await table.shop.choose(WebShopMode.TakeAway)).resetWebshopService(),
    [],
  ],
  [
    'does not if she has just paid',
    () => (table.service.suppressNextTableClosedWarning = true),
    [],
  ],
])('a guest whose table was closed while she was offline %s', async (_, act, expected) => {
  await table.sitDown();
  // Puts something into the basket, so that the empty basket expected at the end proves that it
  // was cleared.
  await table.run(table.shop.service.addItemToShippingCart(101, 1));
  // Promise.resolve lets a row do nothing, act at once or return a promise.
  await table.run(Promise.resolve(act?.()));
  hub.script('GetPlace', { status: 1 });
  const tableReturn = TestBed.inject(TableReturn);
  const comeBack = async () => {
    const isAtTable = await tableReturn.TryGetBackToStoredTableOrGroup();
    // Only an outright false leads to the notice. The result tells whether there was something to
    // tell.
    return isAtTable === false && tableReturn.tellOfClosedTable();
  };
  await table.run(comeBack());
  const sheets: string[] = [];
  // Sheets come one after another: dismissing the first may bring up the next, so each gets 100
  // milliseconds to appear before the loop looks again.
  while (table.sheet) {
    sheets.push(table.sheet.name);
    table.sheet.dismiss(true);
    await pass(100);
  }
  expect([sheets, table.shop.service.shippingCartItems]).toEqual([expected, []]);
  // Coming back a second time tells nothing more: the closed table is reported once at most.
  expect(await table.run(comeBack())).toBe(false);
});

it('the result of a payment does not cut off a return to the table', async () => {
  await table.sitDown();
  const getRouteTargetData = () => ({ done: 'Authorised' });
  table.shop.providers.push(
    PaidOrder,
    { provide: RouterHelperService, useValue: { getRouteTargetData } },
    { provide: CheckoutService, useValue: { getLastOrderInfo: async () => undefined } },
  );
  table.start();
  hub.script('GetPlace', undefined, 3000);
  // Started but not awaited, so that the result page opens while the return is still under way.
  const back = TestBed.inject(TableReturn).TryGetBackToStoredTableOrGroup();
  await pass(100);
  await open(InHouseOrderResultComponent);
  expect(await table.run(back)).toBe(true);
  // Leaves room for a late message or navigation, which the next check would then catch.
  await pass(3000);
  expect([table.shop.messages, table.shop.pages]).toEqual([[], []]);
  expect(table.service.UserToken).toBeTruthy();
});

// Each row holds the reply to the order, then the sheet and the messages expected. A lost
// connection leaves open whether the order arrived, so it calls for a sheet; a status of -1 is a
// clear refusal and gives the plain failure message.
it.each([
  ['may have arrived if it has no answer', new Error('lost'), 'phPayment_Unconfirmed_Title', []],
  ['has failed if it is refused', { status: -1 }, undefined, ['failed']],
])("a group's order, with the table out of sight, %s", async (_, reply, sheet, messages) => {
  await table.sitDown();
  const basket = await open(GroupBasketComponent);
  Object.assign(basket, { texts: () => ({}) });
  hub.script('Order', reply);
  hub.script('GetTable', { status: 1 });
  // Not awaited yet: a sheet comes up first and has to be accepted below before the order can go
  // on. The brackets reach a member that is not public.
  const sending = basket['sendGroupOrder']();
  await pass(10);
  table.sheet!.dismiss(true);
  await table.run(sending);
  // No pages in either case: the guest stays where she is.
  expect([table.sheet?.name, table.shop.messages, table.shop.pages]).toEqual([sheet, messages, []]);
});
