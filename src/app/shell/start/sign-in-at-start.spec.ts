/*
 * Checks the order and the time limit of signInAtStart with its surroundings replaced by fakes.
 * Each fake writes its name into a shared list of steps, so a test reads the sequence of
 * migration, sign-in and first content from one array. The tests steer the sign-in through the
 * promise they pass to setUp, and the connection through a Subject they fire by hand.
 */
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { ContentType } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
import { ObjectObserverRegistry } from '../../store/object-observer-registry';
import { StoreMigration } from '../../store/store-migration';
import { signInAtStart } from './sign-in-at-start';
import { UserLoginStatusProvider } from './user-login-status-provider';

/**
 * Builds a fresh TestBed and returns the handles of one test. The sign-in's outcome comes from the
 * caller, and isMobile chooses between the two orders in which content is requested.
 */
function setUp(signIn: () => Promise<boolean>, isMobile = false) {
  const online = new Subject<void>();
  const environment = { client: { isMobile }, events: { online } };
  const steps: string[] = [];
  vi.spyOn(StoreMigration, 'Update').mockImplementation(async () => void steps.push('migration'));
  const checkLoginStatusAndBlackListDevice = vi.fn(() => {
    steps.push('sign-in');
    return signIn();
  });
  TestBed.configureTestingModule({
    providers: [
      { provide: CoreCOMService, useValue: { environment } },
      { provide: ObjObsInjectHelper, useValue: {} },
      { provide: CoreLogService, useValue: { error: vi.fn() } },
      { provide: UserLoginStatusProvider, useValue: { checkLoginStatusAndBlackListDevice } },
    ],
  });
  // push returns the new length, which is at least 1, so the negation records the step and answers
  // false in one expression.
  const ContainsByFilter = async () => !steps.push('news');
  vi.spyOn(ObjectObserverRegistry, 'GetObjectObserverByInjectionHelper').mockReturnValue({
    ContainsByFilter,
  } as never);
  // signInAtStart calls inject, which works only inside an injection context.
  const start = (...content: ContentType[]) =>
    TestBed.runInInjectionContext(() => signInAtStart(content));
  return { online, steps, start };
}

describe('signInAtStart', () => {
  afterEach(() => {
    vi.useRealTimers();
    vi.restoreAllMocks();
  });

  it('migrates the stores before it signs in, and signs in when that fails', async () => {
    const { steps, start } = setUp(async () => true);
    await start();
    expect(steps).toEqual(['migration', 'sign-in']);

    // The rejecting mock replaces the one that recorded 'migration', so the second start adds only
    // 'sign-in' to the same list.
    vi.mocked(StoreMigration.Update).mockRejectedValue(new Error('newer store'));
    await start();
    expect(steps).toEqual(['migration', 'sign-in', 'sign-in']);
  });

  it.each([
    ['a browser', false, ['migration', 'sign-in', 'news']],
    ['a phone, which may have to register first', true, ['migration', 'sign-in']],
  ])('asks for the first content while it signs in: %s', async (_, isMobile, expected) => {
    // Keeps the sign-in open until the test calls finish, so the steps taken before and after its
    // end can be told apart.
    let finish!: (isSignedIn: boolean) => void;
    const signingIn = new Promise<boolean>((resolve) => (finish = resolve));
    const { steps, start } = setUp(() => signingIn, isMobile);
    const started = start(ContentType.News);
    // A timer fires only after the pending promise callbacks have run, so every step that does not
    // depend on the sign-in has been recorded by then.
    await new Promise((resolve) => setTimeout(resolve));
    expect(steps).toEqual(expected);
    finish(true);
    await started;
    expect(steps).toEqual(['migration', 'sign-in', 'news']);
  });

  it('completes without a sign-in and tries again each time the device comes online', async () => {
    const { online, steps, start } = setUp(() => Promise.reject(new Error('no internet')));
    await start();
    online.next();
    // Each failed attempt listens for one online event only. The second event must wait until the
    // retry has failed and subscribed again, or nobody would hear it.
    await vi.waitFor(() => expect(online.observed).toBe(true));
    online.next();
    await vi.waitFor(() => expect(steps).toEqual(['migration', 'sign-in', 'sign-in', 'sign-in']));
  });

  it('does not wait for a silent backend', async () => {
    vi.useFakeTimers();
    const { start } = setUp(() => new Promise(() => undefined));
    const started = start();
    // Matches the longest wait of signInAtStart; the sign-in never settles here, so only the timer
    // can end the race.
    await vi.advanceTimersByTimeAsync(10_000);
    await expect(started).resolves.toBeUndefined();
  });
});
