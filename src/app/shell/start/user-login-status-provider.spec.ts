/*
 * Tests which way checkLoginStatus takes for each restored state, and how a customer record that
 * failed to load is fetched later. The real provider and helper are used; creating the provider
 * builds the quendoServer, whose Auth and Api are then spied on. That is why the provider is
 * injected before the helper's quendoServer is read.
 */
import { TestBed } from '@angular/core/testing';
import { ValueStorageFacility } from '../../core/environment/value-storage-facility';
import { ErrorNotice } from '../../core/http/error-notice';
import { MissingContent } from '../../store/missing-content';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
import { UserHelperService } from '../../store/user/user-helper.service';
import { ValueStorage } from '../../store/value-storage';
import { UserLoginStatusProvider } from './user-login-status-provider';

describe('UserLoginStatusProvider', () => {
  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [
        { provide: ErrorNotice, useValue: {} },
        { provide: ValueStorageFacility, useExisting: ValueStorage },
      ],
    });
  });
  afterEach(() => vi.restoreAllMocks());

  // A flag left out counts as false, so an empty object stands for a device with nothing stored.
  interface Restored {
    isActive?: boolean;
    isCustomer?: boolean;
    isRegistered?: boolean;
  }

  it.each<[string, Restored, string[]]>([
    ['restores nobody', { isActive: true }, []],
    [
      'restores a registered customer',
      { isActive: true, isCustomer: true, isRegistered: true },
      [],
    ],
    ['replaces an incomplete customer', { isActive: true, isCustomer: true }, ['anew']],
    ['signs in when nothing is stored', {}, ['if needed']],
  ])('%s', async (_, { isActive = false, isCustomer = false, isRegistered = false }, signIns) => {
    const provider = TestBed.inject(UserLoginStatusProvider);
    const { Auth } = TestBed.inject(ObjObsInjectHelper).quendoServer;
    const done: string[] = [];
    vi.spyOn(Auth, 'SingInFromStorage').mockResolvedValue(isActive);
    vi.spyOn(Auth, 'IsActive', 'get').mockReturnValue(isActive);
    vi.spyOn(Auth, 'HoldsCustomer', 'get').mockReturnValue(isCustomer);
    // The two sign-in methods leave different words in the list, so the test sees which one ran.
    // The pushed length is never 0, so both answer true, as a successful sign-in does.
    vi.spyOn(Auth, 'SignInAnonymousOrNobody').mockImplementation(async () => !!done.push('anew'));
    vi.spyOn(Auth, 'SignInAnonymousOrNobodyIfNeed').mockImplementation(
      async () => !!done.push('if needed'),
    );
    vi.spyOn(TestBed.inject(UserHelperService), 'IsRegistrationConfirmed').mockResolvedValue(
      isRegistered,
    );
    expect(await provider.checkLoginStatus()).toBe(true);
    expect(done).toEqual(signIns);
  });

  // The first request fails and rejects the check, yet it leaves a retry behind. askAgain triggers
  // that retry, which fails too and queues itself anew, until an answer with a name registers the
  // customer.
  it('asks again for a record that failed at the start, until it registers the customer', async () => {
    const provider = TestBed.inject(UserLoginStatusProvider);
    const { Api, Auth } = TestBed.inject(ObjObsInjectHelper).quendoServer;
    vi.spyOn(Auth, 'SingInFromStorage').mockResolvedValue(true);
    vi.spyOn(Auth, 'IsActive', 'get').mockReturnValue(true);
    vi.spyOn(Auth, 'HoldsCustomer', 'get').mockReturnValue(true);
    const request = vi.spyOn(Api, 'RequestData').mockRejectedValue(new Error('no answer'));
    await expect(provider.checkLoginStatus()).rejects.toThrow('no answer');

    MissingContent.askAgain();
    await vi.waitFor(() => expect(request).toHaveBeenCalledTimes(2));

    request.mockResolvedValue({ fname: 'Mia' });
    // A retry is queued again only once its failure has been handled, so askAgain is repeated on
    // each poll instead of being called once.
    await vi.waitFor(() => {
      MissingContent.askAgain();
      expect(TestBed.inject(UserHelperService).IsRegistered).toBe(true);
    });
  });
});
