/*
 * Exercises the like, rating, registration and profile services together with their shared base,
 * against stores in memory and a mocked backend. Each test calls setUp first, which replaces the
 * store registry and configures the injector, and only then injects a service, because the
 * services fetch their store and dependencies while being constructed. The tests then set backend
 * answers or stored values and check both what the services return and what is left in the stores
 * or on the device.
 */
import { Injector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { ContentType, Ordertype } from '../../core/enumerations';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { CoreLogService } from '../../core/log/core-log.service';
import { CoreUtils } from '../../core/utilities/core-utils';
import { UserInfo } from '../../server/user-info';
import { DataModelBase } from '../data-model-base';
import { LikeDataModel, RatingDataModel } from '../models/like-rating';
import { ObjObsInjectHelper } from '../obj-obs-inject-helper';
import { ObjectObserverRegistry } from '../object-observer-registry';
import { LikeService } from './like.service';
import { RatingService } from './rating.service';
import { UserHelperService } from './user-helper.service';
import { UserProfileService } from './user-profile.service';

/**
 * Stands for the object observer with just the members that the services use. Records are held by
 * reference, so a service that changes a record it has read changes the stored one as well.
 */
class MemoryStore {
  /**
   * OpinionService reads this while it is constructed, so it has to exist even though nothing here
   * emits on it.
   */
  readonly ObserveChanges = new Subject<string[]>();
  readonly records = new Map<unknown, DataModelBase>();

  GetObject = async (key: string) => this.records.get(key);
  /**
   * A Map keeps insertion order, which is why tests can compare the results as ordered lists.
   */
  GetObjectsByFilter = async (filter: (record: DataModelBase) => boolean) =>
    [...this.records.values()].filter(filter);
  /**
   * The key comes from the record itself, such as 4|1234 for content type 4 and id 1234. Saving
   * the same item again replaces its entry instead of adding one.
   */
  SetObject = async (record: DataModelBase) => void this.records.set(record.DM_Key, record);
  SetObjectsIntern = async (records: DataModelBase[]) =>
    records.forEach((record) => this.records.set(record.DM_Key, record));
}

/** An environment, a backend whose answers the test sets, and stores in memory. */
function setUp({ isOnline = true, isMobile = true } = {}) {
  const stores = new Map<ContentType, MemoryStore>();
  // The static method is replaced before any service is injected, since OpinionService calls it in
  // a field initialiser.
  vi.spyOn(ObjectObserverRegistry, 'GetObjectObserverByInjectionHelper').mockImplementation(
    (type) => {
      // One store per content type, so a test that looks into the map sees the very store the
      // service writes to.
      const store = stores.get(type) ?? new MemoryStore();
      stores.set(type, store);
      return store as never;
    },
  );
  const quendoServer = {
    Api: { RequestData: vi.fn() },
    Auth: {
      SignOut: vi.fn(async () => true),
      AnonymizeCustomer: vi.fn(),
      SignInAnonymousOrNobodyIfNeed: vi.fn(async () => true),
    },
    User: {
      MarkOutdated: vi.fn(),
      GetUserInfo: vi.fn<() => Promise<UserInfo | undefined>>(async () => undefined),
      GetStoredUserInfo: vi.fn<() => Promise<UserInfo | undefined>>(async () => undefined),
      ObserveUserDataChanged: new Subject<UserInfo | undefined>(),
    },
  };
  // Held in an object so that tests can replace the last order after setUp has returned and the
  // storage below still sees it.
  const device: { lastOrder?: object } = {};
  const environment = {
    networkInformation: { isOnline },
    client: { isMobile },
    valueStorage: {
      get: async () => device.lastOrder,
      set: async (_hive: number, _key: string, value: object) => {
        // The delay makes a write finish later than its call. Code that goes on without awaiting
        // it can then be noticed.
        await CoreUtils.wait(1);
        device.lastOrder = value;
      },
    },
  };
  TestBed.configureTestingModule({
    providers: [
      { provide: CoreCOMService, useValue: { environment } },
      { provide: CoreLogService, useValue: { error: vi.fn() } },
      { provide: ObjObsInjectHelper, useValue: { quendoServer } },
    ],
  });
  return { device, quendoServer, stores };
}

/**
 * Builds a real UserInfo instead of a plain object, so that members defined by the class are there
 * too.
 */
function customer(fields: Partial<UserInfo>): UserInfo {
  return Object.assign(new UserInfo(), fields);
}

// Puts back the registry method and console.warn, which are shared by all tests.
afterEach(() => vi.restoreAllMocks());

describe('LikeService', () => {
  it('keeps likes on an offline phone, also taken back ones', async () => {
    // Offline on a phone, the default for isMobile, so each SetLike below goes straight to the
    // local fallback.
    const { stores } = setUp({ isOnline: false });
    const service = TestBed.inject(LikeService);
    await service.SetLike(true, ContentType.Location, 1234);
    await service.SetLike(true, ContentType.Location, 26);
    // Same id as the location before, but another type: the two must not overwrite each other.
    await service.SetLike(true, ContentType.News, 26);
    expect(await service.HasLike(ContentType.Location, 1234)).toBe(true);
    expect(await service.GetContentIDForActiveLikes(ContentType.Location)).toEqual([1234, 26]);

    await service.SetLike(false, ContentType.Location, 1234);
    expect(await service.HasLike(ContentType.Location, 1234)).toBe(false);
    // Location is content type 4 and news is 0. The key 4|1234 is absent because its record is now
    // marked deleted.
    expect((await service.GetAllActiveLikes()).map(({ DM_Key }) => DM_Key)).toEqual([
      '4|26',
      '0|26',
    ]);
    // The record taken back is still in the store; only the queries leave it out.
    expect(stores.get(ContentType.Like)!.records.get('4|1234')).toMatchObject({ deleted: true });
  });

  // Two ways to fail without a trace: the offline browser is turned away by keep before a request
  // is made, and the refused request rejects in save before the fallback is reached.
  it.each([
    ['an offline browser', { isOnline: false, isMobile: false }, 'browser need internet'],
    ['a refusal, also on phones', { isOnline: true, isMobile: true }, 'Forbidden'],
  ])('stores nothing after %s', async (_, device, reason) => {
    const { quendoServer, stores } = setUp(device);
    quendoServer.Api.RequestData.mockRejectedValue(new Error('Forbidden'));
    const liked = TestBed.inject(LikeService).SetLike(true, ContentType.News, 1);
    await expect(liked).rejects.toThrow(reason);
    // The store exists although nothing was saved, because injecting the service asked the
    // registry for it.
    expect(stores.get(ContentType.Like)!.records.size).toBe(0);
  });

  it('stores what the backend answers, on phones in spite of a failing store', async () => {
    const { quendoServer, stores } = setUp();
    const service = TestBed.inject(LikeService);
    const like = Object.assign(new LikeDataModel(), { content_type: 0, content_id: 1 });
    quendoServer.Api.RequestData.mockResolvedValue({ models: [like] });
    await service.SetLike(true, ContentType.News, 1);
    expect(quendoServer.Api.RequestData).toHaveBeenCalledWith(
      expect.anything(),
      expect.anything(),
      'like/SetLike',
      { content_type: 0, content_id: 1, like: true },
      { scope: 'personal' },
    );
    expect(await service.HasLike(ContentType.News, 1)).toBe(true);
    // save sets this field to 0 on each returned record before storing it.
    expect(stores.get(ContentType.Like)!.records.get('0|1')).toMatchObject({ DM_iPE: 0 });

    // Only storing the backend's answer fails now, while SetObject still works. The mocked answer
    // still holds item 1, so finding item 2 afterwards shows that the local fallback wrote it.
    vi.spyOn(stores.get(ContentType.Like)!, 'SetObjectsIntern').mockRejectedValue(
      new Error('full'),
    );
    await service.SetLike(true, ContentType.News, 2);
    expect(await service.HasLike(ContentType.News, 2)).toBe(true);
  });

  it('filters only when something is liked', () => {
    setUp();
    const service = TestBed.inject(LikeService);
    const [liked, other] = [{ like: true }, { like: false }];
    // The liked item comes second in the list, so returning the list unfiltered would not pass.
    expect(service.filterByLike([other, liked])).toEqual([liked]);
    expect(service.filterByLike([other, other])).toEqual([other, other]);
  });
});

describe('RatingService', () => {
  // The pairs sit at the edges of the 20-point steps: 19 is still no star, 20 is the first, and 99
  // stays at 4 because only 100 fills the fifth.
  it.each([
    [0, 0],
    [19, 0],
    [20, 1],
    [99, 4],
    [100, 5],
  ])('shows a rating of %d as %d stars', async (rating, stars) => {
    setUp({ isOnline: false });
    const service = TestBed.inject(RatingService);
    // Goes through the offline path and back through the store, so the conversion is checked on a
    // saved record.
    await service.SetRating('', rating, ContentType.Event, 3);
    expect(await service.GetRatingStars(ContentType.Event, 3)).toBe(stars);
  });

  it('takes at most all stars', () => {
    const warn = vi.spyOn(console, 'warn').mockImplementation(() => undefined);
    expect(RatingService.StarsToRating(3)).toBe(60);
    // Seven is capped at five stars, and 5 times 20 gives 100; the warning below names the number
    // that was asked for.
    expect(RatingService.StarsToRating(7)).toBe(100);
    expect(warn).toHaveBeenCalledWith('stars > max_stars (7 > 5) > fallback stars=max_stars');
    // The scale is checked before the stars are compared with it, so a scale of 0 throws instead
    // of being capped to 0.
    expect(() => RatingService.StarsToRating(3, 0)).toThrow('max_stars is null');
  });

  it('shows no stars without a rating', async () => {
    const { stores } = setUp();
    const service = TestBed.inject(RatingService);
    expect(await service.GetRatingStars(ContentType.Event, 3)).toBe(0);
    const rating = { content_type: 2, content_id: 4, rating: 80 };
    // Written straight into the store, past the service. Event is content type 2, and 80 points
    // make 4 stars.
    await stores.get(ContentType.Rating)!.SetObject(Object.assign(new RatingDataModel(), rating));
    expect(await service.GetRatingStars(ContentType.Event, 4)).toBe(4);
  });
});

describe('UserHelperService', () => {
  // The columns are the record's fields, whether a liked location is required, and the expected
  // result. In the last row the like store is empty, so the first name alone is not enough.
  it.each([
    ['no first name', { fname: '' }, false, false],
    ['a first name', { fname: 'Mia' }, false, true],
    ['a first name, but no liked location', { fname: 'Mia' }, true, false],
  ])('checks the registration: %s', async (_, fields, requireLocation, isRegistered) => {
    const { quendoServer } = setUp();
    // The record says test user in every row, yet the flag is expected to be true only together
    // with the registration.
    quendoServer.User.GetUserInfo.mockResolvedValue(customer({ ...fields, is_testuser: true }));
    const service = TestBed.inject(UserHelperService);
    expect(await service.IsRegistrationConfirmed(requireLocation)).toBe(isRegistered);
    expect(service.IsRegistered).toBe(isRegistered);
    expect(service.IsTestUser).toBe(isRegistered);
  });

  // Only card_number is set, whereas HasWebVoucher looks at card_qr_code_url, so this relies on
  // UserInfo supplying the one from the other.
  it.each([
    ['no record', undefined, false],
    ['no card', customer({}), false],
    ['a card', customer({ card_number: '1234567890' }), true],
  ])('knows offline whether there is a web voucher: %s', async (_, record, hasVoucher) => {
    const { quendoServer } = setUp({ isOnline: false });
    // Only the stored copy is given an answer: offline, GetUserData must not ask GetUserInfo,
    // although HasWebVoucher forces a reload.
    quendoServer.User.GetStoredUserInfo.mockResolvedValue(record);
    expect(await TestBed.inject(UserHelperService).HasWebVoucher()).toBe(hasVoucher);
  });

  it('announces only changes and stays as it is when there is no record', async () => {
    const { quendoServer } = setUp();
    const service = TestBed.inject(UserHelperService);
    const announced: boolean[] = [];
    service.RegisterObserver.subscribe((isRegistered) => announced.push(isRegistered));
    quendoServer.User.GetUserInfo.mockResolvedValue(customer({ fname: 'Mia' }));
    await service.IsRegistrationConfirmed();
    await service.IsRegistrationConfirmed();
    quendoServer.User.GetUserInfo.mockResolvedValue(undefined);
    // The missing record rejects the call, but the registration confirmed before it must survive.
    await expect(service.IsRegistrationConfirmed()).rejects.toThrow();
    expect(service.IsRegistered).toBe(true);
    service.clearHelperDataService();
    // The first false is the starting value received on subscribing, true comes once for two
    // confirmations, and the last false comes from the reset.
    expect(announced).toEqual([false, true, false]);
  });
});

describe('the last order', () => {
  const street = { handoverStreet: 'Uferweg 7' };
  // The parts of an order that tell who placed it; nobodys holds the same fields emptied.
  const emmas = { customerMail: 'emma@post.example', ...street, deliveryAddressViewModel: {} };
  const nobodys = { customerMail: '', handoverStreet: '', deliveryAddressViewModel: null };

  // A row without an email signs out, one with an email confirms that customer. In the pickup row
  // the street is expected to stay while the mail and delivery address go.
  it.each([
    ['a sign-out', Ordertype.delivery, undefined, nobodys],
    [
      'a sign-out, for a pickup in that street',
      Ordertype.pickup,
      undefined,
      { ...nobodys, ...street },
    ],
    ['the sign-in of somebody else', Ordertype.delivery, 'jonas@post.example', nobodys],
    ['the return of the customer', Ordertype.delivery, 'emma@post.example', emmas],
  ])('stays after %s, but names no former customer', async (_, ordertype, email, rest) => {
    const { device, quendoServer } = setUp();
    device.lastOrder = { id: '71', ordertype, ...emmas };
    if (email) {
      quendoServer.User.GetUserInfo.mockResolvedValue(customer({ fname: 'Mia', email }));
      await TestBed.inject(UserHelperService).IsRegistrationConfirmed();
    } else {
      quendoServer.Auth.SignOut.mockImplementation(async () => {
        // Checks the order of steps: the names must be gone by the time SignOut runs. If this
        // fails, SignOut rejects, and since the device is online logOut passes the error on and
        // the test fails.
        expect(device.lastOrder).not.toEqual(expect.objectContaining(emmas));
        return true;
      });
      await TestBed.inject(UserProfileService).logOut();
    }
    // Waiting is needed because IsRegistrationConfirmed returns without awaiting the rewrite of
    // the order.
    await vi.waitFor(() => expect(device.lastOrder).toEqual({ id: '71', ordertype, ...rest }));
  });

  it('is not written again once it names nobody', async () => {
    const { device } = setUp();
    const lastOrder = { id: '71', ordertype: Ordertype.delivery, ...nobodys };
    device.lastOrder = lastOrder;
    await TestBed.inject(UserProfileService).logOut();
    // Compares identity, not content, so replacing the order with an equal copy would fail as
    // well.
    expect(device.lastOrder).toBe(lastOrder);
  });
});

describe('UserProfileService', () => {
  // The word failed stands for a rejected logOut. A lost answer is passed on as an error when
  // online, but offline the same kind of rejection counts as signed out.
  it.each([
    ['the backend confirms', true, async () => true, true],
    ['the backend refuses', true, async () => false, false],
    ['the answer is lost', true, () => Promise.reject(new Error('no answer')), 'failed'],
    ['the phone is offline', false, () => Promise.reject(new Error('no internet')), true],
  ])('signs out when %s, then signs in as a guest', async (_, isOnline, signOut, result) => {
    const { quendoServer } = setUp({ isOnline });
    quendoServer.Auth.SignOut.mockImplementation(signOut);
    const signingOut = TestBed.inject(UserProfileService).logOut();
    expect(await signingOut.catch(() => 'failed')).toBe(result);
    // Holds for every row, as the guest sign-in sits in the finally block of logOut.
    expect(quendoServer.Auth.SignInAnonymousOrNobodyIfNeed).toHaveBeenCalledOnce();
  });

  it('tells whether the account was deleted', async () => {
    const { quendoServer } = setUp();
    const service = TestBed.inject(UserProfileService);
    quendoServer.Auth.AnonymizeCustomer.mockResolvedValueOnce({ success: true });
    expect(await service.anonymizeCustomer()).toBe(true);
    // A reply without a success field must come out as false, not undefined.
    quendoServer.Auth.AnonymizeCustomer.mockResolvedValueOnce({});
    expect(await service.anonymizeCustomer()).toBe(false);
    quendoServer.Auth.AnonymizeCustomer.mockRejectedValueOnce(new Error('no internet'));
    await expect(service.anonymizeCustomer()).rejects.toThrow('no internet');
  });

  it('fills the order data with the delivery addresses', async () => {
    const { quendoServer } = setUp();
    const service = TestBed.inject(UserProfileService);
    // token, zip and telefon are renamed on the way to the view model, while address_type and city
    // pass through unchanged.
    const address = { token: 'a1', address_type: 1, zip: '78462', city: 'Konstanz', telefon: '07' };
    const record = customer({ fname: 'Mia', further_addresses: [address as never] });
    quendoServer.User.GetUserInfo.mockResolvedValue(record);
    expect(await service.GetWebshopOrderDataViewModel()).toMatchObject({
      fname: 'Mia',
      furtherAddresses: [
        { id: 'a1', address_type: 1, zip_code: '78462', city: 'Konstanz', mobilePhone: '07' },
      ],
    });
    // The mock keeps returning this same record, so emptying its list is enough; an empty list
    // must become undefined, not an empty array.
    record.further_addresses = [];
    expect((await service.GetWebshopOrderDataViewModel()).furtherAddresses).toBeUndefined();
  });

  it('lets a screen have an instance that ends with it', () => {
    const { quendoServer } = setUp();
    // Listing the service here makes the child injector build its own instance, while the
    // dependencies still come from the TestBed injector.
    const screen = Injector.create({
      providers: [UserProfileService],
      parent: TestBed.inject(Injector),
    });
    const changes: unknown[] = [];
    screen
      .get(UserProfileService)
      .ObserveUserDataChanged.subscribe((record) => changes.push(record));
    expect(screen.get(UserProfileService)).not.toBe(TestBed.inject(UserProfileService));
    quendoServer.User.ObserveUserDataChanged.next(undefined);
    // Destroying the injector ends the subscription through takeUntilDestroyed, so only the first
    // of the two emissions arrives.
    screen.destroy();
    quendoServer.User.ObserveUserDataChanged.next(undefined);
    expect(changes).toHaveLength(1);
  });
});
