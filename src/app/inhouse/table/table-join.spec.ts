/*
 * Walks a guest through the ways to a seat: a typed, scanned or linked table code, a group code,
 * and the return to a stored seat. The tests share the demo table and its hub, set by the hook
 * below. A test first changes settings, clock or scripted hub replies, then calls the service
 * through table.run, and finally compares the requests sent, the pages opened and the sheet shown.
 * A further table.start() after a seat was taken plays a restart, where what was stored has to
 * lead back.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { DemoHub, DemoTable, withDemoTable } from '../../../testing/demo-table';
import { WebShopMode } from '../../core/enumerations';
import { ClientType } from '../../core/environment/client-info';
import { LocationService } from '../../locations/data/location.service';
import type { GetPlaceRequest } from '../../server/table-records';
import { UserHelperService } from '../../store/user/user-helper.service';
import { OrderSettings } from '../../webshop/order/order-settings';
import { TableSummary } from '../../webshop/order/table-summary';
import { tableCodeOf } from './table-entry';

let table: DemoTable;
let hub: DemoHub;
// The table is assigned first and the hub is then picked out of the same object. The outer
// parentheses are needed, since braces right after the arrow would be read as a function body.
withDemoTable((made) => ({ hub } = table = made));

const hour = 3_600_000;
/**
 * Turns each GetPlace request into a short line. "12 Mia new" is a request without a token, with
 * the table number of the settings; "912 Mia secret-1" asks for a held seat by its token, with the
 * number the hub gave.
 */
const asked = () =>
  (hub.sent('GetPlace') as GetPlaceRequest[]).map(({ table_no, nickname, user_token }) =>
    [table_no, nickname, user_token ?? 'new'].join(' '),
  );

/**
 * Answers the group lookup with a group at the given table and passes other paths on. The former
 * answer is read out before it is replaced, otherwise the fallback would call itself without end.
 */
function knowGroup(table_no = '12'): void {
  const { device } = table.shop;
  const { answer } = device;
  const info = { valide: true, location: 101, table_no, group_name: 'Beta', group_creator: 'Anna' };
  device.answer = (path, body) => (path === 'webshop/GetGroupcodeInfo' ? info : answer(path, body));
}

describe('sitting down', () => {
  it.each([{ place_no: 'x' }, { table_no: null }, { user_token: {} }])(
    'fails on a seat with %j, which is not kept',
    async (fault) => {
      const service = table.start();
      // The fault is spread last, so it overrides one field of an otherwise complete reply. The
      // join has to fail before it stores the seat, which the null of the later return proves.
      hub.script('GetPlace', {
        status: 0,
        table_no: '912',
        place_no: 1,
        user_token: 't',
        ...fault,
      });
      await expect(table.run(service.SetTableCode('AB12C', 'Mia'))).rejects.toThrow();
      expect(await table.run(service.TryGetBackToStoredTableOrGroup())).toBeNull();
    },
  );

  it('finds a table that is newer than the settings on the device', async () => {
    const service = await table.sitDown();
    // The settings change after the guest sat down, so the device still holds a list without this
    // code. The lookup also has to match "neu13" with "NEU13".
    table.shop.company.settings['customer_location_qrCode'] = [
      { locationId: 101, tableQRCode: [{ qrCode: 'NEU13', tableNr: '13' }] },
    ];
    expect(await table.run(service.GetTableQRCodeData('neu13'))).toMatchObject({ tableNr: '13' });
  });

  it('at a code that was moved to another table leads there', async () => {
    await table.sitDown();
    table.shop.company.settings['customer_location_qrCode'] = [
      { locationId: 101, tableQRCode: [{ qrCode: 'AB12C', tableNr: '13' }] },
    ];
    const service = table.start();
    // The new settings must be loaded before the stored seat is tried. The seat was stored for
    // table 12 while the code now belongs to 13, so it no longer fits, and the one further request
    // is for a new seat at 13.
    await table.run(TestBed.inject(OrderSettings).askBackend());
    expect(await table.run(service.TryUseCachedData('AB12C'))).toBe(false);
    await table.run(service.SetTableCode('AB12C', 'Mia'));
    expect([asked().slice(1), service.UiData.table_no]).toEqual([['13 Mia new'], '13']);
  });

  it('takes one connection, and a second tap starts nothing', async () => {
    const service = table.start();
    const submit = () => table.shop.service.submitTableCodeData('ab12c', 'Mia');
    // Both taps are started before either is awaited, so the second meets a join still under way.
    // One connection attempt and one request prove that it was dropped.
    await table.run(Promise.all([submit(), submit()]));
    expect([hub.attempts, asked()]).toEqual([[101], ['12 Mia new']]);
    expect(service.UiData).toMatchObject({ table_no: '12', place_no: 1, isGroup: false });
    expect(table.shop.service).toMatchObject({ locationID: 101, qrCode: 'AB12C' });
    expect(table.shop.pages).toEqual(['/inHauseServiceSelector']);
    // The guest sees table 12, but the checkout has to carry 912, the number from the hub's reply.
    expect(service.GetInHouseDataModelForCheckout()).toMatchObject({
      table_no: '912',
      user_token: 'secret-1',
      auth_token: 'hub token',
    });
  });

  it('from another service keeps the seat that was just taken', async () => {
    const service = table.start();
    // The guest starts in take-away at location 102, so sitting down changes both service and
    // location. Status 1 shows that the connection made for the seat outlives these changes.
    await table.run(table.shop.choose(WebShopMode.TakeAway, 102));
    await table.run(service.SetTableCode('AB12C', 'Mia'));
    expect([hub.Status, service.PlaceNo, table.shop.service.locationID]).toEqual([1, 1, 101]);
  });

  it('at another location gives up the first seat', async () => {
    const service = await table.sitDown();
    await table.run(service.SetTableCode('OST5', 'Mia'));
    // The stored code differs from OST5, so the second request carries no token. No sheet may
    // appear, because the first connection was given up on purpose and not lost.
    expect([hub.attempts, asked()[1]]).toEqual([[101, 102], '5 Mia new']);
    expect([table.shop.service.locationID, table.sheet]).toEqual([102, undefined]);
  });

  // A stored seat is found only by the exact spelling of its code: "ab12c" still finds the table
  // but asks for a new seat. A refused old seat is followed by a second request for a new one. The
  // typed name Lou is sent in each case, although Mia sat there.
  it.each([
    ['as it was stored', 'AB12C', 0, ['912 Lou secret-1']],
    ['in other letters', 'ab12c', 0, ['12 Lou new']],
    ['whose seat is gone', 'AB12C', 1, ['912 Lou secret-1', '12 Lou new']],
  ])('again, with the code %s', async (_, code, status, requests) => {
    await table.sitDown();
    if (status) {
      hub.script('GetPlace', { status });
    }
    expect((await table.run(table.start().SetTableCode(code, 'Lou'))).success).toBe(true);
    expect(asked().slice(1)).toEqual(requests);
  });

  it('fails with the hub, and starts no reconnection', async () => {
    const service = table.start();
    // Both connection attempts of the one join are refused, so two are counted and the error comes
    // wrapped as "internal error". A negative status is reported with its number instead, and an
    // unknown code fails before any connection.
    hub.refusals = 2;
    await expect(table.run(service.SetTableCode('AB12C', 'Mia'))).rejects.toThrow('internal error');
    expect([hub.attempts.length, table.sheet]).toEqual([2, undefined]);
    hub.script('GetPlace', { status: -1 });
    await expect(table.run(service.SetTableCode('AB12C', 'Mia'))).rejects.toThrow('table error -1');
    await expect(table.run(service.SetTableCode('NONE', 'Mia'))).rejects.toThrow('not found');
  });

  it('follows the account’s first name, except in a group', async () => {
    const service = await table.sitDown();
    const signIn = async (fname?: string) => {
      table.shop.customer.record = { fname };
      TestBed.inject(UserHelperService).SetIsRegistered(!!fname);
      // The change of name runs in the background after the sign-in, so the clock is moved on 100
      // ms before the name is read. Signing out gives an empty name, and place 1 is kept
      // throughout.
      await vi.advanceTimersByTimeAsync(100);
      return service.UserNickname;
    };
    expect([await signIn('Emma'), await signIn(), service.PlaceNo]).toEqual(['Emma', '', 1]);
    await table.run(service.CreateGroup('AB12C', 'Beta', [], 'Anna'));
    expect(await signIn('Emma')).toBe('Anna');
  });

  it('in a group tries the old seat, the old name, then the typed one', async () => {
    knowGroup();
    await table.run(table.start().JoinGroupCode('G1', 'Ben'));
    // The two replies are used in order: status 1 refuses the seat asked for by token, status 2
    // refuses the old name for a new seat. The third request has no scripted reply and succeeds
    // with the typed name.
    hub.script('GetPlace', { status: 1 });
    hub.script('GetPlace', { status: 2 });
    const service = table.start();
    expect((await table.run(service.JoinGroupCode('G1', 'Benno'))).success).toBe(true);
    expect(asked().slice(1)).toEqual(['12 Ben secret-1', '12 Ben new', '12 Benno new']);
    expect(service).toMatchObject({ GroupCreator: 'Anna', UiData: { isGroup: true } });
  });

  it('is not possible in a group whose table the settings lack', async () => {
    // The server calls the group valid, but table 99 is not in the settings. The answer must then
    // be turned to invalid, as there is no table to sit down at.
    knowGroup('99');
    const info = await table.run(table.start().GetInfoFromGroupcode('G1'));
    expect(info).toMatchObject({ group_code_info: { valide: false }, tableQRCode: null });
  });
});

describe('coming back', () => {
  // A seat is good for less than 24 hours: two seconds short of it still leads back, the full day
  // does not. A clock set to before the seat was taken counts as expired too.
  it.each([
    ['within a day', 24 * hour - 2000, true],
    ['after a day', 24 * hour, false],
    ['before the seat was taken', -60_000, false],
  ])('%s', async (_, later, isSeated) => {
    await table.sitDown();
    vi.setSystemTime(Date.now() + later);
    // The return is not awaited yet, so whenSeated is asked while it is running. It has to settle
    // with false when there is no seat, or a caller waiting on it would hang.
    const rejoin = table.start().TryGetBackToStoredTableOrGroup();
    expect(await table.run(TestBed.inject(TableSummary).whenSeated())).toBe(isSeated);
    expect(await rejoin).toEqual(isSeated ? expect.objectContaining({ success: true }) : null);
  });

  it('is no attempt to order, unlike sitting down', async () => {
    const enterIfNeeded = vi.fn(async () => false);
    const Auth = { HoldsCustomer: true, enterIfNeeded };
    Object.assign(table.shop.device.helper.quendoServer, { Auth });
    // A new seat has no token, so the guest has to sign in to order first. The mock is cleared
    // afterwards, so that the last check counts calls of the return alone.
    await table.sitDown();
    expect(enterIfNeeded).toHaveBeenCalledWith(true);
    enterIfNeeded.mockClear();
    expect(await table.run(table.start().TryGetBackToStoredTableOrGroup())).toBeTruthy();
    expect(enterIfNeeded).not.toHaveBeenCalled();
  });

  it('forgets a refused seat, but not one whose hub is away', async () => {
    await table.sitDown();
    const service = table.start();
    const rejoin = () => table.run(service.TryGetBackToStoredTableOrGroup());
    // The two refusals use up the attempts of the first return, which throws and leaves the seat
    // stored. The next return reaches the hub, is refused with status 1 and forgets the seat, so
    // the third finds nothing and the connection is closed.
    hub.refusals = 2;
    await expect(rejoin()).rejects.toThrow();
    hub.script('GetPlace', { status: 1 });
    expect(await rejoin()).toMatchObject({ success: false });
    expect([await rejoin(), hub.Status]).toEqual([null, 4]);
  });

  it('leaves the stored basket of another service alone', async () => {
    await table.sitDown();
    const shop = await table.run(table.shop.choose(WebShopMode.TakeAway));
    // One item is enough to count as ordering elsewhere. The return then gives null before it
    // touches the seat, and the item stays in the basket.
    await table.run(shop.addItemToShippingCart(101, 1));
    expect(await table.run(table.start().TryGetBackToStoredTableOrGroup())).toBeNull();
    expect(table.shop.service.shippingCartItems).toHaveLength(1);
  });
});

describe('a table code', () => {
  const groups = { in_house_order: { grouporder: { is_active: true } } };

  // The second row sets both options and shows that group orders take precedence: the guest first
  // chooses between ordering alone and in a group. Without groups, paying without an order skips
  // the question for a name.
  it.each([
    [{}, '/inHouseUserNameRequest'],
    [{ ...groups, payment_inhouse_without_order: true }, '/orderModeSelector'],
    [{ payment_inhouse_without_order: true }, '/inHauseServiceSelector'],
  ])('with the settings %j leads to %s', async (settings, page) => {
    Object.assign(table.shop.company.settings, settings);
    await table.run(table.start().tryOpenTableCode('ab12c'));
    expect(table.shop.pages).toEqual([page]);
  });

  it('leads a guest who sat there straight back', async () => {
    Object.assign(table.shop.company.settings, groups);
    await table.sitDown();
    // With groups active a code would open the mode selector, as above. The stored seat comes
    // first, so the guest lands on the service selector with place 1.
    await table.run(table.start().tryOpenTableCode('AB12C'));
    expect([table.shop.pages, table.service.PlaceNo]).toEqual([['/inHauseServiceSelector'], 1]);
  });

  it('lets a guest who has left a group order alone, and a restart leads back', async () => {
    Object.assign(table.shop.company.settings, groups);
    const service = table.start();
    await table.run(service.CreateGroup('AB12C', 'Beta', [], 'Anna'));
    // Leaving by choice marks the stored group seat. The same code then opens the mode selector
    // instead of leading back, while a restart without a code still returns to the group.
    await table.run(service.leaveByChoice());
    await table.run(service.tryOpenTableCode('AB12C'));
    expect(table.shop.pages).toEqual(['/', '/orderModeSelector']);
    const restarted = table.start();
    await table.run(restarted.TryGetBackToStoredTableOrGroup());
    expect(restarted.GroupName).toBe('Beta');
    await table.run(restarted.leaveByChoice());
    // Having left again, the guest orders alone, so the request has no token and the group name is
    // gone.
    await table.run(restarted.SetTableCode('AB12C', 'Anna'));
    expect([asked().at(-1), restarted.GroupName]).toEqual(['12 Anna new', '']);
  });

  it('of the next table ends the seat, and only its own code leads back there', async () => {
    const tableQRCode = ['12', '13'].map((tableNr) => ({ qrCode: `AB${tableNr}C`, tableNr }));
    const codes = [{ locationId: 101, tableQRCode }];
    table.shop.company.settings['customer_location_qrCode'] = codes;
    const service = await table.sitDown();
    // Scanning another table gives up the seat in memory, but its stored copy remains and is
    // marked as moved on. That mark stops the return at a restart, while the old code, even in
    // small letters, still brings back the seat with its token.
    await table.run(service.tryOpenTableCode('AB13C'));
    expect([service.PlaceNo, table.shop.service.locationID, hub.Status]).toEqual([NaN, null, 4]);
    const restarted = table.start();
    expect(await table.run(restarted.TryGetBackToStoredTableOrGroup())).toBeNull();
    await table.run(restarted.tryOpenTableCode('ab12c'));
    expect([asked().at(-1), restarted.PlaceNo]).toEqual(['912 Mia secret-1', 1]);
  });

  it.each([
    ['unknown', 'NONE', () => undefined, 'phInHouse_NoQRCode_Warning_Title'],
    [
      'closed',
      'AB12C',
      () => vi.setSystemTime(Date.now() + 11 * hour),
      'phGroupOrder_LocationClosed_Title',
    ],
    [
      'of no location',
      'OST5',
      () => table.shop.company.locations.pop(),
      'phGroupOrder_LocationClosed_Title',
    ],
  ])('that is %s is explained', async (_, code, prepare, title) => {
    // The change is made before the start, so the service meets it from the beginning. No
    // connection attempt may be made in these cases: the sheet has to come from settings and
    // opening hours alone.
    prepare();
    await table.run(table.start().tryOpenTableCode(code));
    expect([table.sheet?.name, hub.attempts]).toEqual([title, []]);
  });

  it('seats nobody while the point of sale is away', async () => {
    // The status is asked over an open connection, so the connection has to be closed again
    // (status 4). No GetPlace may be sent, or the hub would hold a seat nobody can order from.
    hub.script('GetStatus', { has_pos_connection: false });
    await table.run(table.start().submitTableCodeData('AB12C', 'Mia'));
    expect([table.sheet?.name, hub.Status, asked()]).toEqual([
      'phInHouse_NoConnection_Title',
      4,
      [],
    ]);
  });

  // A degree of latitude is 111.2 km; radius and half the accuracy allow 90 m.
  it.each([
    [52, 80, undefined],
    [52, 100, 'phLocation_Dialog_Distance_Title'],
    [52, null, 'phLocation_Required_Dialog_Title'],
    [0, 5000, undefined],
  ])('at latitude %d from %s m away: %s', async (latitude, metres, title) => {
    // With a radius of 50 m and an accuracy of 80 m the limit is 50 + 40 = 90 m, so 80 m passes
    // and 100 m does not. At latitude 0 even 5000 m passes.
    table.shop.company.settings['in_house_order'] = { check_gps: true, gps_radius: 50 };
    Object.assign(table.shop.company.locations[0], { latitude, longitude: 13 });
    const service = table.start();
    // Null metres stand for a device that gives no position, which has a sheet of its own. Just
    // the latitude is moved, so the distance follows from the degrees alone.
    const position = metres && {
      latitude: latitude + metres / 111_226,
      longitude: 13,
      accuracy: 80,
    };
    vi.spyOn(TestBed.inject(LocationService), 'getCurrentLocation').mockResolvedValue(
      position as never,
    );
    await table.run(service.submitTableCodeData('AB12C', 'Mia'));
    // A place that was never taken is NaN, and NaN > 0 is false. Each row thus ends with either a
    // seat or a sheet.
    expect([table.sheet?.name, service.PlaceNo > 0]).toEqual([title, !title]);
  });

  it('asks before it empties the basket of another service', async () => {
    const service = table.start();
    const shop = await table.run(table.shop.choose(WebShopMode.TakeAway));
    await table.run(shop.addItemToShippingCart(101, 1));
    const link = 'https://shop.example/?type=QRcodescanner&QRcode=AB12C';
    // The call is not awaited here, because it does not finish until the guest answers the sheet.
    // The answer false keeps the item and opens no page.
    const opening = service.onExternIntent(link);
    await vi.waitFor(() => expect(table.sheet?.name).toBe('qd-resetbasketwarningdialog'), 5000);
    table.sheet!.dismiss(false);
    await table.run(opening);
    expect([shop.shippingCartItems.length, table.shop.pages]).toEqual([1, []]);
  });

  it.each([
    [
      'connect',
      () => {
        // The real method is bound before the spy replaces it, otherwise other locations would run
        // into the mock again. For 101 the mock hangs as connecting until the hub is closed, and
        // then fails.
        const connect = hub.Connect.bind(hub);
        vi.spyOn(hub, 'Connect').mockImplementation(async (location) => {
          if (location !== 101) {
            return connect(location);
          }
          Object.assign(hub, { Status: 0, Connection: { location, token: 'hub token' } });
          await firstValueFrom(hub.ObserveClosed);
          throw new Error('stopped');
        });
      },
    ],
    ['tell its basket', () => hub.script('GetTable', undefined, 60_000)],
  ])('in a link does not wait long for a former restaurant to %s', async (_, spoil) => {
    await table.sitDown();
    const service = table.start();
    spoil();
    const start = Date.now();
    // A phone's app returns to the table at its start, whatever link has started it.
    service.TryGetBackToStoredTableOrGroup().catch(() => undefined);
    await table.run(service.onExternIntent('https://shop.example/?type=QRcodescanner&QRcode=OST5'));
    expect(table.shop.pages).toEqual(['/inHouseUserNameRequest']);
    // The slow basket reply takes 60 seconds, so a link that waited for it would miss this limit.
    expect(Date.now() - start).toBeLessThan(10_000);
  });

  it('in a link that Android hands over again leaves a slow way back its time', async () => {
    await table.sitDown();
    const service = table.start();
    const { environment } = table.shop.device.helper.coreCOMService;
    const startLink = 'https://shop.example/?type=QRcodescanner&QRcode=OST5';
    Object.assign(environment, { events: { startLink } });
    Object.assign(environment.client, { type: ClientType.android });
    // The link is stored as the one that already started the app, and the environment reports the
    // same link again. It must not count as a new scan, so the return may take its 15 seconds and
    // the seat is kept.
    await environment.valueStorage.set(0, 'TableStartLink', startLink);
    hub.script('GetPlace', undefined, 15_000);
    await table.run(service.onExternIntent(startLink));
    expect([service.PlaceNo, table.shop.pages]).toEqual([1, []]);
  });

  it('in a second link counts, also while the first still leads to a seat', async () => {
    table.shop.company.settings['payment_inhouse_without_order'] = true;
    const service = table.start();
    const open = (code: string) =>
      service.onExternIntent(`https://shop.example/?type=QRcodescanner&QRcode=${code}`);
    hub.script('GetStatus', undefined, 1000);
    const first = open('OST5');
    // The second link may be opened only once the first is waiting for its status, which takes a
    // second. The attempts 102 and then 101 show that the later link wins.
    await vi.waitUntil(() => hub.sent('GetStatus').length, { interval: 1 });
    await table.run(Promise.all([first, open('AB12C')]));
    expect([hub.attempts, service.UiData.table_no]).toEqual([[102, 101], '12']);
  });

  // The code is read from what follows the mark, without the fragment, and percent signs are
  // decoded, so "A%26B" gives "A&B". Another type or a missing mark gives null.
  it.each([
    ['https://shop.example/?type=QRcodescanner&QRcode=AB12C#/menu', '?', 'AB12C'],
    ['quendo1://type=QRcodescanner&QRcode=A%26B', '://', 'A&B'],
    ['https://shop.example/?type=checkout&QRcode=AB12C', '?', null],
    ['type=QRcodescanner&QRcode=AB12C', '?', null],
  ])('is read from %s', (link, mark, code) => {
    expect(tableCodeOf(link, mark)).toBe(code);
  });
});
