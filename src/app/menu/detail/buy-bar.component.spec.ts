/*
 * Mounts the buy bar on a demo shop with a real basket and acts as the guest. A test adjusts the
 * company's data, opens the shop in one mode, shows a product with a choice and taps the button;
 * what counts then is the bar's text, the basket's lines, the pages visited and the messages
 * shown. That order matters: changes to the company come before `open`, and `show` needs the
 * services that `open` provides.
 */
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { DemoShop } from '../../../testing/demo-shop';
import { WebShopMode } from '../../core/enumerations';
import { IconCacheService } from '../../core/icons/icon-cache.service';
import { CoreUtils } from '../../core/utilities/core-utils';
import type { WebshopService } from '../../webshop/order/webshop.service';
import { BuyBarComponent } from './buy-bar.component';
import { ChosenExtras, createChoiceExtras } from './extra-choices';
import { MenudetailService } from './menudetail.service';

const location = 101;
const wine = 3;
const drink = 7;
const voucher = 8;
const straw = 71;
const lid = 72;

/**
 * An extra with a price of its own but none at any price level, unless `fields` brings some.
 */
const extra = (id: number, price: number, fields: object = {}) => ({
  id,
  product_id: id,
  title_de: `Extra ${id}`,
  sort_nr: id,
  q: 1,
  SubIndex: 0,
  price,
  dep: 0,
  dep_ah: 0,
  prices: [],
  ...fields,
});

let shop: DemoShop;
let order: WebshopService;
let bar: ComponentFixture<BuyBarComponent>;

/**
 * Folds all white space into single plain spaces, including the non-breaking ones that currency
 * formats may contain.
 */
const text = () => (bar.nativeElement as HTMLElement).textContent!.replace(/\s+/g, ' ').trim();
const button = () =>
  (bar.nativeElement as HTMLElement).querySelector<HTMLButtonElement>('.qd-button')!;
const lines = () => order.getShippingCartItems().map(({ count, label }) => `${count} ${label}`);

interface Choice {
  /** How often, by question and extra. */
  extras?: Record<string, number>;
  count?: number;
  voucher?: string;
}

/**
 * Creates a new bar each time, so a second call starts from the given choice and not from what an
 * earlier tap left behind. The keys of `extras` join question and extra: `1/71` is the straw in
 * question 1.
 */
async function show(id: number, { extras = {}, count = 1, voucher = '' }: Choice = {}) {
  const product = (await TestBed.inject(MenudetailService).GetProductDetailById(location, id))!;
  const chosen: ChosenExtras = new Map(Object.entries(extras));
  bar = TestBed.createComponent(BuyBarComponent);
  const inputs = {
    location,
    product,
    choiceExtras: createChoiceExtras(product.productExtraItems, chosen),
    variablePriceInputValue: voucher,
    buyAmount: count,
  };
  Object.entries(inputs).forEach(([name, value]) => bar.componentRef.setInput(name, value));
  await bar.whenStable();
}

async function tap(times = 1): Promise<void> {
  // All clicks happen in one go, before the bar can redraw its button as busy, so the later ones
  // test the component's own lock and not just the disabled button.
  Array.from({ length: times }).forEach(() => button().click());
  await bar.whenStable();
  await vi.waitFor(() => expect(button().ariaBusy).toBe('false'));
}

/** With a change to the company, since settings are read once. */
async function open(mode: WebShopMode, settings: object = {}): Promise<void> {
  Object.assign(shop.company.settings, settings);
  TestBed.configureTestingModule({
    providers: [
      MenudetailService,
      {
        provide: IconCacheService,
        useValue: { getSVG: async () => document.createElement('svg') },
      },
    ],
  });
  await shop.open();
  order = await shop.choose(mode);
}

beforeEach(() => {
  // Only the date is fixed; timeouts stay real, so waiting for the component works as usual.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 11, 18, 12, 7) });
  shop = new DemoShop();
  const { products, details } = shop.company;
  const [pizza] = products;
  // Whatever is not overridden comes from the pizza, so changes to the demo shop's first product
  // reach the drink and the voucher too.
  products.push(
    { ...pizza, id: drink, product_id: 907, label_de: 'Mate', price: 4.5, dep: 0.25, dep_ah: 0.25 },
    {
      ...pizza,
      id: voucher,
      product_id: 908,
      label_de: 'Gutschein',
      price: 0,
      extras: 0,
      usingtype: 4,
    },
  );
  const nothing = { extras: [], extratext_de: null, extratext_en: null, extramode: null };
  // Runs after the two products were added, so that they get details as well; the lookup of the
  // drink below relies on it.
  details.push(...products.map(({ id }) => ({ id, ...nothing, details_de: '', details_en: '' })));
  Object.assign(
    details.find(({ id }) => id === drink)!,
    {
      extras: [extra(straw, 0.5), extra(lid, 1, { dep_ah: 0.1 })],
      extramode: { q: 0, c1: 3 },
    },
  );
});

afterEach(async () => {
  await shop.close();
  vi.useRealTimers();
});

it.each([
  [1, 'added to the price', '10,50 € inkl. 0,25 € Pfand'],
  [0, 'beside the price', '10,00 € zzgl. 0,25 € Pfand'],
])('shows the deposit as the shop wants it (%i: %s)', async (deposit_view, _, expected) => {
  await open(WebShopMode.TakeAway, { deposit_view });
  // Two drinks at 4.50, each with a straw at 0.50, make 10.00. When the deposit is added, both
  // deposits of 0.25 go into the 10.50, while the note beside it still names the 0.25 for one.
  await show(drink, { extras: { [`1/${straw}`]: 1 }, count: 2 });
  expect(text()).toContain(expected);
});

it('shows what the basket will charge', async () => {
  await open(WebShopMode.TakeAway, { deposit_view: 1 });
  order.setDiscounts({ userDiscount: 15 });
  await show(drink, { extras: { [`1/${straw}`]: 1, [`1/${lid}`]: 2 }, count: 3 });
  await tap();
  const sum = order.getBasketSumDiscounted();
  // The drink, one straw and two lids cost 4.50 + 0.50 + 2.00 = 7.00, less 15 percent 5.95. The
  // deposit of 0.25 + 2 × 0.10 = 0.45 is not discounted. Three times 6.40 is 19.20.
  expect(sum).toBeCloseTo(3 * (5.95 + 0.45));
  await show(drink, { extras: { [`1/${straw}`]: 1, [`1/${lid}`]: 2 }, count: 3 });
  expect(text()).toContain(order.formatCurrency(sum).replace(/\s/, ' '));
});

// Three taps on an amount of 2 leave 2 in the basket, not 6, and lead to one change of page. The
// amount then returns to 1.
it('adds once, however often the guest taps, and goes on', async () => {
  await open(WebShopMode.TakeAway);
  await show(drink, { count: 2 });
  await tap(3);
  expect(lines()).toEqual(['2 Mate']);
  expect(bar.componentInstance.buyAmount()).toBe(1);
  expect(shop.pages).toEqual(['/menugroup']);
});

it('leaves a guest alone who has gone elsewhere meanwhile', async () => {
  await open(WebShopMode.TakeAway);
  await show(drink);
  const add = vi.spyOn(order, 'addItemToShippingCartAndCheckAge');
  button().click();
  bar.destroy();
  await add.mock.results[0].value;
  // The destroyed bar no longer redraws its button, so the end of the add is read from the
  // component itself. The product stays in the basket, but the guest is not moved to another page.
  await vi.waitFor(() => expect(bar.componentInstance['isAdding']()).toBe(false));
  expect(lines()).toEqual(['1 Mate']);
  expect(shop.pages).toEqual([]);
});

it('takes a double tap on a voucher for one, though the guest stays', async () => {
  await open(WebShopMode.Webvoucher);
  await show(voucher, { voucher: '24,50' });
  let timeIsOver = () => {};
  // Holds back the pause that follows an add. The second click comes when the voucher is already
  // in the basket but the pause is not over, which shows that the lock outlasts the add itself.
  vi.spyOn(CoreUtils, 'wait').mockReturnValueOnce(new Promise((end) => (timeIsOver = end)));
  button().click();
  await vi.waitFor(() => expect(lines()).toEqual(['1 Gutschein']));
  button().click();
  timeIsOver();
  await vi.waitFor(() => expect(button().ariaBusy).toBe('false'));
  expect(lines()).toEqual(['1 Gutschein']);
  expect(shop.pages).toEqual([]);
});

// A refusal because of age is no failure: the guest goes back to the menu as after an add, without
// the message that the next test expects.
it('adds nothing when the guest is too young', async () => {
  await open(WebShopMode.TakeAway);
  await show(wine);
  await tap();
  expect(lines()).toEqual([]);
  expect(shop.pages).toEqual(['/menugroup']);
  expect(shop.messages).toEqual([]);
});

it('says when an add failed', async () => {
  await open(WebShopMode.TakeAway);
  await show(drink);
  vi.spyOn(order, 'addItemToShippingCartAndCheckAge').mockRejectedValue(new Error('lost'));
  await tap();
  expect(shop.messages).toEqual(['failed']);
  expect(shop.pages).toEqual(['/menugroup']);
});

it.each<[string, number, Choice, string]>([
  ['a forced question is open', drink, { extras: { [`1/${straw}`]: 1 } }, 'noch: Abfrage 1'],
  ['the amount is missing', voucher, {}, 'Gib Deinen Wunschbetrag ein'],
  ['the amount is too high', voucher, { voucher: '3000,01' }, 'Gib Deinen Wunschbetrag ein'],
  ['the amount will do', voucher, { voucher: '24,50' }, ''],
])('is locked with its reason: %s', async (_, product, choice, reason) => {
  // With `q: 1` and `c1: 2`, the single straw of the first case leaves question 1 open. The
  // voucher cases are not affected, as this changes the drink alone.
  shop.company.details.find(({ id }) => id === drink)!['extramode'] = { q: 1, c1: 2 };
  await open(WebShopMode.Webvoucher);
  await show(product, choice);
  // An empty reason stands for an open button; the text check below then holds for any text.
  expect(button().disabled).toBe(!!reason);
  expect(text()).toContain(reason);
});

it('does not sell what the basket would refuse', async () => {
  const details = shop.company.details.find(({ id }) => id === drink)!;
  // The drink has a price at level 1, but its only extra has none there, and the extra's own 0.50
  // does not stand in for it. The bar locks, yet still shows the level's 4.00 instead of the
  // drink's own 4.50.
  const prices = [{ pe: 1, price: 4, extras: 4 }];
  Object.assign(
    shop.company.products.find(({ id }) => id === drink)!,
    { prices },
  );
  Object.assign(details, { extras: [extra(straw, 0.5)], extramode: { q: 1, c1: 1 } });
  await open(WebShopMode.TakeAway, { deposit_view: 0 });
  await show(drink);
  expect(button().disabled).toBe(true);
  expect(text()).toContain('momentan nicht verfügbar');
  expect(text()).toContain('4,00 €');
});

it('stays on a ticket for another one', async () => {
  const ordertypes = [{ id: 7, sortiment: 'A', default_pe: 1, multi_selection: true }];
  Object.assign(shop.company.locations[0], { service_ticket: true });
  await open(WebShopMode.Ticket, { ordertypes });
  const restarted = vi.fn();
  await show(drink);
  bar.componentInstance.restarted.subscribe(restarted);
  await tap();
  expect(lines()).toEqual(['1 Mate']);
  // `tap` waits only until the button is no longer busy, so the restart is awaited separately. It
  // takes the place of the change of page that follows an add in take-away mode.
  await vi.waitFor(() => expect(restarted).toHaveBeenCalledOnce());
  expect(shop.pages).toEqual([]);
});
