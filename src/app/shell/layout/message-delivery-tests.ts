/*
 * Takes a browser from the permission prompt to a push subscription and posts that to the server,
 * which can then be asked to send a trial message. Registration runs through subscribe,
 * setSubscription and request in turn, and outcomes for the user end in report. Errors are caught
 * on the way and logged, so a caller's await does not tell success from failure.
 */
import { inject, Service } from '@angular/core';
import { AppEnvironmentConfig } from '../../../settings/app-environment-config';
import { SnackBarPanelClass } from '../../core/enumerations';
import { SnackBarMessage, SnackBarService } from '../../dialogs/messages/snack-bar.service';

/** On the page's own origin. */
const testService = '/push/api/notification/';

/** Tries out the delivery of messages; results go to the snack bar and the console. */
@Service()
export class MessageDeliveryTests {
  private readonly snackBar = inject(SnackBarService);
  private readonly publicKey = AppEnvironmentConfig.webPushPublicKey;
  /**
   * Reads publicKey while the fields are being set up, so it has to stay below that field.
   */
  private readonly options: PushSubscriptionOptionsInit = {
    userVisibleOnly: true,
    applicationServerKey: this.publicKey,
  };

  async registerPushNotification(): Promise<void> {
    try {
      if (!('Notification' in window)) {
        this.report('_NoNotification', SnackBarPanelClass.Error);
        // May wait without end: ready stays pending while no worker is active, so the report above
        // does not depend on it.
        const { pushManager } = await navigator.serviceWorker.ready;
        console.log(await pushManager.permissionState(this.options));
        console.log(await pushManager.subscribe(this.options));
      } else if ((await Notification.requestPermission()) !== 'granted') {
        console.log('no permission.');
        this.report('_NoPermission', SnackBarPanelClass.Error);
      } else {
        await this.subscribe();
      }
    } catch (error) {
      console.error('registerPushNotification', error);
    }
  }

  unregisterPushNotification(): void {
    this.report('_NotImplemented', SnackBarPanelClass.Error);
  }

  async sendPushNotification(): Promise<void> {
    await this.request('Send?body=halloQD', undefined, '_Success', SnackBarMessage.failed);
  }

  async registerSMSNotification(number: string): Promise<void> {
    if ('Notification' in window) {
      this.report('_NotImplemented', SnackBarPanelClass.Error);
      await this.setSubscription({ type: 'sms', data: number.trim() });
    }
  }

  unregisterSMSNotification(): void {
    this.report('_NotImplemented', SnackBarPanelClass.Error);
  }

  async sendSMSNotification(): Promise<void> {
    this.report('_NotImplemented', SnackBarPanelClass.Error);
    await this.sendPushNotification();
  }

  private async subscribe(): Promise<void> {
    const { pushManager } = (await navigator.serviceWorker.getRegistration())!;
    let subscription = await pushManager.getSubscription();
    // A subscription already held is still posted, so the server gets it again; the warning does
    // not end the method.
    if (subscription) {
      this.report('_AlreadySubscribet', SnackBarPanelClass.Warning);
    } else {
      const reply = await fetch(testService + 'GetPublicKey');
      // A status outside 200 to 299 ends here, before anything is subscribed or posted.
      if (!reply.ok) {
        console.log('fail get vapid_public_key', reply.statusText);
        return;
      }
      subscription = await pushManager.subscribe(this.options);
    }
    // The data field is JSON text within the JSON body, so the receiver has to parse twice.
    await this.setSubscription({
      type: 'push',
      publickey: this.publicKey,
      data: JSON.stringify(subscription),
    });
  }

  private setSubscription(body: object): Promise<void> {
    const request = {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify(body),
    };
    return this.request('SetSubscription', request, '_NowCanReciveMsg', '_NowCanReciveMsg');
  }

  private async request(
    path: string,
    request: RequestInit | undefined,
    answered: string,
    failed: string,
  ): Promise<void> {
    try {
      // fetch rejects when no reply comes, not on an error status, so a 500 still counts as
      // answered.
      console.log(path, (await fetch(testService + path, request)).status);
      this.report(answered, SnackBarPanelClass.Successful);
    } catch (error) {
      console.error(path, error);
      this.report(failed, SnackBarPanelClass.Error);
    }
  }

  private report(message: string, panelClass: SnackBarPanelClass): void {
    console.log(message);
    this.snackBar.ShowMessage(message, panelClass);
  }
}
