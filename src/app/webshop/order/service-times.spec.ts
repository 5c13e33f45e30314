/*
 * Checks the times that ServiceTimes offers, using a demo shop and a fixed clock. Tests begin with
 * open, which sets the clock, gives the first location the same hours for all weekdays but
 * closedOn, fills the shared shop and times, and returns the order. They then compare the display
 * texts, the days or the order itself, and afterEach closes the shop before the real clock
 * returns.
 */
import { TestBed } from '@angular/core/testing';
import { DemoShop } from '../../../testing/demo-shop';
import { WebShopMode } from '../../core/enumerations';
import { ServiceTimes } from './service-times';

/**
 * Clock times as hhmmss numbers: 11_00_00 is 11:00. An end below the start, as in 18_00_00 to
 * 2_00_00, lies on the next day.
 */
type Range = [start_hms: number, end_hms: number];

let shop: DemoShop;
let times: ServiceTimes;

/** 18 December 2026 is a Friday. */
const at = (day: number, time: string) => new Date(`2026-12-${day}T${time}`);
const shown = async (day?: string) => (await times.getTimes(day)).map(({ display }) => display);
const asap = 'So schnell wie möglich';
const lunchAndDinner: Range[] = [
  [11_00_00, 14_00_00],
  [17_00_00, 18_00_00],
];
const night: Range[] = [[18_00_00, 2_00_00]];
const allDay: Range[] = [[0, 24_00_00]];

async function open(
  now: Date,
  ranges: Range[],
  { beat = 60, closedOn = 0, mode = WebShopMode.TakeAway } = {},
) {
  // Only Date is faked. Timers stay real, so code that waits for them goes on.
  vi.useFakeTimers({ toFake: ['Date'], now });
  shop = new DemoShop();
  Object.assign(shop.company.settings, { order_day_limit: 3, use_asap_pickup: true });
  Object.assign(shop.company.locations[0], {
    pickup_beat: beat,
    open_days: [1, 2, 3, 4, 5, 6, 7].map((weekday) => ({
      type: mode,
      weekday,
      open: weekday !== closedOn,
      times: ranges.map(([start_hms, end_hms]) => ({ start_hms, end_hms })),
    })),
  });
  await shop.open();
  times = TestBed.inject(ServiceTimes);
  return shop.choose(mode);
}

afterEach(async () => {
  await shop.close();
  vi.useRealTimers();
});

// The rows expect more than 30 minutes of lead: at 11:20 the 11:45 slot is missing, and at 11:30
// even 12:00 is. The quickest choice names its time once that is over an hour away, so 14:00 is
// added at 12:59 but not at 13:00. A step of 0 gives quarter hours.
it.each<[string, string, Range[], number, string[]]>([
  ['after the lead time', '11:20', [[11_00_00, 12_15_00]], 15, [asap, '12:00', '12:15']],
  ['never exactly at the lead time', '11:30', [[11_00_00, 12_15_00]], 15, [asap, '12:15']],
  ['before opening', '09:00', [[11_00_00, 11_50_00]], 20, ['11:00', '11:20', '11:40']],
  ['without a step', '09:00', [[11_00_00, 11_30_00]], 0, ['11:00', '11:15', '11:30']],
  ['past midnight', '00:10', night, 60, [asap, '01:00', '02:00']],
  ['within the hour', '13:00', lunchAndDinner, 60, [asap, '14:00', '17:00', '18:00']],
  [
    'later than that',
    '12:59',
    lunchAndDinner,
    60,
    [`${asap} (ab 14:00)`, '14:00', '17:00', '18:00'],
  ],
  ['after the break', '13:59', lunchAndDinner, 60, [`${asap} (ab 17:00)`, '17:00', '18:00']],
  ['too late', '01:45', night, 60, ['Heute ist leider keine Abholung möglich']],
])('offers times %s', async (_, now, ranges, beat, expected) => {
  await open(at(18, now), ranges, { beat });
  expect(await shown()).toEqual(expected);
});

it('offers today even when closed, and counts calendar days', async () => {
  await open(at(18, '12:00'), night, { closedOn: 6 });
  const days = (await times.getOpenDays())!;
  // The limit of 3 covers Friday to Sunday, so the closed Saturday uses up a day instead of moving
  // the end to Monday.
  expect(days.map(({ keyDE }) => keyDE)).toEqual(['Freitag, 18.12.2026', 'Sonntag, 20.12.2026']);
  expect(days[1].keyEN).toBe('Sunday, 12/20/2026');
  vi.setSystemTime(at(19, '12:00'));
  expect((await times.getOpenDays())![0].keyDE).toBe('Samstag, 19.12.2026');
  expect(await times.getTimes()).toMatchObject([{ value: '' }]);
});

it('keeps the hours past midnight with the evening before', async () => {
  const order = await open(at(19, '00:10'), night);
  const days = (await times.getOpenDays())!;
  expect(days[0].keyDE).toBe('Freitag, 18.12.2026');
  const [first] = await times.getTimes(days[0].value);
  expect([first.asap, new Date(first.value)]).toEqual([true, at(19, '01:00')]);

  const saturday = await times.getTimes(days[1].value);
  // Hourly from 18:00 to 02:00 makes nine slots, so index 7 is 01:00 on the 20th, which still
  // belongs to Saturday.
  expect([saturday.length, saturday[0].display]).toEqual([9, '18:00']);
  times.choose(saturday[7]);
  expect(order.serviceOrderTime).toEqual(at(20, '01:00'));
  expect(await times.findChosenDay(days)).toBe(days[1]);
});

it('publishes the later of two builds', async () => {
  const order = await open(at(18, '19:00'), night);
  const days = (await times.getOpenDays())!;
  // Both builds run at once, and the order must end up with the very array of the second call.
  const [, later] = await Promise.all(days.slice(0, 2).map(({ value }) => times.getTimes(value)));
  expect(order.getLocationPickupTime()).toBe(later);
  expect(later).toHaveLength(9);
});

it('takes an order at the table now or not at all', async () => {
  await open(at(19, '00:30:20'), night, { mode: WebShopMode.OrderToTable });
  const [now] = await times.getTimes();
  expect([now.display, new Date(now.value)]).toEqual(['Bestellzeitpunkt: jetzt', at(19, '00:30')]);
  vi.setSystemTime(at(19, '03:00'));
  expect(await shown()).toEqual(['Heute ist keine Bestellung zum Tisch möglich']);
});

// A chosen time may fall up to five minutes short of the 30 minute lead: 19:35 still makes 20:00,
// one second later does not. A new time gets no such grace, so at 01:33 the 02:00 slot can be kept
// but is not offered anew.
it.each([
  ['five minutes late', at(18, '19:35'), at(18, '20:00'), 'offered'],
  ['later than that', at(18, '19:35:01'), at(18, '20:00'), '21:00'],
  ['without a time', at(18, '19:00'), null, '20:00'],
  ['past midnight', at(19, '00:10'), at(19, '01:00'), 'offered'],
  ['the last slot, just in time', at(19, '01:33'), at(19, '02:00'), 'offered'],
  ['with no slot left', at(19, '01:33'), at(19, '01:00'), 'closed'],
  ['after the end', at(19, '01:36'), at(19, '02:00'), 'closed'],
  ['for tomorrow, after today’s end', at(19, '01:50'), at(19, '18:00'), 'offered'],
  ['for the evening before', at(19, '12:00'), at(18, '22:00'), '18:00'],
  ['for midnight, which comes too soon', at(18, '23:40'), at(19, '00:00'), '01:00', allDay],
])('checks the time before paying: %s', async (_, now, time, expected, ranges = night) => {
  await open(now, ranges);
  if (await times.canMake(time)) {
    expect(expected).toBe('offered');
    return;
  }
  await times.askForNewTime(time);
  const [offered] = shop.sheets.map(({ times }) => times as { display: string; asap: boolean }[]);
  // The quickest choice is skipped to reach the first fixed slot, and closed stands for a list
  // without one.
  expect(offered.find(({ asap }) => !asap)?.display ?? 'closed').toBe(expected);
});

it('takes a new time into the order, and nothing else', async () => {
  const order = await open(at(18, '19:00'), night);
  await times.askForNewTime(null);
  expect(order.serviceOrderTime).toBeNull();
  // The first question had no answer queued and left the order alone. This one is queued before
  // the question is asked again.
  shop.answers.push((await times.getTimes())[0]);
  await times.askForNewTime(null);
  expect([order.orderASAP, order.serviceOrderTime]).toEqual([true, at(18, '20:00')]);
});
