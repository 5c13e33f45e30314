/*
 * Registers the guest's seat with the hub for notices, by web push or by SMS. `setNotification`
 * chooses the way: push fetches the hub's key, gets permission, subscribes in the browser and
 * sends the subscription, while SMS sends the number directly. Both end in `register`. A failed
 * push answers false, so that the caller can go on to SMS, whereas a failed SMS call rejects.
 */
import { inject, Service } from '@angular/core';
import { CoreLogService } from '../../core/log/core-log.service';
import { within } from '../../core/utilities/time-limit';
import { HubRequestStatus, RegisterNotificationType } from '../../server/table-records';
import { hubPatience, TableHub } from './table-hub';

/**
 * Turns the hub's base64url key into the bytes that `subscribe` takes. `-_8` becomes `+/8`, is
 * padded from 3 to 4 characters as `+/8=`, and gives 251 and 255.
 */
function bytesOf(base64url: string): Uint8Array<ArrayBuffer> {
  const base64 = base64url.replaceAll('-', '+').replaceAll('_', '/');
  const padded = base64.padEnd(Math.ceil(base64.length / 4) * 4, '=');
  return Uint8Array.from(atob(padded), (letter) => letter.charCodeAt(0));
}

/** Registers the seat for the notice that an order is ready. The hub sends the notices itself. */
@Service()
export class ReadyNotices {
  private readonly log = inject(CoreLogService);
  private readonly hub = inject(TableHub);
  /**
   * Set only while a call is under way. It is cleared on success and failure alike, so a later
   * call asks the hub afresh.
   */
  private numberRead?: Promise<string>;

  /** Screens ask at every change of the table, and share the call that is on its way. */
  GetNotificationInfo(): Promise<string> {
    return (this.numberRead ??= this.hub
      .ask('GetNotificationInfo')
      .then(({ info }) => (typeof info === 'string' ? info : ''))
      .finally(() => (this.numberRead = undefined)));
  }

  /**
   * Whether the hub accepted the registration. Only an SMS registration rejects without a
   * connection.
   */
  async setNotification(kind: 'SMS' | 'Push', data?: string | null): Promise<boolean> {
    const tag = 'InHouseOrderService.setNotification';
    if (kind === 'Push') {
      if (data) {
        this.log.info(tag, 'Push needs no data');
      }
      return this.registerPush().catch((error) => {
        this.log.error(tag, 'Push catch', error);
        return false;
      });
    }
    // Checked at run time as well. An empty string passes; the log gets the kind, not the number.
    if (kind !== 'SMS' || typeof data !== 'string') {
      this.log.error(tag, kind === 'SMS' ? 'SMS need number as data' : 'unknown kind', kind);
      return false;
    }
    return this.register(RegisterNotificationType.SMS, data);
  }

  canUseNotification(): boolean {
    return 'Notification' in window;
  }

  canUseWebPush(): boolean {
    return 'PushManager' in window;
  }

  /**
   * The browser prompts only while the guest has not decided; a prompt closed without a choice
   * gives `default`, which counts as no.
   */
  async getPermissionForPushNotification(): Promise<boolean> {
    try {
      return (await Notification.requestPermission()) === 'granted';
    } catch (error) {
      this.log.error('InHouseOrderService.getPermissionForPushNotification', 'catch', error);
      return false;
    }
  }

  private async registerPush(): Promise<boolean> {
    const { key } = await this.hub.ask('GetVapidPublicKey');
    const isPossible = this.canUseWebPush() && this.canUseNotification();
    // The permission comes last, so the guest is not prompted when push could not work anyway.
    if (!isPossible || !key || !(await this.getPermissionForPushNotification())) {
      return false;
    }
    // Resolves with undefined if there is no service worker, where `serviceWorker.ready` would
    // wait without end.
    const registration = await navigator.serviceWorker.getRegistration();
    if (!registration) {
      throw new Error('no service worker');
    }
    const { pushManager } = registration;
    // A browser refuses to subscribe with another key while an old subscription exists. If a later
    // step fails, the old one is gone nevertheless.
    await (await pushManager.getSubscription())?.unsubscribe();
    const subscription = await within(
      hubPatience,
      pushManager.subscribe({ userVisibleOnly: true, applicationServerKey: bytesOf(key) }),
      new Error('the push service does not answer'),
    );
    // `JSON.stringify` uses the subscription's own `toJSON`, which yields its endpoint and keys.
    return this.register(RegisterNotificationType.WebPush, JSON.stringify(subscription));
  }

  private async register(type: RegisterNotificationType, data: string): Promise<boolean> {
    const { status } = await this.hub.ask('RegisterNotification', { type, data });
    return status === HubRequestStatus.Okay;
  }
}
