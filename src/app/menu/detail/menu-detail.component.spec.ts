/*
 * Runs the whole product page against a demo shop, with a route, an online event and a router
 * helper that the tests control. The setup opens the shop in take-away mode and waits for the
 * pizza's checkbox, so each test starts with a loaded product. Tests then change the address, the
 * menu, the language or the connection and wait until the page shows the result.
 */
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { BehaviorSubject, Subject } from 'rxjs';
import { DemoShop } from '../../../testing/demo-shop';
import { WebShopMode } from '../../core/enumerations';
import { IconCacheService } from '../../core/icons/icon-cache.service';
import { switchLocale } from '../../core/language/current-locale';
import { RouterHelperService } from '../../shell/routing/router-helper.service';
import { ProductBaseUnit } from '../../store/models/product';
import { MenuDetailComponent } from './menu-detail.component';
import { ProductService } from '../catalogue/product.service';

const pizza = 1;
const cola = 2;
const wine = 3;
/**
 * The setup adds a price of 1 and attaches this extra to all three products, so each of them has a
 * checkbox to look for.
 */
const cheese = { id: 71, product_id: 71, title_de: 'Käse', sort_nr: 1, q: 1, SubIndex: 0 };

const address = (productId: number) =>
  convertToParamMap({ activeItemGroupId: 3, productId, locationId: 101 });

let shop: DemoShop;
/**
 * The page reads its address synchronously while it is created, so the route has to have a value
 * at once. A plain Subject would make the creation throw.
 */
let route: BehaviorSubject<ReturnType<typeof address>>;
let page: ComponentFixture<MenuDetailComponent>;
const host = () => page.nativeElement as HTMLElement;
const heading = () => host().querySelector('h1')?.textContent;
const checkbox = () => host().querySelector<HTMLElement>('[role=checkbox]')!;
/**
 * This stands in for the device's online event, which makes the page load its product again.
 */
const online = new Subject<void>();
const routerHelper = {
  // Nothing is remembered here, so the way back has to use the group in the address.
  getRouteTargetData: () => undefined,
  setRouteTargetDataByKey: vi.fn(),
  navigateBackOr: vi.fn(),
};

beforeEach(async () => {
  shop = new DemoShop();
  shop.company.details = [pizza, cola, wine].map((id) => ({
    id,
    details_de: '',
    details_en: '',
    extratext_de: null,
    extratext_en: null,
    allergens_de: '*Ag',
    item_base_unit_id: ProductBaseUnit.LITER,
    item_base_factor: 0.7,
    item_alcohol: 12.5,
    extramode: null,
    extras: [{ ...cheese, price: 1, dep: 0, dep_ah: 0, prices: [] }],
  }));
  route = new BehaviorSubject(address(pizza));
  TestBed.configureTestingModule({
    providers: [
      { provide: ActivatedRoute, useValue: { paramMap: route, snapshot: { data: {} } } },
      { provide: RouterHelperService, useValue: routerHelper },
      {
        provide: IconCacheService,
        useValue: { getSVG: async () => document.createElement('svg') },
      },
    ],
  });
  Object.assign(shop.device.helper.coreCOMService.environment, { events: { online } });
  Object.assign(shop.company.menuSettings!, { use_allergens: true });
  await shop.open();
  await shop.choose(WebShopMode.TakeAway);
  page = TestBed.createComponent(MenuDetailComponent);
  // The product loads asynchronously. Without this wait, the first click of a test would find no
  // checkbox.
  await vi.waitFor(() => expect(checkbox()).not.toBeNull());
});
afterEach(() => shop.close());

it('keeps what the guest has chosen when the menu changes', async () => {
  checkbox().click();
  shop.company.products[0]['label_de'] = 'Pizza Margherita';
  await TestBed.inject(ProductService).RefreshLocationProductData(101, 'A');
  await vi.waitFor(() => expect(heading()).toBe('Pizza Margherita'));
  expect(checkbox().ariaChecked).toBe('true');
  // The cheese adds 1 to the price, so this total shows that the choice still counts after the
  // reload and is not merely ticked.
  expect(host().textContent).toContain('10,50');
});

it('shows another product afresh when only the address changes', async () => {
  checkbox().click();
  route.next(address(cola));
  await vi.waitFor(() => expect(heading()).toBe('Cola'));
  // The checkbox is gone while the next product loads, hence the optional access. The cheese has
  // the same number for both products, so only a fresh start can clear it.
  await vi.waitFor(() => expect(checkbox()?.ariaChecked).toBe('false'));
  route.next(address(99));
  await vi.waitFor(() => expect(host().querySelector('qd-emptypage')).not.toBeNull());
  // A product that does not exist is an answer, not a failure, so no message appears.
  expect(shop.messages).toEqual([]);
});

it('leads back to the part of the menu that the guest came from', () => {
  host().querySelector<HTMLElement>('qd-subheader button')!.click();
  expect(routerHelper.setRouteTargetDataByKey).toHaveBeenCalledWith('activeItemGroupId', 3);
  expect(routerHelper.navigateBackOr).toHaveBeenCalledWith('/menu/3');
});

// The route's data is empty, so useBrowserHistory is unset and the page chooses the former step
// itself. With one location, credit decides between the first two targets. With several, it plays
// no part.
it.each([
  ['the credit of the only location', true, true, '/vouchercredit'],
  ['the services without credit', true, false, '/menuservice'],
  ['the choice among locations', false, true, '/menulocation'],
])('leads back from a voucher to %s', async (_, isOnlyLocation, sellsCredit, former) => {
  const order = await shop.choose(WebShopMode.Webvoucher);
  // The real settings are fetched before the method is replaced, so that the test changes only one
  // field of them.
  const settings = await order.getWebshopSettingsDataModel();
  vi.spyOn(order, 'HasSingleLocation').mockResolvedValue(isOnlyLocation);
  vi.spyOn(order, 'getWebshopSettingsDataModel').mockResolvedValue(
    Object.assign(settings, { is_vouchercharge_enabled: sellsCredit }),
  );
  host().querySelector<HTMLElement>('qd-subheader button')!.click();
  await vi.waitFor(() => expect(shop.pages).toEqual([former]));
});

it('follows a change of language', async () => {
  const tabs = () => [...host().querySelectorAll('[role=tab]')].map((tab) => tab.textContent);
  expect(tabs()).toEqual(['Beschreibung', 'Kennzeichnung']);
  switchLocale('en');
  await page.whenStable();
  expect(tabs()).toEqual(['Description', 'Labelling']);
  host().querySelectorAll<HTMLElement>('[role=tab]')[1].click();
  await page.whenStable();
  expect(host().textContent).toContain('Contains milk');
  // The locale is switched through a module function and not through the page, so it is set back
  // for the tests that expect German.
  switchLocale('de');
});

it('tells what a litre costs, and how strong it is', async () => {
  route.next(address(wine));
  // A bottle holds 0.7 litres, so 7,14 a litre matches a price of 5,00, as 5 / 0.7 = 7.142… A
  // no-break space precedes the euro sign.
  await vi.waitFor(() => expect(host().textContent).toContain('7,14\u00a0€ / 1l'));
  expect(host().textContent).toContain('Alkoholgehalt 12.5 % Vol.');
});

it('shows a product as soon as there is a connection', async () => {
  shop.device.network.isOnline = false;
  route.next(address(wine));
  // There is exactly one message, although the preview is requested as well, because only the load
  // of the whole product reports a failure.
  await vi.waitFor(() => expect(shop.messages).toEqual(['failed']));
  // The connection has to be back before the event is sent, as the event starts the new load
  // immediately.
  shop.device.network.isOnline = true;
  online.next();
  await vi.waitFor(() => expect(heading()).toBe('Wein'));
});
