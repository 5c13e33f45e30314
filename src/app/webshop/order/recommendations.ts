import { computed, inject, Service } from '@angular/core';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { CoreLogService } from '../../core/log/core-log.service';
import { ProductService } from '../../menu/catalogue/product.service';
import type { ProductDataModel } from '../../store/models/product';
import { ScheduleContext } from '../../store/models/product-schedule';
import type { RecommendationRule } from '../../store/models/webshop-settings';
import { OrderSettings } from './order-settings';
import { OrderState } from './order-state';

/** A rule asks for item groups in the basket, and for others that are not there. */
export function appliesTo(rule: RecommendationRule, groups: ReadonlySet<number>): boolean {
  const { needed_w_grps = [], missing_w_grps = [] } = rule;
  return (
    needed_w_grps.every((group) => groups.has(group)) &&
    !missing_w_grps.some((group) => groups.has(group))
  );
}

/** What goes well with the basket, and whether it is to be had. */
@Service()
export class Recommendations {
  private readonly log = inject(CoreLogService);
  private readonly language = inject(CoreLanguageService);
  private readonly products = inject(ProductService);
  private readonly settings = inject(OrderSettings);
  private readonly state = inject(OrderState);
  /** A signal of its own, so that cards do not update when the rest of the place changes. */
  private readonly location = computed(() => this.state.place().locationID);
  private newestRun = 0;

  async refresh(): Promise<void> {
    const run = ++this.newestRun;
    const settings = await this.settings.getWebshopSettings();
    const { locationID } = this.state.place();
    const groups = new Set(this.state.lines().map(({ wgrGroupId }) => wgrGroupId));
    const rules = (settings.recommendation_rules ?? []).filter(
      (rule) => rule.applicable_service === this.state.serviceMode() && appliesTo(rule, groups),
    );
    const posIds = [...new Set(rules.flatMap(({ product_ids }) => product_ids))];
    const products = await Promise.all(posIds.map((id) => this.findProduct(id)));
    if (run !== this.newestRun) {
      return;
    }
    const context = new ScheduleContext(new Date(), locationID, settings, this.language);
    const inBasket = new Set(this.state.lines().map(({ product_id }) => product_id));
    const recommended = products.filter(
      (product) =>
        product &&
        !inBasket.has(product.id) &&
        product.isScheduledFor(context).active &&
        this.isProductAvailable(product.product_id),
    );
    this.state.changePlace({ recommendationIds: recommended.map((product) => product!.id) });
  }

  /** Null when the product is no longer sold, or cannot be read. */
  async findProduct(posId: number): Promise<ProductDataModel | null> {
    try {
      const products = await this.productsOf(this.state.place().locationID!, posId);
      return products.find(({ deleted, saleable }) => !deleted && saleable) ?? null;
    } catch (error) {
      const tag = 'WebShopService.getProductByProcutId';
      this.log.error(tag, 'GetProductsByFilter', error);
      return null;
    }
  }

  productsOf(location: number, posId: number): Promise<ProductDataModel[]> {
    return this.products.GetProductsByPosId(location, this.state.sortiment(), posId);
  }

  /** Always true when the shop does not check its stock. */
  isProductAvailable(posId: number): boolean {
    const minimum = this.state.availabilityMinimum();
    const location = this.location();
    if (minimum === null || location === null) {
      return true;
    }
    const count = this.products.getProductAvailabilityCount(location, posId);
    return (
      !this.products.isProductAvailabilityBlacklisted(location, posId) &&
      (count === -1 || count > minimum)
    );
  }
}
