/*
 * Checks how a location's hours are read, on small schedules built by hand. The helpers turn clock
 * texts into the HHMMSS ranges of the model, and the fixed dates select the weekday rows. The
 * tests start with the business day, since the text of a day, the open check and the choice of
 * services build on the same schedule data. The language is shared state, so the test that
 * switches it also switches it back.
 */
import { Ordertype, ServiceMode } from '../../core/enumerations';
import { switchLocale } from '../../core/language/current-locale';
import { OpeningTimeTexts } from '../../core/texts/opening-time-texts';
import { LocationDataModel, LocationOpenDay, LocationSpecialDay, OpenTimeRange } from './location';

const { allUnknown, pickup, delivery } = Ordertype;

/** "11:00-14:00 18:00-02:00" */
function ranges(text: string): OpenTimeRange[] {
  // "18:00-02:00" becomes 180000 and 20000: the colon goes, and times 100 adds the seconds. Ranges
  // are parted by a single space.
  return text.split(' ').map((range) => {
    const [start_hms, end_hms] = range
      .split('-')
      .map((time) => Number(time.replace(':', '')) * 100);
    return { start_hms, end_hms };
  });
}

const day = (type: Ordertype, weekday: number, hours: string): LocationOpenDay => ({
  type,
  weekday,
  open: true,
  times: ranges(hours),
});

/**
 * Both ends of the span count, so the same date given twice means one day.
 */
const special = (
  type: Ordertype,
  specialday: number,
  specialdayTo: number,
  hours = '',
): LocationSpecialDay => ({
  type,
  specialday,
  specialdayTo,
  open: !!hours,
  times: hours ? ranges(hours) : [],
});

function location(open_days: LocationOpenDay[], open_specialdays: LocationSpecialDay[] = []) {
  // A real instance is needed, because the tests call the methods of the class on it.
  return Object.assign(new LocationDataModel(), { open_days, open_specialdays });
}

/**
 * The weekdays have to be true for these dates, as the model works out the weekday from the date
 * and compares it with the schedule's 1, 2 and 7.
 */
const monday = 20250609;
const tuesday = 20250610;
const sunday = 20250615;

describe('business day', () => {
  const nights = [day(allUnknown, 1, '18:00-03:00'), day(pickup, 1, '11:00-22:00')];

  // The end still belongs to the night: 30000 >= 30000 gives Monday, 30000 >= 30001 does not. In
  // the last row the end equals the start, so it is not before it and the range does not reach
  // into Tuesday.
  it.each([
    ['in the night of the day before', nights, 2_00_00, allUnknown, monday],
    ['at the very end of that night', nights, 3_00_00, allUnknown, monday],
    ['a second later', nights, 3_00_01, allUnknown, tuesday],
    ['for a service without night hours', nights, 2_00_00, pickup, tuesday],
    [
      'in a night that is not the last range',
      [day(0, 1, '22:00-04:00 12:00-14:00')],
      3_00_00,
      0,
      monday,
    ],
    ['after a range as long as the clock', [day(0, 1, '10:00-10:00')], 9_00_00, 0, tuesday],
  ])('%s', (_, days, time, type, expected) => {
    expect(location(days).GetTheoreticalOpenYMD(tuesday, time, type)).toBe(expected);
  });

  it('ends with a night that a special day cancels', () => {
    // The special day replaces Monday's regular row entirely, so no range is left that could run
    // on until 02:00 on Tuesday.
    const closed = location(nights, [special(allUnknown, monday, monday)]);
    expect(closed.GetTheoreticalOpenYMD(tuesday, 2_00_00)).toBe(tuesday);
  });
});

describe('opening day', () => {
  it('follows special days of its own order type only, the first one listed', () => {
    // The 3rd, 10th and 17th are all Tuesdays, so the regular rows would fit each date. On the
    // 10th both pickup entries match, and the closed one wins by standing first.
    const record = location(
      [day(allUnknown, 2, '11:00-22:00'), day(pickup, 2, '12:00-20:00')],
      [
        special(pickup, 20250603, tuesday),
        special(pickup, tuesday, tuesday, '15:00-16:00'),
        special(allUnknown, 20250617, 20250617, '17:00-18:00'),
      ],
    );
    const texts = [tuesday, 20250603, 20250617].flatMap((date) =>
      [allUnknown, pickup, delivery].map((type) =>
        record.GetOpenDayTimeAsString(OpeningTimeTexts.en, date, type),
      ),
    );
    expect(texts).toEqual([
      ...['11:00 - 22:00', 'Closed', 'Closed'],
      ...['11:00 - 22:00', 'Closed', 'Closed'],
      ...['17:00 - 18:00', '12:00 - 20:00', 'Closed'],
    ]);
  });

  it('names the next day only behind the last range', () => {
    // Monday's last range names weekday 1 % 7 + 1 = 2. Sunday's 22:00-04:00 is overnight too but
    // not last, so it gets no name; 00:00 is before 20:00, and 7 % 7 + 1 leads back to Monday.
    const record = location([
      day(allUnknown, 1, '11:00-14:00 18:00-02:00'),
      day(allUnknown, 7, '22:00-04:00 20:00-00:00'),
    ]);
    expect(record.GetOpenDayTimeAsString(undefined, monday)).toBe(
      '11:00 - 14:00, 18:00 - Di 02:00',
    );
    switchLocale('en');
    expect(record.GetOpenDayTimeAsString(undefined, sunday, allUnknown, true)).toBe(
      '22:00 - 04:00 hrs, 20:00 - Mon 00:00 hrs',
    );
    switchLocale('de');
  });
});

describe('open now', () => {
  const record = location([
    day(allUnknown, 1, '18:00-03:00'),
    day(pickup, 1, '11:00-14:00 18:00-03:00'),
    day(delivery, 2, '01:00-05:00'),
  ]);

  // Both limits are exclusive for being open but the start is inclusive for having opened, hence
  // the different results at 11:00:00. At 03:00:00 the business day is still Monday, so pickup has
  // opened although it is closed.
  it.each([
    ['before the first hours', '2025-06-09 10:59:59', pickup, false, false],
    ['at the first second', '2025-06-09 11:00:00', pickup, false, true],
    ['a second before closing', '2025-06-09 13:59:59', pickup, true, true],
    ['at closing', '2025-06-09 14:00:00', pickup, false, true],
    ['in the evening', '2025-06-09 23:00:00', pickup, true, true],
    ['after midnight', '2025-06-10 02:00:00', pickup, true, true],
    ['at the end of the night', '2025-06-10 03:00:00', pickup, false, true],
    ['on a closed day', '2025-06-10 12:00:00', pickup, false, false],
  ])('%s', (_, now, type, isOpen, hasOpened) => {
    expect(record.checkOpenTime(new Date(now), type)).toBe(isOpen);
    expect(record.hasOpened(new Date(now), type)).toBe(hasOpened);
  });

  it('takes the business day of other hours where asked to', () => {
    const now = new Date('2025-06-10 02:00:00');
    // Delivery has no Monday hours, so its own business day is Tuesday, begun at 01:00. By the
    // general hours the night until 03:00 keeps it Monday, where delivery has nothing to open.
    expect(record.hasOpened(now, delivery)).toBe(true);
    expect(record.hasOpened(now, delivery, allUnknown)).toBe(false);
  });
});

it('offers what its flags say, and no outside baskets', () => {
  const record = Object.assign(new LocationDataModel(), {
    service_pickup: true,
    service_delivery: false,
  });
  const { TakeAway, Delivery, ExternalBasket } = ServiceMode;
  expect([TakeAway, Delivery, ExternalBasket].map((mode) => record.offersService(mode))).toEqual([
    true,
    false,
    false,
  ]);
});

it('sells by the general hours what has none of its own', () => {
  const record = location([
    day(allUnknown, 1, '11:00-22:00'),
    day(Ordertype.ticket, 1, '9:00-12:00'),
  ]);
  const { Delivery, Retail, Ticket } = ServiceMode;
  // Delivery has no row here but keeps its own type because its definition has service hours.
  // Retail has neither and falls back; the ticket sale has a row of its own.
  const hours = [Delivery, Retail, Ticket].map((mode) => record.hoursOf(mode));
  expect(hours).toEqual([delivery, allUnknown, Ordertype.ticket]);
});
