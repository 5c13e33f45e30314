/*
 * Checks how a customer's record is stored, uploaded and loaded, with storage, network state and
 * backend replaced by objects in memory. Requests queue up in `sent` and stay open until the test
 * answers them, so each test decides in which order replies come and what happens in between.
 * Taking a request from the queue also checks its path, and therefore the order in which requests
 * are made. A restart is played by a second `setUp` that receives what the first one stored.
 */
import { HttpResponse } from '../core/http/http.service';
import type { QuendoServer } from './quendo-server';
import { QuendoServerUser } from './quendo-server-user';
import { RefusedRequest } from './service-response';
import { UserInfo } from './user-info';

const stored = { loaded: true, fname: 'Mia', name: 'Berg', zip_code: '78462', gender: 1 };

/** A signed-in customer, a store of small values and a backend whose answers the test gives. */
function setUp(kept?: object) {
  // Without `kept` the map gets `undefined` and starts empty, as on a device that has stored
  // nothing.
  const values = new Map<string, unknown>(kept && [['quendoUserData', kept]]);
  const connection = { isOnline: true };
  const sent: { path: string; body?: { data?: object }; answer: (data: unknown) => void }[] = [];
  const auth = {
    IsActive: true,
    IsNobody: false,
    HoldsCustomer: true,
    ReadUserNameFromUser: vi.fn(),
  };
  const server = {
    coreCOMService: {
      environment: {
        networkInformation: connection,
        valueStorage: {
          get: async (_: number, key: string) => values.get(key),
          // Stores a clone, so later changes to the record in memory do not reach the storage
          // unless it is written again.
          set: async (_: number, key: string, value: unknown) =>
            void values.set(key, structuredClone(value)),
          remove: async (_: number, key: string) => void values.delete(key),
        },
      },
    },
    coreLogService: { error: vi.fn() },
    Auth: auth,
    Api: {
      // The promise stays open until the test calls `answer`, and the body is cloned so that it
      // shows the record as it was when sent.
      RequestData: (_tag: string, _type: unknown, path: string, body?: object) =>
        new Promise((resolve, reject) =>
          sent.push({
            path: path.replace('account/', ''),
            body: structuredClone(body),
            // An `Error` rejects the request and anything else resolves it, so one function plays
            // failures and replies alike.
            answer: (data) => (data instanceof Error ? reject(data) : resolve(data)),
          }),
        ),
    },
  };
  const user = new QuendoServerUser(server as unknown as QuendoServer);
  const nextRequest = async (path: string) => {
    // Only the oldest request is looked at. If another one comes first, the wait runs out and the
    // test fails, which makes the order part of every check.
    await vi.waitFor(() => expect(sent[0]?.path).toBe(path));
    return sent.shift()!;
  };
  /** An upload of anything but the postcode reads the current one first. */
  const nextUpload = async (record: object = stored) => {
    // A test passes its own `record` when the backend is meant to hold something newer than the
    // stored one.
    (await nextRequest('GetUserInfo3')).answer(record);
    return nextRequest('SetUserInfo');
  };
  return { user, values, connection, auth, sent, nextRequest, nextUpload };
}

describe('QuendoServerUser', () => {
  it('answers from the stored record while offline, with a copy', async () => {
    const { user, connection } = setUp(stored);
    connection.isOnline = false;
    const record = await user.GetUserInfo(true);
    expect(record).toBeInstanceOf(UserInfo);
    // Alters the returned object; the next read must not show it, or callers could change the
    // record without saving it.
    record!.fname = 'changed';
    expect(await user.GetUserInfo()).toMatchObject(stored);
  });

  it('has no record for nobody and asks for none', async () => {
    const { user, auth, sent } = setUp();
    auth.IsNobody = true;
    expect(await user.GetUserInfo(true)).toBeUndefined();
    expect(sent).toEqual([]);
  });

  it('keeps an offline change over a restart and sends it before it loads the record', async () => {
    const before = setUp(stored);
    await before.user.Init();
    before.connection.isOnline = false;
    before.user.SetUserInfoZip('10115');
    await before.user.UploadUserData();
    expect(before.sent).toEqual([]);

    // Starts again, online, from what the offline run stored. The change must still be marked as
    // pending in there, or the load below would begin with a read.
    const { user, values, nextRequest } = setUp(before.values.get('quendoUserData') as object);
    const loaded = user.GetUserInfo(true);
    // No `GetUserInfo3` comes before this upload, because only the postcode has changed.
    const upload = await nextRequest('SetUserInfo');
    expect(upload.body).toMatchObject({ version: 100, data: { fname: 'Mia', zip_code: '10115' } });
    upload.answer({ ...stored, zip_code: '10115' });
    (await nextRequest('GetUserInfo3')).answer({ ...stored, zip_code: '10115' });
    expect(await loaded).toMatchObject({ zip_code: '10115', need_upload: false });
    expect(values.get('quendoUserData')).toMatchObject({ zip_code: '10115', need_upload: false });
  });

  it('keeps a change whose upload failed when the record is loaded', async () => {
    const { user, nextRequest } = setUp(stored);
    await user.Init();
    user.SetUserInfoZip('10115');
    (await nextRequest('SetUserInfo')).answer(new Error('Internal Server Error'));
    const loaded = user.GetUserInfo(true);
    // The load first tries the pending change again, and this second failure must not stop it from
    // reading the record.
    (await nextRequest('SetUserInfo')).answer(new Error('Internal Server Error'));
    (await nextRequest('GetUserInfo3')).answer({ ...stored, city: 'Konstanz' });
    // The result is a mixture: the backend's reply still has the postcode 78462, but the unsent
    // 10115 wins, while the city is taken from the reply.
    expect(await loaded).toMatchObject({ zip_code: '10115', city: 'Konstanz', need_upload: true });
  });

  it('does not count a change as saved when the reply holds no record', async () => {
    const { user, nextUpload } = setUp(stored);
    await user.Init();
    const saved = user.SaveUserInfo({ fname: 'Mia', name: 'Tal', bday_ymd: 0, gender: 1 });
    // The request itself succeeds, yet an empty object does not confirm anything, so the new name
    // has to stay pending.
    (await nextUpload()).answer({});
    await expect(saved).rejects.toThrow('no record');
    expect(await user.GetUserInfo()).toMatchObject({ name: 'Tal', need_upload: true });
  });

  // One field of the wrong type spoils the whole reply: the valid name "Tal" beside it is not
  // taken over either, and the record keeps "Berg".
  it.each([{ fname: 7 }, { further_addresses: 'none' }])(
    'keeps its record when the reply holds %o',
    async (wrong) => {
      const { user, nextRequest } = setUp(stored);
      const loaded = user.GetUserInfo(true);
      (await nextRequest('GetUserInfo3')).answer({ name: 'Tal', ...wrong });
      await expect(loaded).rejects.toThrow('no record');
      expect(await user.GetUserInfo()).toMatchObject(stored);
    },
  );

  it('sends what changes during an upload with the next one', async () => {
    const { user, nextRequest, nextUpload } = setUp(stored);
    await user.Init();
    user.SetUserInfoName('Tal');
    const first = await nextUpload();
    // Changes the postcode while the first upload is still open. Its reply carries the old 78462
    // and must neither overwrite 10115 nor mark it as sent.
    user.SetUserInfoZip('10115');
    first.answer({ ...stored, name: 'Tal' });
    // Only the postcode is left to send, so the second upload follows without reading the record
    // first.
    const second = await nextRequest('SetUserInfo');
    expect(second.body?.data).toMatchObject({ name: 'Tal', zip_code: '10115' });
    second.answer({ ...stored, name: 'Tal', zip_code: '10115' });
    expect(await user.UploadUserData()).toMatchObject({ zip_code: '10115', need_upload: false });
  });

  it('never shows a guest the record of the one before', async () => {
    const { user, values, nextRequest } = setUp();
    const loaded = user.GetUserInfo(true);
    const former = await nextRequest('GetUserInfo3');
    // The guest changes while the request for the former record is still under way.
    await user.ClearData();
    former.answer({ fname: 'Mia', email: 'mia@example.com' });
    // The late reply is thrown away and the same load asks once more, so its caller gets the
    // record of the present guest.
    (await nextRequest('GetUserInfo3')).answer({ fname: 'Ole' });
    expect((await loaded)!.fname).toBe('Ole');
    expect((await user.GetUserInfo())!.email).toBeUndefined();
    expect(values.get('quendoUserData')).not.toHaveProperty('email');
  });

  it('shares one request between overlapping loads, and neither undoes a pending change', async () => {
    const { user, sent, nextRequest, nextUpload } = setUp(stored);
    await user.Init();
    const loads = Promise.all([user.GetUserInfo(true), user.GetUserInfo(true)]);
    const early = await nextRequest('GetUserInfo3');
    // This change is newer than the open request, so the reply to that request cannot know about
    // it.
    user.SetUserInfoName('Tal');
    early.answer(stored);
    (await nextUpload()).answer(new Error('no answer'));
    // After the first upload has failed, the load sends the change again before it reads the
    // record anew.
    const again = await nextUpload();
    expect(again.body?.data).toMatchObject({ name: 'Tal' });
    again.answer(new Error('no answer'));
    (await nextRequest('GetUserInfo3')).answer(stored);
    const pending = { name: 'Tal', need_upload: true };
    expect(await loads).toMatchObject([pending, pending]);
    // Nothing is left in the queue, so the second load did not make requests of its own.
    expect(sent).toEqual([]);
  });

  it('takes back a change that the backend refuses, also after a restart', async () => {
    const before = setUp(stored);
    await before.user.Init();
    before.connection.isOnline = false;
    const change = { fname: 'Mia', name: '?', bday_ymd: 0, gender: 1 };
    // The caller learns that nothing was sent, but the change remains stored as pending and is
    // uploaded after the restart.
    await expect(before.user.SaveUserInfo(change)).rejects.toThrow('not been sent');

    const { user, values, nextUpload } = setUp(before.values.get('quendoUserData') as object);
    await user.Init();
    // A refusal differs from a missing answer: a plain `Error` leaves the change pending for
    // another attempt, whereas this one ends it, and the name goes back from "?" to "Berg".
    const refusal = new RefusedRequest(Object.assign(new HttpResponse(), { status: 400 }));
    (await nextUpload()).answer(refusal);
    const asBefore = { name: 'Berg', need_upload: false };
    expect(await user.UploadUserData()).toMatchObject(asBefore);
    expect(values.get('quendoUserData')).toMatchObject(asBefore);
  });

  it('never brings an old postcode back with a name, however long that was pending', async () => {
    const { user, nextRequest, nextUpload } = setUp(stored);
    await user.Init();
    user.SetUserInfoName('Tal');
    (await nextUpload()).answer(new Error('no answer'));
    // Moves the postcode on the backend to 10119 while the new name is still waiting and the
    // record loaded at the start says 78462.
    const moved = user.SetCustomerMainAddress({ zip_code: '10119' });
    (await nextRequest('SetCustomerMainAddress')).answer({});
    await moved;

    const loaded = user.GetUserInfo();
    // An upload carries the postcode along with the name, so it has to take the one just read,
    // 10119. With 78462 the waiting name would undo the move.
    const upload = await nextUpload({ ...stored, zip_code: '10119' });
    expect(upload.body?.data).toMatchObject({ name: 'Tal', zip_code: '10119' });
    upload.answer(new Error('no answer'));
    (await nextRequest('GetUserInfo3')).answer({ ...stored, zip_code: '10117' });
    // The name comes from the pending change, the postcode from the latest reply, since 10119 was
    // never a change waiting to be sent.
    expect(await loaded).toMatchObject({ name: 'Tal', zip_code: '10117' });
  });

  it('loads the record afresh after a change of address', async () => {
    const { user, connection, nextRequest } = setUp(stored);
    await user.Init();
    const changes: unknown[] = [];
    user.ObserveUserDataChanged.subscribe((record) => changes.push(record));
    const saved = user.SetCustomerMainAddress({ city: 'Singen' });
    (await nextRequest('SetCustomerMainAddress')).answer({});
    await saved;
    // Observers are told `undefined`, meaning that the record they hold is no longer valid and has
    // to be loaded again.
    expect(changes).toEqual([undefined]);

    connection.isOnline = false;
    // Offline there is nothing to show: the stored record still has the old address and must not
    // be handed out.
    expect(await user.GetUserInfo()).toBeUndefined();
    connection.isOnline = true;
    // Asks the backend even without `true`, because no record is held after the change.
    const loaded = user.GetUserInfo();
    (await nextRequest('GetUserInfo3')).answer({ ...stored, city: 'Singen' });
    expect(await loaded).toMatchObject({ city: 'Singen' });
  });

  it('says why an address was not removed, and keeps the record', async () => {
    const { user, nextRequest } = setUp(stored);
    await user.Init();
    const removed = user.RemoveCustomerFurtherAddressDataModel('a1');
    // The request succeeds and the refusal is in its body, so the reason has to be taken from
    // there.
    (await nextRequest('RemoveCustomerFurtherAddress')).answer({ success: false, error: 'in use' });
    await expect(removed).rejects.toThrow('in use');
    // No request is answered here, so this read would run into the time limit if the failed
    // removal had dropped the record.
    expect(await user.GetUserInfo()).toMatchObject(stored);
  });
});
