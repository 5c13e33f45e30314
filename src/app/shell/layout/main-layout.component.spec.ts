/*
 * Starts the router at an address that carries the result of a sign-in at another provider and
 * watches what the layout makes of it. The navigation frame is swapped for a bare one, so the
 * layout's own work runs without the menus and their services. The helper returns the stubbed
 * server callback and the logged errors, and the cases differ in the sign-in data and in the
 * server's answer.
 */
import { Location } from '@angular/common';
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router, RouterOutlet } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { CoreLogService } from '../../core/log/core-log.service';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
import { MainLayoutComponent } from './main-layout.component';
import { MainNavComponent } from './main-nav.component';

/**
 * Takes the selector of the real frame and passes its content through, so the router outlet inside
 * still works.
 */
@Component({ selector: 'main-nav', template: '<ng-content />' })
class BareNav {}

@Component({ template: '' })
class Screen {}

const complete =
  'provider=Google&access_token=secret1&refresh_token=secret2&registered=1&issued_utc=1&expires_utc=2&user_name=lena';

async function returnWith(signIn: string, answer: () => Promise<boolean>) {
  const ExternLoginCallback = vi.fn(answer);
  const error = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      provideRouter([
        {
          path: '',
          component: MainLayoutComponent,
          children: [
            { path: '', component: Screen },
            { path: 'userprofile', component: Screen },
          ],
        },
      ]),
      { provide: CoreCOMService, useValue: { environment: { client: { type: 0 } } } },
      { provide: CoreLogService, useValue: { error } },
      {
        provide: ObjObsInjectHelper,
        useValue: { quendoServer: { Auth: { ExternLoginCallback } } },
      },
    ],
  }).overrideComponent(MainLayoutComponent, {
    remove: { imports: [MainNavComponent] },
    add: { imports: [BareNav, RouterOutlet] },
  });
  // The sign-in travels as base64 in one parameter; lng stands beside it to show that other
  // parameters survive.
  const query = new URLSearchParams({ extern_login: btoa(signIn), lng: 'de' });
  await RouterTestingHarness.create(`/?${query}`);
  // The layout does not wait for the sign-in to finish, so a timer lets the pending promises run
  // first.
  await new Promise((resolve) => setTimeout(resolve));
  // The second argument of a log call is its text, which the cases compare.
  return { ExternLoginCallback, messages: error.mock.calls.map((call) => call[1]), error };
}

it('finishes a sign-in at another provider and keeps its tokens out of the address', async () => {
  const { ExternLoginCallback, error } = await returnWith(
    complete,
    () => new Promise(() => undefined),
  );
  expect(ExternLoginCallback).toHaveBeenCalledWith(expect.objectContaining({ user_name: 'lena' }));
  expect(TestBed.inject(Location).path()).toBe('?lng=de');
  expect(error).not.toHaveBeenCalled();
});

it.each([
  ['taken', complete, async () => true, '/userprofile', []],
  ['refused', complete, async () => false, '/?', ['External login not works']],
  [
    'incomplete',
    'provider=Google&access_token=secret1',
    async () => true,
    '/?',
    ['extern_login_data was not complete:'],
  ],
  [
    'failed',
    complete,
    () => Promise.reject(new Error()),
    '/?',
    ['_quendoServer.Auth.ExternLoginCallback'],
  ],
])('a sign-in %s', async (_, signIn, answer, address, expected) => {
  const { messages, error } = await returnWith(signIn, answer);
  expect(TestBed.inject(Router).url).toContain(address);
  expect(messages).toEqual(expected);
  // Looks through all arguments of the log calls, so a token inside an object would be found too.
  expect(JSON.stringify(error.mock.calls)).not.toContain('secret');
});
