/*
 * On an online phone, compares the current language and push token with the values in the device
 * storage and calls UpdateDevice when at least one differs. follow starts this once and repeats it
 * on a token refresh or an online event, so a change made offline is noticed when the connection
 * returns.
 */
import { inject, Service } from '@angular/core';
import { merge } from 'rxjs';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { CoreLogService } from '../../core/log/core-log.service';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';

const tag = 'AppComponent.tryUpdatingDevice';

/** Keeps what the backend knows of this phone current: its language and its push token. */
@Service()
export class DeviceRegistration {
  private readonly log = inject(CoreLogService);
  private readonly helper = inject(ObjObsInjectHelper);
  private readonly environment = inject(CoreCOMService).environment;

  /** Now, whenever the push service renews the token, and whenever the device goes online. */
  follow(): void {
    const { events, firebaseCloudMessaging } = this.environment;
    void this.tryUpdatingDevice();
    merge(firebaseCloudMessaging.onTokenRefresh(), events.online).subscribe(
      () => void this.tryUpdatingDevice(),
    );
  }

  async tryUpdatingDevice(): Promise<void> {
    const { client, networkInformation, valueStorage, firebaseCloudMessaging } = this.environment;
    if (!client.isMobile || !networkInformation.isOnline) {
      return;
    }
    const { Api } = this.helper.quendoServer;
    const differs = async (key: string, now: Promise<unknown>, text: string) => {
      try {
        return (await valueStorage.get(0, key)) !== (await now);
      } catch (error) {
        this.log.error(tag, text, error);
        // An unreadable value counts as unchanged, so it causes no update by itself and does not
        // stop the other comparison.
        return false;
      }
    };
    const changed = await Promise.all([
      differs('lastSendLanguage', Api.getLanguage(), 'environment.valueStorage.get'),
      differs('quendoDeviceFCMToken', firebaseCloudMessaging.getToken(), 'compare FcmTokens'),
    ]);
    if (changed.includes(true)) {
      // Not awaited: tryUpdatingDevice resolves before the update has finished, and a failure is
      // only logged until the next trigger compares again.
      Api.UpdateDevice().catch((error) => {
        this.log.error(tag, 'quendoServer.Api.UpdateDevice', error);
      });
    }
  }
}
