import { DestroyRef, inject } from '@angular/core';
import { AppSettings } from '../../../settings/app-settings';
import { ClientType } from '../environment/client-info';
import { CoreCOMService } from '../environment/core-com.service';

/** For a component that shows a code to be scanned: an Android screen stays on and bright. */
export function brightenWhileShown(): void {
  const { client, brightness } = inject(CoreCOMService).environment;
  if (client.type !== ClientType.android) {
    return;
  }
  // A device that refuses still shows the code.
  void Promise.allSettled([
    brightness.setBrightness(AppSettings.brightness.qr_code),
    brightness.setKeepScreenOn(true),
  ]);
  inject(DestroyRef).onDestroy(
    () =>
      void Promise.allSettled([brightness.resetBrightness(), brightness.setKeepScreenOn(false)]),
  );
}
