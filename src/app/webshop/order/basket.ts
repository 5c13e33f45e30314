import { inject, Service } from '@angular/core';
import { CoreLogService } from '../../core/log/core-log.service';
import { Lock } from '../../core/utilities/lock';
import { ProductDetailsHelperService } from '../../menu/catalogue/product-details-helper.service';
import { ProductService } from '../../menu/catalogue/product.service';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import { definitionOf } from '../../store/models/ordertype-definitions';
import type { ProductDataModel, ProductDetailsDataModel } from '../../store/models/product';
import { AgeCheck } from './age-check';
import type { BasketItemViewModel } from '../rules/basket-item';
import { isSameItem, ProductConfiguration } from '../rules/basket-line';
import { BasketPrices } from './basket-prices';
import { OrderChoice } from './order-choice';
import { OrderSettings } from './order-settings';
import { OrderSheets } from '../sheets/order-sheets';
import { OrderState } from './order-state';
import { Recommendations } from './recommendations';
import { TableBasket } from './table-basket';
import { Tip } from './tip';

/** What a guest tells the kitchen about a line. */
export type LineNotes = Partial<Pick<BasketItemViewModel, 'comment' | 'menucourse'>>;

/**
 * Equal for baskets with the same products, counts, prices and comments at the same numbers. The
 * basket's screen takes off a course that is not on offer, which no guest sees as a change.
 */
function describe(lines: readonly BasketItemViewModel[]): string {
  const membersOf = (line: BasketItemViewModel) => [
    line.id,
    line.pos_product_id,
    line.count,
    line.price,
    line.comment,
  ];
  return String(lines.map(membersOf).sort());
}

/** How products get into the basket, and out of it. */
@Service()
export class Basket {
  private readonly log = inject(CoreLogService);
  private readonly snackBar = inject(SnackBarService);
  private readonly products = inject(ProductService);
  private readonly productDetails = inject(ProductDetailsHelperService);
  private readonly state = inject(OrderState);
  private readonly settings = inject(OrderSettings);
  private readonly choice = inject(OrderChoice);
  private readonly prices = inject(BasketPrices);
  private readonly tip = inject(Tip);
  private readonly recommendations = inject(Recommendations);
  private readonly table = inject(TableBasket);
  private readonly ageCheck = inject(AgeCheck);
  private readonly sheets = inject(OrderSheets);
  /** Every change builds on the one before, also when the guest taps faster than the table answers. */
  private readonly changes = new Lock();
  /** The notes that have not been sent to the table yet, by line id. */
  private readonly unsent = new Map<number | null, LineNotes>();
  private refusals = 0;

  /** False when the guest is not old enough, or does not say so. */
  async addWithAgeCheck(
    location: number,
    productId: number,
    configuration: ProductConfiguration,
  ): Promise<boolean> {
    const tag = 'webShopService.CheckAgeConfirmation';
    try {
      const age = await this.requiredAge(location, productId);
      if (!(await this.ageCheck.HasAgeConfirm(age))) {
        if (!(await this.sheets.confirmAge(age))) {
          return false;
        }
        this.ageCheck
          .SaveAgeConfirm(age)
          .catch((error) => this.log.error(tag, 'SaveAgeConfirm', error));
      }
      await this.add(location, productId, configuration);
      return true;
    } catch (error) {
      this.log.error(tag, 'catch', error);
      throw error;
    }
  }

  async add(
    location: number,
    productId: number,
    configuration: ProductConfiguration,
    asksTable = true,
  ): Promise<void> {
    const { locationID } = this.state.place();
    if (locationID !== null && location !== locationID) {
      // The browser's history can lead to a product of a location that the guest has left.
      throw new Error('the order is for another location');
    }
    const add = this.adderOfThisOrder(asksTable);
    await add(await this.createLine(location, productId, configuration));
  }

  async createLine(
    location: number,
    productId: number,
    configuration: ProductConfiguration,
  ): Promise<BasketItemViewModel> {
    if (!(await this.choice.initializeService())) {
      throw new Error('an order needs a service mode');
    }
    const range = this.state.sortiment();
    const product = await this.products.GetProduct(location, range, productId);
    if (!product) {
      throw new Error('Could not find Product');
    }
    return this.createLineOf(product, configuration);
  }

  async createLineOf(
    product: ProductDataModel,
    configuration: ProductConfiguration,
    details?: ProductDetailsDataModel,
  ): Promise<BasketItemViewModel> {
    const { use_menu_course } = await this.settings.getWebshopSettings();
    if (use_menu_course || configuration.extras?.length) {
      details ??= await this.productDetails.GetProductDetails(product);
    }
    return this.prices.createItem(product, configuration, details, !!use_menu_course);
  }

  addLine(line: BasketItemViewModel, asksTable = true): Promise<void> {
    return this.adderOfThisOrder(asksTable)(line);
  }

  /** Runs after the changes that are on their way, and before later ones. */
  inTurn<Result>(work: () => Promise<Result>): Promise<Result> {
    return this.changes.run(work);
  }

  /**
   * Takes over the lines that the table holds, with the notes that it has yet to get. False if the
   * guest saw other lines.
   */
  replaceAll(lines: BasketItemViewModel[]): boolean {
    const seen = this.state.lines();
    // A note for a dish that is gone must not go to the one that has its number now.
    seen
      .filter(({ id, pos_product_id }) =>
        lines.some((line) => line.id === id && line.pos_product_id !== pos_product_id),
      )
      .forEach(({ id }) => this.unsent.delete(id));
    const held = lines.map((line) => line.with(this.unsent.get(line.id)));
    const isOther = seen.length > 0 && describe(seen) !== describe(held);
    this.state.lines.set(held);
    this.tip.calculate();
    this.recommendations.refresh().catch((error) => {
      this.log.error('WebshopService.syncQDSServerBasketToLocal', 'setRecommendationList', error);
    });
    if (isOther) {
      this.state.takenOver.next();
    }
    return !isOther;
  }

  changeCount({ id, pos_product_id }: BasketItemViewModel, difference: 1 | -1): Promise<void> {
    return this.changes.run(async () => {
      const isCaughtUp = await this.table.catchUp();
      const line = this.findLine(id);
      // In a basket that was read anew, the number may stand for another dish.
      if (!isCaughtUp || line?.pos_product_id !== pos_product_id) {
        return;
      }
      const changed = line.with({ count: line.count + difference });
      if (!(await this.table.updateQDSItem(changed))) {
        const operation = difference > 0 ? 'addCountItem' : 'removeCountItem';
        this.refuse(operation, 'update not success', line);
        return;
      }
      // The guest may have typed on while the table was answering.
      this.state.replaceLine(changed.with(this.unsent.get(id)));
      this.tip.calculate();
    });
  }

  /** Shows at once. The table gets one call at a time, with the latest of what was typed. */
  annotate({ id }: BasketItemViewModel, notes: LineNotes): void {
    const line = this.findLine(id);
    if (!line) {
      return;
    }
    this.state.replaceLine(line.with(notes));
    this.state.announceBasket();
    if (this.state.ordertype()?.useQDSBasket) {
      const waiting = this.unsent.get(id);
      this.unsent.set(id, { ...waiting, ...notes });
      if (!waiting) {
        void this.changes.run(() => this.sendNotes(id));
      }
    }
  }

  /** Resolves when every change made so far is through. False when the table refused one. */
  async flush(): Promise<boolean> {
    const { refusals } = this;
    await this.changes.run(async () => undefined);
    return refusals === this.refusals;
  }

  clear(): void {
    this.state.lines.set([]);
    this.state.announceBasket();
  }

  /**
   * Ties the adding to the current order: the guest may begin another before the line has its turn.
   */
  private adderOfThisOrder(asksTable: boolean) {
    const { place, serviceMode } = this.state;
    const { locationID } = place();
    const mode = serviceMode();
    return (line: BasketItemViewModel) =>
      this.changes.run(async () => {
        if (asksTable && !(await this.table.catchUp())) {
          throw new Error('the basket cannot be read from the table');
        }
        if (place().locationID !== locationID || serviceMode() !== mode) {
          throw new Error('the guest has begun another order');
        }
        await this.take(line, asksTable);
      });
  }

  private findLine(id: number | null): BasketItemViewModel | undefined {
    return this.state.lines().find((line) => line.id === id);
  }

  private async sendNotes(id: number | null): Promise<void> {
    const isCaughtUp = await this.table.catchUp();
    const line = this.findLine(id)?.with(this.unsent.get(id));
    this.unsent.delete(id);
    if (!line) {
      return;
    }
    this.state.replaceLine(line);
    if (!isCaughtUp || !(await this.table.updateQDSItem(line).catch(() => false))) {
      this.refuse('updateQDSItem', 'update not success', line);
    }
  }

  private async requiredAge(location: number, productId: number): Promise<number> {
    const { use_ask_age } = await this.settings.getWebshopSettings();
    if (!use_ask_age) {
      return 0;
    }
    const range = this.state.sortiment();
    const product = await this.products.GetProduct(location, range, productId);
    return product?.ask_age ?? 0;
  }

  private async take(line: BasketItemViewModel, asksTable: boolean): Promise<void> {
    const isNew = await this.placeLine(line, asksTable);
    if (isNew && definitionOf(this.state.serviceMode())?.hasRecommendations) {
      try {
        await this.recommendations.refresh();
      } catch (error) {
        const tag = 'WebshopService.addBasketItemToShippingCart';
        this.log.error(tag, 'setRecommendationList', error);
      }
    }
    this.tip.calculate();
  }

  /** Whether the basket has a line that it did not have before. */
  private async placeLine(line: BasketItemViewModel, asksTable: boolean): Promise<boolean> {
    const lines = this.state.lines();
    const isTaken = async (step: string, changed: BasketItemViewModel) => {
      const isAccepted = !asksTable || (await this.table.updateQDSItem(changed));
      if (!isAccepted) {
        this.refuse('addBasketItemToShippingCart', `${step} > update not success`, changed);
      }
      return isAccepted;
    };

    if (lines.some(({ id }) => id === line.id)) {
      const isReplaced = await isTaken('replace', line);
      if (isReplaced) {
        this.state.replaceLine(line);
      }
      return isReplaced;
    }

    const same = lines.find((other) => isSameItem(line, other));
    if (same) {
      const merged = same.with({
        count: same.count + line.count,
        comment: line.comment || same.comment,
      });
      if (await isTaken('update', merged)) {
        this.state.replaceLine(merged);
      }
      return false;
    }

    line.id ??= Math.max(0, ...lines.map(({ id }) => id!)) + 1;
    const isAppended = await isTaken('push', line);
    if (isAppended) {
      this.state.appendLine(line);
    }
    return isAppended;
  }

  private refuse(operation: string, text: string, line: BasketItemViewModel): void {
    this.refusals++;
    this.log.error('WebshopService.' + operation, text, line);
    this.snackBar.showFailure();
  }
}
