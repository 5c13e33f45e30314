/*
 * Runs the debug view against fake services and checks which text its `pre` element shows. The
 * error log answers at once, while the push token stays pending until the test releases it. That
 * gap lets the test switch pages first and then deliver a late answer.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { CoreLogService } from '../../core/log/core-log.service';
import { DebugViewComponent } from './debug-view.component';

it('shows the answers for the open page only', async () => {
  // Set when the view calls getToken, so the Info page has to be opened before answerToken is
  // called.
  let answerToken!: (token: string) => void;
  const environment = {
    client: { model: 'Phone', manufacturer: 'Simulator', type: 1 },
    firebaseCloudMessaging: { getToken: () => new Promise((done) => (answerToken = done)) },
  };
  const log = { readError: async () => 'broken', readInfo: async () => 'started' };
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      { provide: CoreCOMService, useValue: { environment } },
      { provide: CoreLogService, useValue: log },
    ],
  });
  const view = TestBed.createComponent(DebugViewComponent);
  const element: HTMLElement = view.nativeElement;
  // Clicks the button with exactly this text, lets pending promises run, then reads the page.
  // Without a name no button matches, so it only waits and reads.
  const page = async (name?: string) => {
    const buttons = [...element.querySelectorAll('button')];
    buttons.find(({ textContent }) => textContent === name)?.click();
    await new Promise((resolve) => setTimeout(resolve));
    await view.whenStable();
    return element.querySelector('pre')!.textContent;
  };

  expect(await page()).toBe('broken');
  const info = await page('Info');
  expect(info).toMatch(/^Device Info:\r\nenvClient.model: Phone\r\n/);
  expect(info).toMatch(/\r\ndevice.version: \r\n\r\n Ende Log\r\nLog Info:\r\nstarted$/);
  expect(await page('Error')).toBe('broken');
  // The token arrives while the Error page is open; the text must stay "broken".
  answerToken('push');
  expect(await page()).toBe('broken');
});
