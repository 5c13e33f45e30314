/*
 * Checks what happens after a guest picks a location: the way to the menu, the notice about hours,
 * and the cases where the order must stay as it was. The service under test is real, while shop,
 * router, sheets and messages are mocks shared by all tests and set anew in beforeEach. Most tests
 * go through choose, which sets clock and mode before it selects. The mocks for shop and router
 * have plain fields, locationID and url, that the service reads after its awaits, so tests steer
 * it by changing them midway.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { of } from 'rxjs';
import { WebShopMode } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import { ExternalLinksSettingsService } from '../../dialogs/terms/external-links-settings.service';
import { WebshopLocationViewModel } from '../../locations/data/location-view-models';
import { LocationDataModel } from '../../store/models/location';
import { ResetWarning } from '../../webshop/order/reset-warning';
import { WebshopService } from '../../webshop/order/webshop.service';
import { LocationChoiceService } from './location-choice.service';
import { provideSheets, provideSnackBar } from '../../../testing/messages';

const { Viewing, TakeAway, Delivery, OrderToTable, Webvoucher } = WebShopMode;

const router = { url: '', navigateByUrl: vi.fn() };
const { navigateByUrl } = router;
const ShowMessage = vi.fn();
const RouteToExternalLinks = vi.fn();
const openSheet = vi.fn();
const allowsChange = vi.fn();
const shop = {
  locationID: 1,
  getServiceMode: vi.fn(),
  getWebshopSettingsDataModel: async () => ({ information_text_when_leaving: true }),
  setServiceLocationInfo: vi.fn(),
  resetWebshopService: vi.fn(),
  tryAndRouteToSingleVariableWebvoucher: vi.fn(),
};

/** Open every day from 11:00 to 22:00, for all services. */
function location(fields: Partial<LocationDataModel> = {}) {
  // The numbers are hours, minutes and seconds written together, so 110000 is 11:00:00. Four types
  // times seven weekdays give 28 entries.
  const times = [{ start_hms: 110000, end_hms: 220000 }];
  const record = Object.assign(new LocationDataModel(), {
    tes_cus_nr: 4711,
    label_de: 'Altstadt',
    open_days: [0, 1, 2, 3].flatMap((type) =>
      [1, 2, 3, 4, 5, 6, 7].map((weekday) => ({ type, weekday, open: true, times })),
    ),
    ...fields,
  });
  return new WebshopLocationViewModel(record, TakeAway, new Date());
}

/**
 * The default place is built before the body sets the clock, so its own hours may belong to
 * another day. That does no harm, as the service builds a fresh view model from the record.
 */
function choose(mode: WebShopMode, hour: number, place = location()) {
  // Months count from 0, so this is 10 June 2025, a Tuesday.
  vi.setSystemTime(new Date(2025, 5, 10, hour));
  shop.getServiceMode.mockReturnValue(mode);
  // Without a destination, undefined lets the service's own default apply.
  const destination = mode === Delivery ? { zip: '78462', city: 'Konstanz' } : undefined;
  return TestBed.inject(LocationChoiceService).selectLocation(place, destination);
}

beforeEach(() => {
  // This also drops the implementations given to the mocks, which is why those the tests rely on
  // are set again below.
  vi.resetAllMocks();
  // Only Date is faked; real timers go on.
  vi.useFakeTimers({ toFake: ['Date'] });
  shop.locationID = 1;
  router.url = '/menulocation';
  // Taking over the number matters: the service compares locationID afterwards and reports a
  // failure if it has not changed to the chosen one.
  shop.setServiceLocationInfo.mockImplementation(async ({ tes_cus_nr }) => {
    shop.locationID = tes_cus_nr;
  });
  allowsChange.mockResolvedValue(true);
  // By default a sheet closes without a yes, so a test in which the guest goes on has to say so.
  openSheet.mockReturnValue({ afterDismissed: () => of(undefined) });
  TestBed.configureTestingModule({
    providers: [
      { provide: WebshopService, useValue: shop },
      { provide: ResetWarning, useValue: { allowsChange } },
      { provide: Router, useValue: router },
      provideSnackBar(ShowMessage),
      provideSheets(openSheet),
      { provide: ExternalLinksSettingsService, useValue: { RouteToExternalLinks } },
      { provide: CoreLogService, useValue: { error: () => undefined } },
    ],
  });
});
afterEach(() => vi.useRealTimers());

// At 23:00 the hours from 11:00 to 22:00 are over, and still no sheet is expected. It is the time
// before opening that brings the notice, as the next test shows at 10:00.
it.each([
  ['pickup while open', TakeAway, 12, ['', '']],
  ['pickup after the last hours', TakeAway, 23, ['', '']],
  ['delivery', Delivery, 12, ['78462', 'Konstanz']],
  ['a look at the menu at night', Viewing, 3, ['', '']],
])('%s leads to the menu', async (_, mode, hour, destination) => {
  await choose(mode, hour);
  const [taken, ...goesTo] = shop.setServiceLocationInfo.mock.calls[0];
  expect(taken).toMatchObject({ tes_cus_nr: 4711, serviceType: mode });
  expect(goesTo).toEqual(destination);
  expect(openSheet).not.toHaveBeenCalled();
  expect(navigateByUrl.mock.calls).toEqual([['/menugroup']]);
});

it('tells the hours of today before they begin, and takes the order if the guest goes on', async () => {
  await choose(TakeAway, 10);
  // True at 10:00, an hour before opening, so here the flag speaks of the day and not of the
  // moment.
  expect(openSheet.mock.calls[0][1].data).toMatchObject({ isLocationOpen: true });
  expect(shop.setServiceLocationInfo).not.toHaveBeenCalled();

  openSheet.mockReturnValue({ afterDismissed: () => of(true) });
  await choose(TakeAway, 10);
  // Two choices but one navigation: the first ended with the closed sheet.
  expect(navigateByUrl.mock.calls).toEqual([['/menugroup']]);
});

it('changes nothing while the guest keeps the present basket', async () => {
  allowsChange.mockResolvedValue(false);
  await choose(TakeAway, 12);
  expect(allowsChange).toHaveBeenCalledWith(4711, TakeAway);
  expect(shop.setServiceLocationInfo).not.toHaveBeenCalled();
  expect(navigateByUrl).not.toHaveBeenCalled();
});

it('does not call back a guest who has gone elsewhere', async () => {
  shop.setServiceLocationInfo.mockImplementation(async ({ tes_cus_nr }) => {
    shop.locationID = tes_cus_nr;
    // The address changes while the order is being taken over, so it differs from the one that the
    // service noted before.
    router.url = '/location';
  });
  await choose(TakeAway, 12);
  expect(navigateByUrl).not.toHaveBeenCalled();
});

it('opens the voucher of the location', async () => {
  await choose(Webvoucher, 3);
  // The shop opens the voucher's page itself, so the router must stay unused.
  expect(shop.tryAndRouteToSingleVariableWebvoucher).toHaveBeenCalledOnce();
  expect(navigateByUrl).not.toHaveBeenCalled();
});

it('asks for the table again, since only its code can name it', async () => {
  await choose(OrderToTable, 12);
  expect(shop.resetWebshopService).toHaveBeenCalledOnce();
  expect(navigateByUrl.mock.calls).toEqual([['/menuservice']]);
});

// The numbers are the expected external openings and failure messages. Only the first link begins
// with http: or https:, and the other two make the service throw, which ends in a message.
it.each([
  ['https://lieferung.example/', 1, 0],
  ['javascript:alert(1)', 0, 1],
  ['lieferung.example', 0, 1],
])('delivered by others at "%s"', async (delivery_external_link, opened, messages) => {
  await choose(Delivery, 12, location({ delivery_external_link }));
  expect(RouteToExternalLinks).toHaveBeenCalledTimes(opened);
  expect(ShowMessage).toHaveBeenCalledTimes(messages);
  expect(shop.setServiceLocationInfo).not.toHaveBeenCalled();
});

it('says so when the order does not take the location over', async () => {
  // The location number stays 1 instead of becoming 4711, which the service takes as a failure.
  shop.setServiceLocationInfo.mockResolvedValue(undefined);
  await choose(TakeAway, 12);
  expect(ShowMessage).toHaveBeenCalledOnce();
  expect(navigateByUrl).not.toHaveBeenCalled();
});
