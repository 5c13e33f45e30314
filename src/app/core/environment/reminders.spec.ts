/*
 * Checks reminders on both platforms, and that a failing pop-up does not reach the caller. The
 * browser part drives `BrowserReminders` directly with fake timers; the phone part goes through
 * the notification service and a simulated phone.
 */
import { TestBed } from '@angular/core/testing';
import { playSimulatedPhone } from '../../../testing/simulated-phone';
import { CoreCOMService } from './core-com.service';
import { PopUpNotices } from './pop-up-notices';
import { BrowserReminders, ScheduleUnit } from './reminders';

const day = 86_400_000;
const notification = () => TestBed.inject(CoreCOMService).environment.notification;

beforeEach(() => void vi.spyOn(console, 'error').mockReturnValue());
// Only the first test fakes the timers, but a fake clock left behind would stall the later ones.
afterEach(() => vi.useRealTimers());

it('a browser keeps one reminder for an id, and waits also for a month', async () => {
  vi.useFakeTimers();
  const shown: string[] = [];
  const reminders = new BrowserReminders((title) => shown.push(title));
  reminders.set({ id: 1, title: 'first', text: '', trigger: { in: 1, unit: ScheduleUnit.Day } });
  reminders.set({ id: 1, title: 'once', text: '', trigger: { in: 2, unit: ScheduleUnit.Day } });
  reminders.set({ id: 2, title: 'monthly', text: '', trigger: { every: ScheduleUnit.Month } });
  // "first" was replaced, and "once" came on day 2. A month counts as about 30.44 days, so
  // "monthly" is still waiting on day 30.
  vi.advanceTimersByTime(30 * day);
  expect(shown).toEqual(['once']);
  // Day 61 lies just after the second month, at about 60.87 days, hence two showings.
  vi.advanceTimersByTime(31 * day);
  await reminders.cancel(2);
  vi.advanceTimersByTime(90 * day);
  expect(shown).toEqual(['once', 'monthly', 'monthly']);
  // The shown reminder 1 is still listed, while the cancelled 2 is gone.
  expect(await reminders.ids()).toEqual([1]);
});

it('a toast that cannot be shown throws nothing', () => {
  vi.spyOn(TestBed.inject(PopUpNotices), 'show').mockImplementation(() => {
    throw new Error('no outlet');
  });
  expect(() => notification().warn('Title', 'Text', true)).not.toThrow();
});

it('a phone hands reminders to its own service, in the order given', async () => {
  const phone = playSimulatedPhone();
  notification().globalScheduleIn(7, 2, ScheduleUnit.Hour, 'phErrorMessage_Button', 'Text');
  notification().globalScheduleEveryUnit(8, ScheduleUnit.Week, 'Title', 'Text', true);
  // The two calls before are not awaited. That 8 is gone afterwards shows that the cancelling
  // waited for its turn.
  await notification().globalScheduleCancel(8);
  expect(await notification().globalScheduleGetIDs()).toEqual([7]);
  expect(phone.calls.find(({ operation }) => operation === 'schedule')?.arguments).toMatchObject([
    { id: 7, title: 'Ok', trigger: { in: 2, unit: 'hour' }, foreground: true },
  ]);
});
