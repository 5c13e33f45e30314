/*
 * Keeps reminders behind one interface in two ways: with timers of the page, or with the phone's
 * local notifications. In the browser a map holds one entry for each id, and the entry always
 * points to the timer running at present, through which `cancel` stops it. Setting a reminder
 * clears the earlier one of that id, works out the waiting time and splits it into steps that a
 * timer can take.
 */
import { deviceService, type LocalNotification } from './device-bridge';

export enum ScheduleUnit {
  Minute = 'minute',
  Hour = 'hour',
  Day = 'day',
  Week = 'week',
  Month = 'month',
  Year = 'year',
}

export enum ScheduleKind {
  Interval,
  Timeout,
}

export type Reminder = Required<Pick<LocalNotification, 'id' | 'title' | 'text' | 'trigger'>>;

/** No screen sets one yet. */
export interface Reminders {
  set(reminder: Reminder): void;
  ids(): Promise<number[]>;
  cancel(id: number): Promise<void>;
}

/** In milliseconds. */
const lengths: Record<string, number | undefined> = {
  [ScheduleUnit.Minute]: 60_000,
  [ScheduleUnit.Hour]: 3_600_000,
  [ScheduleUnit.Day]: 86_400_000,
  [ScheduleUnit.Week]: 604_800_000,
  [ScheduleUnit.Month]: 2_629_746_000,
  [ScheduleUnit.Year]: 31_556_952_000,
};
/** A browser's timer that is set to more than about 24 days fires at once. */
const longestTimer = 2 ** 31 - 1;

interface BrowserSchedule {
  type: ScheduleKind;
  schedule?: ReturnType<typeof setTimeout>;
}

/**
 * Reminders in a browser last until the page is closed. A shown one stays listed until cancelled.
 */
export class BrowserReminders implements Reminders {
  private readonly _browserSchedules = new Map<number, BrowserSchedule>();

  constructor(private readonly show: (title: string, text: string) => void) {}

  set({ id, title, text, trigger }: Reminder): void {
    // `cancel` contains no `await`, so the old timer and entry are gone before the next line runs,
    // and cannot take the new entry with them.
    void this.cancel(id);
    const repeats = 'every' in trigger;
    // 2 days give 2 × 86,400,000 = 172,800,000. An unknown unit counts as 0 and shows the reminder
    // at once.
    const time = repeats
      ? (lengths[trigger.every] ?? 0)
      : trigger.in * (lengths[trigger.unit] ?? 0);
    const entry: BrowserSchedule = { type: repeats ? ScheduleKind.Interval : ScheduleKind.Timeout };
    const wait = (left: number) => {
      // A month of 2,629,746,000 takes two steps: 2,147,483,647 and then the remaining
      // 482,262,353.
      const step = Math.min(left, longestTimer);
      entry.schedule = setTimeout(() => {
        if (left > step) {
          wait(left - step);
          return;
        }
        // An interval of 0 would repeat without a pause.
        if (repeats && time) {
          // The next round starts before the reminder is shown, so an error in `show` does not end
          // the repetition.
          wait(time);
        }
        this.show(title, text);
      }, step);
    };
    this._browserSchedules.set(id, entry);
    wait(time);
  }

  async ids(): Promise<number[]> {
    return [...this._browserSchedules.keys()];
  }

  async cancel(id: number): Promise<void> {
    // An id that is not listed gives undefined, which `clearTimeout` ignores.
    clearTimeout(this._browserSchedules.get(id)?.schedule);
    this._browserSchedules.delete(id);
  }
}

export const deviceReminders: Reminders = {
  set: (reminder) =>
    deviceService('localNotifications').schedule({
      ...reminder,
      foreground: true,
      smallIcon: 'res://logo',
    }),
  ids: () => deviceService('localNotifications').getIds(),
  cancel: (id) => deviceService('localNotifications').cancel(id),
};
