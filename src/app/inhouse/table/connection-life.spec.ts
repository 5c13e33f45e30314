/*
 * Checks how the table service keeps a guest's seat through lost connections, pauses and changes
 * of the table, against a demo hub and on a fake clock. A test usually seats a guest, makes the
 * hub refuse, delay or announce something, lets time pass, and then compares sheets, pages, hub
 * calls and published notices. The demo table and its hub are shared variables that withDemoTable
 * fills. The waiting times matter: they are set just before or after the moment at which the
 * service has to act.
 */
import { Injector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { DemoHub, DemoTable, withDemoTable } from '../../../testing/demo-table';
import { WebShopMode } from '../../core/enumerations';
import { GroupTable } from '../../grouporder/parts/group-table';
import { TableDataType } from '../../server/table-records';

let table: DemoTable;
let hub: DemoHub;
// Assigns from right to left: the table first, then the hub taken out of it.
withDemoTable((made) => ({ hub } = table = made));

/**
 * The async form also lets promise callbacks run between the timers, which the service's awaited
 * calls need.
 */
const pass = (milliseconds: number) => vi.advanceTimersByTimeAsync(milliseconds);
/**
 * One piece costs 280 cents, so two pieces are expected as an open price of 5.6.
 */
const water = (am: number) => ({ id: 13, ut: '', am, pr: 280 });
const lost = 'phInHouse_LostConnection_Title';

/** A seated guest, and what the service publishes from then on. */
async function seated() {
  const service = await table.sitDown();
  const heard: unknown[] = [];
  service.ObserveOnTableChanged.subscribe((flags) => heard.push(flags));
  // The flag is read at the moment of closing: still set means the line was lost, unset means the
  // service closed it itself.
  service.ObserveClosed.subscribe(() => heard.push(service.autoreconnect ? 'lost' : 'closed'));
  // Emptied so that a test sees just what happens after the guest has sat down.
  hub.calls.length = 0;
  hub.attempts.length = 0;
  return { service, heard };
}

describe('a lost line', () => {
  it('is healed by the second attempt, with what happened meanwhile', async () => {
    const { service, heard } = await seated();
    hub.refusals = 1;
    hub.drop();
    // Changed while the line is down, so no change notice tells of it; the service has to read the
    // table again after reconnecting.
    hub.items = [water(2)];
    // The first attempt is refused at once and the next one falls between 2000 and 2100
    // milliseconds, so here one attempt is on record and the waiting sheet still stands.
    await pass(2000);
    expect([table.sheet?.name, hub.attempts]).toEqual(['reconnectDialog', [101]]);
    await pass(100);
    expect(table.sheet).toBeUndefined();
    expect(hub.sent('GetPlace')).toMatchObject([{ table_no: '912', user_token: 'secret-1' }]);
    expect(service.UiData).toMatchObject({ open_amount: 2, open_price: 5.6 });
    expect(heard).toEqual([0]);
  });

  it.each([
    ['the hub stays away', () => (hub.refusals = 2)],
    ['the seat is refused', () => hub.script('GetPlace', { status: 1 })],
    ['the hub never answers', () => hub.script('GetPlace', undefined, 60_000)],
    ['the table cannot be read', () => hub.script('GetTable', { status: 1 })],
  ])('ends the visit when %s, and leads to the scanner', async (_, spoil) => {
    const { service, heard } = await seated();
    spoil();
    hub.drop();
    // Long enough for the slowest row: the hub would answer after 60 seconds, and the service has
    // to give up well before that.
    await pass(21_000);
    // toEqual takes NaN as equal to NaN, so a lost seat can be compared like this.
    expect([table.sheet?.name, heard[0], service.PlaceNo]).toEqual([lost, 'lost', NaN]);
    expect([hub.Status, table.shop.service.getServiceMode()]).toEqual([4, null]);
    // The way to the scanner, and the mode set along with it, are expected only after the sheet
    // has been answered with true.
    table.sheet!.dismiss(true);
    await pass(50);
    expect(table.shop.pages).toEqual(['/', '/qrcodescanner']);
    expect(table.shop.service.getServiceMode()).toBe(WebShopMode.OrderToTable);
  });

  it('is not followed up after three that could not be healed', async () => {
    const { service } = await seated();
    // Each number is both the refusals set up and the attempts expected. In the last round the hub
    // would accept at once, yet none may be made, although the guest got the seat back after each
    // earlier round.
    for (const attempts of [2, 2, 2, 0]) {
      hub.attempts.length = 0;
      hub.refusals = attempts;
      hub.drop();
      await pass(3000);
      expect([hub.attempts.length, table.sheet?.name]).toEqual([attempts, lost]);
      await table.run(service.TryGetBackToStoredTableOrGroup());
      expect(table.sheet).toBeUndefined();
    }
  });

  it.each([
    ['the hub client tries', () => hub.stumble(), 0],
    ['the connection is being opened', () => hub.drop(), 5],
    ['the second attempt is awaited', () => ((hub.refusals = 1), hub.drop()), 500],
  ])('leaves no sheet and no seat when the guest leaves while %s', async (_, lose, delay) => {
    const { service } = await seated();
    lose();
    await pass(delay);
    await service.leaveTable(false);
    expect(table.sheet).toBeUndefined();
    // Longer than the gap of about two seconds between attempts, so a retry that was left running
    // would show up as a sheet, a seat or a GetPlace.
    await pass(5000);
    expect([table.sheet, service.PlaceNo, hub.Status]).toEqual([undefined, NaN, 4]);
    expect(hub.sent('GetPlace')).toEqual([]);
  });

  it('that the hub client heals needs a table that can be read', async () => {
    const { heard } = await seated();
    hub.stumble();
    hub.recover();
    await pass(10);
    expect([table.sheet, heard]).toEqual([undefined, [0]]);
    // The line itself recovers this time, but the table read that follows fails, and that alone
    // brings up the sheet for a lost connection.
    hub.script('GetTable', new Error('gone'));
    hub.stumble();
    hub.recover();
    await pass(10);
    expect(table.sheet?.name).toBe(lost);
  });

  it.each([
    ['goes out again', 'during', 2],
    ['goes out again if it began without a line', 'before', 2],
    ['does not go out again if the line has stood', 'never', 1],
  ])('is back before a call is reported as failed: the call %s', async (_, lost, calls) => {
    const { service } = await seated();
    // The first GetStatus fails after 100 milliseconds. The line is back by then, so the service
    // can repeat the call instead of reporting the error.
    hub.script('GetStatus', new Error('lost'), 100);
    if (lost === 'before') {
      hub.stumble();
    }
    // Both outcomes are turned into a boolean right away, so a rejection is already handled while
    // the clock is being moved.
    const hasAnswer = service.GetStatus().then(Boolean, () => false);
    if (lost === 'during') {
      await pass(10);
      hub.stumble();
    }
    if (lost !== 'never') {
      hub.recover();
    }
    // Two calls go with an answer and one call with a failure, so the expected number of calls
    // also gives the expected result.
    expect([await table.run(hasAnswer), hub.sent('GetStatus').length]).toEqual([calls > 1, calls]);
  });

  it('is nothing to a guest who has no seat yet', async () => {
    // Connects without sitting down. The record is not emptied here, so the one attempt expected
    // below is this first connection, and the drop adds none.
    await table.run(table.start().Connect(101));
    hub.drop();
    await pass(3000);
    expect([table.sheet, hub.attempts, table.shop.pages]).toEqual([undefined, [101], []]);
  });
});

describe('a pause', () => {
  it('keeps the seat, and catches up afterwards', async () => {
    const { service, heard } = await seated();
    service.Pause();
    // Happens during the pause: nothing may be heard of it until the guest is back.
    hub.items = [water(1)];
    await pass(10_000);
    expect([hub.Status, service.PlaceNo, heard]).toEqual([4, 1, []]);
    service.Resume();
    // A call made right after resuming has to wait for the connection and still get its answer.
    expect(await table.run(service.GetStatus())).toBeDefined();
    expect([service.UiData.open_amount, heard, table.sheet]).toEqual([1, [0], undefined]);
  });

  it('may come again while the seat is being taken', async () => {
    const { service } = await seated();
    hub.script('GetPlace', undefined, 1000);
    service.Pause();
    service.Resume();
    await pass(100);
    // Falls at 100 milliseconds, while the first GetPlace is still open until 1000. Its late reply
    // must not disturb the second resume.
    service.Pause();
    service.Resume();
    await pass(2000);
    expect([hub.Status, service.PlaceNo]).toEqual([1, 1]);
  });

  it('ends without a word when the seat is gone, and its basket with it', async () => {
    const { service } = await seated();
    const shop = table.shop.service;
    await table.run(shop.addItemToShippingCart(101, 1));
    service.Pause();
    hub.script('GetPlace', { status: 1 });
    service.Resume();
    await pass(100);
    // Differs from a lost line: no sheet and no change of page, just the seat and the basket gone.
    expect([service.PlaceNo, table.sheet, table.shop.pages]).toEqual([NaN, undefined, []]);
    expect(shop.shippingCartItems).toEqual([]);
  });

  it("that costs the seat ends a group's page, which would go on showing the table", async () => {
    const { service } = await seated();
    // Asking for the class is what creates it. While it exists, the same refusal as in the test
    // before has to bring the sheet and lead to the start page.
    Injector.create({ providers: [GroupTable], parent: TestBed.inject(Injector) }).get(GroupTable);
    service.Pause();
    hub.script('GetPlace', { status: 1 });
    service.Resume();
    await pass(100);
    expect([table.sheet?.name, table.shop.pages]).toEqual([lost, ['/']]);
  });

  it('does not bring back a guest who has chosen another service meanwhile', async () => {
    const { service } = await seated();
    service.Pause();
    await table.run(table.shop.choose(WebShopMode.TakeAway));
    service.Resume();
    await pass(100);
    // Resuming must not even try to connect, since that would pull the guest back to the table.
    expect([hub.attempts, table.shop.service.getServiceMode()]).toEqual([[], WebShopMode.TakeAway]);
  });

  it('of the hub lasts three seconds', async () => {
    const { service } = await seated();
    hub.emit('ServerIsDisconnecting');
    // Checked shortly before and shortly after the three seconds, so the wait may be neither cut
    // short nor drawn out.
    await pass(2900);
    expect(hub.attempts).toEqual([]);
    await pass(200);
    expect([hub.Status, service.PlaceNo]).toEqual([1, 1]);
  });

  it('of the hub keeps what the guest does meanwhile until the seat is back', async () => {
    const { service } = await seated();
    hub.emit('ServerIsDisconnecting');
    await pass(500);
    const taps = Promise.all([service.GetStatus(), service.ServiceCall({ message: 'Wasser' })]);
    expect(await table.run(taps)).toEqual([{ has_pos_connection: true }, { status: 0 }]);
    // The calls were made while the line was down. They have to wait until the seat is taken
    // again, and the message must reach the staff once, not twice.
    expect([hub.calls[0].method, hub.sent('ServiceCall').length]).toEqual(['GetPlace', 1]);
  });
});

describe('changes of the table', () => {
  it('in a burst share their reads, and each is told after the read that covers it', async () => {
    const { service } = await seated();
    const shown: number[] = [];
    service.ObserveOnTableChanged.subscribe(() => shown.push(service.UiData.open_amount));
    for (let amount = 1; amount <= 20; amount++) {
      hub.items = [water(amount)];
      hub.emit('TableChanged', 1, 4);
      await pass(5);
    }
    await pass(500);
    // Twenty changes, 5 milliseconds apart, may cost three reads at most.
    expect(hub.sent('GetTable').length).toBeLessThanOrEqual(3);
    // Notice number n must come with at least n pieces: the first may already show 3, but the
    // third may not show 2. The length also demands all twenty notices.
    expect(shown.map((amount, index) => amount > index)).toEqual(Array(20).fill(true));
  });

  it('are not told when the read fails or the version is unknown', async () => {
    const { heard } = await seated();
    hub.emit('TableChanged', 2, 128);
    hub.script('GetTable', { status: 1 });
    hub.emit('TableChanged', 1, 4);
    await pass(200);
    hub.emit('TableChanged', 1, 8);
    await pass(200);
    // The change with version 2 is ignored, though its flag would close the table in version 1.
    // The 4 is lost with its failed read, so the 8 is the first notice to arrive.
    expect(heard).toEqual([8]);
  });

  it('are shown later when the read fails and no other change follows', async () => {
    const { service, heard } = await seated();
    hub.items = [water(2)];
    hub.script('GetTable', { status: 1 });
    hub.emit('TableChanged', 1, 4);
    await pass(30_000);
    // A second read without any new change brings the amount, and the notice then carries 0
    // instead of the 4 that was announced.
    expect([service.UiData.open_amount, heard, hub.sent('GetTable').length]).toEqual([2, [0], 2]);
  });

  it('are never replaced by a slower, older reply', async () => {
    const { service } = await seated();
    hub.script('GetTable', undefined, 1000);
    const slow = service.GetTable(TableDataType.All);
    await pass(10);
    hub.items = [water(2)];
    const [first, second] = await table.run(Promise.all([slow, service.GetTable(4)]));
    // Both callers get the same table object, so the earlier one also ends up with the newer
    // state.
    expect(first).toBe(second);
    expect([service.UiData.open_amount, service.Table()?.posTable.items.length]).toEqual([2, 1]);
  });

  it('of the table before do not reach a guest who has moved', async () => {
    const { service } = await seated();
    hub.items = [water(2)];
    // The reply for the old table is still on its way when the guest moves, and arrives within the
    // two seconds below.
    hub.script('GetTable', undefined, 1000);
    void service.GetTable(TableDataType.All);
    await pass(10);
    hub.items = [];
    const amounts: number[] = [];
    service.ObserveUiDataChanged.subscribe(({ open_amount }) => amounts.push(open_amount));
    await table.run(service.CreateGroup('AB12C', 'Beta', [], 'Mia'));
    await pass(2000);
    // A late reply would add a 2 here.
    expect(amounts).toEqual([0]);
  });

  it('refresh only the part that was asked for; what is missing is empty', async () => {
    const { service } = await seated();
    const held = await service.GetTable();
    // Without an argument the held table is returned and the hub is not asked.
    expect(hub.calls).toEqual([]);
    hub.script('GetTable', { status: 0, qds_table: { pa: [{ ut: 'x', it: [{ prod_id: 7 }] }] } });
    await table.run(service.GetTable(TableDataType.PayStatus));
    // The reply held only payments, so the customers stay as they were. The object fetched earlier
    // is updated in place, and its holders see the new payments.
    expect(held.qdsTable).toMatchObject({
      customers: [{}],
      payments: [{ userToken: 'x', items: [{ prod_id: 7 }] }],
    });
    hub.script('GetTable', { status: 0, pos_table: null, qds_table: { cu: null } });
    await table.run(service.GetTable(TableDataType.All));
    // Null and left-out lists in a full reply become empty ones, so readers can loop over them
    // without a check.
    expect(held).toMatchObject({ posTable: { items: [] }, qdsTable: { customers: [] } });
  });

  it('that close it end the seat for good; a payer gets no sheet, once', async () => {
    const { service, heard } = await seated();
    const closed = vi.fn();
    service.ObserveOnTableClosedChanged.subscribe(closed);
    // Holds for one closing: the second one further down does bring up the sheet.
    service.suppressNextTableClosedWarning = true;
    hub.emit('TableChanged', 1, 130);
    await pass(200);
    expect(closed).toHaveBeenCalledWith(expect.objectContaining({ userNickname: 'Mia' }));
    // No GetTable follows, because a closed table has nothing left to read.
    expect([heard, table.sheet, hub.calls]).toEqual([['closed'], undefined, []]);
    // The stored table is forgotten as well, so the guest cannot return to it.
    expect(await table.run(service.TryGetBackToStoredTableOrGroup())).toBeNull();

    // Seats the guest once more, to show that the suppression has been used up.
    await table.run(service.SetTableCode('AB12C', 'Mia'));
    hub.emit('TableChanged', 1, 128);
    expect(table.sheet?.name).toBe('phInHouse_TableClosed_Title');
    // Closing the sheet without an answer is enough to lead to the start page.
    table.sheet!.dismiss();
    expect(table.shop.pages).toEqual(['/']);
  });
});
