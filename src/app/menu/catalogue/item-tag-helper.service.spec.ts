/*
 * Checks how the likes and dislikes of guests move between the service's memory and the account.
 * The tag store, the user helper and the backend are replaced by variables that a test can change
 * midway, such as the account or whether somebody is signed in. Most results are read through the
 * list of tags, since asking for it is what makes the service read the account.
 */
import { TestBed } from '@angular/core/testing';
import { BehaviorSubject } from 'rxjs';
import { ItemTagStatus } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
import { ObjectObserverRegistry } from '../../store/object-observer-registry';
import { UserHelperService } from '../../store/user/user-helper.service';
import { ItemTagHelperService } from './item-tag-helper.service';
import type { ItemTagViewModel } from './item-tag-view-model';

const { like, neutral, dislike } = ItemTagStatus;

/**
 * Tags 2 and 3 share a number and keep their stored order; 4 is inactive and 5 deleted. That
 * leaves 2, 3, 1.
 */
const records = [
  { id: 1, sort_no: 20, active: true, deleted: false },
  { id: 2, sort_no: 10, active: true, deleted: false },
  { id: 3, sort_no: 10, active: true, deleted: false },
  { id: 4, sort_no: 1, active: false, deleted: false },
  { id: 5, sort_no: 1, active: true, deleted: true },
];

const registered = new BehaviorSubject(false);
let account: { tag_liked_ids?: number[]; tag_disliked_ids?: number[] };
let stored: typeof records;
let service: ItemTagHelperService;
const GetUserInfo = vi.fn();
const SetCustomerArtikelTags = vi.fn();

/** The statuses by id, in the order of the tags. */
const read = async () =>
  (await service.GetProductTags())?.map(({ id, itemTagStatus }) => [id, itemTagStatus]);
const choose = async (statuses: Record<number, ItemTagStatus>): Promise<ItemTagViewModel[]> =>
  (await service.GetProductTags())!.map((tag) =>
    tag.withStatus(statuses[tag.id] ?? tag.itemTagStatus),
  );

// The mocks outlive a test, so their answers are set anew each time. The sign-in state is reset
// before the service exists, which reacts only to later changes.
beforeEach(() => {
  registered.next(false);
  stored = records;
  // Tag 1 is in both lists to show which one wins, and 9 is not among the records.
  account = { tag_liked_ids: [1, 9], tag_disliked_ids: [1, 3] };
  GetUserInfo.mockImplementation(async () => account);
  SetCustomerArtikelTags.mockImplementation(async (liked, disliked) => {
    account = { tag_liked_ids: liked, tag_disliked_ids: disliked };
  });
  vi.spyOn(ObjectObserverRegistry, 'GetObjectObserverByInjectionHelper').mockReturnValue({
    // Filtering gives a new array, so the service can sort it in place without reordering the
    // records.
    GetObjectsByFilter: async (matches: (record: object) => boolean) => stored.filter(matches),
  } as never);
  const userHelper = {
    RegisterObserver: registered,
    SetCustomerArtikelTags,
    // A getter, so that the service sees each sign-in; a plain value would stay false.
    get IsRegistered() {
      return registered.value;
    },
  };
  TestBed.configureTestingModule({
    providers: [
      { provide: UserHelperService, useValue: userHelper },
      { provide: CoreLogService, useValue: { error: vi.fn() } },
      { provide: ObjObsInjectHelper, useValue: { quendoServer: { User: { GetUserInfo } } } },
    ],
  });
  service = TestBed.inject(ItemTagHelperService);
});

it('lists active tags by their number, and none when there is none', async () => {
  const tags = await service.GetProductTags();
  expect(tags?.map(({ id }) => id)).toEqual([2, 3, 1]);
  // The account likes tag 1, but nobody is signed in, so it is not read and all tags are neutral.
  expect([service.hasTagSorting(tags), service.hasDislikeTag(tags)]).toEqual([false, false]);
  stored = [];
  expect(await service.GetProductTags()).toBeNull();
});

it("remembers a guest's choice until somebody signs in or out", async () => {
  service.saveItemTagsOnStorage(await choose({ 1: like, 3: dislike }));
  expect(await read()).toEqual([
    [2, neutral],
    [3, dislike],
    [1, like],
  ]);
  // An account without lists, so that a status other than neutral could only be left over from the
  // guest before.
  account = {};
  registered.next(true);
  expect((await read())?.every(([, status]) => status === neutral)).toBe(true);
  service.saveItemTagsOnStorage(await choose({ 2: like }));
  registered.next(false);
  expect(service.itemTags).toEqual([]);
});

it('takes the account as it is, a like before a dislike, until the guest chooses', async () => {
  // The backend does not answer, but the device knows the account.
  GetUserInfo.mockImplementation((force) => (force ? new Promise(() => {}) : account));
  registered.next(true);
  expect(await read()).toEqual([
    [2, neutral],
    [3, dislike],
    [1, like],
  ]);
  // Neutral tags get no entry, yet the account must not bring back its like for 1 and its dislike
  // for 3.
  service.saveItemTagsOnStorage(await choose({ 1: neutral, 2: dislike, 3: neutral }));
  expect(await read()).toEqual([
    [2, dislike],
    [3, neutral],
    [1, neutral],
  ]);
});

it('saves into the account as it is now, and reads it afterwards', async () => {
  registered.next(true);
  const chosen = await choose({ 1: neutral, 2: like });
  // The account changes after the choice was made. Saving merges both: 9 and 7 stay liked and 8
  // disliked, 2 and 3 come from the choice, and 1 is in neither list.
  account = { tag_liked_ids: [9, 7], tag_disliked_ids: [8] };
  service.saveItemTagsOnStorage(chosen);
  const saved = service.saveUserTags(chosen);
  // Asked while saving is still under way, and already shows the new choice.
  expect(await read()).toEqual([
    [2, like],
    [3, dislike],
    [1, neutral],
  ]);
  await saved;
  expect(SetCustomerArtikelTags).toHaveBeenLastCalledWith([2, 7, 9], [3, 8]);
  // Once saved, the choice no longer goes before the account, so a later change there shows up.
  account = { tag_liked_ids: [3] };
  expect(await read()).toContainEqual([3, like]);
});

it('keeps the choice when it cannot be saved', async () => {
  registered.next(true);
  const chosen = await choose({ 2: like });
  service.saveItemTagsOnStorage(chosen);
  SetCustomerArtikelTags.mockRejectedValueOnce(new Error('no answer'));
  await expect(service.saveUserTags(chosen)).rejects.toThrow();
  expect(await read()).toContainEqual([2, like]);
});

it('does not give one customer the taste of another', async () => {
  registered.next(true);
  // Signs out while the account is being read. The entries are empty before and after, but the
  // service compares the arrays themselves and so drops the late answer.
  GetUserInfo.mockImplementationOnce(async () => {
    registered.next(false);
    return account;
  });
  await read();
  expect(service.itemTags).toEqual([]);
});

it('does not wait for an account that does not answer', async () => {
  registered.next(true);
  // This promise never settles, so the list comes when the service's 500 milliseconds of patience
  // are over.
  GetUserInfo.mockImplementationOnce(() => new Promise(() => undefined));
  expect(await read()).toHaveLength(3);
});
