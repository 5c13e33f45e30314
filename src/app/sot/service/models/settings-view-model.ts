/*
 * Copies the settings record of a location into read-only fields, once, when the view model is
 * created. Later changes to the record do not reach the copied fields, so new settings need a new
 * view model. The defaults set with `??` replace only null and undefined; a false, a 0 or an empty
 * text from the backend is kept.
 */
import { ContentType, ImageOrientation } from '../../../core/enumerations';
import { MenuSortType } from '../../../store/models/menu-settings';
import type { SOTSettingsDataModel } from '../../../store/models/sot';
import { mediaPath } from './media-view-models';

/** The location's switches, with defaults for those that the backend may leave out. */
export class SOTSettingsViewModel {
  /**
   * The initialisers read `this.model`, so they rely on the constructor's parameter property being
   * assigned before they run.
   */
  readonly allow_in_house = this.model.allow_in_house;
  readonly allow_pickup = this.model.allow_pickup;
  readonly isProductAlphabeticSort = this.model.sort_type === MenuSortType.Alphabetic;
  readonly use_product_availability = this.model.use_product_availability;
  readonly use_co2 = this.model.use_co2;
  readonly use_nutrition_values = this.model.use_nutrition_values;
  readonly use_allergens = this.model.use_allergens;
  readonly use_additives = this.model.use_additives;
  /**
   * Only undefined counts as switched on by default; null and false both switch it off, whereas
   * `??` would treat null as left out.
   */
  readonly use_eCommerce = this.model.use_eCommerce === undefined || !!this.model.use_eCommerce;
  readonly languages = this.model.languages ?? [];
  readonly default_language = this.model.default_language;
  readonly currencySymbol = this.model.currencySymbol ?? '€';
  readonly extra_as_image = this.model.extra_as_image;
  readonly deposit_view = this.model.deposit_view;
  /**
   * Tip and pager are on when left out, coupons are off.
   */
  readonly request_tip = this.model.request_tip ?? true;
  readonly use_pager = this.model.use_pager ?? true;
  readonly use_coupons = this.model.use_coupons ?? false;
  readonly scan_coupons = this.model.scan_coupons ?? false;
  readonly coupons_length = this.model.coupons_length ?? 4;

  readonly logo_image_path = mediaPath(
    ContentType.SOTLogoImage,
    `${this.model.location}_logo_${ImageOrientation.Portrait}`,
    this.model.last_logo_image_update_at_ymd,
    this.model.last_logo_image_update_at_hms,
  );
  /**
   * Must stay below the path, because initialisers run from top to bottom.
   */
  readonly has_logo_image = !!this.logo_image_path;
  readonly payment_image_path = mediaPath(
    ContentType.SOTPaymentImage,
    `${this.model.location}_photo_${ImageOrientation.Landscape}`,
    this.model.last_payment_image_update_at_ymd,
    this.model.last_payment_image_update_at_hms,
  );
  readonly has_payment_image = !!this.payment_image_path;

  constructor(readonly model: SOTSettingsDataModel) {}
}
