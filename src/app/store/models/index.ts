import { addContentRows } from '../content-table';
import { articleAvailabilityRows } from './article-availability';
import { bonusRows } from './bonus';
import { couponRows } from './coupon';
import { deviceRows } from './device';
import { eventRows } from './event';
import { homeRows } from './home';
import { itemGroupRows } from './item-group';
import { likeRatingRows } from './like-rating';
import { locationRows } from './location';
import { menuSettingsRows } from './menu-settings';
import { navigationRows } from './navigation';
import { newsRows } from './news';
import { orderHistoryRows } from './order-history';
import { productTagRows } from './product-tag';
import { productRows } from './product';
import { recipeLinkingRows } from './recipe-linking';
import { serviceCallRows } from './service-call';
import { reservationSettingsRows, settingsRows } from './settings';
import { externalLinksRows, termRows } from './terms';
import { valueStorageRows } from './value-storage';
import { webshopSettingsRows } from './webshop-settings';

export * from './article-availability';
export * from './bonus';
export * from './coupon';
export * from './customer';
export * from './device';
export * from './event';
export * from './feedback';
export * from './fixed-basket';
export * from './home';
export * from './item-group';
export * from './like-rating';
export * from './location';
export * from './menu-settings';
export * from './navigation';
export * from './news';
export * from './order-data';
export * from './order-history';
export * from './pos-payment-method';
export * from './product-schedule';
export * from './product-tag';
export * from './product';
export * from './recipe-linking';
export * from './service-call';
export * from './settings';
export * from './terms';
export * from './webshop-settings';

/**
 * One file per area; each brings its rows. The complete synchronisation keeps to this order. The
 * kiosk adds its own rows.
 */
[
  termRows,
  navigationRows,
  itemGroupRows,
  homeRows,
  locationRows,
  newsRows,
  couponRows,
  eventRows,
  bonusRows,
  settingsRows,
  menuSettingsRows,
  webshopSettingsRows,
  reservationSettingsRows,
  serviceCallRows,
  deviceRows,
  externalLinksRows,
  recipeLinkingRows,
  articleAvailabilityRows,
  likeRatingRows,
  orderHistoryRows,
  productRows,
  productTagRows,
  valueStorageRows,
].forEach(addContentRows);
