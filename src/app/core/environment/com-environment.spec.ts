import { TestBed } from '@angular/core/testing';
import { firstValueFrom, timeout, toArray, take } from 'rxjs';
import { playSimulatedPhone, type SimulatedPhone } from '../../../testing/simulated-phone';
import { EnvDir } from '../files/env-dir';
import type { ComEnvironment } from './com-environment';
import { CoreCOMService } from './core-com.service';

describe('the environment on a phone', () => {
  let phone: SimulatedPhone;
  let environment: ComEnvironment;

  beforeEach(() => {
    window.skipLocalNotificationReady = true;
    phone = playSimulatedPhone();
    phone.obey({ link: 'quendo4711://table/1' });
    environment = TestBed.inject(CoreCOMService).environment;
  });

  it('has camera and diagnostics before anybody hears that the device is ready', async () => {
    expect(environment.QRCodeScanner).toBeUndefined();
    document.dispatchEvent(new Event('deviceready'));
    await firstValueFrom(environment.events.deviceReady);
    expect(environment.QRCodeScanner).toBeDefined();
    expect(await environment.Diagnostic!.isLocationEnabled()).toBe(true);
  });

  it('hands every app link to whoever comes late', async () => {
    await firstValueFrom(environment.events.externIntent);
    phone.obey({ link: 'quendo4711://table/2' });
    const links = environment.events.externIntent.pipe(take(2), toArray(), timeout(100));
    expect(await firstValueFrom(links)).toEqual(['quendo4711://table/1', 'quendo4711://table/2']);
  });

  it('keeps the tap that started the app until the app asks for it', async () => {
    phone.obey({ tap: { data: { ContentType: 0, ContentID: 7 } } });
    const clicks = environment.notification.observeClick().pipe(timeout(100));
    expect((await firstValueFrom(clicks)).data).toEqual({ ContentType: 0, ContentID: 7 });
  });

  it('writes a file', async () => {
    const file = await environment.fileSystem.createFile(EnvDir.data, 'store', 'news.json');
    await environment.fileSystem.writeStringToFileByEntry(file, 'abc', false);
    expect(await environment.fileSystem.readStringFromFileByEntry(file)).toBe('abc');
  });
});
