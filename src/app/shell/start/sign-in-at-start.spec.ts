import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { CoreLogService } from '../../core/log/core-log.service';
import { StoreMigration } from '../../store/store-migration';
import { signInAtStart } from './sign-in-at-start';
import { UserLoginStatusProvider } from './user-login-status-provider';

function setUp(signIn: () => Promise<boolean>) {
  const online = new Subject<void>();
  const steps: string[] = [];
  vi.spyOn(StoreMigration, 'Update').mockImplementation(async () => void steps.push('migration'));
  const checkLoginStatusAndBlackListDevice = vi.fn(() => {
    steps.push('sign-in');
    return signIn();
  });
  TestBed.configureTestingModule({
    providers: [
      { provide: CoreCOMService, useValue: { environment: { events: { online } } } },
      { provide: CoreLogService, useValue: { error: vi.fn() } },
      { provide: UserLoginStatusProvider, useValue: { checkLoginStatusAndBlackListDevice } },
    ],
  });
  return { online, steps, start: () => TestBed.runInInjectionContext(signInAtStart) };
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

    vi.mocked(StoreMigration.Update).mockRejectedValue(new Error('newer store'));
    await start();
    expect(steps).toEqual(['migration', 'sign-in', 'sign-in']);
  });

  it('completes without a sign-in and tries again each time the device comes online', async () => {
    const { online, steps, start } = setUp(() => Promise.reject(new Error('no internet')));
    await start();
    online.next();
    await vi.waitFor(() => expect(online.observed).toBe(true));
    online.next();
    await vi.waitFor(() => expect(steps).toEqual(['migration', 'sign-in', 'sign-in', 'sign-in']));
  });

  it('does not wait for a silent backend', async () => {
    vi.useFakeTimers();
    const { start } = setUp(() => new Promise(() => undefined));
    const started = start();
    await vi.advanceTimersByTimeAsync(10_000);
    await expect(started).resolves.toBeUndefined();
  });
});
