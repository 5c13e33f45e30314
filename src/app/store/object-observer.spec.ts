/*
 * Runs `ObjectObserver` against a `StoreDevice`, which plays the backend, the network, the sign-in
 * and the storage. A test sets `device.answer`, reads or changes a store, then looks at
 * `device.requests` and the stored documents. Refreshes and saves may go on after a read has
 * returned, so tests wait with `settled()` before they check what these left behind. Opening a
 * second store on the same device is like starting the app again: it knows only what was saved.
 */
import { ContentType } from '../core/enumerations';
import { settled } from '../../testing/settled';
import { StoreDevice } from '../../testing/store-device';
import { MissingContent } from './missing-content';
import type { PostLoad } from './model-manager';
import { LikeDataModel, NewsDataModel, ProductDataModel, RatingDataModel } from './models';
import { ObjectObserver } from './object-observer';
import { ProductObserverData } from './object-observer-data';

let device: StoreDevice;

beforeEach(() => {
  // A new device for each test, so that documents, requests and sign-in state do not carry over.
  device = new StoreDevice();
});

/**
 * Bypasses the registry: two calls give two separate stores that have only the device in common.
 */
const open = <T extends NewsDataModel | LikeDataModel | RatingDataModel>(type: ContentType) =>
  new ObjectObserver<T>(type, undefined, device.helper);
const openNews = () => open<NewsDataModel>(ContentType.News);
const openLikes = () => open<LikeDataModel>(ContentType.Like);

const news = (id: number, fields: object = {}) => ({ id, label_de: `Nachricht ${id}`, ...fields });
/**
 * The time pair is the backend's own; the store sends it back as `changes_since` with its next
 * question.
 */
const newsAt = (request_at_ymd: number, request_at_hms: number, list: object[]) => ({
  request_at_ymd,
  request_at_hms,
  news: list,
});
/**
 * The form in which a store is saved: the time of the last reply, and the records by key.
 */
const document = (stamp: number, data_models: object) =>
  JSON.stringify({ last_sync_at_ymd: stamp, last_sync_at_hms: 0, data_models });
/**
 * Assigned onto a real `LikeDataModel` so that its computed members work. Its key joins content
 * type and content number: news has type 0, so `like(5)` is found under `0|5`.
 */
const like = (content_id: number, fields: Partial<LikeDataModel> = {}) =>
  Object.assign(new LikeDataModel(), {
    content_type: ContentType.News,
    content_id,
    deleted: false,
    ...fields,
  });

it('asks for everything once, then for changes, and keeps what a partial record leaves out', async () => {
  // `DM_Key` and `change_at` come along as plain values here; the record must still load and be
  // found under its number 2.
  const old = { text_de: 'Alter Text', DM_Key: 'computed', change_at: 'computed' };
  device.answer = () => newsAt(20240115, 101500, [news(1), news(2, old)]);
  expect(await openNews().GetAllObjects()).toHaveLength(2);
  await settled();

  device.answer = () => newsAt(20240116, 80000, [{ id: 2, label_de: 'Neuer Titel' }]);
  const store = openNews();
  const changed: unknown[] = [];
  store.ObserveChanges.subscribe((keys) => changed.push(keys));
  // The read does not wait for the refresh it starts: it returns the saved title, and the new one
  // is there after `settled()`.
  expect((await store.GetObject(2))?.label_de).toBe('Nachricht 2');
  await settled();
  expect(changed).toEqual([[2]]);
  expect(await store.GetObject(2)).toMatchObject({
    label_de: 'Neuer Titel',
    text_de: 'Alter Text',
  });

  // A reply without records does not move the time forward. It is stamped 20240117, yet the last
  // request below still asks from 20240116.
  device.answer = () => newsAt(20240117, 0, []);
  await store.RefreshObjectsFromServer();
  await store.RefreshObjectsFromServer();
  expect(device.requests.map(({ body }) => body)).toEqual([
    { changes_since_ymd: 19000101, changes_since_hms: 0 },
    { changes_since_ymd: 20240115, changes_since_hms: 101500 },
    { changes_since_ymd: 20240116, changes_since_hms: 80000 },
    { changes_since_ymd: 20240116, changes_since_hms: 80000 },
  ]);
  // Still the one announcement from before: the two empty replies changed nothing and so announced
  // nothing.
  expect(changed).toHaveLength(1);
});

describe('on phones', () => {
  const shipped = 'assets/store/news.json';
  const saved = 'data/store/news.json';

  beforeEach(() => {
    device.client.isMobile = true;
    device.documents.set(shipped, document(20230926, { 1: news(1, { DM_iPE: 0 }) }));
  });

  it('answers from the shipped copy at once and saves what came since beside it', async () => {
    device.answer = () => newsAt(20240115, 0, [news(2)]);
    const store = openNews();
    expect(await store.GetAllObjects()).toHaveLength(1);
    await settled();
    // The question starts from the time of the shipped copy, so the backend need only send what is
    // newer.
    expect(device.requests[0].body['changes_since_ymd']).toBe(20230926);
    // The saved document holds the shipped record and the new one, while the shipped document
    // stays as it was.
    expect(Object.keys(device.stored(saved)!)).toEqual(['1', '2']);
    expect(Object.keys(device.stored(shipped)!)).toEqual(['1']);
  });

  it('takes the shipped copy when the saved one is torn', async () => {
    // Forty characters end in the middle of the document, so it is no longer valid JSON.
    device.documents.set(saved, document(20240115, { 1: news(1) }).slice(0, 40));
    // Offline, record 1 can come only from the shipped copy.
    device.network.isOnline = false;
    expect(await openNews().Contains(1)).toBe(true);
  });
});

it('tells of a missing answer only whoever waits for the records', async () => {
  const requests = vi.spyOn(device.helper.quendoServer.Api, 'RequestService');
  // Reads the options of the latest request, which are its fourth argument.
  const isSilent = () => requests.mock.lastCall![3]!.withoutNotice;
  const store = openNews();
  // No answer is set, so the refresh may reject; the test cares only about how it was asked.
  await store.RefreshObjectsFromServer().catch(() => undefined);
  expect(isSilent()).toBe(true);
  // This reader has nothing to show until the reply comes, so its request is not a silent one.
  await store.GetAllObjects();
  expect(isSilent()).toBe(false);
  await store.RefreshObjectsFromServer().catch(() => undefined);
  expect(isSilent()).toBe(true);
});

it.each(['{"last_sync_at_ymd":2024', 'null', '{}', ''])(
  'fetches everything again when the stored document is %j',
  async (text) => {
    // None of these texts yields a usable store, so record 1 can come only from the reply.
    device.documents.set('news', text);
    device.answer = () => newsAt(20240115, 0, [news(1)]);
    expect(await openNews().Contains(1)).toBe(true);
  },
);

it('asks again for changes that did not come, but not with every read', async () => {
  // The clock stands still until the test moves it, because the store spaces its attempts by time.
  const clock = vi.spyOn(Date, 'now').mockReturnValue(3600_000);
  device.documents.set('news', document(20240115, { 1: news(1) }));
  const store = openNews();
  const read = async () => {
    const { length } = await store.GetAllObjects();
    await settled();
    return length;
  };
  // Shows the saved record and starts a refresh, which fails for want of an answer.
  await read();
  device.answer = () => newsAt(20240116, 0, [news(2)]);
  await read();
  // The second read came at the same moment as the failure and did not ask again.
  expect(device.requests).toHaveLength(1);
  // Sixty seconds later, the next read may try again.
  clock.mockReturnValue(3660_000);
  // The first read returns the one saved record and starts the refresh; only the second sees the
  // record it brought.
  expect([await read(), await read()]).toEqual([1, 2]);
  expect(device.requests).toHaveLength(2);
  clock.mockRestore();
});

describe('a store that could not be fetched', () => {
  it('is fetched by the next read while online, once for all who read', async () => {
    const store = openNews();
    // A failed fetch gives the reader an empty list instead of an error.
    expect(await store.GetAllObjects()).toEqual([]);
    device.network.isOnline = false;
    expect(await store.GetAllObjects()).toEqual([]);
    // Offline, the second read sent nothing, so the count stays at one.
    expect(device.requests).toHaveLength(1);

    device.network.isOnline = true;
    device.answer = () => newsAt(20240115, 0, [news(1)]);
    const reads = await Promise.all([store.GetAllObjects(), store.GetObject(1), store.Contains(1)]);
    expect(reads).toEqual([[expect.anything()], expect.anything(), true]);
    // One request more for three reads at the same time: they wait for the same reply.
    expect(device.requests).toHaveLength(2);
  });

  it('is not asked for again when the backend has nothing in it', async () => {
    // An empty reply counts as fetched, which sets it apart from a reply that did not come.
    device.answer = () => newsAt(20240115, 0, []);
    const store = openNews();
    await store.GetAllObjects();
    await store.GetAllObjects();
    expect(device.requests).toHaveLength(1);
  });

  it('is fetched as soon as a customer is signed in', async () => {
    // Likes belong to a customer. With nobody signed in, reading, refreshing and synchronising all
    // end quietly without a request.
    device.auth.IsNobody = true;
    const store = openLikes();
    await store.GetAllObjects();
    await store.RefreshObjectsFromServer();
    expect(await store.SynchronizeObjectsWithServer()).toBeUndefined();
    expect(device.requests).toEqual([]);

    // Nothing tells the store of the sign-in; the next read notices it and fetches.
    device.auth.IsNobody = false;
    device.answer = () => ({ request_at_ymd: 20240115, request_at_hms: 0, likes: [like(5)] });
    expect(await store.Contains('0|5')).toBe(true);
  });
});

describe('saving', () => {
  /** Lets the test end one write after the other. */
  function holdWrites() {
    const writes: { end(): void; fail(): void }[] = [];
    // Each write waits here until the test ends or fails it through its entry in the list.
    device.beforeWrite = () =>
      new Promise((resolve, reject) => writes.push({ end: resolve, fail: () => reject('full') }));
    return writes;
  }

  beforeEach(() => {
    // With nobody signed in, no requests mix with the writes under test.
    device.auth.IsNobody = true;
  });

  it('joins the changes made while a write runs and reports each when it is written', async () => {
    const store = openLikes();
    const announced: unknown[] = [];
    store.ObserveChanges.subscribe((keys) => announced.push(...keys));
    await store.GetAllObjects();
    const writes = holdWrites();
    const done: number[] = [];
    const set = (id: number) => store.SetObject(like(id)).then(() => done.push(id));
    void set(1);
    // Lets the first write begin, so that the next two changes find it running.
    await settled();
    void set(2);
    void set(3);
    await settled();
    expect(writes).toHaveLength(1);
    writes[0].end();
    await settled();
    // Only the first change is on the device, so only its promise is resolved and only its key
    // announced.
    expect([done, announced]).toEqual([[1], ['0|1']]);
    writes[1].end();
    await settled();
    expect([done, announced]).toEqual([
      [1, 2, 3],
      ['0|1', '0|2', '0|3'],
    ]);
    // Two writes for three changes: likes 2 and 3 went out together in the second.
    expect(writes).toHaveLength(2);
    expect(Object.keys(device.stored('like')!)).toHaveLength(3);
  });

  it('fails without announcement when the device refuses, and saves with the next change', async () => {
    const store = openLikes();
    const announced: unknown[] = [];
    store.ObserveChanges.subscribe((keys) => announced.push(...keys));
    device.beforeWrite = () => Promise.reject(new Error('quota'));
    // The caller learns of the failure through the promise, and subscribers hear nothing.
    await expect(store.SetObject(like(1))).rejects.toThrow('quota');
    expect(announced).toEqual([]);
    device.beforeWrite = async () => {};
    await store.SetObject(like(2));
    // Like 1 stayed in memory after the failed write, so the next successful one saves both.
    expect(Object.keys(device.stored('like')!)).toEqual(['0|1', '0|2']);
  });

  it('never brings back a deleted store', async () => {
    const store = openLikes();
    await store.GetAllObjects();
    const writes = holdWrites();
    const first = store.SetObject(like(1));
    await settled();
    // Deletion and second change both arrive while the first write is still running.
    const deletion = store.DeleteLocalStoredData();
    const second = store.SetObject(like(2));
    // Only the first write is ended. A further one would wait forever and keep `Promise.all` from
    // finishing.
    writes[0].end();
    await Promise.all([first, deletion, second]);
    // Neither the write that was running nor the later change left a document behind.
    expect(device.documents.size).toBe(0);
    expect(await store.GetAllObjects()).toEqual([]);
  });
});

it('drops what a refresh brings after the store was deleted', async () => {
  device.documents.set('like', document(20240115, {}));
  const store = openLikes();
  // Keeps the reply back until the test calls `arrive`, which it does after the deletion.
  let arrive!: (reply: object) => void;
  device.answer = () => new Promise((resolve) => (arrive = resolve));
  const refresh = store.RefreshObjectsFromServer();
  await settled();
  await store.DeleteLocalStoredData();
  // Keeps the read below from fetching again, so an empty list means that the late reply was
  // dropped.
  device.auth.IsNobody = true;
  arrive({ request_at_ymd: 20240116, request_at_hms: 0, likes: [like(5)] });
  await refresh;
  expect(await store.GetAllObjects()).toEqual([]);
  expect(device.documents.size).toBe(0);
});

it('deletes only what belongs to a customer', async () => {
  // News is the same for everyone and may not be deleted this way; the message ends with its type
  // number, 0.
  await expect(openNews().DeleteLocalStoredData()).rejects.toThrow(
    'DeleteLocalStoredData is not allowed for ContentType: 0',
  );
});

it('keeps products by location and range, and stops the sale of withdrawn ones', async () => {
  // The range is given in lower case, yet the request body and the document name carry `A`.
  const data = new ProductObserverData(4711, 'a');
  const store = new ObjectObserver<ProductDataModel>(ContentType.sub_Product, data, device.helper);
  // `id` and `product_id` differ on purpose: withdrawn products are listed by `product_id`, while
  // keys use `id`.
  const product = (id: number) => ({ id, product_id: id + 100, saleable: true });
  device.answer = () => ({
    request_at_ymd: 20240115,
    request_at_hms: 0,
    products: [product(1), { saleable: true }, product(2)],
  });
  // Three records came, but the one without a number is left out.
  expect(await store.GetAllObjects()).toHaveLength(2);
  expect(device.requests[0]).toEqual({
    path: 'menu/GetNewProducts4',
    body: { changes_since_ymd: 19000101, changes_since_hms: 0, tes_cus_nr: 4711, sortiment: 'A' },
  });

  const changed: unknown[] = [];
  store.ObserveChanges.subscribe((keys) => changed.push(keys));
  // 102 is the product with key 2; 500 belongs to no stored product and is passed over.
  device.answer = () => ({
    request_at_ymd: 20240116,
    request_at_hms: 90000,
    products: [],
    productsNotInSortiment: [102, 500],
  });
  await store.RefreshObjectsFromServer();
  await store.RefreshObjectsFromServer();
  // Announced once, although both refreshes name the product: the second finds it already off
  // sale.
  expect(changed).toEqual([[2]]);
  // The withdrawn product stays stored and takes the time of the reply as its time of change.
  expect(device.stored('product_4711_A')).toMatchObject({
    1: { saleable: true },
    2: { saleable: false, change_at_ymd: 20240116, change_at_hms: 90000 },
  });
  // The replies held no records, so the third request still asks from the first reply's time.
  expect(device.requests[2].body['changes_since_ymd']).toBe(20240115);
});

describe('a menu that is stored ahead', () => {
  const key = new ProductObserverData(4711, 'A');
  const openMenu = () =>
    new ObjectObserver<ProductDataModel>(ContentType.sub_Product, key, device.helper);
  const menuAt = (request_at_ymd: number, ids: number[]) => ({
    request_at_ymd,
    request_at_hms: 0,
    products: ids.map((id) => ({ id, saleable: true })),
  });
  // Counts reads of stored documents from here on, which tells whether a store still has its
  // records in memory.
  const reads = () => vi.spyOn(device.documents, 'get');
  let store: ReturnType<typeof openMenu>;

  it('leaves the memory, and is there for a reader without another question', async () => {
    device.answer = () => menuAt(20240115, [1]);
    await openMenu().StoreAhead();
    device.answer = () => menuAt(20240116, [2]);
    store = openMenu();
    // Takes product 1 from the document of the first store, adds product 2 and saves both.
    await store.StoreAhead();
    expect(Object.keys(device.stored('product_4711_A')!)).toEqual(['1', '2']);
    const read = reads();
    expect(await store.GetAllObjects()).toHaveLength(2);
    await settled();
    // The document had to be read once, so the store had let go of its records; no third request
    // was needed.
    expect(read).toHaveBeenCalledOnce();
    expect(device.requests).toHaveLength(2);
  });

  // In each of these cases the records must stay in memory: they could not be saved, there are
  // none, or a subscriber relies on them.
  it.each<[string, () => void]>([
    ['the browser keeps nothing', () => (device.database.isUnusable = true)],
    ['the device is full', () => (device.beforeWrite = () => Promise.reject(new Error('full')))],
    ['there is nothing in it', () => (device.answer = () => menuAt(20240115, []))],
    ['a screen follows it', () => store.ObserveChanges.subscribe()],
  ])('stays when %s', async (_, prepare) => {
    device.answer = () => menuAt(20240115, [1]);
    store = openMenu();
    // Runs after the store is created and the answer set, because one case subscribes to `store`
    // and another replaces the answer.
    prepare();
    await store.StoreAhead();
    const read = reads();
    await store.GetAllObjects();
    expect(read).not.toHaveBeenCalled();
    expect(device.requests).toHaveLength(1);
  });
  it('is asked for again by a reader when it did not come, or its changes did not', async () => {
    const missing = openMenu();
    // No answer is set, yet storing ahead does not reject; the failure shows only in the missing
    // records.
    await missing.StoreAhead();
    expect(device.requests).toHaveLength(1);
    device.answer = () => menuAt(20240115, [1]);
    // With nothing stored, the reader asks again at once, without the wait that applies to failed
    // changes.
    expect(await missing.GetAllObjects()).toHaveLength(1);
    await settled();

    device.answer = () => Promise.reject(new Error('no answer'));
    const outdated = openMenu();
    await outdated.StoreAhead();
    device.answer = () => menuAt(20240116, [2]);
    // A minute ahead, so that the failed question for changes may be repeated.
    const clock = vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 60_000);
    // Still the saved product alone; the refresh started here brings the second one for the read
    // after it.
    expect(await outdated.GetAllObjects()).toHaveLength(1);
    await settled();
    expect(await outdated.GetAllObjects()).toHaveLength(2);
    clock.mockRestore();
  });
});

it('sends likes in one list and ratings one by one, whichever is refused', async () => {
  // Without a customer the changes are only saved, which leaves them all to be sent below.
  device.auth.IsNobody = true;
  const likes = openLikes();
  await likes.SetObjects([like(1), like(2, { deleted: true })]);
  const ratings = open<RatingDataModel>(ContentType.Rating);
  const rating = { content_type: ContentType.News, rating: 80, message: '' };
  await ratings.SetObjects(
    [1, 2].map((content_id) => Object.assign(new RatingDataModel(), { ...rating, content_id })),
  );
  device.auth.IsNobody = false;
  device.answer = () => ({ request_at_ymd: 20240115, request_at_hms: 0 });
  await likes.SynchronizeObjectsWithServer();
  // Refuses the first rating. The second must go out all the same, and the caller still gets the
  // error.
  device.answer = (_, { content_id }) => {
    if (content_id === 1) {
      throw new Error('gone');
    }
    return {};
  };
  await expect(ratings.SynchronizeObjectsWithServer()).rejects.toThrow('gone');
  // Likes travel as one list, where a deleted one becomes `like: false`; each rating has a request
  // of its own.
  expect(device.requests).toEqual([
    {
      path: 'like/SyncLikes',
      body: {
        likes: [
          { content_type: 0, content_id: 1, like: true },
          { content_type: 0, content_id: 2, like: false },
        ],
      },
    },
    { path: 'rating/SetRating', body: { ...rating, content_id: 1 } },
    { path: 'rating/SetRating', body: { ...rating, content_id: 2 } },
  ]);
});

it('keeps a like that was taken back offline until the backend knows of it', async () => {
  const liked = like(1, { create_at_ymd: 20240115, create_at_hms: 101500 });
  device.answer = () => ({ request_at_ymd: 20240115, request_at_hms: 0, likes: [] });
  const store = openLikes();
  await store.SetObject(liked);

  // Taken back, but with the same creation time as the like that the backend still reports below.
  await store.SetObject(like(1, { ...liked, deleted: true }));
  device.answer = () => ({ request_at_ymd: 20240116, request_at_hms: 0, likes: [liked] });
  // The backend's older state must not replace the unsent deletion, or `like: false` would never
  // be sent.
  await store.RefreshObjectsFromServer();
  await store.SynchronizeObjectsWithServer();
  expect(device.requests.at(-1)?.body).toEqual({
    likes: [{ content_type: 0, content_id: 1, like: false }],
  });

  // Created two days after the first, so it is a new like and replaces the deleted record.
  const again = like(1, { ...liked, create_at_ymd: 20240117 });
  device.answer = () => ({ request_at_ymd: 20240117, request_at_hms: 0, likes: [again] });
  await store.RefreshObjectsFromServer();
  expect(await store.GetObject('0|1')).toMatchObject({ deleted: false, DM_iPE: 0 });
});

it('keeps only what is unsent for a guest who signs in, and asks for everything anew', async () => {
  device.answer = () => ({ request_at_ymd: 20240115, request_at_hms: 0, likes: [like(1)] });
  const store = openLikes();
  await store.SetObject(like(2));
  await settled();
  // With `true`, like 2, which was never sent, survives; like 1 came from the backend and goes.
  await store.DeleteLocalStoredData(true);
  // Forgets the earlier requests, so that the check below sees only what follows the sign-in.
  device.requests.length = 0;

  device.answer = () => ({ request_at_ymd: 20240116, request_at_hms: 0, likes: [like(3)] });
  expect((await store.GetAllObjects()).map(({ content_id }) => content_id)).toEqual([2, 3]);
  await settled();
  // The time of the last reply was deleted too, hence the question from 19000101; the kept like is
  // sent after it.
  expect(device.requests.map(({ body }) => body)).toEqual([
    { changes_since_ymd: 19000101, changes_since_hms: 0 },
    { likes: [{ content_type: 0, content_id: 2, like: true }] },
  ]);
});

it('sends a rating made offline, though the backend still has an earlier one', async () => {
  const earlier = { content_type: ContentType.News, content_id: 1, rating: 20, message: '' };
  // Plays the backend's memory: a sent rating replaces it, and each reply returns what it holds.
  let known = earlier;
  device.answer = (path, body) => {
    known = path === 'rating/SetRating' ? (body as typeof earlier) : known;
    return { request_at_ymd: 20240115, request_at_hms: 0, ratings: [known] };
  };
  const store = open<RatingDataModel>(ContentType.Rating);
  const offline = { ...earlier, rating: 80, made_offline: true };
  await store.SetObject(Object.assign(new RatingDataModel(), offline));
  await store.SendUnsent();
  // Had the backend's 20 replaced the customer's 80 before sending, 80 would be lost and 20 would
  // stand here.
  expect(await store.GetObject('0|1')).toMatchObject({ rating: 80, DM_iPE: 0 });
});

it('takes null as missing, in replies and stored records, and lets it clear a value', async () => {
  // A stored null is dropped, as with `text_en`, or becomes an empty list, as with `locations`.
  const stored = { 1: news(1, { DM_iPE: 0, text_de: 'Alt', text_en: null, locations: null }) };
  device.documents.set('news', document(20240101, stored));
  // In a reply, null as a field clears the saved value, whereas null in place of a record is
  // passed over.
  device.answer = () => newsAt(20240115, 0, [news(1, { text_de: null }), null!]);
  const store = openNews();
  const first = await store.GetObject(1);
  expect(first).toMatchObject({ text_de: 'Alt', locations: [] });
  expect(first).not.toHaveProperty('text_en');
  await settled();
  expect(await store.GetObject(1)).not.toHaveProperty('text_de');
});

it.each([
  ['a text as list', { news: 'none' }],
  ['no usable record', { news: [7, {}] }],
  ['a text as time', { request_at_ymd: 'today' }],
])('asks for everything again after a reply with %s', async (_, damage) => {
  // Lays the damage over a good reply; in the last case the records are fine and only the time is
  // not.
  device.answer = () => ({ ...newsAt(20240115, 0, [news(1)]), ...damage });
  const store = openNews();
  // Whether this first read fails or comes back empty does not matter here.
  await store.GetAllObjects().catch(() => undefined);
  device.answer = () => newsAt(20240115, 0, [news(1)]);
  expect(await store.GetAllObjects()).toHaveLength(1);
  // Still the question for everything: the damaged reply must not leave a time behind, or its
  // records would never be asked for again.
  expect(device.requests.at(-1)?.body).toMatchObject({ changes_since_ymd: 19000101 });
});

it.each([
  ['null as record', document(20240101, { 1: null })],
  ['a text as time', document('today' as never, {})],
])('takes a stored document with %s as missing', async (_, text) => {
  // One bad part spoils the whole document, so the store fetches as if nothing had been saved.
  device.documents.set('news', text);
  device.answer = () => newsAt(20240115, 0, [news(1)]);
  expect(await openNews().GetAllObjects()).toHaveLength(1);
});

it('says when a reader gets nothing, asks again later, and announces that on a full device', async () => {
  const noticed = vi.fn();
  // `noticed` is static and outlives the test, hence the `unsubscribe` further down.
  const notices = MissingContent.noticed.subscribe(noticed);
  const store = openNews();
  expect(await store.GetAllObjects()).toEqual([]);
  MissingContent.askAgain();
  await settled();
  // Asking again fails as well but gives no second notice.
  expect(noticed).toHaveBeenCalledOnce();
  notices.unsubscribe();

  const changed = vi.fn();
  store.ObserveChanges.subscribe(changed);
  device.answer = () => newsAt(20240115, 0, [news(1)]);
  device.beforeWrite = () => Promise.reject(new Error('full'));
  MissingContent.askAgain();
  // Announced although the write fails: fetched records can be shown from memory, unlike a refused
  // `SetObject`, which announces nothing.
  await vi.waitFor(() => expect(changed).toHaveBeenCalledWith([1]));
});

it('takes a document that cannot be read as missing', async () => {
  // Here reading itself throws, before there is any text to parse.
  vi.spyOn(device.documents, 'get').mockImplementation(() => {
    throw new Error('unreadable');
  });
  device.answer = () => newsAt(20240115, 0, [news(1)]);
  expect(await openNews().GetAllObjects()).toHaveLength(1);
});

it('saves what the class of its records adds after a merge', async () => {
  // Waits before it adds the text, so the addition comes after the merge and must be saved as
  // well.
  const postLoadData: PostLoad<NewsDataModel> = async (manager, [key]) => {
    await settled();
    manager.extendOverKey(key, { text_de: 'Nachgeladen' });
  };
  Object.assign(NewsDataModel, { postLoadData });
  // `postLoadData` sits on the class itself, so without this it would run in later tests too.
  onTestFinished(() => void Reflect.deleteProperty(NewsDataModel, 'postLoadData'));
  device.answer = () => newsAt(20240115, 0, [news(1)]);
  await openNews().GetAllObjects();
  // The read does not wait for the added text, so the check repeats until the document has it.
  await vi.waitFor(() =>
    expect(device.stored('news')?.[1]).toMatchObject({ text_de: 'Nachgeladen' }),
  );
});
