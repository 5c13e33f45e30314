/*
 * Runs ServiceChoice against a stubbed shop, router and snack bar, and checks which page each way
 * to order ends on. By default the guest agrees to the change, the settings are empty and there
 * are several locations; single tests override this. The stubs are shared by all tests, so they
 * are reset before each one.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { VoucherServiceType, WebShopMode } from '../core/enumerations';
import { CoreLogService } from '../core/log/core-log.service';
import { SnackBarService } from '../shell/snack-bar.service';
import { ServiceChoice } from './service-choice.service';
import { WebshopService } from './webshop.service';

/**
 * What a row changes: whether there is a single location, and whether the settings enable the
 * voucher charge. Both count as false when left out.
 */
interface Conditions {
  only?: boolean;
  credit?: boolean;
}

const navigateByUrl = vi.fn();
const ShowMessage = vi.fn();
const shop = {
  locationID: 4711,
  voucherServiceType: null,
  openWarningResetBasketDialogIfNeed: vi.fn(),
  setServiceMode: vi.fn(),
  HasSingleLocation: vi.fn(),
  getWebshopSettingsDataModel: vi.fn(),
  tryAndRouteToSingleVariableWebvoucher: vi.fn(),
};

beforeEach(() => {
  // Has to come first, since it also clears the answers that the next lines set up.
  vi.resetAllMocks();
  // The answer arrives through the callback before the promise settles, which is the order that
  // ServiceChoice relies on.
  shop.openWarningResetBasketDialogIfNeed.mockImplementation(async (_location, _mode, answer) =>
    answer(true),
  );
  shop.getWebshopSettingsDataModel.mockResolvedValue({});
  shop.HasSingleLocation.mockResolvedValue(false);
  TestBed.configureTestingModule({
    providers: [
      { provide: WebshopService, useValue: shop },
      { provide: Router, useValue: { navigateByUrl } },
      { provide: SnackBarService, useValue: { ShowMessage } },
      { provide: CoreLogService, useValue: { error: () => undefined } },
    ],
  });
});

const { Viewing, TakeAway, Delivery, OrderToTable, Webvoucher } = WebShopMode;

// A single location shortens the way for pickup only; delivery still goes to the location page.
// With credit enabled, the number of locations plays no part.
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
  // Looks at the first argument only, because vouchers pass two more.
  expect(shop.setServiceMode.mock.calls[0][0]).toBe(mode);
  // Comparing the whole list of calls also proves that there was just one navigation.
  expect(navigateByUrl.mock.calls).toEqual([[page]]);
  expect(ShowMessage).not.toHaveBeenCalled();
});

it('opens the voucher of the only place that sells some', async () => {
  shop.HasSingleLocation.mockResolvedValue(true);
  await TestBed.inject(ServiceChoice).choose(Webvoucher);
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

it('says so when a step fails, and takes one tap at a time', async () => {
  const choice = TestBed.inject(ServiceChoice);
  shop.setServiceMode.mockRejectedValue(new Error('no settings'));
  // The first call sets the running flag before its first await, so the second one finds it set
  // and returns at once. Hence one attempt and one message.
  await Promise.all([choice.choose(Delivery), choice.choose(Delivery)]);
  expect(shop.setServiceMode).toHaveBeenCalledOnce();
  expect(ShowMessage).toHaveBeenCalledOnce();
  expect(navigateByUrl).not.toHaveBeenCalled();
  // The flag has to fall after a failure too, or the guest could not try again.
  expect(choice.isRunning()).toBe(false);
});
