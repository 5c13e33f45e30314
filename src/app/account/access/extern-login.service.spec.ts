/*
 * Checks both halves of a sign-in at another provider. ExternLoginReturn takes the result out of
 * the address when the guest comes back, and ExternLoginService turns that result into a session
 * and a navigation. The second half is tested by recording navigations, logged texts, messages and
 * sign-outs in one list, so the order of the steps counts as well as their presence.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { provideSnackBar } from '../../../testing/messages';
import { CoreLogService } from '../../core/log/core-log.service';
import { ExternLoginReturn } from '../../shell/routing/extern-login-return';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
import { UserHelperService } from '../../store/user/user-helper.service';
import { ExternLoginService } from './extern-login.service';

/**
 * Both tokens contain the word secret, so that the last check of the sign-in cases can find them
 * in whatever was logged.
 */
const complete =
  'provider=Google&access_token=secret1&refresh_token=secret2&registered=1&issued_utc=1&expires_utc=2&user_name=lena';

// The cases rewrite the address of the page that runs the tests, so it is put back for the next
// one.
afterEach(() => history.replaceState(null, '', '/'));

// The result may stand in the query or behind the hash. The rest of the address must stay as it
// was written: 'x+y%2F' would change if the query were parsed and built anew.
it.each([
  ['/shop/?extern_login=a%2Bb%3D', '/shop/'],
  ['/shop/?hash=x+y%2F&extern_login=a%2Bb%3D&lng=de#/news', '/shop/?hash=x+y%2F&lng=de#/news'],
  ['/shop/?lng=de#/?extern_login=a%2Bb%3D', '/shop/?lng=de#/'],
])('takes the tokens out of %s', (address, left) => {
  history.replaceState(null, '', address);
  const returned = new ExternLoginReturn();
  expect(location.href).toBe(location.origin + left);
  // The value comes out decoded, 'a%2Bb%3D' as 'a+b=', and can be taken only once: the second call
  // gives null.
  expect([returned.take(), returned.take()]).toEqual(['a+b=', null]);
});

it('forgets that a sign-in was begun when the guest comes back without a result', () => {
  sessionStorage.setItem('quendoExternLogin', 'Google');
  new ExternLoginReturn();
  expect(sessionStorage.getItem('quendoExternLogin')).toBeNull();
});

const [yes, no] = [async () => true, async () => false];
const fails = () => Promise.reject(new Error());
const callbackFailed = '_quendoServer.Auth.ExternLoginCallback';

// Each row gives the encoded result, how the callback and the registration check behave, and the
// events expected in order. In the last row the session already exists when the check fails, so
// the sign-out comes before the log entry and the message.
it.each([
  ['taken', complete, yes, yes, ['/userprofile']],
  ['of a customer without a name', complete, yes, no, ['/registrationdata']],
  ['refused', complete, no, yes, ['External login not works', 'failed']],
  [
    'incomplete',
    'provider=Google&access_token=secret1',
    yes,
    yes,
    ['extern_login_data was not complete:', 'failed'],
  ],
  ['failed', complete, fails, yes, [callbackFailed, 'failed']],
  ['without a record', complete, yes, fails, ['signed out', callbackFailed, 'failed']],
])('a sign-in %s', async (_, result, ExternLoginCallback, IsRegistrationConfirmed, expected) => {
  const events: string[] = [];
  const note = (event: string) => events.push(event);
  const error = vi.fn((_tag: string, text: string) => note(text));
  const Auth = { ExternLoginCallback, SignInAnonymousOrNobody: () => note('signed out') };
  TestBed.configureTestingModule({
    providers: [
      { provide: Router, useValue: { navigateByUrl: note } },
      { provide: CoreLogService, useValue: { error } },
      { provide: ObjObsInjectHelper, useValue: { quendoServer: { Auth } } },
      { provide: UserHelperService, useValue: { IsRegistrationConfirmed } },
      provideSnackBar(note),
    ],
  });
  await TestBed.inject(ExternLoginService).finish(btoa(result), '/userprofile');
  expect(events).toEqual(expected);
  // Looks through all arguments of the log calls, not just the texts, because the service also
  // logs the fields of the result. It must strip both tokens from them first.
  expect(JSON.stringify(error.mock.calls)).not.toContain('secret');
});
