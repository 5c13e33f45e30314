import { localised } from '../../core/language/current-locale';
import type { CoreLanguageService } from '../../core/language/core-language.service';
import { CoreUtils } from '../../core/utilities/core-utils';
import {
  ArticleOption,
  Holiday,
  ScheduleWeekday,
  TimeSet,
  TimeSetDay,
  WebshopSettings,
} from './webshop-settings';
import { productFeatures } from '../../core/product-features';

/** When a product may be ordered: from one day to another, and on each of them at some hours. */
export interface Schedule {
  id: number;
  /** False when the product may be ordered at any time. */
  scheduled: boolean;
  /** First and last day; 0: no bound. */
  scheduled_from_ymd: number;
  scheduled_to_ymd: number;
  /** Hours of products without a time set. */
  scheduled_from_hms: number;
  scheduled_to_hms: number;
  /** 0 or less: none. */
  time_set: number;
}

/** Whether a product may be ordered, and if not, whether it is shown all the same. */
export class ScheduleResult {
  constructor(
    readonly active = true,
    readonly hide = false,
    private readonly reason?: () => string,
  ) {}

  /** Why a product that is shown cannot be ordered, in the guest's language. */
  get hint(): string {
    return this.reason?.() ?? '';
  }
}

const active = new ScheduleResult();
const hidden = new ScheduleResult(false, true);

/** What the schedules of a location's products are judged by, at one moment. */
export class ScheduleContext {
  readonly now_ymd: number;
  readonly now_hms: number;
  readonly article_option: ArticleOption;
  readonly time_sets?: readonly TimeSet[];
  readonly holidays?: readonly Holiday[];

  private readonly timeSetDates = new Map<number, TimeSetDate | undefined>();

  constructor(
    readonly now: Date,
    location: number | null,
    settings: WebshopSettings,
    readonly coreLanguageService: CoreLanguageService,
  ) {
    this.now_ymd = CoreUtils.GetYMDFromMoment(now);
    this.now_hms = CoreUtils.GetHMSFromMoment(now);
    this.article_option = settings.article_option;
    this.time_sets = settings.time_sets;
    this.holidays = settings.holidays?.filter((holiday) => holiday.location === location);
    if (!this.holidays) {
      console.error('holidays not found');
    }
  }

  /** Found once for all products with the same time set. */
  timeSetDateOf({ id, time_set }: Schedule): TimeSetDate | undefined {
    if (!this.timeSetDates.has(time_set)) {
      const { now, now_ymd, now_hms, time_sets, holidays } = this;
      const date = getTimeSetDate(time_set, now, time_sets, holidays);
      if (!date) {
        const moment = `${time_set} and ${now_ymd} ${now_hms}`;
        console.error(`date_time_set from ${moment} of product ${id} not found`);
      }
      this.timeSetDates.set(time_set, date);
    }
    return this.timeSetDates.get(time_set);
  }

  unavailable(hide: boolean, day?: TimeSetDay): ScheduleResult {
    return hide ? hidden : new ScheduleResult(false, false, () => this.hintOf(day));
  }

  private hintOf(day: TimeSetDay | undefined): string {
    const isKiosk = productFeatures().kiosk;
    return (
      (day && localised(day.resp_txt, day.resp_txt_en?.trim())) ||
      this.coreLanguageService.value(
        isKiosk ? 'details_not_available' : 'phArticleCard_ArticleUnavailable',
      )
    );
  }
}

export function isScheduledFor(schedule: Schedule, context: ScheduleContext): ScheduleResult {
  if (!schedule.scheduled) {
    return active;
  }
  const { scheduled_from_ymd: firstDay, scheduled_to_ymd: lastDay } = schedule;
  const { scheduled_from_hms: from, scheduled_to_hms: to } = schedule;
  const { article_option, now_ymd, now_hms } = context;
  const date = schedule.time_set > 0 ? context.timeSetDateOf(schedule) : undefined;
  if ((firstDay && now_ymd < firstDay) || (lastDay && now_ymd > lastDay)) {
    const isShown = schedule.time_set > 0 && article_option === ArticleOption.showHint;
    return context.unavailable(!isShown, date?.day);
  }
  if (date) {
    return date.isOpen
      ? active
      : context.unavailable(article_option === ArticleOption.hide, date.day);
  }
  // The hours after midnight on the first day belong to the night before the schedule begins.
  const isTooEarly = now_ymd === firstDay && now_hms < from;
  return !isTooEarly && isInTime(now_hms, from, to)
    ? active
    : context.unavailable(article_option !== ArticleOption.showHint);
}

/** Both ends belong to the hours. Those that end before they start run past midnight. */
export function isInTime(time: number, from: number, to: number): boolean {
  return from < to ? from <= time && time <= to : from <= time || time <= to;
}

/** The day of a time set that counts at some moment. */
export interface TimeSetDate {
  /** A time set may leave days out. */
  day?: TimeSetDay;
  isOpen: boolean;
}

/** A holiday's entry comes first; then yesterday's, while its hours still run; then today's. */
export function getTimeSetDate(
  id: number,
  now: Date,
  timeSets: readonly TimeSet[] | undefined,
  holidays: readonly Holiday[] | undefined,
): TimeSetDate | undefined {
  const days = timeSets?.find((set) => set.id === id)?.days;
  if (!days) {
    return undefined;
  }
  const ymd = CoreUtils.GetYMDFromMoment(now);
  const hms = CoreUtils.GetHMSFromMoment(now);
  if (holidays?.some((holiday) => isWithin(holiday, ymd, hms))) {
    const holiday = days[ScheduleWeekday.Holiday];
    return { day: holiday, isOpen: isOpenAt(holiday, hms) };
  }
  const weekday = now.getDay() || ScheduleWeekday.Sunday;
  const today = days[weekday];
  const yesterday = days[weekday - 1 || ScheduleWeekday.Sunday];
  if (yesterday?.active && isOvernight(yesterday) && hms < yesterday.to_time_hms) {
    return { day: yesterday, isOpen: true };
  }
  const isTooEarly = isOvernight(today) && hms < today.from_time_hms;
  return { day: today, isOpen: !isTooEarly && isOpenAt(today, hms) };
}

function isOpenAt(day: TimeSetDay | undefined, hms: number): boolean {
  return !!day?.active && isInTime(hms, day.from_time_hms, day.to_time_hms);
}

function isOvernight(day: TimeSetDay | undefined): day is TimeSetDay {
  return !!day && day.from_time_hms > day.to_time_hms;
}

/** The first and the last moment do not belong to the holidays. */
function isWithin(holiday: Holiday, ymd: number, hms: number): boolean {
  const { begin_date_ymd, begin_time_hms, end_date_ymd, end_time_hms } = holiday;
  const hasBegun = ymd > begin_date_ymd || (ymd === begin_date_ymd && hms > begin_time_hms);
  const hasEnded = ymd > end_date_ymd || (ymd === end_date_ymd && hms >= end_time_hms);
  return hasBegun && !hasEnded;
}
