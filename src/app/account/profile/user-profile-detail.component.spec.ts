/*
 * Tests the account screen and the order detail as rendered text, with the store, the backend and
 * the browser services replaced by fakes. `show()` sets up the test module, creates a screen and
 * returns its element along with `texts()`, which waits for pending work before reading. The
 * orders and the `GetUserInfo` mock are shared by the tests, so a test that needs a failure queues
 * it for single calls only. Each module serves one `show()`, and a second one in the same test
 * needs a reset first.
 */
import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { NEVER, of } from 'rxjs';
import { provideSheets, provideSnackBar } from '../../../testing/messages';
import { settled } from '../../../testing/settled';
import { ContentType } from '../../core/enumerations';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { IconCacheService } from '../../core/icons/icon-cache.service';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { CoreLogService } from '../../core/log/core-log.service';
import { RouterHelperService } from '../../shell/routing/router-helper.service';
import { OrderHistoryDataModel } from '../../store/models/order-history';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
import { ObjectObserverRegistry } from '../../store/object-observer-registry';
import { UserHelperService } from '../../store/user/user-helper.service';
import { UserOrderDetailComponent } from '../orders/user-order-detail.component';
import { UserProfileDetailComponent } from './user-profile-detail.component';

/**
 * The amount equals the id unless overridden, so a price in an expectation tells which order it
 * belongs to. `more` is spread last and therefore wins: order 2 with `{ currency: 'CHF' }` costs 2
 * CHF.
 */
const order = (id: number, order_at_ymd: number, more: object = {}) =>
  Object.assign(new OrderHistoryDataModel(), {
    ...{ id, order_at_ymd, order_at_hms: 120000, status: 1, order_type: 1 },
    ...{ loc_label_de: 'Altstadt', loc_label_en: 'Old Town', payment_amount: id, currency: '€' },
    ...more,
  });

/**
 * Orders 3 and 4 are the only ones in 2025, one deleted and one with status 0. If either slipped
 * through, 2025 would appear among the years. Order 2 stands before order 5 although it is older,
 * so the sorting within 2024 is tested too.
 */
const orders = [
  order(1, 20230501),
  order(2, 20240102, { currency: 'CHF' }),
  order(3, 20250101, { deleted: true }),
  order(4, 20250101, { status: 0 }),
  order(5, 20240301, {
    items: [{ count: 2, name: 'Festmenü', price: 1200, extras: [{ count: 1, name: 'Wein' }] }],
    ...{ delivery_fee: 4.5, tip: 30, payment_amount: 1234.5, payment_method: 52, order_type: 4 },
    ...{ process_completed_pos_at_ymd: -1, ravelo_code: '' },
  }),
];

const GetUserInfo = vi.fn(async () => ({ fname: 'Mia', address: 'Seeweg 2' }));

async function show(screen: Type<unknown>, parameters: object, is_itemtag_enabled = true) {
  // Store contents by type. A type that is not listed behaves as an empty store.
  const records: Partial<Record<ContentType, object[]>> = {
    [ContentType.OrderHistory]: orders,
    [ContentType.WebshopSettings]: [{ id: 0, is_itemtag_enabled }],
  };
  // Has to be in place before the component is created, because its fields ask for their stores
  // while they are initialised.
  vi.spyOn(ObjectObserverRegistry, 'GetObjectObserverByInjectionHelper').mockImplementation(
    (type) => {
      const all = (records[type] ?? []) as { id: number }[];
      return {
        ObserveChanges: NEVER,
        RefreshObjectsFromServer: async () => undefined,
        GetObject: async (key: number) => all.find(({ id }) => id === key),
        GetObjectsByFilter: async (filter: () => boolean) => all.filter(filter),
      } as never;
    },
  );
  // The client has no `isMobile`, so the screen behaves as in a desktop browser, which the swipe
  // test depends on. The connection is up, and the silent events keep it that way.
  const environment = {
    client: {},
    events: { online: NEVER, offline: NEVER },
    networkInformation: { isOnline: true },
  };
  TestBed.configureTestingModule({
    providers: [
      { provide: ActivatedRoute, useValue: { paramMap: of(convertToParamMap(parameters)) } },
      { provide: CoreCOMService, useValue: { environment } },
      { provide: CoreLogService, useValue: { error: vi.fn() } },
      {
        provide: IconCacheService,
        useValue: { getSVG: async () => document.createElement('svg') },
      },
      { provide: ObjObsInjectHelper, useValue: { quendoServer: { User: { GetUserInfo } } } },
      { provide: RouterHelperService, useValue: {} },
      { provide: UserHelperService, useValue: { IsRegistered: true, RegisterObserver: NEVER } },
      provideSheets(vi.fn()),
      provideSnackBar(vi.fn()),
    ],
  });
  const fixture = TestBed.createComponent(screen);
  const host: HTMLElement = fixture.nativeElement;
  const texts = async (selector: string) => {
    // Both waits come before the query, so the text is read after loading and rendering. Runs of
    // whitespace, including line breaks from the template, are then reduced to single spaces.
    await settled();
    await fixture.whenStable();
    return [...host.querySelectorAll(selector)].map(({ textContent }) =>
      textContent.replace(/\s+/g, ' ').trim(),
    );
  };
  return { host, texts };
}

beforeEach(() => {
  // The history state belongs to the page and survives a reset of the test module, so it is
  // cleared to keep one test from influencing the next.
  history.replaceState(null, '');
  // Filled in only where the test DOM has no `scrollTo` of its own.
  Element.prototype.scrollTo ??= () => undefined;
});
afterEach(() => vi.restoreAllMocks());

// Index 3 needs the fourth tab, so without tastes it is limited to 2, the addresses. Index 9 is
// limited to the last tab, and 'x' is not a number and becomes 0, the first tab.
it.each([
  ['3', true, 'Meine Vorlieben'],
  ['3', false, 'Meine Adressen'],
  ['9', true, 'Meine Vorlieben'],
  ['x', true, 'Mein Konto'],
])('opens tab %s, with tastes %s, on "%s"', async (tabIndex, hasTastes, name) => {
  const { texts } = await show(UserProfileDetailComponent, { tabIndex }, hasTastes);
  expect(await texts('[aria-current]')).toEqual([name]);
});

it('shows the addresses as last read, or else offers to read them again', async () => {
  // One failed call is not enough to lose the addresses: the tile still appears, with no click in
  // between.
  GetUserInfo.mockRejectedValueOnce(new Error('500'));
  const kept = await show(UserProfileDetailComponent, { tabIndex: '2' });
  expect(await kept.texts('qd-addressestab strong')).toEqual(['Seeweg 2']);

  // A module that has already created a component cannot be configured again, and `show()` does
  // just that.
  TestBed.resetTestingModule();
  // Both queued failures are used up by the first load, so the click on the button gets the mock's
  // normal answer again.
  GetUserInfo.mockRejectedValueOnce(new Error('500')).mockRejectedValueOnce(new Error('500'));
  const { host, texts } = await show(UserProfileDetailComponent, { tabIndex: '2' });
  expect(await texts('[role=alert]:not([hidden]) button')).toEqual(['Erneut versuchen']);
  host.querySelector<HTMLElement>('[role=alert] button')!.click();
  expect(await texts('qd-addressestab strong')).toEqual(['Seeweg 2']);
});

it('goes to the next tab by a swipe, but not by one that ends over a field', async () => {
  const { host, texts } = await show(UserProfileDetailComponent, { tabIndex: '0' });
  await texts('form');
  const swipeLeftOver = (selector: string) => {
    const target = host.querySelector(selector)!;
    // The test DOM has no layout to find an element by its coordinates, so the lookup is replaced
    // by one that returns the target.
    document.elementFromPoint = () => target;
    const finger = { bubbles: true, isPrimary: true, pointerType: 'touch' };
    // The finger moves from 300 to 100, thus 200 pixels to the left. The events must bubble, since
    // the swipe is listened for on the element around the tabs.
    target.dispatchEvent(new PointerEvent('pointerdown', { ...finger, clientX: 300 }));
    target.dispatchEvent(new PointerEvent('pointerup', { ...finger, clientX: 100 }));
    return texts('[aria-current]');
  };
  // The order matters: the stroke over the field must leave the first tab open, so the second
  // stroke, over the form, starts from there and ends on the orders.
  expect(await swipeLeftOver('input')).toEqual(['Mein Konto']);
  expect(await swipeLeftOver('form')).toEqual(['Meine Bestellungen']);
});

it('lists the orders by year, newest first, each in its own currency', async () => {
  const { host, texts } = await show(UserProfileDetailComponent, { tabIndex: '1' });
  // No year has been chosen yet, so the first one, 2024, supplies the amounts below: order 5 of
  // March before order 2 of January.
  expect(await texts('qd-orderstab option')).toEqual(['2024', '2023']);
  expect(await texts('qd-orderstab b')).toEqual(['1.234,50 €', '2,00 CHF']);
  const year = host.querySelector<HTMLSelectElement>('qd-orderstab select')!;
  year.value = '2023';
  // Setting the value in code fires no event, so the change is announced by hand.
  year.dispatchEvent(new Event('change'));
  expect(await texts('qd-orderstab b')).toEqual(['1,00 €']);
});

it('shows an order to the cent, in both languages', async () => {
  const { texts } = await show(UserOrderDetailComponent, { id: '5' });
  expect(await texts('dd')).toEqual([
    '01.03.2024 12:00',
    'Bestellung zum Tisch',
    'In Bearbeitung',
    'PayPal',
    '5',
  ]);
  // The amounts add up: 1200 + 4.50 + 30 = 1234.50. The price of 1200 thus covers both menus and
  // is not multiplied by the count. The texts come in document order, not in the order of the
  // selectors.
  expect(await texts('strong, small, td:last-child, .receipt')).toEqual([
    '2x Festmenü',
    '+ 1x Wein',
    '1.200,00 €',
    '4,50 €',
    '30,00 €',
    '1.234,50 €',
  ]);
  const language = TestBed.inject(CoreLanguageService);
  // Registered before the language is switched, so German is restored even if the check below
  // fails.
  onTestFinished(() => language.setCurrentLanguage('de'));
  language.setCurrentLanguage('en');
  // The language changes both the place name, from `loc_label_en`, and the separators of the
  // amount: 1.234,50 becomes 1,234.50.
  expect(await texts('h1, tfoot td')).toEqual(['Altstadt', '1,234.50 €']);
});
