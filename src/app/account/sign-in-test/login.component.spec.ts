/*
 * Presses one button of LoginComponent per case and compares what happened, in order, with an
 * expected list. The helper tap builds everything anew: it stubs the browser's request class, the
 * file system, the server and the log, and each stub writes into one shared list of events. No
 * request leaves the test.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { of } from 'rxjs';
import { settled } from '../../../testing/settled';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { CoreLogService } from '../../core/log/core-log.service';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
import { CommunicationData } from '../../store/user/communication-data.service';
import { LoginComponent } from './login.component';

async function tap(label: string, { hasFiles = true, status = 200 } = {}) {
  const events: string[] = [];
  // Joins only the first two arguments. A notification's third one is dropped, so title and text
  // become "title: text".
  const note = (...parts: unknown[]) => void events.push(parts.slice(0, 2).join(': '));
  vi.stubGlobal(
    'XMLHttpRequest',
    class extends XMLHttpRequest {
      /**
       * Replays what download listens for: a progress event and then the end. The status is
       * defined on the instance because the inherited property has only a getter.
       */
      override send(): void {
        Object.defineProperty(this, 'status', { value: status });
        const progress = { lengthComputable: true, loaded: 2, total: 3 };
        this.dispatchEvent(new ProgressEvent('progress', progress));
        this.dispatchEvent(new ProgressEvent('loadend'));
      }
    },
  );
  const fileSystem = {
    // Rejects when hasFiles is false, which stops TestDownload before any request is made.
    createFile: async (_: unknown, folder: string, name: string) =>
      hasFiles ? { toURL: () => `${folder}/${name}` } : Promise.reject(new Error()),
    writeToFileByEntry: async () => note('written'),
  };
  const environment = { client: {}, fileSystem, notification: { info: note } };
  const quendoServer = {
    Api: { GetDeviceToken: async () => 'secret' },
    Auth: {
      SignInNobody: async () => true,
      SignInAnonymous: () => Promise.reject(new Error('no internet')),
      ExternLoginRedirect: async (provider: string) => note('leaves for', provider),
    },
  };
  // Leaves out the tag and the error, so the expected lists hold only the text after "log".
  const log = (_tag: string, text: string) => note('log', text);
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      { provide: CoreCOMService, useValue: { environment } },
      { provide: CoreLogService, useValue: { error: log, debug: log } },
      { provide: ObjObsInjectHelper, useValue: { quendoServer } },
      { provide: CommunicationData, useValue: { LayoutClass: () => of('layout-dark') } },
    ],
  });
  const fixture = TestBed.createComponent(LoginComponent);
  await fixture.whenStable();
  const buttons = (fixture.nativeElement as HTMLElement).querySelectorAll('button');
  // Compares with the label as written in the component. A label that no button bears fails the
  // test here.
  [...buttons].find(({ textContent }) => textContent.trim() === label)!.click();
  // The click does not hand back the promise of the action, so its outcome has to be waited for
  // separately.
  await settled();
  return events;
}

// Otherwise the next case would extend the stubbed request class in place of the real one.
afterEach(() => vi.unstubAllGlobals());

/**
 * 2 of 3 bytes are 66.67 percent, which the component cuts to 66 rather than rounding to 67.
 */
const progress = 'TestDownload progress: 66%';

// An empty list means that the button has no action. With status 404 the progress still comes
// first, because the status is looked at only when the request ends.
it.each([
  ['StartSync', {}, []],
  ['GetDeviceToken', {}, ['NobodyLogin success: success=secret']],
  ['Login_Nobody', {}, ['log: NobodyLogin success=true', 'NobodyLogin success: success=true']],
  ['Login_Anonymous', {}, ['log: _quendoServer.Auth.SignInAnonymous']],
  ['Über Google anmelden', {}, ['leaves for: Google']],
  [
    'phLogin_TestDownload',
    {},
    [
      progress,
      'written',
      'Successful download..: download complete: test/map-current-location.png',
    ],
  ],
  ['phLogin_TestDownload', { status: 404 }, [progress, 'log: fileTransfer.download']],
  ['phLogin_TestDownload', { hasFiles: false }, ['TestDownload fail: debug']],
])('%s %o', async (label, device, expected) => {
  expect(await tap(label, device)).toEqual(expected);
});
