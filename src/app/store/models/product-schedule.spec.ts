/*
 * Checks how a product's own days and hours, the weekly time sets and the holidays together decide
 * whether it can be ordered at a given moment. Each case goes through judge(), which builds the
 * settings and a ScheduleContext and reduces the result to one string. A case is therefore a
 * moment, the fields that matter and the expected string.
 */
import { switchLocale } from '../../core/language/current-locale';
import type { CoreLanguageService } from '../../core/language/core-language.service';
import { isScheduledFor, Schedule, ScheduleContext } from './product-schedule';
import { ArticleOption, Holiday, TimeSetDay, WebshopSettings } from './webshop-settings';

const location = 4711;
/**
 * Gives back the key itself, so a fallback hint equals the key that was asked for.
 */
const language = { value: (key: string) => key } as CoreLanguageService;
const unavailable = 'phArticleCard_ArticleUnavailable';
const { hide, showHint } = ArticleOption;

function day(from_time_hms: number, to_time_hms: number, active = true): TimeSetDay {
  return { active, from_time_hms, to_time_hms, resp_txt: 'Erst später', resp_txt_en: 'Not yet' };
}

/**
 * The inactive flag is what closes this day: isInTime() takes equal ends such as 0 and 0 as open
 * around the clock.
 */
const closed = day(0, 0, false);

interface Given {
  at: string;
  option?: ArticleOption;
  holidays?: Holiday[];
  schedule: Partial<Schedule>;
  days?: TimeSetDay[];
}

function judge({ at, schedule, days, holidays = [], option = showHint }: Given) {
  const settings = Object.assign(new WebshopSettings(), {
    article_option: option,
    time_sets: days && [{ id: 1, days }],
    holidays,
  });
  // Zeros stand for no first or last day, hours around the clock and no time set.
  const always = {
    id: 20101,
    scheduled: true,
    scheduled_from_ymd: 0,
    scheduled_to_ymd: 0,
    scheduled_from_hms: 0,
    scheduled_to_hms: 0,
    time_set: 0,
  };
  const context = new ScheduleContext(new Date(at), location, settings, language);
  const { active, hide, hint } = isScheduledFor({ ...always, ...schedule }, context);
  // A hidden product has an empty hint, so hide is asked first.
  return active ? 'active' : hide ? 'hidden' : hint;
}

beforeEach(() => {
  vi.spyOn(console, 'error').mockReturnValue();
});
// 8 June 2025 is a Sunday.
describe('days and hours of a product', () => {
  const season = { scheduled_from_ymd: 20250610, scheduled_to_ymd: 20250620 };
  const night = { scheduled_from_hms: 220000, scheduled_to_hms: 20000 };
  const lunch = { scheduled_from_hms: 113000, scheduled_to_hms: 140000 };

  // At 1:00 on 11 June the night still runs, as 10000 <= 20000. At 1:00 on 10 June, the first day,
  // 10000 < 220000 puts the hour in a night before the season. Outside the season even showHint
  // hides a product without a time set.
  it.each<[string, string, Partial<Schedule>, string]>([
    ['without a schedule', '2025-01-01T03:00', { ...season, scheduled: false }, 'active'],
    ['the day before the season', '2025-06-09T23:59:59', season, 'hidden'],
    ['its first day', '2025-06-10T00:00', season, 'active'],
    ['its last day', '2025-06-20T23:59:59', season, 'active'],
    ['the day after', '2025-06-21T00:00', season, 'hidden'],
    ['at the first minute of lunch', '2025-06-10T11:30', lunch, 'active'],
    ['at the last one', '2025-06-10T14:00', lunch, 'active'],
    ['a second after', '2025-06-10T14:00:01', lunch, unavailable],
    ['at night', '2025-06-11T23:00', night, 'active'],
    ['at night, after midnight', '2025-06-11T01:00', { ...season, ...night }, 'active'],
    [
      'in the small hours before the first night',
      '2025-06-10T01:00',
      { ...season, ...night },
      unavailable,
    ],
  ])('%s', (_, at, schedule, result) => {
    expect(judge({ at, schedule })).toBe(result);
  });
});

describe('time sets', () => {
  const monday = day(90000, 170000);
  const sunday = day(180000, 20000);
  // Index 0 is the holiday entry, 1 to 7 are Monday to Sunday.
  const days = [closed, monday, closed, closed, closed, closed, closed, sunday];
  const schedule = { time_set: 1 };

  // On Monday at 1:30 Sunday's hours still run, as 13000 < 20000; at 3:00 they are over and
  // Monday's have not begun.
  it.each([
    ['as the hours begin', '2025-06-09T09:00', 'active'],
    ['as they end', '2025-06-09T17:00', 'active'],
    ['a second later', '2025-06-09T17:00:01', 'Erst später'],
    ['on a closed day', '2025-06-10T12:00', 'Erst später'],
    ['after midnight of an open night', '2025-06-09T01:30', 'active'],
    ['after that night', '2025-06-09T03:00', 'Erst später'],
    ['the small hours before that night', '2025-06-08T01:00', 'Erst später'],
  ])('%s', (_, at, result) => {
    expect(judge({ at, schedule, days })).toBe(result);
  });

  it.each([
    ['as the holidays begin', '2025-06-09T12:00', 'Monday'],
    ['a second later', '2025-06-09T12:00:01', 'holiday'],
    ['on a whole holiday', '2025-06-10T23:00', 'holiday'],
    ['a second before they end', '2025-06-11T11:59:59', 'holiday'],
    ['as they end', '2025-06-11T12:00', 'Wednesday'],
  ])('%s', (_, at, hint) => {
    const names = ['holiday', 'Monday', 'Tuesday', 'Wednesday'];
    // Every entry is closed and carries its own name, so the hint tells which one was picked.
    const days = names.map((resp_txt) => ({ ...closed, resp_txt }));
    const holidays = {
      begin_date_ymd: 20250609,
      begin_time_hms: 120000,
      end_date_ymd: 20250611,
      end_time_hms: 120000,
    };
    expect(judge({ at, schedule, days, holidays: [{ location, ...holidays }] })).toBe(hint);
    // Another location's holiday is filtered out by the context, which leaves the weekday's entry.
    const elsewhere = judge({ at, schedule, days, holidays: [{ location: 4712, ...holidays }] });
    expect(elsewhere).not.toBe('holiday');
  });

  it('shows or hides what cannot be ordered, as the restaurant wishes', () => {
    const tuesday = '2025-06-10T12:00';
    // The last day has passed, yet with showHint a product with a time set stays visible and shows
    // that day's text.
    const over = { ...schedule, scheduled_to_ymd: 20250601 };
    expect(judge({ at: tuesday, schedule, days, option: hide })).toBe('hidden');
    expect(judge({ at: tuesday, schedule: over, days, option: hide })).toBe('hidden');
    expect(judge({ at: tuesday, schedule: over, days })).toBe('Erst später');
    switchLocale('en');
    expect(judge({ at: tuesday, schedule, days })).toBe('Not yet');
    // The blank English text is trimmed away, so the general hint takes over.
    const silent = days.map((entry) => ({ ...entry, resp_txt: '', resp_txt_en: ' ' }));
    expect(judge({ at: tuesday, schedule, days: silent })).toBe(unavailable);
  });

  it("falls back to the product's own hours when the settings lack the time set", () => {
    const lunch = { time_set: 7, scheduled_from_hms: 113000, scheduled_to_hms: 140000 };
    expect(judge({ at: '2025-06-10T12:00', schedule: lunch, days })).toBe('active');
    // Here there are no time sets at all, while the case above has only number 1.
    expect(judge({ at: '2025-06-10T15:00', schedule: lunch })).toBe(unavailable);
  });
});
