import { NEVER, Observable } from 'rxjs';
import type { CoreLanguageService } from '../language/core-language.service';
import type { CoreLogService } from '../log/core-log.service';
import { deviceService, type LocalNotification } from './device-bridge';
import type { PopUpNotice, PopUpNotices } from './pop-up-notices';

/** Texts shown outside the screens. Title and text are text keys unless `raw` is set. */
export abstract class NotificationsBaseDefault {
  constructor(
    private readonly notices: PopUpNotices,
    private readonly language: CoreLanguageService,
    protected readonly log: CoreLogService,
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

  protected text(key: string, raw: boolean): string {
    return raw ? key : this.language.value(key);
  }

  private show(kind: PopUpNotice['kind'], title: string, content: string, raw: boolean): void {
    this.notices.show({ kind, title: this.text(title, raw), content: this.text(content, raw) });
  }
}

export class NotificationsDefault extends NotificationsBaseDefault {
  global(title: string, text: string, raw = false): void {
    this.info(title, text, raw);
  }

  globalCustomData(
    title: string,
    text: string,
    _data?: Record<string, unknown>,
    raw = false,
  ): void {
    this.info(title, text, raw);
  }

  observeClick(): Observable<LocalNotification> {
    return NEVER;
  }
}

export class NotificationsDevice extends NotificationsBaseDefault {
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
      const stop = service.onClick((notification) => subscriber.next(notification));
      service.fireQueuedEvents();
      return stop;
    });
  }

  private schedule(notification: Pick<LocalNotification, 'title' | 'text' | 'data'>): void {
    try {
      deviceService('localNotifications').schedule({
        ...notification,
        foreground: true,
        smallIcon: 'res://logo',
      });
    } catch (error) {
      this.log.error(
        'comEnvironmentNotifications.NotificationsDevice.global: ' +
          'Die Meldung konnte nicht ausgegeben werden',
        String(error),
      );
    }
  }
}
