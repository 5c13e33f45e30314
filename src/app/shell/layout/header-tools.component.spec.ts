/*
 * Renders the header tools against a stubbed order service and reads the result as the accessible
 * names of the visible buttons. One helper builds the whole setting and hands back the levers: the
 * table summary, the basket subject, the spy for opened sheets and the spy for the location query.
 * The tests move these levers and compare the names, or click and compare what the sheet was
 * given.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { BehaviorSubject } from 'rxjs';
import { ServiceMode } from '../../core/enumerations';
import { IconCacheService } from '../../core/icons/icon-cache.service';
import { ObjectObserverRegistry } from '../../store/object-observer-registry';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
import { UserHelperService } from '../../store/user/user-helper.service';
import { TableSummary } from '../../webshop/order/table-summary';
import { FeatureServices } from '../start/feature-services';
import { RouterHelperService } from '../routing/router-helper.service';
import { HeaderToolsComponent } from './header-tools.component';
import { provideSheets } from '../../../testing/messages';

/**
 * The locations are what the location service answers, not the list in the menu settings, which is
 * fixed below. The code object is shared with the caller, who can change it while the component is
 * running.
 */
async function header(mode = ServiceMode.Delivery, locations = [4711], code = { isCut: false }) {
  const basket = new BehaviorSubject<{ count: number }[]>([]);
  const open = vi.fn();
  const GetWebshopGuardSingleLocationData = vi.fn(async () => locations);
  const webshop = {
    ShippingCartObserver: basket,
    // Computed from the basket's current value, so a new basket needs no further stubbing: lines
    // of 12 and 3 give 15.
    getTotalCountOfItems: () => basket.value.reduce((sum, { count }) => sum + count, 0),
    getBasketSumDiscounted: () => 9.5,
    formatCurrency: String,
    locationID: 4711,
    getServiceMode: () => mode,
  };
  // The store is obtained through this static lookup, so it has to be replaced before the
  // component is created.
  vi.spyOn(ObjectObserverRegistry, 'GetObjectObserverByInjectionHelper').mockReturnValue({
    GetObject: async () => ({ locations: [4711, 4712] }),
  } as never);
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      { provide: ObjObsInjectHelper, useValue: {} },
      {
        provide: IconCacheService,
        useValue: { getSVG: async () => document.createElement('svg') },
      },
      { provide: UserHelperService, useValue: { IsRegistered: false } },
      provideSheets(open),
      {
        provide: RouterHelperService,
        useValue: { LastChildRouteDataObservable: signal({ showLocationCheckedIn: true }) },
      },
      {
        provide: FeatureServices,
        useValue: {
          // The flag is read at each call and not once, so a repeated attempt can succeed after
          // the first was rejected.
          webshop: () =>
            code.isCut ? Promise.reject(new Error('cut off')) : Promise.resolve(webshop),
          locations: async () => ({ GetWebshopGuardSingleLocationData }),
        },
      },
    ],
  });
  const fixture = TestBed.createComponent(HeaderToolsComponent);
  await fixture.whenStable();
  const element: HTMLElement = fixture.nativeElement;
  const names = async () => {
    await fixture.whenStable();
    // Buttons with the plop-out class are left out, as they count as gone although they are still
    // in the document.
    return [...element.querySelectorAll('button:not(.plop-out)')].map(({ ariaLabel }) => ariaLabel);
  };
  const table = TestBed.inject(TableSummary);
  return { table, basket, element, names, open, GetWebshopGuardSingleLocationData };
}

it('shows what the guest has: a seat, a group, a basket, a chosen location', async () => {
  const { table, basket, names } = await header();
  expect(await names()).toEqual(['Standort wählen', 'Mein Konto']);
  // A seat hides the choice of location, and the table takes its place in the list.
  table.publish({ place_no: 7 });
  expect(await names()).toEqual(['Tischübersicht, 0', 'Mein Konto']);
  table.publish({ place_no: 7, group_code: 'G', customer_count: 9 });
  expect(await names()).toEqual(['Gruppenübersicht, 9', 'Mein Konto']);
  // Nine guests are still shown as a number; from ten on the label says 9+.
  table.publish({ place_no: 7, group_code: 'G', customer_count: 10 });
  basket.next([{ count: 12 }, { count: 3 }]);
  expect(await names()).toEqual(['Gruppenübersicht, 9+', 'Warenkorb, 15, 9.5', 'Mein Konto']);
});

it('stands without the code of the order, and shows the basket once that has come', async () => {
  const code = { isCut: true };
  const { basket, names } = await header(ServiceMode.Delivery, [4711], code);
  basket.next([{ count: 2 }]);
  // The location is missing as well, because its id comes from the order service that failed to
  // load.
  expect(await names()).toEqual(['Mein Konto']);
  code.isCut = false;
  // The component tries again at the end of a navigation. The new attempt runs asynchronously,
  // hence the polling below.
  await TestBed.inject(Router).navigateByUrl('/');
  await expect.poll(names).toContain('Warenkorb, 2, 9.5');
});

// Columns: mode, locations found, mode handed to the sheet, and whether it is told of a single
// location.
it.each([
  ['pickup at the only place', ServiceMode.TakeAway, [4711], ServiceMode.TakeAway, true],
  ['pickup at one of two', ServiceMode.TakeAway, [4711, 4712], ServiceMode.TakeAway, false],
  ['vouchers', ServiceMode.Webvoucher, [4711], ServiceMode.Viewing, true],
  ['delivery, which does not ask', ServiceMode.Delivery, [4711], ServiceMode.Delivery, false],
])('changes the location: %s', async (_, mode, locations, serviceID, hasOneLocation) => {
  const { element, open, GetWebshopGuardSingleLocationData } = await header(mode, locations);
  element.querySelector<HTMLElement>('[aria-label="Standort wählen"]')!.click();
  await vi.waitFor(() => expect(open).toHaveBeenCalled());
  expect(open.mock.calls[0][1].data).toEqual({ locationID: 4711, serviceID, hasOneLocation });
  // Delivery must not query at all; the other modes ask once, with the guest's own mode and both
  // locations from the settings.
  expect(GetWebshopGuardSingleLocationData.mock.calls).toEqual(
    mode === ServiceMode.Delivery ? [] : [[mode, [4711, 4712]]],
  );
});
