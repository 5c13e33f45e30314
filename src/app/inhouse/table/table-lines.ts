import { inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { CoreLogService } from '../../core/log/core-log.service';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import { ProductDetailsHelperService } from '../../menu/catalogue/product-details-helper.service';
import {
  ChangeType,
  HubRequestStatus,
  TableBasketItem,
  TableBasketItemExtra,
  TableDataType,
} from '../../server/table-records';
import type { ProductDataModel } from '../../store/models/product';
import { Basket } from '../../webshop/order/basket';
import type { TableLines } from '../../webshop/order/table-seat';
import { TableSummary } from '../../webshop/order/table-summary';
import { WebshopService } from '../../webshop/order/webshop.service';
import type {
  BasketItemExtraViewModel,
  BasketItemViewModel,
} from '../../webshop/rules/basket-item';
import { InHouseOrderData, Seat } from './seat';
import { TableChanges } from './table-changes';
import { TableConnection } from './table-connection';
import { TableExit } from './table-exit';
import { TableHub } from './table-hub';
import { TableReads } from './table-reads';

const hundredths = (amount: number) => Math.round(amount * 100);

/** What an extra costs is part of its line's price. */
export function mapBasketItemExtraViewModelToChangeBasketItemExtra(
  extra: BasketItemExtraViewModel,
): TableBasketItemExtra {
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

/** Keeps the guest's basket equal to the one at the table. Called in the basket's own queue. */
@Service()
export class TableBasketLines implements TableLines {
  private readonly log = inject(CoreLogService);
  private readonly snackBar = inject(SnackBarService);
  private readonly productDetails = inject(ProductDetailsHelperService);
  private readonly webshop = inject(WebshopService);
  private readonly basket = inject(Basket);
  private readonly summary = inject(TableSummary);
  private readonly changes = inject(TableChanges);
  private readonly connection = inject(TableConnection);
  private readonly exit = inject(TableExit);
  private readonly hub = inject(TableHub);
  private readonly reads = inject(TableReads);
  private readonly seat = inject(Seat);
  /** The table may hold lines that the guest does not see, and would order with the next ones. */
  private isBehind = false;

  constructor() {
    this.changes.tableChanged
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.isBehind && void this.webshop.syncQDSServerBasketToLocal());
  }

  async updateQDSItem(line: BasketItemViewModel): Promise<boolean> {
    const tag = 'WebshopService.updateQDSItem';
    await this.summary.whenSeated();
    const asker = this.seat.data();
    const item = mapBasketItemViewModelToChangeBasketItem(
      line,
      asker,
      this.webshop.discountPercent,
    );
    try {
      const request = { change_type: ChangeType.Diff, return_items: false, items: [item] };
      const { status } = await this.connection.repeatIfLost(() =>
        this.hub.ask('ChangeBasket', request),
      );
      if (status === HubRequestStatus.Okay) {
        return this.isStillAt(asker);
      }
      this.log.error(tag, 'ChangeBasketStatus status not Okay', status);
      await this.syncQDSServerBasketToLocal();
    } catch (error) {
      this.log.error(tag, 'inHouseOrderService.ChangeBasket catch', error);
      if (this.isStillAt(asker)) {
        await this.exit.leaveTable(true);
      }
    }
    return false;
  }

  /** Equal lines stay apart, as they are at the table: a change names one position. */
  async syncQDSServerBasketToLocal(): Promise<void> {
    await this.summary.whenSeated();
    const asker = this.seat.data();
    const failures: unknown[] = [];
    this.isBehind = false;
    try {
      const { qdsTable } = await this.connection.repeatIfLost(() =>
        this.reads.GetTable(TableDataType.MyBasked),
      );
      const lines = await Promise.all(
        qdsTable.user_basket_items.map((item) =>
          this.mapQDSBasketItemToBasketItemViewModel(item).catch((error) => {
            failures.push(error);
            return [];
          }),
        ),
      );
      if (this.isStillAt(asker)) {
        this.basket.replaceAll(lines.flat());
      }
    } catch (error) {
      failures.push(error);
      this.isBehind = true;
      if (this.seat.isUnread()) {
        this.changes.readAgainLater();
      }
    }
    if (failures.length && this.isStillAt(asker)) {
      this.log.error('WebshopService.syncQDSServerBasketToLocal', 'catch', ...failures);
      this.snackBar.showFailure();
    }
  }

  /** Names and prices come from the location's products, not from the item. */
  async mapQDSBasketItemToBasketItemViewModel(item: TableBasketItem): Promise<BasketItemViewModel> {
    const { webshop } = this;
    const product = await webshop.getProductFromPOSProductID(webshop.locationID!, item.product_id);
    return this.basket.createLineOf(product, {
      id: item.position,
      count: item.amount,
      comment: item.freetext,
      menu_course: item.menu_course,
      valid_date: item.validDate_YMD,
      extras: item.extras?.length ? await this.extrasOf(product, item.extras) : [],
    });
  }

  private async extrasOf(product: ProductDataModel, extras: TableBasketItemExtra[]) {
    const details = await this.productDetails.GetProductDetails(product);
    if (!details) {
      throw new Error(`Could not find ProductDetails ${product.id}`);
    }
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

  private isStillAt({ userToken }: InHouseOrderData): boolean {
    return this.seat.data().userToken === userToken;
  }
}
