/*
 * Offers one interface to two push plugins: fetch the token, follow its renewals and receive
 * messages in a common form. The base class asks the client whether push is available at all, and
 * turns the plugins' listeners into streams. A failed registration is logged and leaves its stream
 * silent instead of ending it with an error. The subclasses treat a failed token differently: the
 * current one resolves to undefined, the legacy one rejects.
 */
import { Observable } from 'rxjs';
import type { CoreLogService } from '../log/core-log.service';
import { ClientType, type ClientInfo } from './client-info';
import { deviceService } from './device-bridge';

/** A received push message. */
export interface IFCMNotificationData {
  /** The guest opened the app by tapping the message. */
  wasTapped: boolean;
  notification?: { title?: string; body?: string; sound?: string; icon?: string };
  data: Record<string, unknown>;
}

/** The phone's push service. In browsers the token is empty and no stream ever publishes. */
export abstract class PushMessaging {
  protected abstract readonly plugin: string;

  constructor(
    private readonly log: CoreLogService,
    protected readonly client: ClientInfo,
  ) {}

  abstract getToken(): Promise<string | undefined>;
  /** The new token each time the push service renews it. */
  abstract onTokenRefresh(): Observable<string | undefined>;
  abstract onNotification(): Observable<IFCMNotificationData>;

  isNotifiable(): boolean {
    return this.client.isMobile;
  }

  protected logFcmError(operation: string, ...details: unknown[]): void {
    const text = `${this.plugin}.${operation} ist fehlgeschlagen!`;
    this.log.error('FirebaseCloudMessaging', text, ...details);
  }

  /** Registers a listener for each subscriber; the push service cannot remove listeners. */
  protected listen<Value>(
    operation: string,
    register: (publish: (value: Value) => void) => Promise<void>,
  ): Observable<Value> {
    // Nothing is registered before the first subscription. After unsubscribing the plugin still
    // calls the listener, but RxJS ignores the value.
    return new Observable((subscriber) => {
      if (this.isNotifiable()) {
        register((value) => subscriber.next(value)).catch((error: unknown) =>
          this.logFcmError(operation, error),
        );
      }
    });
  }
}

export class CurrentPushMessaging extends PushMessaging {
  protected readonly plugin = 'firebase.messaging';

  /** Undefined when the push service fails. */
  async getToken(): Promise<string | undefined> {
    if (!this.isNotifiable()) {
      return '';
    }
    try {
      return await deviceService('push').getToken();
    } catch {
      this.logFcmError('getToken');
      return undefined;
    }
  }

  onTokenRefresh(): Observable<string | undefined> {
    // `async` turns an error thrown by `deviceService` into a rejection, which `listen` logs. The
    // token is fetched anew on each renewal; as `getToken` catches its failures, subscribers then
    // receive undefined.
    return this.listen('onTokenRefresh', async (publish) =>
      deviceService('push').onTokenRefresh(() => void this.getToken().then(publish)),
    );
  }

  /** This service reports messages while the app is in front, without their data. */
  onNotification(): Observable<IFCMNotificationData> {
    return this.listen('onMessage', async (publish) =>
      deviceService('push').onMessage(({ gcm }) =>
        publish({
          wasTapped: true,
          notification: { title: gcm?.title, body: gcm?.body, icon: gcm?.imageUrl },
          data: {},
        }),
      ),
    );
  }
}

export class LegacyPushMessaging extends PushMessaging {
  protected readonly plugin = 'FCMPlugin';

  async getToken(): Promise<string> {
    if (!this.isNotifiable()) {
      return '';
    }
    try {
      return await deviceService('legacyPush').getToken();
    } catch (error) {
      this.logFcmError('getToken', error);
      throw error;
    }
  }

  onTokenRefresh(): Observable<string> {
    return this.listen('onTokenRefresh', async (publish) =>
      deviceService('legacyPush').onTokenRefresh(publish),
    );
  }

  onNotification(): Observable<IFCMNotificationData> {
    return this.listen('onNotification', async (publish) =>
      deviceService('legacyPush').onMessage((message) => {
        // One unreadable message, for example with broken JSON, is logged and dropped, and the
        // listener goes on with the next.
        try {
          publish(this.mapToIFCMNotificationData(message));
        } catch (error) {
          this.logFcmError('onNotification', error);
        }
      }),
    );
  }

  mapToIFCMNotificationData(message: Record<string, unknown>): IFCMNotificationData {
    // The mere presence of `foreground` marks a message as tapped, whatever its value. Its data
    // are JSON text; an empty text becomes an empty object, because parsing it would throw.
    if (Object.hasOwn(message, 'foreground')) {
      const { title, text: body, sound, smallIcon: icon, data } = message as Record<string, string>;
      return {
        wasTapped: true,
        notification: { title, body, sound, icon },
        data: data ? JSON.parse(data) : {},
      };
    }
    // `data` collects all fields not named here. The result holds this same object, so what is
    // added to `data` further down reaches the caller too.
    const { notification, aps, wasTapped, ...data } = message;
    const result: IFCMNotificationData = { wasTapped: !!wasTapped, data };
    if (notification !== undefined) {
      result.notification = JSON.parse(notification as string);
    }
    if (aps && this.client.type === ClientType.ios) {
      const { wasTapped: wasApsTapped, ...apsData } = aps as Record<string, unknown>;
      // On iOS the flag inside `aps` wins, even when it is false; the outer one counts only when
      // the inner is missing.
      result.wasTapped = !!(wasApsTapped ?? wasTapped);
      // On equal names the value from `aps` replaces the outer one.
      Object.assign(data, apsData);
    } else if (aps) {
      data['aps'] = aps;
    }
    return result;
  }
}
