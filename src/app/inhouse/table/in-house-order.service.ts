import { inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { NavigationBehaviorOptions } from '@angular/router';
import { CoreLogService } from '../../core/log/core-log.service';
import { HubConnectionState } from '../../server/hub-client';
import {
  ChangeBasketRequest,
  ChangePaymentSelectRequest,
  GetStatusReply,
  HubRequestStatus,
  InHouseCheckoutData,
  InHouseOrderType,
  InHouseTable,
  PosTableItem,
  RegisterNotificationType,
  ServiceCallRequest,
  StatusReply,
  TableDataType,
} from '../../server/table-records';
import type { WebshopSettings } from '../../store/models/webshop-settings';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
import { UserHelperService } from '../../store/user/user-helper.service';
import { Basket } from '../../webshop/order/basket';
import { OrderSettings } from '../../webshop/order/order-settings';
import { TableBasket } from '../../webshop/order/table-basket';
import type { OrderTable } from '../../webshop/order/table-seat';
import { TableSummary, TableUiData } from '../../webshop/order/table-summary';
import { ConnectionLife } from './connection-life';
import { NoticeQuestion } from './notice-question';
import { PaymentSelection } from './payment-selection';
import { ReadyNotices } from './ready-notices';
import { Seat } from './seat';
import { TableChanges } from './table-changes';
import { GroupInfo, TableCodes, TableQRCodeData } from './table-codes';
import { TableConnection } from './table-connection';
import { TableEntry } from './table-entry';
import { TableExit } from './table-exit';
import { GroupCodeInfo, ReleaseGroupNamesResponse, TableGroupInfo, TableHub } from './table-hub';
import { TableJoin, TableJoinResult } from './table-join';
import { TableBasketLines } from './table-lines';
import { TableReads } from './table-reads';
import { TableSheets } from './table-sheets';
import { countOf, isAutoPickedUp, itemsReadyForPickUp, seatsOf, TableSeat } from './table-views';

/**
 * The guest's seat at a table, as every other part of the app sees it. Each concern has a file of
 * its own beside this one. What is read here in a template or a computed value follows the seat.
 */
@Service()
export class InHouseOrderService implements OrderTable {
  private readonly log = inject(CoreLogService);
  private readonly basket = inject(Basket);
  private readonly settings = inject(OrderSettings);
  private readonly summary = inject(TableSummary);
  private readonly changes = inject(TableChanges);
  private readonly codes = inject(TableCodes);
  private readonly connection = inject(TableConnection);
  private readonly entry = inject(TableEntry);
  private readonly exit = inject(TableExit);
  private readonly hub = inject(TableHub);
  private readonly join = inject(TableJoin);
  private readonly life = inject(ConnectionLife);
  private readonly notices = inject(ReadyNotices);
  private readonly question = inject(NoticeQuestion);
  private readonly reads = inject(TableReads);
  private readonly seat = inject(Seat);
  private readonly selection = inject(PaymentSelection);
  private readonly sheets = inject(TableSheets);

  /** For the order; screens go through `WebshopService`. */
  readonly lines = inject(TableBasketLines);
  /** The table after each read; unset until the first, which follows every join by itself. */
  readonly Table = this.seat.shownTable.asReadonly();
  readonly isUnread = this.seat.isUnread.asReadonly();

  /** Also when the app closes the connection itself; `autoreconnect` is false then. */
  readonly ObserveClosed = this.life.closed.asObservable();
  /** The seat could not be taken again after a pause of the app or a restart of the hub. */
  readonly ObserveSeatLost = this.life.seatLost.asObservable();
  readonly ObserveUiDataChanged = this.summary.changed;
  /** The table has been read again by then. */
  readonly ObserveOnTableChanged = this.changes.tableChanged.asObservable();
  readonly ObserveOnTableClosedChanged = this.changes.tableClosed.asObservable();
  readonly ObserveOnPaymentSelectAborted = this.changes.paymentSelectAborted.asObservable();
  readonly ObserveOnNotification = this.changes.notification.asObservable();

  constructor() {
    inject(TableBasket).loaded = this;
    inject(ObjObsInjectHelper).ObserveOnInit.subscribe(() => {
      this.life.follow();
      this.changes.follow();
    });
    inject(UserHelperService)
      .RegisterObserver.pipe(takeUntilDestroyed())
      .subscribe((isRegistered) => void this.join.OnUserLogedIn(isRegistered));
  }

  // The seat

  get UiData(): TableUiData {
    return this.summary.current();
  }

  get TableData(): TableQRCodeData {
    return this.seat.data().tableData;
  }

  get POSTableNr(): string {
    return this.seat.data().posTableNr;
  }

  get GroupName(): string {
    return this.seat.data().groupName;
  }

  get GroupCode(): string {
    return this.seat.data().groupCode;
  }

  get GroupCreator(): string {
    return this.seat.data().groupCreator;
  }

  get UserNickname(): string {
    return this.seat.data().userNickname;
  }

  get UserToken(): string {
    return this.seat.data().userToken;
  }

  get PlaceNo(): number {
    return this.seat.data().placeNo;
  }

  // Finding a table

  GetWebshopSettingsDataModel2(): Promise<WebshopSettings> {
    return this.settings.getWebshopSettings();
  }

  GetTableQRCodeData(code: string): Promise<TableQRCodeData | null> {
    return this.codes.GetTableQRCodeData(code);
  }

  GetTableFromNumber(location: number, tableNr: string | number): Promise<TableQRCodeData | null> {
    return this.codes.GetTableFromNumber(location, tableNr);
  }

  GetGroupcodeInfo(code: string): Promise<GroupCodeInfo> {
    return this.codes.GetGroupcodeInfo(code);
  }

  GetInfoFromGroupcode(code: string): Promise<GroupInfo> {
    return this.codes.GetInfoFromGroupcode(code);
  }

  GetTableGroupInfo(location: number, table_no: string): Promise<TableGroupInfo> {
    return this.hub.request('GetTableGroupInfo', TableGroupInfo, { location, table_no });
  }

  async RecommendGroupNames(): Promise<string[]> {
    return (await this.hub.ask('RecommendGroupNames')).group_names ?? [];
  }

  async ReleaseGroupNames(location: number, names: readonly string[]): Promise<boolean> {
    const reply =
      this.Status === HubConnectionState.connected
        ? await this.hub.ask('ReleaseGroupNames', { group_names: names })
        : await this.hub
            .request('ReleaseGroupNames', ReleaseGroupNamesResponse, { location, names })
            .catch(() => undefined);
    return !!reply?.success;
  }

  // Sitting down, and leaving

  onExternIntent(link: string): Promise<void> {
    return this.entry.onExternIntent(link);
  }

  /** Leads to the screen that comes next for the code, or tells the guest why not. Never rejects. */
  tryOpenTableCode(code: string): Promise<void> {
    return this.entry.tryOpenTableCode(code);
  }

  submitTableCodeData(code: string, nickname: string, checksOpening = true): Promise<void> {
    return this.entry.submitTableCodeData(code, nickname, checksOpening);
  }

  SetTableCode(code: string, nickname: string): Promise<TableJoinResult> {
    return this.join.SetTableCode(code, nickname);
  }

  CreateGroup(
    code: string,
    groupName: string,
    namesToRelease: string[],
    nickname: string,
  ): Promise<TableJoinResult> {
    return this.join.CreateGroup(code, groupName, namesToRelease, nickname);
  }

  /** Asks the guest first when a basket or a seat elsewhere would be lost. */
  mayJoinGroup(groupCode: string): Promise<boolean> {
    return this.entry.mayJoinGroup(groupCode);
  }

  JoinGroupCode(groupCode: string, nickname: string): Promise<TableJoinResult> {
    return this.join.JoinGroupCode(groupCode, nickname);
  }

  TryGetBackToStoredTableOrGroup(): Promise<TableJoinResult | null> {
    return this.join.TryGetBackToStoredTableOrGroup();
  }

  TryUseCachedData(code: string): Promise<boolean> {
    return this.join.TryUseCachedData(code);
  }

  TryUseCachedDataForGroup(groupCode: string): Promise<boolean> {
    return this.join.TryUseCachedDataForGroup(groupCode);
  }

  openInHauseLandingPage(options?: NavigationBehaviorOptions): Promise<void> {
    return this.entry.openInHauseLandingPage(options).catch(() => undefined);
  }

  openInHauseServiceSelector(code: string, nickname: string): Promise<void> {
    return this.entry.openInHauseServiceSelector(code, nickname);
  }

  /** A scan of a group's table then offers to order alone; a restart still leads back. */
  leaveByChoice(): Promise<void> {
    return this.exit.leaveByChoice();
  }

  leaveTable(lostConnection: boolean): Promise<void> {
    return this.exit.leaveTable(lostConnection);
  }

  // The connection

  get Status(): HubConnectionState {
    return this.connection.Status;
  }

  get autoreconnect(): boolean {
    return this.connection.autoreconnect;
  }

  Connect(location: number): Promise<void> {
    return this.connection.turns.run(() => this.connection.Connect(location));
  }

  Disconnect(cleanUp = true): Promise<void> {
    this.sheets.closeReconnectDialog();
    return this.connection.Disconnect(cleanUp);
  }

  /** Resolves when a line that was lost is back with its seat, or has been given up. */
  whenSettled(): Promise<void> {
    return this.connection.whenSettled();
  }

  Pause(): void {
    this.life.Pause();
  }

  Resume(): void {
    this.life.Resume();
  }

  OpenWarningLocationClosed(): void {
    this.sheets.OpenWarningLocationClosed();
  }

  OpenWarningLostConnection(): void {
    this.sheets.OpenWarningLostConnection();
  }

  /** Comes after a warning of an unconfirmed order, if `isDue` is still true then. */
  OpenWarningTableClosed(isDue?: () => boolean): void {
    this.sheets.OpenWarningTableClosed(isDue);
  }

  warnOfUnconfirmedOrder(): void {
    this.sheets.warnOfUnconfirmedOrder();
  }

  // The table

  /** Waits for a seat that is being taken again, as after a pause. */
  GetStatus(): Promise<GetStatusReply> {
    return this.connection.repeatIfLost(() =>
      this.connection.turns.run(() => this.hub.ask('GetStatus')),
    );
  }

  /** Without `part`, returns the cached table if there is one. */
  GetTable(part: TableDataType | null = null): Promise<InHouseTable> {
    return this.reads.GetTable(part);
  }

  reread(): Promise<void> {
    return this.changes.reread();
  }

  GetSeatsFromTable(table: InHouseTable): Map<string, TableSeat> {
    return seatsOf(table);
  }

  /** The items with the given ids count even when the guest has noticed them. */
  GetItemsReadyForPickUp(table: InHouseTable, ids: readonly number[] = []): PosTableItem[] {
    return itemsReadyForPickUp(table, this.UserToken, ids, new Date());
  }

  GetReadyForPickUpCount(table: InHouseTable, ids: readonly number[] = []): number {
    return countOf(this.GetItemsReadyForPickUp(table, ids));
  }

  IsItemAutoPickedUp(item: PosTableItem): boolean {
    return isAutoPickedUp(item, new Date());
  }

  async HasGroupBasketItems(): Promise<boolean> {
    try {
      return !!this.GroupCode && (await this.GetTable()).qdsTable.group_basket_items.length > 0;
    } catch (error) {
      this.log.error('InHouseOrderService.HasGroupBasketItems', 'catch', error);
      return false;
    }
  }

  // Ordering. What sends the basket on waits for the changes that are still on their way.

  ChangeBasket(request: ChangeBasketRequest): Promise<StatusReply> {
    return this.basket.inTurn(() => this.lines.watch(() => this.hub.ask('ChangeBasket', request)));
  }

  MoveToGroupBasket(): Promise<StatusReply> {
    return this.basket.inTurn(() => this.lines.sendOn(() => this.hub.ask('MoveToGroupBasket')));
  }

  ChangeGroupBasket(request: object): Promise<StatusReply> {
    return this.hub.ask('ChangeGroupBasket', request);
  }

  Order(order_type: InHouseOrderType): Promise<StatusReply> {
    const order = () => this.hub.ask('Order', { order_type });
    return this.basket.inTurn(() =>
      order_type === InHouseOrderType.UserBasket ? this.lines.sendOn(order) : order(),
    );
  }

  ServiceCall(request: ServiceCallRequest): Promise<StatusReply> {
    return this.hub.ask('ServiceCall', request);
  }

  UpdateCustomer(request: object): Promise<StatusReply> {
    return this.hub.ask('UpdateCustomer', request);
  }

  // Paying

  StartPaymentSelect(): Promise<StatusReply> {
    return this.selection.start();
  }

  ChangePaymentSelect(request: ChangePaymentSelectRequest): Promise<StatusReply> {
    return this.selection.change(request);
  }

  AbortPaymentSelect(): Promise<StatusReply> {
    return this.selection.abort();
  }

  /** Set while a payment may close the table, and on group screens, which warn by themselves. */
  get suppressNextTableClosedWarning(): boolean {
    return this.changes.suppressNextTableClosedWarning;
  }

  set suppressNextTableClosedWarning(suppresses: boolean) {
    this.changes.suppressNextTableClosedWarning = suppresses;
  }

  GetInHouseDataModelForCheckout(): InHouseCheckoutData | null {
    if (!(this.PlaceNo > 0)) {
      return null;
    }
    return {
      table_no: this.POSTableNr,
      group_name: this.GroupName,
      group_code: this.GroupCode,
      place_no: this.PlaceNo,
      user_token: this.UserToken,
      auth_token: this.hub.socket.Connection.token,
    };
  }

  HasPaymentOnServer(): Promise<boolean> {
    return this.hub.socket.HasPaymentOnServer(this.TableData.location);
  }

  SyncConnectionWithServer(): Promise<boolean> {
    return this.hub.socket.SyncConnectionWithServer();
  }

  // Notices that an order is ready

  /** Asks where the location gives notices and the seat has none yet. False: do not order. */
  askForNotification(): Promise<boolean> {
    return this.question.askForNotification();
  }

  setNotification(kind: 'SMS' | 'Push', data?: string | null): Promise<boolean> {
    return this.notices.setNotification(kind, data);
  }

  RegisterNotification(type: RegisterNotificationType, data: string): Promise<StatusReply> {
    return this.hub.ask('RegisterNotification', { type, data });
  }

  async GetVapidPublicKey(): Promise<string> {
    return (await this.hub.ask('GetVapidPublicKey')).key ?? '';
  }

  /** The number that is registered for messages. */
  GetNotificationInfo(): Promise<string> {
    return this.notices.GetNotificationInfo();
  }

  async ItemsNoticed(items: readonly number[]): Promise<boolean> {
    return (await this.hub.ask('ItemsNoticed', { items })).status === HubRequestStatus.Okay;
  }
}
