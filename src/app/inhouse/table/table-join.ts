/*
 * Gets a guest a seat at a table from a table code, a group code or a seat stored earlier. Each
 * public way picks the request to send and ends in join, which connects, asks the hub for a place,
 * moves the shop to the table and records the seat. The work runs in turns under the connection's
 * lock, so two ways never change the seat at once; code already inside a turn calls takeAgain or
 * join directly. A refusal by the hub is returned as a result without success, while other
 * failures of a join are thrown.
 */
import { inject, Service } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { WebShopMode } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import { CoreUtils } from '../../core/utilities/core-utils';
import { GetPlaceReply, GetPlaceRequest, JoinTableStatus } from '../../server/table-records';
import { forgetStartParameters } from '../../shell/routing/start-parameters';
import { UserHelperService } from '../../store/user/user-helper.service';
import { Basket } from '../../webshop/order/basket';
import { TableSummary, TableUiData } from '../../webshop/order/table-summary';
import { WebshopService } from '../../webshop/order/webshop.service';
import { PaymentSelection } from './payment-selection';
import { InHouseOrderData, requestFor, Seat } from './seat';
import { SeatCache } from './seat-cache';
import { TableCodes, TableQRCodeData } from './table-codes';
import { TableConnection } from './table-connection';
import { decodePlace } from './table-decoding';
import { TableHub } from './table-hub';
import { TableSheets } from './table-sheets';

/**
 * Success is false only when the hub refused with a positive status. A lost connection, a faulty
 * reply or an unknown table throws instead.
 */
export interface TableJoinResult {
  success: boolean;
  status: JoinTableStatus;
  /** Null unless the guest was seated. */
  table_info: TableUiData | null;
}

/**
 * The blank order supplies the remaining fields of the request. A missing table gives an empty
 * number here, but it is never sent, because join throws for it first.
 */
function newSeat(table: TableQRCodeData | null, nickname: string): GetPlaceRequest {
  return {
    ...requestFor(new InHouseOrderData()),
    table_no: table?.tableNr ?? '',
    nickname,
    place_no: null,
    user_token: null,
  };
}

/** The ways to a seat. One that the guest holds or held is asked for before a new one. */
@Service()
export class TableJoin {
  private readonly log = inject(CoreLogService);
  private readonly userHelper = inject(UserHelperService);
  private readonly webshop = inject(WebshopService);
  private readonly basket = inject(Basket);
  private readonly summary = inject(TableSummary);
  private readonly cache = inject(SeatCache);
  private readonly codes = inject(TableCodes);
  private readonly connection = inject(TableConnection);
  private readonly hub = inject(TableHub);
  private readonly seat = inject(Seat);
  private readonly selection = inject(PaymentSelection);
  private readonly sheets = inject(TableSheets);

  SetTableCode(code: string, nickname: string): Promise<TableJoinResult> {
    return this.inTurn(async () => {
      const known = await this.knownSeat(await this.seatAt(code));
      // Compared by identity: knownSeat hands out the held object itself, while a stored seat is
      // another object. A held seat keeps its own table data; otherwise the table is looked up by
      // the code.
      const isHeld = known === this.seat.data();
      const table = isHeld ? known.tableData : await this.codes.GetTableQRCodeData(code);
      const request = newSeat(table, nickname);
      if (known) {
        // The old seat is asked for with the table number the hub once gave, such as 912 where the
        // settings say 12, and with the name just typed. Only a refusal leads on to a new seat; an
        // error ends the attempt.
        const { table_no, place_no, user_token } = requestFor(known);
        const result = await this.join(table, { ...request, table_no, place_no, user_token });
        if (result.success) {
          return result;
        }
      }
      return this.join(table, request);
    });
  }

  async CreateGroup(
    code: string,
    group_name: string,
    release_group_names: string[],
    nickname: string,
  ): Promise<TableJoinResult> {
    // Checked before the turn, so blank input fails at once and does not wait for a join that is
    // running.
    if (CoreUtils.IsNullOrWhiteSpace(code) || CoreUtils.IsNullOrWhiteSpace(group_name)) {
      throw new Error('tableQRCode or groupName not found');
    }
    return this.inTurn(async () => {
      const table = await this.codes.GetTableQRCodeData(code);
      const request = { ...newSeat(table, nickname), group_name, release_group_names };
      // The guest who opens the group is also its creator, hence the nickname twice.
      return this.join(table, request, nickname);
    });
  }

  async JoinGroupCode(group_code: string, typedName: string): Promise<TableJoinResult> {
    if (CoreUtils.IsNullOrWhiteSpace(group_code)) {
      throw new Error('groupCode not found');
    }
    return this.inTurn(async () => {
      const { table, group_name, group_creator } = await this.groupOf(group_code);
      const known = await this.knownSeat(({ groupCode }) => groupCode === group_code);
      // The former name goes first. If Ben now types Benno, the requests are Ben with his token,
      // Ben without it, and then Benno.
      const nickname = known?.userNickname ?? typedName;
      const request = { ...newSeat(table, nickname), group_name, group_code };
      const join = (change: Partial<GetPlaceRequest>) =>
        this.join(table, { ...request, ...change }, group_creator);

      // Stays null when no seat is known, and the next step then asks for a new one straight away.
      let result = known && (await join({ place_no: known.placeNo, user_token: known.userToken }));
      if (!result?.success) {
        result = await join({});
      }
      // Asking again makes sense only if the name was the reason and another one was typed;
      // otherwise the same request would be repeated.
      const isOldNameTaken =
        result.status === JoinTableStatus.WrongUserName && nickname !== typedName;
      return isOldNameTaken ? join({ nickname: typedName }) : result;
    });
  }

  /** Null if no wanted seat is stored, and while the guest is filling another service's basket. */
  TryGetBackToStoredTableOrGroup(
    isWanted: (stored: InHouseOrderData) => boolean = ({ hasMovedOn }) => !hasMovedOn,
  ): Promise<TableJoinResult | null> {
    return this.inTurn(async () => {
      // Looked up inside the turn, when the basket has been restored and an earlier join has
      // stored its seat. Outside it both could still be out of date.
      const stored = this.isOrderingElsewhere() ? null : await this.cache.LoadCachedData();
      return stored && isWanted(stored) ? this.getBackTo(stored) : null;
    });
  }

  async TryUseCachedData(code: string): Promise<boolean> {
    return this.useCached(await this.seatAt(code));
  }

  /** A guest who is filling the basket of another service is to be asked first. */
  TryUseCachedDataForGroup(code: string): Promise<boolean> {
    // The basket is checked within the predicate, which runs inside the turn. Checked earlier, it
    // might not be restored yet and would look empty.
    return this.useCached(({ groupCode }) => groupCode === code && !this.isOrderingElsewhere());
  }

  /** A single guest is called by the account's first name. */
  async OnUserLogedIn(isRegistered: boolean): Promise<void> {
    if (!this.seat.isHeld) {
      return;
    }
    try {
      await this.inTurn(async () => {
        const userNickname = isRegistered ? await this.firstName() : '';
        const held = this.seat.data();
        // Checked once more, because the seat may have been left or changed while this waited for
        // its turn and for the name. In a group the name stays, and an unchanged name needs no
        // request.
        if (this.seat.isHeld && !held.groupCode && userNickname !== held.userNickname) {
          await this.takeAgain({ ...held, userNickname });
        }
      });
    } catch (error) {
      this.log.error('InHouseOrderService.OnUserLogedIn', 'catch', error);
    }
  }

  /** "" for a guest without an account. */
  async firstName(): Promise<string> {
    // A failure is logged where it happens.
    const record = await this.userHelper.GetUserData(false).catch(() => undefined);
    return record?.fname ?? '';
  }

  /** The caller must hold the connection's `turns` lock. */
  takeAgain(seat: InHouseOrderData): Promise<TableJoinResult> {
    return this.join(seat.tableData, requestFor(seat), seat.groupCreator);
  }

  private isOrderingElsewhere(): boolean {
    const { webshop } = this;
    return (
      webshop.getServiceMode() !== WebShopMode.OrderToTable && webshop.shippingCartItems.length > 0
    );
  }

  /**
   * Waits for the stored order to be restored first, since restoring would reset the table's order.
   */
  private inTurn<Result>(work: () => Promise<Result>): Promise<Result> {
    // The wait for the turn is included, so whoever asks the summary whether the guest gets seated
    // also waits for joins that are still queued.
    return this.summary.expect(
      this.connection.turns.run(async () => {
        await firstValueFrom(this.webshop.getFullyLoadedObservable);
        return work();
      }),
    );
  }

  /**
   * Whether a scan of the code leads back to a seat. The restaurant may have moved the code to
   * another table, and whoever has left a group may want to order alone.
   */
  private async seatAt(code: string): Promise<(seat: InHouseOrderData) => boolean> {
    const table = await this.codes.GetTableQRCodeData(code);
    const isStillThere = ({ location, tableNr }: TableQRCodeData) =>
      location === table?.location && tableNr === table.tableNr;
    // The token marks the seat the guest holds right now, which counts even if its code has been
    // moved. A stored seat for table 12 does not fit once the code belongs to table 13, and a new
    // seat is asked for.
    return ({ userToken, tableData, groupCode, hasLeft }) =>
      tableData.qrCode === code &&
      (userToken === this.seat.data().userToken ||
        (isStillThere(tableData) && !(groupCode && hasLeft)));
  }

  /** A cache that cannot be read does not keep a guest from sitting down. */
  private async knownSeat(fits: (seat: InHouseOrderData) => boolean) {
    if (this.seat.isHeld && fits(this.seat.data())) {
      return this.seat.data();
    }
    const stored = await this.cache.LoadCachedData().catch(() => null);
    return stored && fits(stored) ? stored : null;
  }

  private async groupOf(code: string) {
    const { groupCode, tableData, groupName, groupCreator } = this.seat.data();
    // A guest who is already in the group needs no lookup; the held seat knows the table, name and
    // creator.
    if (groupCode === code) {
      return { table: tableData, group_name: groupName, group_creator: groupCreator };
    }
    const { group_code_info: info, tableQRCode } = await this.codes.GetInfoFromGroupcode(code);
    return { table: tableQRCode, group_name: info.group_name, group_creator: info.group_creator };
  }

  private useCached(fits: (seat: InHouseOrderData) => boolean): Promise<boolean> {
    return this.inTurn(async () => {
      const stored = await this.cache.LoadCachedData();
      // The order matters: the cheap checks come first, and the hub is asked only about a seat
      // that fits. The trial request before getBackTo lets a refused or unreachable seat end in
      // false without being forgotten.
      return (
        !!stored &&
        fits(stored) &&
        (await this.CheckCachedDataValide(stored)) &&
        (await this.getBackTo(stored)).success
      );
    });
  }

  private async CheckCachedDataValide(stored: InHouseOrderData): Promise<boolean> {
    try {
      await this.connection.Connect(stored.tableData.location);
      const { status } = await this.hub.ask('GetPlace', requestFor(stored));
      return status === JoinTableStatus.Okay;
    } catch (error) {
      this.log.error('InHouseOrderService.CheckCachedDataValide', 'catch', error);
      return false;
    }
  }

  private async getBackTo(stored: InHouseOrderData): Promise<TableJoinResult> {
    try {
      const result = await this.takeAgain(stored);
      if (!result.success) {
        // The hub no longer knows the seat, so it is removed from the cache; otherwise each start
        // would ask for it again in vain.
        await this.cache.CleanupCacheData();
        await this.connection.close();
        // The table was closed meanwhile, and its baskets with it.
        if (!this.isOrderingElsewhere()) {
          this.basket.clear();
        }
      }
      return result;
    } catch (error) {
      this.log.error('InHouseOrderService.TryGetBackToStoredTableOrGroup', 'catch', error);
      // After an error the seat stays in the cache, since the hub may merely be away, and a later
      // attempt can still succeed.
      await this.connection.close();
      throw error;
    }
  }

  private async join(
    table: TableQRCodeData | null,
    request: GetPlaceRequest,
    groupCreator = '',
  ): Promise<TableJoinResult> {
    const tag = 'InHouseOrderService._SetTableCode';
    // These errors are thrown outside the try block, so they keep their own message instead of
    // becoming "internal error".
    if (!table?.location) {
      throw new Error(table ? 'tableData.location not found' : 'tableData not found');
    }
    let status: JoinTableStatus;
    try {
      // A request without a token is for a new seat and counts as the start of an order. A return
      // carries its token and must not ask the guest to sign in.
      if (!request.user_token) {
        await this.hub.signInToOrder();
      }
      await this.connection.Connect(table.location);
      // Taken before the request, so that a change during the request or during beginOrder is
      // noticed below.
      const isWanted = this.connection.watch();
      const reply = await this.hub.ask('GetPlace', request);
      status = reply.status;
      if (status === JoinTableStatus.Okay) {
        // Decoded before the shop is touched: a faulty reply throws here, and service, location
        // and stored seat stay as they were.
        const place = decodePlace(reply);
        await this.beginOrder(table);
        // Nothing is awaited between this check and taking the seat in sitDown, so the answer
        // cannot go stale in between.
        if (!isWanted()) {
          throw new Error('the seat is gone');
        }
        this.sitDown(table, place, { userNickname: request.nickname, groupCreator });
        return { success: true, status, table_info: this.summary.current() };
      }
    } catch (error) {
      this.log.error(tag, 'catch', error);
      throw new Error('internal error', { cause: error });
    }
    // Written as a negation so that a status that is no number throws too. Only positive values,
    // the refusals, get past it.
    if (!(status > 0)) {
      throw new Error(`place on table error ${status}`);
    }
    this.log.error(tag, 'GetPlace refused', status, request);
    return { success: false, status, table_info: null };
  }

  /** Changing to the table's service keeps the connection. A guest who only returns keeps the tip. */
  private async beginOrder({ location, qrCode, tableName }: TableQRCodeData): Promise<void> {
    const { webshop } = this;
    if (webshop.getServiceMode() !== WebShopMode.OrderToTable) {
      await webshop.setServiceMode(WebShopMode.OrderToTable);
    }
    // A guest who holds a seat here already, as after a change of name, skips this step. The
    // location is compared after the change of service, so a location altered by that is put right
    // as well.
    if (!this.seat.isHeld || webshop.locationID !== location) {
      await webshop.setServiceLocationByID(location);
    }
    webshop.qrCode = qrCode;
    webshop.tableName = tableName;
  }

  private sitDown(
    tableData: TableQRCodeData,
    reply: GetPlaceReply,
    names: Pick<InHouseOrderData, 'userNickname' | 'groupCreator'>,
  ): void {
    // Built on a blank order, so that nothing of an earlier seat or group carries over. tableData
    // has the table number shown to the guest, posTableNr the one for later requests.
    const seat: InHouseOrderData = {
      ...new InHouseOrderData(),
      ...names,
      tableData,
      posTableNr: reply.table_no,
      groupName: reply.group_name ?? '',
      groupCode: reply.group_code ?? '',
      placeNo: reply.place_no,
      userToken: reply.user_token,
    };
    this.seat.take(seat);
    this.cache.CacheData(seat);
    // From here on a reload returns to the seat and the open screen, not to the scanned table.
    if (new URLSearchParams(location.search).get('type') === 'QRcodescanner') {
      forgetStartParameters('type', 'QRcode');
    }
    // Published before join reads the current summary for its result. Values missing in the reply
    // count as 0, and the price arrives in cents.
    this.summary.publish({
      table_no: tableData.tableNr,
      place_no: seat.placeNo,
      user_nickname: seat.userNickname,
      group_name: seat.groupName,
      group_code: seat.groupCode,
      customer_count: reply.customer_count ?? 0,
      open_amount: reply.open_amount ?? 0,
      open_price: CoreUtils.centsToCurrency(reply.open_price ?? 0),
    });
    this.sheets.CloseWarningLostConnection();
    // Not awaited, so the guest is seated without waiting for the basket. The leftover is given
    // back only after the basket has arrived.
    void this.webshop.syncQDSServerBasketToLocal().then(() => this.selection.giveBackLeftover());
  }
}
