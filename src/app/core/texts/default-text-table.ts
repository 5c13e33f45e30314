/*
 * Merges the text files into one object when the module loads and has `tablesOf` turn it into the
 * table that is exported. The kiosk has a table of the same name, which is empty. Keys share one
 * namespace across all files, so the file name plays no part in finding a text. The imports
 * `location` and `event` hide the browser's globals of the same names within this module.
 */
import accessibility from './accessibility.json';
import ageDialog from './age-dialog.json';
import bonusAction from './bonus-action.json';
import cookie from './cookie.json';
import coupon from './coupon.json';
import deliveryAddress from './delivery-address.json';
import emptyPage from './empty-page.json';
import errorMessage from './error-message.json';
import event from './event.json';
import externalLink from './external-link.json';
import feedback from './feedback.json';
import filterTagDialog from './filter-tag-dialog.json';
import global from './global.json';
import groupOrder from './group-order.json';
import inHouse from './in-house.json';
import inHouseLocalBasket from './in-house-local-basket.json';
import inHouseOrderResult from './in-house-order-result.json';
import inHouseService from './in-house-service.json';
import languageDialog from './language-dialog.json';
import location from './location.json';
import locationFilter from './location-filter.json';
import login from './login.json';
import loginActivation from './login-activation.json';
import mainNav from './main-nav.json';
import menu from './menu.json';
import menuLocation from './menu-location.json';
import menuService from './menu-service.json';
import newOrderTimeDialog from './new-order-time-dialog.json';
import notification from './notification.json';
import orderData from './order-data.json';
import orderDataInputs from './order-data-inputs.json';
import orderResult from './order-result.json';
import password from './password.json';
import payment from './payment.json';
import phoneNumber from './phone-number.json';
import productDetail from './product-detail.json';
import qrCode from './qr-code.json';
import registration from './registration.json';
import resetBasketWarning from './reset-basket-warning.json';
import serviceCall from './service-call.json';
import snackBarMessages from './snack-bar-messages.json';
import userLike from './user-like.json';
import userOrderDetail from './user-order-detail.json';
import userProfile from './user-profile.json';
import userProfileAddress from './user-profile-address.json';
import voucherCredit from './voucher-credit.json';
import webshop from './webshop.json';
import webvoucher from './webvoucher.json';
import { TextFile, tablesOf } from './text-file';

/**
 * An import takes effect only through its entry here. The order matters when two files use the
 * same key: `Object.assign` lets the later one win without an error, and `EOF`, which is added
 * last, wins over them all. The files are copied into a new object, so the imported ones keep
 * their own keys. The type makes the compiler check each file's form. Opening hours are left out
 * because `OpeningTimeTexts` builds its own table from them.
 */
const files: TextFile[] = [
  accessibility,
  ageDialog,
  bonusAction,
  cookie,
  coupon,
  deliveryAddress,
  emptyPage,
  errorMessage,
  event,
  externalLink,
  feedback,
  filterTagDialog,
  global,
  groupOrder,
  inHouse,
  inHouseLocalBasket,
  inHouseOrderResult,
  inHouseService,
  languageDialog,
  location,
  locationFilter,
  login,
  loginActivation,
  mainNav,
  menu,
  menuLocation,
  menuService,
  newOrderTimeDialog,
  notification,
  orderData,
  orderDataInputs,
  orderResult,
  password,
  payment,
  phoneNumber,
  productDetail,
  qrCode,
  registration,
  resetBasketWarning,
  serviceCall,
  snackBarMessages,
  userLike,
  userOrderDetail,
  userProfile,
  userProfileAddress,
  voucherCredit,
  webshop,
  webvoucher,
];

/**
 * The texts of the phone app, the web shop and the digital menu, but for those of opening hours.
 * Both languages ship with the app: compressed, the second one adds some ten kilobytes, and a
 * change of language needs no network.
 */
export const DefaultTextTable = tablesOf(
  Object.assign({}, ...files, { EOF: { de: 'EOF', en: 'EOF' } }),
);
