/*
 * Builds purchase orders through the order service of a demo shop and checks the resulting
 * records. Before each test a new shop is opened on a stopped clock, and afterwards both are put
 * back. One test varies the service and the address flag, the other follows a voucher purchase up
 * to the stored basket.
 */
import { TestBed } from '@angular/core/testing';
import { DemoShop } from '../../../testing/demo-shop';
import { VoucherServiceType, WebShopMode } from '../../core/enumerations';
import { ValueStorage } from '../../store/value-storage';
import type { WebshopService } from './webshop.service';

let shop: DemoShop;
let order: WebshopService;

beforeEach(async () => {
  // Only Date is faked, so real timers still run and awaited work can finish. Months count from 0:
  // 11 is December.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 11, 18, 12, 7) });
  shop = new DemoShop();
  const ordertypes = shop.company.settings['ordertypes'] as object[];
  ordertypes.push({ ...ordertypes[1], id: WebShopMode.Retail });
  order = await shop.open();
});

afterEach(async () => {
  await shop.close();
  vi.useRealTimers();
});

it.each([
  [WebShopMode.Delivery, true, 'Seestr. 1'],
  [WebShopMode.Retail, true, 'Seestr. 1'],
  [WebShopMode.Delivery, false, ''],
  [WebShopMode.TakeAway, true, ''],
])('in mode %d, asked for: %s, goods go to "%s"', async (mode, withAddress, street) => {
  await shop.choose(mode);
  order.setOrderDataViewModel({ name: 'Ada', telephone_mobile: '', telephone2: '0123' });
  order.setDeliveryAddress({ address: 'Seestr. 1' });
  const built = await order.createAddPurchaseOrderDataModel(withAddress);
  // The mobile number is empty, so telephone2 is expected. Where street is '', the delivery number
  // must be '' too.
  expect(built).toMatchObject({
    cusDeliveryAdress: street,
    cusDeliveryTel: street && '0123',
    cusBillTel: '0123',
    cusName: 'Ada',
    cusGuest: true,
  });
  expect(built).not.toHaveProperty('qrCode');
});

// The handover is the stopped clock: 18 December 2026, 12:07 gives 20261218 and 120700.
it('sends credit as a delivery of now, and has the order on the device by then', async () => {
  await order.setServiceMode(WebShopMode.Webvoucher, true, VoucherServiceType.Charge);
  await order.setServiceLocationByID(102);
  await order.addItemToShippingCart(102, 1, { variable_price: 20 });
  order.orderComment = 'Danke';
  expect(await order.createAddPurchaseOrderDataModel()).toMatchObject({
    ordertype: 2,
    currencySymbol: 'CHF',
    wantedHandoverDate: 20261218,
    wantedHandoverTime: 120700,
    items: [{ usingtype: -4, variable_price: 20 }],
  });
  const stored = await TestBed.inject(ValueStorage).get(0, 'WebshopBasket');
  expect(stored).toMatchObject({ orderComment: 'Danke' });
  // Fixing the basket turns the same order from type 2 into type 5.
  order.toggleFixedMode(true);
  expect((await order.createAddPurchaseOrderDataModel()).ordertype).toBe(5);
});
