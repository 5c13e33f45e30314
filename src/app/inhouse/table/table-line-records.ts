/*
 * Translates between basket lines, whose prices are fractions of the currency unit, and the
 * table's records, which hold hundredths. The way out is a plain mapping that adds the seat and
 * the shop's discount. The way back is asynchronous: the dish is looked up by its number in the
 * location's products and the line is built afresh from it. `findLine` builds on `lineOf`, tries
 * once more with a refreshed menu, and keeps a dish that is gone apart from every other failure.
 */
import { inject, Service } from '@angular/core';
import { ProductDetailsHelperService } from '../../menu/catalogue/product-details-helper.service';
import { ProductService } from '../../menu/catalogue/product.service';
import type { TableBasketItem, TableBasketItemExtra } from '../../server/table-records';
import type { ProductDataModel } from '../../store/models/product';
import { Basket } from '../../webshop/order/basket';
import { WebshopService } from '../../webshop/order/webshop.service';
import type {
  BasketItemExtraViewModel,
  BasketItemViewModel,
} from '../../webshop/rules/basket-item';
import { NotOnMenu } from '../../webshop/rules/basket-line';
import { InHouseOrderData, Seat } from './seat';

/**
 * Rounding is needed because the product can miss the whole number: 19.99 * 100 lands just below
 * 1999. Percentages go through it as well, so 10 becomes 1000.
 */
const hundredths = (amount: number) => Math.round(amount * 100);

/** What an extra costs is part of its line's price. */
export function mapBasketItemExtraViewModelToChangeBasketItemExtra(
  extra: BasketItemExtraViewModel,
): TableBasketItemExtra {
  // With a dish of 9.50 and two extras of 1.00, the line is sent at 1150 and the extra at 0; a
  // price here would count it twice.
  return {
    amount: extra.count,
    name_de: extra.titleDE,
    name_en: extra.titleEN,
    price: 0,
    product_id: extra.pos_product_id,
    linked: extra.pos_rez_id,
  };
}

export function mapBasketItemViewModelToChangeBasketItem(
  line: BasketItemViewModel,
  { userToken, placeNo }: InHouseOrderData,
  discountPercent: number,
): TableBasketItem {
  // `price` is already reduced, and the discount is sent only beside it: 9.50 less 10 percent
  // gives `orgprice` 950, `price` 855 and `discount` 1000. The price is for one dish, whatever
  // `amount` says. The line must have its position by now, as `id!` checks nothing at run time.
  return {
    user_token: userToken,
    place_number: placeNo,
    ihah: 'IH',
    position: line.id!,
    product_id: line.pos_product_id,
    name_de: line.labelDE,
    name_en: line.labelEN,
    freetext: line.comment,
    amount: line.count,
    menu_course: line.menucourse,
    orgprice: hundredths(line.basePrice),
    price: hundredths(line.price),
    pe: line.servicePe,
    discount: hundredths(discountPercent),
    vat: hundredths(line.vatPercent),
    usingType: line.usingtype,
    validDate_YMD: line.valid_date,
    extras: line.product_extras.map(mapBasketItemExtraViewModelToChangeBasketItemExtra),
    book_info: '',
  };
}

/** Turns lines of the basket into the records that the table keeps, and back. */
@Service()
export class TableLineRecords {
  private readonly productDetails = inject(ProductDetailsHelperService);
  private readonly products = inject(ProductService);
  private readonly webshop = inject(WebshopService);
  private readonly basket = inject(Basket);
  private readonly seat = inject(Seat);

  /**
   * Seat and discount are those of the moment of the call, not of the moment when the line was
   * made.
   */
  itemOf(line: BasketItemViewModel): TableBasketItem {
    const { discountPercent } = this.webshop;
    return mapBasketItemViewModelToChangeBasketItem(line, this.seat.data(), discountPercent);
  }

  /** Names and prices come from the location's products, not from the item. */
  async lineOf(item: TableBasketItem): Promise<BasketItemViewModel> {
    const { webshop } = this;
    const product = await webshop.getProductFromPOSProductID(
      webshop.locationID!,
      item.product_id,
      item.name_de,
    );
    // The position becomes the line's id, so a later change of this line names the same record at
    // the table.
    return this.basket.createLineOf(product, {
      id: item.position,
      count: item.amount,
      comment: item.freetext,
      menu_course: item.menu_course,
      valid_date: item.validDate_YMD,
      extras: item.extras?.length ? await this.extrasOf(product, item.extras) : [],
    });
  }

  /** Undefined for a dish that has left the menu. Rejects when the menu cannot be loaded. */
  async findLine(item: TableBasketItem): Promise<BasketItemViewModel | undefined> {
    // Only a missing dish becomes undefined. Anything else is thrown on, since the caller deletes
    // missing dishes from the table and a failed download must not cause that.
    const orMissing = (error: unknown) => {
      if (!(error instanceof NotOnMenu)) {
        throw error;
      }
      return undefined;
    };
    const line = await this.lineOf(item).catch(orMissing);
    if (line) {
      return line;
    }
    // The device may have an older menu, or none yet.
    const { locationID, sortiment } = this.webshop;
    // A second miss, now against the fresh menu, is final.
    await this.products.RefreshLocationProductData(locationID!, sortiment);
    return this.lineOf(item).catch(orMissing);
  }

  private async extrasOf(product: ProductDataModel, extras: TableBasketItemExtra[]) {
    const details = await this.productDetails.GetProductDetails(product);
    if (!details) {
      throw new Error(`Could not find ProductDetails ${product.id}`);
    }
    // The order of the extras is kept, and one that fails makes the whole line fail rather than
    // come back cheaper.
    return Promise.all(
      extras.map(async ({ product_id, linked, amount }) => {
        const extra = await this.webshop.getProductExtraFromPOSProductID(
          details,
          product_id,
          linked,
        );
        return { id: extra.id, count: amount };
      }),
    );
  }
}
