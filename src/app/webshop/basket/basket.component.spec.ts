/*
 * Drives the basket screen from the outside, by its rendered texts, buttons and selects, against a
 * demo shop and a scripted table. A test first fills an order with begin() or sitDown(), which
 * also calls show(); the helpers read the element and settled variables that show() sets, so they
 * work only after it. What the screen emits collects in continued. The clock stands still on 18
 * December 2026 at 12:07, and tests move it by hand to make days pass.
 */
import { signal } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { ActivatedRoute } from '@angular/router';
import { of } from 'rxjs';
import { DemoShop } from '../../../testing/demo-shop';
import { WebShopMode } from '../../core/enumerations';
import { switchLocale } from '../../core/language/current-locale';
import { IconCacheService } from '../../core/icons/icon-cache.service';
import { InHouseOrderService } from '../../inhouse/table/in-house-order.service';
import { seatsOf } from '../../inhouse/table/table-views';
import { TableSummary } from '../order/table-summary';
import type { WebshopService } from '../order/webshop.service';
import type { BasketItemViewModel } from '../rules/basket-item';
import { BasketComponent } from './basket.component';

let shop: DemoShop;
let order: WebshopService;
let screen: ComponentFixture<BasketComponent>;
let element: HTMLElement;
let settled: () => Promise<unknown>;
let continued: object[];
let table: ReturnType<typeof scriptedTable>;

/**
 * Stands in for the table service with five colas at 280 cents: one of nobody, three of Ben and
 * one of Ada, so the table owes 5 × 2,80 € = 14,00 €. Ida has a place but no items, which lets a
 * test see that she is left out. Ada holds the guest's own token and the highest place, so she
 * comes first only by the rule for the guest.
 */
function scriptedTable() {
  const item = (id: number, userToken: string, amount: number) => ({
    ...{ id, userToken, amount },
    ...{ name_de: 'Cola', price: 280 },
  });
  const customers = ['Ben', 'Ida', 'Ada'].map((nickname, index) => ({
    ...{ nickname, user_token: nickname },
    ...{ guest: true, place_no: index + 1 },
  }));
  return {
    UserToken: 'Ada',
    Table: signal({
      posTable: { items: [item(1, '', 1), item(2, 'Ben', 3), item(3, 'Ada', 1)] },
      qdsTable: { customers },
    }),
    GetSeatsFromTable: seatsOf,
    askForNotification: vi.fn(async () => true),
    lines: {
      updateQDSItem: vi.fn(async (_: BasketItemViewModel) => true),
      syncQDSServerBasketToLocal: async () => undefined,
      catchUp: async () => true,
    },
  };
}

const texts = (selector: string) =>
  [...element.querySelectorAll(selector)].map(({ textContent }) =>
    textContent!.replace(/\s+/g, ' ').trim(),
  );
/**
 * An aria-label wins over the text of the button, and the first match in the page counts, so with
 * several lines it is the button of the topmost one. The result is undefined when nothing matches,
 * whatever the type says; one test relies on that.
 */
const button = (name: string) =>
  [...element.querySelectorAll('button')].find((button) =>
    (button.getAttribute('aria-label') ?? button.textContent!).includes(name),
  )!;
/**
 * Reads aria-disabled and not the disabled property. A button locked this way still receives
 * clicks, so a test can tap it and see that nothing goes on.
 */
const isLocked = (name: string) => button(name).getAttribute('aria-disabled') === 'true';

function tap(name: string) {
  button(name).click();
  return settled();
}

function choose(name: string, label: string) {
  const list = element.querySelector<HTMLSelectElement>(`select[aria-label="${name}"]`)!;
  list.selectedIndex = [...list.options].findIndex(({ text }) => text === label);
  list.dispatchEvent(new Event('change'));
  return settled();
}

/**
 * Fills an order up to the point where the basket can be shown. The terms are accepted here,
 * otherwise they would remain as the last obstacle and lock the button in the tests.
 */
async function begin(mode: WebShopMode, settings: object = {}, products = [1]): Promise<void> {
  Object.assign(shop.company.settings, settings);
  await shop.open();
  order = await shop.choose(mode);
  for (const product of products) {
    await order.addItemToShippingCart(101, product);
  }
  order.hasAcceptedAGB = true;
}

async function show(): Promise<void> {
  screen = TestBed.createComponent(BasketComponent);
  element = screen.nativeElement;
  settled = () => screen.whenStable();
  screen.componentInstance.onContinue.subscribe((event) => continued.push(event));
  // The obstacle of a loading basket has an empty reason, so a locked button without a reason
  // means that loading goes on. The wait ends once the button is free or a reason is shown. A
  // button that is not rendered yet throws inside the callback, which waitFor retries as well.
  await vi.waitFor(async () => {
    await settled();
    expect(isLocked('€') && !element.querySelector('.reason')).toBe(false);
  });
}

/**
 * Seats Ada at table 12, place 3. Orders skip the payment step either by the setting or, with a
 * group name, by the group, so the setting is on only without a group. The courses come shuffled,
 * with ids 10 to 14, and the product has course 12 by default.
 */
async function sitDown(group_name = ''): Promise<void> {
  const ordertypes = shop.company.settings['ordertypes'] as object[];
  ordertypes[2] = { ...ordertypes[0], id: WebShopMode.OrderToTable };
  shop.company.details = [{ id: 1, menu_course: 12, extras: [] }];
  await begin(WebShopMode.OrderToTable, {
    order_inhouse_without_payment: !group_name,
    use_item_annotation: true,
    use_menu_course: true,
    menu_courses: [4, 2, 0, 3, 1].map((n) => ({ id: 10 + n, de_name: `G${n}`, sortnumber: n })),
  });
  TestBed.inject(TableSummary).publish({
    ...{ table_no: '12', place_no: 3, user_nickname: 'Ada', open_price: 14 },
    ...{ group_name, group_code: group_name },
  });
  await show();
}

beforeEach(() => {
  // Only Date is faked. Real timers keep running, which waitFor needs for its polling. Months
  // count from 0, so 11 is December.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 11, 18, 12, 7) });
  shop = new DemoShop();
  continued = [];
  table = scriptedTable();
  TestBed.configureTestingModule({
    providers: [
      {
        provide: IconCacheService,
        useValue: { getSVG: async () => document.createElement('svg') },
      },
      { provide: ActivatedRoute, useValue: { data: of({}) } },
      { provide: InHouseOrderService, useValue: table },
    ],
  });
});

afterEach(async () => {
  await shop.close();
  vi.useRealTimers();
});

// Product 2 reaches the limit of 99, which locks its plus. The sorting then goes by one piece and
// not by what 99 pieces add up to. The tap on the minus hits the topmost line, the pizza, whose
// single piece goes and takes the line with it.
it('sorts by the price of a piece, counts to 99, and cannot be ordered empty', async () => {
  await begin(WebShopMode.TakeAway, {}, [2, 1, 3]);
  await order.addItemToShippingCart(101, 2, { count: 99 });
  await show();
  expect(isLocked('Mehr')).toBe(true);
  await choose('Sortierung', texts('.sort option').at(-1)!);
  expect(texts('li h3')).toEqual(['Pizza', 'Wein', 'Cola']);
  await tap('Weniger');
  await vi.waitFor(() => expect(texts('li h3')).toEqual(['Wein', 'Cola']));
  order.clearItems();
  await settled();
  expect(button('Weiter')).toBeUndefined();
});

// The time is set before the screen exists, so the first load must find it among the offered ones
// and keep it. On Sunday at 21:45 the chosen Saturday is over and Sunday has no time left, so the
// tap on the locked button must emit nothing. Choosing Monday then picks its first time, 11:00.
it('keeps a chosen time, but none of a day that is over', async () => {
  await begin(WebShopMode.TakeAway, { order_day_limit: 2 });
  order.setServiceOrderTime(String(new Date(2026, 11, 19, 18, 30)));
  await show();
  expect(texts('qd-select option:checked')).toEqual(['Samstag, 19.12.2026', '18:30']);
  vi.setSystemTime(new Date(2026, 11, 20, 21, 45));
  await show();
  expect(texts('qd-select option:checked')[0]).toBe('Sonntag, 20.12.2026');
  expect(texts('.reason')).toEqual(['Heute ist leider keine Abholung möglich']);
  await tap('Weiter');
  await choose('Abholtag', 'Montag, 21.12.2026');
  await vi.waitFor(() => expect(isLocked('Weiter')).toBe(false));
  expect(order.serviceOrderTime).toEqual(new Date(2026, 11, 21, 11));
  expect(continued).toEqual([]);
});

// Emptying the basket makes follow() load again. The new order has no time, so the choice falls
// back to the first day and its first time, Friday 12:45, and not to the Saturday of the order
// before.
it('offers the soonest time for the next order, also while the screen is open', async () => {
  await begin(WebShopMode.TakeAway, { order_day_limit: 2 });
  await show();
  await choose('Abholtag', 'Samstag, 19.12.2026');
  await vi.waitFor(() => expect(texts('qd-select option:checked')[1]).toBe('11:00'));
  order.clearItems();
  await vi.waitFor(() => expect(texts('li')).toEqual([]));
  await order.addItemToShippingCart(101, 2);
  await vi.waitFor(() => expect(isLocked('Weiter')).toBe(false));
  expect(texts('qd-select option:checked')).toEqual(['Freitag, 18.12.2026', '12:45']);
});

// Switching the language reruns the effect in follow(), but a hidden screen must not load. The
// check with toBe demands the very same Date object, so even choosing an equal time anew would
// fail.
it('chooses no time behind a later step, and offers current ones when it is shown again', async () => {
  await begin(WebShopMode.TakeAway, { order_day_limit: 2 });
  await show();
  const chosen = order.serviceOrderTime;
  screen.componentRef.setInput('isShown', false);
  await settled();
  vi.setSystemTime(new Date(2026, 11, 19, 12, 7));
  switchLocale('en');
  await settled();
  expect(order.serviceOrderTime).toBe(chosen);

  screen.componentRef.setInput('isShown', true);
  await vi.waitFor(() =>
    expect(texts('qd-select option:checked')).toEqual(['Saturday, 12/19/2026', '12:45']),
  );
  // Later tests look for German texts, and the locale is switched by a plain function outside of
  // TestBed.
  switchLocale('de');
});

// Belgium stands first in the list, yet Germany is preselected. Goods for 9,50 € plus the fee of
// 4,90 € make 14,40 € and pass the minimum of 5 €, while the 25 € of Belgium lock the button.
it('ships to Germany first, and the minimum follows the country', async () => {
  const ordertypes = shop.company.settings['ordertypes'] as object[];
  ordertypes.push({ ...ordertypes[1], id: WebShopMode.Retail });
  await begin(WebShopMode.Retail, {
    delivery_countries: [
      {
        ...{ country_de: 'Belgien', minimum_order_value: 25, delivery_fee: 0 },
        // Says nothing where shipping costs nothing anyway.
        ...{ use_free_shipping: true, free_shipping_threshold: 50 },
      },
      { country_de: 'Deutschland', minimum_order_value: 5, delivery_fee: 4.9 },
    ],
  });
  await show();
  expect([texts('dd'), isLocked('Weiter')]).toEqual([['4,90 €', '14,40 €'], false]);
  await choose('Bitte wähle Dein Lieferland', 'Belgien');
  await show();
  expect([texts('.hint'), isLocked('Weiter')]).toEqual([['Mindestbestellwert: 25,00 €'], true]);
});

// The guest's own basket sums to 9,50 €, while the 14,00 € belong to the whole table. G2 is
// pressed from the start as the default course, so tapping it takes it off, and the line must
// still keep its toggles for G3.
it('shows a table its seats and courses, and no tip', async () => {
  await sitDown();
  expect(texts('.table, .tools p, dd')).toEqual(['Tisch 12', 'Ada · Platz 3', '9,50 €']);
  expect(texts('qd-tableseats p')).toEqual(['Ada', 'Ben', 'Gast', 'Total14,00 €']);
  await tap('Tischübersicht');
  expect(texts('qd-tableseats p').slice(2, 4)).toEqual(['Ben · Platz 1', '3x Cola8,40 €']);

  expect(texts('.courses button')).toEqual(['G1', 'G2', 'G3']);
  await tap('G2');
  expect(texts('[aria-pressed=true]')).toEqual([]);
  await tap('G3');
  // Waits until pending changes have gone out, so that the last call is the one with course 13.
  await order.flushItems();
  expect(table.lines.updateQDSItem.mock.lastCall![0].menucourse).toBe(13);
});

// Each update stays open until the test answers it. While "o" is unanswered nothing else is sent,
// and afterwards only the newest text follows, so "oh" is skipped. The double tap must lead to one
// event, and only after "ohne" is taken; a refusal gives a message instead.
it.each([true, false])('orders after the last comment is through: %s', async (isTaken) => {
  await sitDown();
  const answers: ((isTaken: boolean) => void)[] = [];
  const sent = table.lines.updateQDSItem.mockClear();
  sent.mockImplementation(() => new Promise((resolve) => answers.push(resolve)));
  await tap('Kommentar hinzufügen');
  const field = element.querySelector('textarea')!;
  for (const text of ['o', 'oh', 'ohne']) {
    field.value = text;
    field.dispatchEvent(new Event('input'));
    await vi.waitFor(() => expect(answers).toHaveLength(1));
  }
  await Promise.all([tap('Weiter'), tap('Weiter')]);
  answers[0](true);
  await vi.waitFor(() => expect(answers).toHaveLength(2));
  expect(sent.mock.calls.map(([line]) => line.comment)).toEqual(['o', 'ohne']);
  expect(continued).toEqual([]);
  answers[1](isTaken);
  await vi.waitFor(() => expect(element.querySelector('[aria-busy=true]')).toBeNull());
  expect([continued.length, shop.messages.length]).toEqual(isTaken ? [1, 0] : [0, 1]);
});

// Button 1 orders alone and asks first, button 0 adds to the group basket without a question. The
// queued answers are no, then yes: the no must stop before the notification is asked for. The last
// tap fails on the notification, so two events remain from four taps.
it('lets a member of a group order alone only after a yes', async () => {
  await sitDown('Kegelclub');
  const act = async (index: number) => {
    element.querySelectorAll<HTMLElement>('.actions button')[index].click();
    await settled();
    await vi.waitFor(() => expect(element.querySelector('[aria-busy=true]')).toBeNull());
  };
  expect(texts('.table')[0]).toContain('Kegelclub');
  shop.answers.push(false, true);
  await act(1);
  expect(table.askForNotification).not.toHaveBeenCalled();
  await act(1);
  await act(0);
  table.askForNotification.mockResolvedValue(false);
  await act(0);
  expect(continued).toEqual([{ to_group_basket: false }, { to_group_basket: true }]);
});
