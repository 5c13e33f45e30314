import type { Ordertype } from '../../../core/enumerations';
import type { CoreLogService } from '../../../core/log/core-log.service';

/** All that products and baskets need to know of the kiosk. */
export interface SOTPriceContext {
  readonly coreLogService: CoreLogService;
  /** Shown prices include the deposit. */
  readonly deposit_view: boolean;
  /** Products show their allergens. */
  readonly use_allergens: boolean;
  GetOrderType(): Ordertype;
  GetServicePE(): number;
  GetBestDiscountPercent(): number;
  AvailabilityIsProductAvailable(productId: number): boolean;
}
