// What crosses the push hub for tables. Money is in cents, rates in hundredths of a percent.

export enum OrderItemStatus {
  Unknown = 0,
  Orderd = 10,
  Preparing = 20,
  PickUpReady = 30,
  Complete = 40,
  NoPreparation = 50,
  TableService = 60,
}

/** The notice that a guest has registered for. The registration call uses other numbers. */
export enum NotificationType {
  NONE = 0,
  WebPush = 1,
  SMS = 2,
}

export enum RegisterNotificationType {
  WebPush = 0,
  SMS = 1,
}

export enum TableChangeFlags {
  All = 0,
  Lock = 1,
  Customer = 2,
  Items = 4,
  Payment = 8,
  FREESLOT_1 = 16,
  FREESLOT_2 = 32,
  FREESLOT_3 = 64,
  Closed = 128,
  ALL_CLOSED = 255,
}

/** The part of the table that a read refreshes. */
export enum TableDataType {
  All = 1,
  MyBasked = 2,
  GroupBasked = 3,
  OrderdItems = 4,
  PayStatus = 5,
  Customers = 6,
  Locked = 7,
}

export enum ChangeType {
  Full = 0,
  Diff = 1,
}

export enum InHouseOrderType {
  UserBasket = 0,
  GroupBasket = 1,
}

export enum HubRequestStatus {
  Error = -1,
  Okay = 0,
  Fail = 1,
}

export enum JoinTableStatus {
  Error = -1,
  Okay = 0,
  Fail = 1,
  WrongUserName = 2,
  WrongGroupName = 3,
  GroupFull = 4,
  TableFull = 5,
}

export interface PosTableItemExtra {
  amount: number;
  productID: number;
  name_de: string;
  name_en: string;
  price: number;
  linked: number;
}

/** An ordered item. Product numbers are those of the point of sale. */
export interface PosTableItem {
  id: number;
  orderId: number;
  placeNumber: number;
  /** "" when the item belongs to no guest. */
  userToken: string;
  orderdAt_YMD: number;
  orderdAt_HMS: number;
  status: OrderItemStatus;
  /** 0 while it is not ready. */
  readyAt_YMD: number;
  readyAt_HMS: number;
  menuCourse: number;
  amount: number;
  productID: number;
  usingType: number;
  name_de: string;
  name_en: string;
  /** Of one piece, after and before the discount. */
  price: number;
  orgprice: number;
  /** Price level. */
  PE: number;
  /** The guest's comment. */
  FT: string;
  IHAH: string;
  vat: number;
  validDate_YMD?: number;
  bookInfo: string;
  discount: number;
  extras?: PosTableItemExtra[];
}

/** What the point of sale knows of the table. */
export interface PosTable {
  tableNumber?: string;
  groupName?: string;
  groupCode?: string;
  groupUrlPrefix?: string;
  items: PosTableItem[];
}

export interface TableCustomer {
  user_token: string;
  nickname?: string;
  place_no: number;
  guest: boolean;
  notification_typ?: NotificationType;
  noticed_items?: number[];
  is_ordering?: boolean;
}

export interface TablePaymentItem {
  /** Of the ordered item. */
  id: number;
  prod_id: number;
  /** In a change of the selection the signed difference. */
  amount: number;
}

/** What one guest has selected to pay. */
export interface TablePayment {
  status: number;
  userToken: string;
  amount: number;
  serviceCharge: number;
  items?: TablePaymentItem[];
}

export interface TableBasketItemExtra {
  amount: number;
  name_de: string;
  name_en: string;
  price: number;
  product_id: number;
  /** The extra's recipe at the point of sale. */
  linked: number;
}

/** A line of a basket that the table keeps. */
export interface TableBasketItem {
  user_token: string;
  place_number: number;
  ihah: string;
  position: number;
  product_id: number;
  name_de: string;
  name_en: string;
  freetext: string;
  /** In a change the new count; 0 removes the line. */
  amount: number;
  menu_course: number;
  orgprice: number;
  price: number;
  pe: number | null;
  discount: number;
  vat: number;
  usingType: number;
  validDate_YMD: number;
  extras?: TableBasketItemExtra[];
  book_info: string;
}

/** What the hub keeps for the table, as the asking guest sees it. */
export interface QdsTable {
  locked?: unknown;
  customers: TableCustomer[];
  payments: TablePayment[];
  user_basket_items: TableBasketItem[];
  group_basket_items: TableBasketItem[];
}

/** The table as last read. Its five lists are always there. */
export interface InHouseTable {
  posTable: PosTable;
  qdsTable: QdsTable;
}

export interface GetPlaceRequest {
  table_no: string;
  group_name: string;
  group_code: string;
  release_group_names: string[];
  nickname: string;
  /** The seat to take again; null asks for a new one. */
  place_no: number | null;
  user_token: string | null;
}

export interface GetPlaceReply {
  status: JoinTableStatus;
  /** The table's number at the point of sale. */
  table_no: string;
  group_name?: string | null;
  group_code?: string | null;
  place_no: number;
  user_token: string;
  open_amount?: number | null;
  open_price?: number | null;
  customer_count?: number | null;
}

/** A record with the hub's two-letter keys. */
export type ShortRecord = Record<string, unknown>;

export interface GetTableReply {
  status: HubRequestStatus;
  pos_table?: ShortRecord | null;
  qds_table?: ShortRecord | null;
}

export interface GetStatusReply {
  has_pos_connection: boolean;
  /** Empty, and no customer, while the connection holds no seat. */
  table_no?: string | null;
  customer?: TableCustomer | null;
}

export interface ChangeBasketRequest {
  change_type: ChangeType;
  items: TableBasketItem[];
  return_items: boolean;
}

export interface ChangePaymentSelectRequest {
  change_type: ChangeType;
  items: TablePaymentItem[];
  return_items: boolean;
}

export interface ServiceCallRequest {
  message: string;
}

export interface StatusReply {
  status: HubRequestStatus;
}

export interface HubNotification {
  type: number;
  message: string;
}

/** The seat, as a payment at the table names it. */
export interface InHouseCheckoutData {
  table_no: string;
  group_name: string;
  group_code: string;
  place_no: number;
  user_token: string;
  auth_token: string;
}
