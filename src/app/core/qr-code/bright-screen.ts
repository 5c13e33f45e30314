import { DestroyRef, inject } from '@angular/core';
import { AppSettings } from '../../../settings/app-settings';
import { ClientType } from '../environment/client-info';
import { CoreCOMService } from '../environment/core-com.service';

/** On Android the screen stays bright and awake while the calling sheet shows a code. */
export function keepScreenBright(showsCode: boolean): void {
  const { brightness, client } = inject(CoreCOMService).environment;
  if (client.type !== ClientType.android) {
    return;
  }
  if (showsCode) {
    void Promise.allSettled([
      brightness.setBrightness(AppSettings.brightness.qr_code),
      brightness.setKeepScreenOn(true),
    ]);
  }
  inject(DestroyRef).onDestroy(
    () =>
      void Promise.allSettled([brightness.resetBrightness(), brightness.setKeepScreenOn(false)]),
  );
}
