/** The build's kind: phone app, digital menu, web shop or self-order kiosk. */
export enum ProductType {
  app = 0,
  plavo = 1,
  webshop = 2,
  sot = 3,
}

/** The numbers are the backend's own: they stand in navigation entries, push messages and picture paths. */
export enum ContentType {
  News = 0,
  Coupon = 1,
  Event = 2,
  Aktion = 3,
  Location = 4,
  Menu = 5,
  Bonussystem = 6,
  Reservation = 7,
  WebVoucher = 8,
  Impressum = 9,
  Term = 10,
  Home_Slider = 11,
  Home_PrioTile = 12,
  Home_Tile = 13,
  Settings = 14,
  Navigation = 15,
  Item_Group = 16,
  sub_Product = 17,
  Product_Group = 18,
  ExternalLink = 19,
  /**
   * The numbers skip 20 here and jump again later, so each member states its own. Without that, an
   * inserted member would shift the ones after it.
   */
  Bonussystem_BenefitImage = 21,
  Inhouse_Landingpage_Image = 22,
  Inhouse_ServiceCalls = 23,
  Inhouse_GroupOrder_Image = 24,
  Inhouse_GroupInvitation_Image = 25,
  Inhouse_Tolvin_Image = 26,
  Inhouse_Tolvin_Icon_Image = 27,
  RecipeLinking = 28,
  SOTLogoImage = 900,
  SOTPaymentImage = 901,
  SOTStartpage = 902,
  SOTAdvertisement = 903,
  SOTItemGroup = 904,
  MenuSettings = 1000,
  ReservationSettings = 1001,
  Like = 1002,
  Rating = 1003,
  Feedback = 1004,
  Local_ValueStorage = 1005,
  Server_ValueStorage = 1006,
  Bonusaction = 1007,
  BonusactionBenefit = 1008,
  OrderHistory = 1009,
  BlackWhiteList = 1010,
  BonusactionSettings = 1011,
  ExternalLinksSettings = 1012,
  WebshopSettings = 1013,
  ArticleAvailabililty = 1014,
  SOTLanguages = 1015,
  SOTStyle = 1016,
  SOTSettings = 1017,
  SOTRecommendationRules = 1018,
  ProductTag = 1019,
}

/**
 * WebShopMode, exported at the end, is this same enum, so values of the two names are
 * interchangeable.
 */
export enum ServiceMode {
  Viewing = 0,
  TakeAway = 1,
  Delivery = 2,
  OrderToTable = 3,
  OrderAhead = 4,
  ExternalBasket = 5,
  Retail = 6,
  Ticket = 7,
  Webvoucher = 8,
}

/**
 * From 1 to 8 the numbers run parallel to ServiceMode: TakeAway and pickup are both 1,
 * OrderToTable and inHouse both 3. Only 0 differs in meaning, Viewing there and allUnknown here.
 */
export enum Ordertype {
  allUnknown = 0,
  pickup = 1,
  delivery = 2,
  inHouse = 3,
  orderAhead = 4,
  externalBasket = 5,
  retail = 6,
  ticket = 7,
  webvoucher = 8,
}

/**
 * Charge is 0 and therefore falsy, so a check for a missing type has to compare with undefined.
 */
export enum VoucherServiceType {
  Charge = 0,
  Order = 1,
}

/** Picture width classes in pixels. */
export enum ImageSize {
  /**
   * The value is the width itself and can be used in calculations. Object.values on a numeric enum
   * returns the names as well, ten entries here, so a list of widths has to be filtered.
   */
  Size1 = 320,
  Size2 = 828,
  Size3 = 1242,
  Size4 = 1536,
  Size5 = 2960,
}

export enum ImageOrientation {
  Portrait = 101,
  Landscape = 102,
}

/**
 * The values work as a factor on a comparator's result: 2 - 5 is -3 and puts 2 first, while times
 * DESC it is 3 and puts 5 first.
 */
export enum SortDirection {
  ASC = 1,
  DESC = -1,
}

export enum SnackBarPanelClass {
  Normal = 'snackbar-normal-message',
  Successful = 'snackbar-successful-message',
  Error = 'snackbar-error-message',
  Warning = 'snackbar-warning-message',
}

export enum PhoneCallErrorCode {
  feature = 'feature',
  notcall = 'notcall',
  empty = 'empty',
}

export enum LocationActionType {
  callAction = 0,
  directionAction = 1,
  emailAction = 2,
  reservationAction = 3,
}

export enum LoginDialogTab {
  Register = 0,
  Login = 1,
}

/**
 * Success is 0, so a plain truth test on the result is true for the three other outcomes.
 */
export enum LoginResult {
  LogedIn = 0,
  NotVerified = 1,
  WrongUserOrPassword = 2,
  IncompleteRegistration = 3,
}

/**
 * The values are plain numbers and carry no pattern, so a formatter has to map each member to one.
 */
export enum DateFormat {
  DDMMYYYY_HHMMSS = 0,
  DDMMYYYY_HHMM = 1,
  DDMMYYYY = 2,
  HHMMSS = 3,
  HHMM = 4,
  YYYY = 5,
  MMMM_YYYY = 6,
  DDDD_D_MMMM_YYYY = 7,
  CW_YYYY = 8,
  MMYYYY = 9,
  DDDD = 10,
  MMM_YY = 11,
  MMM_YYYY = 12,
  CW = 13,
  W = 14,
}

export enum Gender {
  None = 0,
  Woman = 1,
  Man = 2,
  Divers = 3,
}

export enum StatusBarTextStyle {
  styleDefault = 0,
  styleLightContent = 1,
  styleBlackTranslucent = 2,
  styleBlackOpaque = 3,
}

/** How the current navigation was triggered: by the app, by browser back, by browser forward. */
export enum PopStateDirection {
  Imprative = 0,
  Backward = 1,
  Forward = 2,
}

/**
 * The ids have gaps, for example 7 to 9 and 13 to 18, so a field's position says nothing about its
 * id.
 */
export enum CustomerFieldId {
  prefix = 2,
  name = 3,
  fname = 4,
  co = 5,
  country = 6,
  address = 7,
  zip_code = 9,
  city = 10,
  telephone1 = 11,
  telephone2 = 12,
  telephone_mobile = 13,
  bday_ymd = 18,
  addition = 21,
  email = 31,
}

/**
 * Six members of CustomerFieldId with the same numbers: zip_code is 9 in both. A changed id has to
 * be changed in both places.
 */
export enum AddressFieldId {
  co = 5,
  country = 6,
  address = 7,
  zip_code = 9,
  city = 10,
  addition = 21,
}

/**
 * The members are named as in CustomerFieldId, where bday_ymd alone has no length here. Several
 * share a value, so looking up a name by number is ambiguous: 30 gives only country, the last one
 * assigned.
 */
export enum CustomerFieldMaxLength {
  prefix = 10,
  fname = 30,
  name = 30,
  co = 30,
  address = 40,
  addition = 25,
  zip_code = 10,
  city = 30,
  country = 30,
  email = 63,
  telephone1 = 20,
  telephone2 = 20,
  telephone_mobile = 20,
}

export enum InputFieldType {
  text = 'text',
  date = 'date',
}

export enum CustomerFieldRequirement {
  RequiredDelivery = 'requiredDelivery',
  RequiredPickUp = 'requiredPickUp',
  RequiredInHouse = 'requiredInHouse',
  RequiredWebvoucher = 'requiredWebvoucher',
}

/**
 * Matches CustomerFieldRequirement by suffix: UsedDelivery stands beside RequiredDelivery.
 */
export enum CustomerFieldUsage {
  UsedDelivery = 'usedDelivery',
  UsedPickUp = 'usedPickUp',
  UsedInHouse = 'usedInHouse',
  UsedWebvoucher = 'usedWebvoucher',
}

/**
 * Starts at 1, so either choice is truthy and differs from an absent one.
 */
export enum DeliveryAddressChoice {
  OldDeliveryAddress = 1,
  NewDeliveryAddress = 2,
}

export enum AnnounceDialogResult {
  FirstButton = 1,
  SecondButton = 2,
}

export enum LocationPermissionState {
  IsNotActivated = 0,
  Authorized = 1,
  NotAuthorized = 2,
  BrowserMode = 3,
  ResponseError = 4,
}

export enum DisplayMode {
  Icon = 0,
  Text = 1,
}

/**
 * Neutral is 1, not 0. A truth test would therefore single out like, so compare with the members.
 */
export enum LikeState {
  like = 0,
  neutral = 1,
  dislike = 2,
}

/** The names that the web shop and the menu use. */
export { ServiceMode as WebShopMode, LikeState as ItemTagStatus, DisplayMode as ItemTagType };
