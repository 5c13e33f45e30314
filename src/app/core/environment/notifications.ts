/*
 * Brings messages to the guest as pop-up notices in the page, as global messages and as timed
 * reminders. The base class turns text keys into texts, logs failures and sends the reminder
 * operations through one lock, while its two subclasses decide where global messages and reminders
 * go. In the browser class a global message becomes an info notice and reminders are page timers;
 * in the device class both reach the phone's local notifications. Failures of notices, global
 * device messages and newly set reminders are only logged, whereas reading ids and cancelling also
 * reject.
 */
import { NEVER, Observable } from 'rxjs';
import type { CoreLanguageService } from '../language/core-language.service';
import type { CoreLogService } from '../log/core-log.service';
import { Lock } from '../utilities/lock';
import { deviceService, type LocalNotification } from './device-bridge';
import type { PopUpNotice, PopUpNotices } from './pop-up-notices';
import type { Reminder, Reminders, ScheduleUnit } from './reminders';

const notShown = 'Die Meldung konnte nicht ausgegeben werden';

/** Texts shown outside the screens. Title and text are text keys unless `raw` is set. */
export abstract class NotificationsBaseDefault {
  /**
   * Starts the log entries of failed reminder operations, so that the log tells which subclass was
   * at work.
   */
  protected abstract readonly name: string;
  private reminders?: Reminders;
  private readonly turns = new Lock();

  constructor(
    private readonly notices: PopUpNotices,
    private readonly language: CoreLanguageService,
    private readonly log: CoreLogService,
  ) {}

  info(title: string, content: string, raw = false): void {
    this.show('info', title, content, raw);
  }

  success(title: string, content: string, raw = false): void {
    this.show('success', title, content, raw);
  }

  warn(title: string, content: string, raw = false): void {
    this.show('warn', title, content, raw);
  }

  error(title: string, content: string, raw = false): void {
    this.show('error', title, content, raw);
  }

  /** Phones show it among their own notifications. */
  abstract global(title: string, text: string, raw?: boolean): void;

  /** The data come back when the guest taps the notification. */
  abstract globalCustomData(
    title: string,
    text: string,
    data?: Record<string, unknown>,
    raw?: boolean,
  ): void;

  abstract observeClick(): Observable<LocalNotification>;

  /** A reminder that is shown once. It replaces an earlier reminder with the same id. */
  globalScheduleIn(
    id: number,
    count: number,
    unit: ScheduleUnit,
    title: string,
    text: string,
    raw = false,
  ): void {
    this.remind('globalScheduleIn', { id, title, text, trigger: { in: count, unit } }, raw);
  }

  globalScheduleEveryUnit(
    id: number,
    every: ScheduleUnit,
    title: string,
    text: string,
    raw = false,
  ): void {
    this.remind('globalScheduleEveryUnit', { id, title, text, trigger: { every } }, raw);
  }

  /** Call again on each activity: the reminder then comes only after a whole unit of inactivity. */
  globalScheduleOnInactivityEveryUnit(
    ...reminder: Parameters<NotificationsBaseDefault['globalScheduleEveryUnit']>
  ): void {
    // The same id has to be passed each time, because the restart comes from replacing the earlier
    // reminder. With a unit of a day and an activity after 20 hours, the browser's timer starts
    // over and the reminder comes 44 hours after the first call.
    this.globalScheduleEveryUnit(...reminder);
  }

  globalScheduleGetIDs(): Promise<number[]> {
    const failure = 'globalScheduleGetIDs: Die NotificationtaskIDs konnten nicht gelesen werden';
    return this.withReminders(failure, (reminders) => reminders.ids());
  }

  /**
   * Rejects when the removal fails, after logging it; the methods that set a reminder return
   * nothing and keep silent instead.
   */
  globalScheduleCancel(id: number): Promise<void> {
    const failure = 'globalScheduleClear: Der Notificationtask konnte nicht entfernt werden';
    return this.withReminders(failure, (reminders) => reminders.cancel(id));
  }

  /**
   * Receives the loaded module as an argument. The `typeof import` is a type only, so naming it
   * here does not load the reminders' code with this file.
   */
  protected abstract createReminders(file: typeof import('./reminders')): Reminders;

  protected logFailure(operation: string, error: unknown): void {
    this.log.error('comEnvironmentNotifications.' + operation, String(error));
  }

  protected text(key: string, raw: boolean): string {
    return raw ? key : this.language.value(key);
  }

  private show(kind: PopUpNotice['kind'], title: string, content: string, raw: boolean): void {
    try {
      // The text lookup stands inside the `try` as well: neither a failing lookup nor a failing
      // outlet may break the caller, which often reports an error of its own.
      this.notices.show({ kind, title: this.text(title, raw), content: this.text(content, raw) });
    } catch (error) {
      this.logFailure(`NotificationsBaseDefault.${kind}: ${notShown}`, error);
    }
  }

  private remind(operation: string, { title, text, ...rest }: Reminder, raw: boolean): void {
    // `rest` carries the id and the trigger. The texts are looked up when the operation gets its
    // turn, so a failing lookup is logged like any other failure. The final `catch` drops an error
    // that `withReminders` has already logged; without it the browser would report an unhandled
    // rejection.
    this.withReminders(`${operation}: Der Trigger konnte nicht gesetzt werden`, (reminders) =>
      reminders.set({ ...rest, title: this.text(title, raw), text: this.text(text, raw) }),
    ).catch(() => undefined);
  }

  /** Loads the reminders' code on first use; the operations keep their order. */
  private withReminders<T>(
    failure: string,
    use: (reminders: Reminders) => T | Promise<T>,
  ): Promise<T> {
    return this.turns.run(async () => {
      try {
        // Once `reminders` is set, `??=` skips the import and the creation. When the import fails
        // the field stays empty and the next operation tries again. The `await` before `use` is
        // needed: without it a rejected operation would pass by the `catch` and go unlogged.
        return await use((this.reminders ??= this.createReminders(await import('./reminders'))));
      } catch (error) {
        this.logFailure(`${this.name}.${failure}`, error);
        // Passed on for the callers that wait for a result, such as `globalScheduleGetIDs`.
        throw error;
      }
    });
  }
}

export class NotificationsDefault extends NotificationsBaseDefault {
  protected readonly name = 'NotificationsDefault';

  global(title: string, text: string, raw = false): void {
    this.info(title, text, raw);
  }

  globalCustomData(
    title: string,
    text: string,
    _data?: Record<string, unknown>,
    raw = false,
  ): void {
    // The data are dropped, since a pop-up notice reports no tap that could bring them back.
    this.info(title, text, raw);
  }

  observeClick(): Observable<LocalNotification> {
    // Neither publishes nor completes, so subscribers need no special case for browsers.
    return NEVER;
  }

  protected createReminders({ BrowserReminders }: typeof import('./reminders')): Reminders {
    // The texts were already looked up when the reminder was set. Without the `true` they would be
    // taken for text keys a second time.
    return new BrowserReminders((title, text) => this.global(title, text, true));
  }
}

export class NotificationsDevice extends NotificationsBaseDefault {
  protected readonly name = 'NotificationsDevice';

  global(title: string, text: string, raw = false): void {
    this.schedule({ title: this.text(title, raw), text: this.text(text, raw) });
  }

  globalCustomData(
    title: string,
    text: string,
    data: Record<string, unknown> = {},
    raw = false,
  ): void {
    this.schedule({ title: this.text(title, raw), text: this.text(text, raw), data });
  }

  /** Subscribing also delivers the tap that started the app. */
  observeClick(): Observable<LocalNotification> {
    return new Observable((subscriber) => {
      const service = deviceService('localNotifications');
      // The listener must be in place before the queued events are fired, or the tap that started
      // the app would find nobody. Each subscriber gets its own listener, and unsubscribing calls
      // `stop`.
      const stop = service.onClick((notification) => subscriber.next(notification));
      service.fireQueuedEvents();
      return stop;
    });
  }

  protected createReminders({ deviceReminders }: typeof import('./reminders')): Reminders {
    return deviceReminders;
  }

  private schedule(notification: Pick<LocalNotification, 'title' | 'text' | 'data'>): void {
    try {
      deviceService('localNotifications').schedule({
        ...notification,
        foreground: true,
        smallIcon: 'res://logo',
      });
    } catch (error) {
      this.logFailure(`NotificationsDevice.global: ${notShown}`, error);
    }
  }
}
