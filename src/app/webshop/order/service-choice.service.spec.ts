/*
 * Drives ServiceChoice with mocked neighbours and reads the outcome from their calls: which mode
 * and location were set, and which page was opened. The mocks are shared and get their default
 * answers back before each test: the guest agrees, no credit is sold, there is no single location,
 * and the location is open. The mocked router keeps its url when it navigates, so the guest counts
 * as still on the start page until a test changes the url.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { VoucherServiceType, WebShopMode } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import { ServiceTimeNotice } from '../../locations/sheets/service-time-notice';
import { LocationDataModel } from '../../store/models/location';
import { ServiceChoice } from './service-choice.service';
import { WebshopService } from './webshop.service';
import { provideSnackBar } from '../../../testing/messages';

interface Conditions {
  only?: boolean;
  credit?: boolean;
}

const router = { url: '', navigateByUrl: vi.fn() };
const { navigateByUrl } = router;
const ShowMessage = vi.fn();
const openIfClosed = vi.fn();
/**
 * The order already has location 4711, which is asked about whenever choose has no location to
 * begin at.
 */
const shop = {
  locationID: 4711,
  voucherServiceType: null,
  openWarningResetBasketDialogIfNeed: vi.fn(),
  setServiceMode: vi.fn(),
  setServiceLocationByID: vi.fn(),
  HasSingleLocation: vi.fn(),
  getWebshopSettingsDataModel: vi.fn(),
  tryAndRouteToSingleVariableWebvoucher: vi.fn(),
};

beforeEach(() => {
  vi.resetAllMocks();
  router.url = '/menuservice';
  // The answer comes through the callback, not the return value. Without this call mayChangeTo
  // would keep its initial false, and choose would stop there.
  shop.openWarningResetBasketDialogIfNeed.mockImplementation(async (_location, _mode, answer) =>
    answer(true),
  );
  shop.getWebshopSettingsDataModel.mockResolvedValue({});
  shop.HasSingleLocation.mockResolvedValue(false);
  openIfClosed.mockResolvedValue(true);
  TestBed.configureTestingModule({
    providers: [
      { provide: WebshopService, useValue: shop },
      { provide: ServiceTimeNotice, useValue: { openIfClosed } },
      { provide: Router, useValue: router },
      provideSnackBar(ShowMessage),
      { provide: CoreLogService, useValue: { error: () => undefined } },
    ],
  });
});

const { Viewing, TakeAway, Delivery, OrderToTable, Retail, Webvoucher } = WebShopMode;

// With a single location pickup goes straight to /menugroup, while delivery and looking still go
// to /menulocation.
it.each([
  ['just looking', Viewing, { only: true }, '/menulocation'],
  ['pickup', TakeAway, {}, '/menulocation'],
  ['pickup at the only place', TakeAway, { only: true }, '/menugroup'],
  ['delivery by the only place', Delivery, { only: true }, '/menulocation'],
  ['table', OrderToTable, { only: true }, '/qrcodescanner'],
  ['voucher', Webvoucher, {}, '/menulocation'],
  ['voucher with credit', Webvoucher, { credit: true, only: true }, '/vouchercredit'],
])('%s leads on', async (_, mode, { only = false, credit = false }: Conditions, page) => {
  shop.HasSingleLocation.mockResolvedValue(only);
  shop.getWebshopSettingsDataModel.mockResolvedValue({ is_vouchercharge_enabled: credit });
  await TestBed.inject(ServiceChoice).choose(mode);
  expect(shop.setServiceMode.mock.calls[0][0]).toBe(mode);
  expect(navigateByUrl.mock.calls).toEqual([[page]]);
  expect(ShowMessage).not.toHaveBeenCalled();
});

it('opens the voucher of the only place that sells some', async () => {
  shop.HasSingleLocation.mockResolvedValue(true);
  await TestBed.inject(ServiceChoice).choose(Webvoucher);
  // Credit in the basket is asked about: it would go.
  const [question] = shop.openWarningResetBasketDialogIfNeed.mock.calls;
  // The fourth argument is the kind of voucher. Left undefined, it would stand for the present
  // kind.
  expect(question[3]).toBe(VoucherServiceType.Order);
  expect(shop.setServiceMode).toHaveBeenCalledWith(Webvoucher, true, VoucherServiceType.Order);
  expect(shop.tryAndRouteToSingleVariableWebvoucher).toHaveBeenCalledOnce();
  expect(navigateByUrl).not.toHaveBeenCalled();
});

it('touches nothing when the guest keeps the order', async () => {
  shop.openWarningResetBasketDialogIfNeed.mockImplementation(async (_location, _mode, answer) =>
    answer(false),
  );
  await TestBed.inject(ServiceChoice).choose(TakeAway);
  expect(shop.setServiceMode).not.toHaveBeenCalled();
});

it('does not call back a guest who has gone elsewhere', async () => {
  // The url changes after run has noted the start page, so goOn finds a difference and opens
  // nothing.
  shop.setServiceMode.mockImplementation(async () => {
    router.url = '/location';
  });
  await TestBed.inject(ServiceChoice).choose(Delivery);
  expect(navigateByUrl).not.toHaveBeenCalled();
});

it('says so when a step fails, and takes one tap at a time', async () => {
  const choice = TestBed.inject(ServiceChoice);
  shop.setServiceMode.mockRejectedValue(new Error('no settings'));
  // The first call sets the running flag before its first await, so the second returns at once.
  // The error is caught inside run, which is why Promise.all resolves.
  await Promise.all([choice.choose(Delivery), choice.choose(Delivery)]);
  expect(shop.setServiceMode).toHaveBeenCalledOnce();
  expect(ShowMessage).toHaveBeenCalledOnce();
  expect(navigateByUrl).not.toHaveBeenCalled();
  expect(choice.isRunning()).toBe(false);
});

describe("on a location's own page", () => {
  const location = Object.assign(new LocationDataModel(), { tes_cus_nr: 4718 });

  // The first three begin at the shown location 4718. Delivery and table lead elsewhere first, so
  // no location is set. The voucher row has no page because goOn then calls
  // tryAndRouteToSingleVariableWebvoucher instead.
  it.each([
    ['pickup', TakeAway, 4718, ['/menugroup']],
    ['a parcel', Retail, 4718, ['/menugroup']],
    ['a voucher', Webvoucher, 4718, []],
    ['a delivery', Delivery, 4711, ['/menulocation']],
    ['a table', OrderToTable, 4711, ['/qrcodescanner']],
  ])('%s begins where it can', async (_, mode, asked, pages) => {
    await TestBed.inject(ServiceChoice).choose(mode, location);
    expect(shop.openWarningResetBasketDialogIfNeed.mock.calls[0][0]).toBe(asked);
    expect(shop.setServiceLocationByID.mock.calls).toEqual(asked === 4718 ? [[4718]] : []);
    expect(navigateByUrl.mock.calls.flat()).toEqual(pages);
  });

  it('keeps the order of a guest who finds it closed', async () => {
    // The guest has already agreed to the change, but beginAt checks the hours before it sets the
    // mode.
    openIfClosed.mockResolvedValue(false);
    await TestBed.inject(ServiceChoice).choose(TakeAway, location);
    expect(shop.setServiceMode).not.toHaveBeenCalled();
  });
});
