import { computed, effect, inject, Injectable, signal, untracked } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { combineLatest, filter, map, startWith, switchMap, tap } from 'rxjs';
import { CoreLogService } from '../../core/log/core-log.service';
import { CoreUtils } from '../../core/utilities/core-utils';
import { InHouseOrderService } from '../../inhouse/table/in-house-order.service';
import { customerOf } from '../../inhouse/table/table-views';
import { ProductService } from '../../menu/catalogue/product.service';
import type { InHouseTable, TableBasketItem } from '../../server/table-records';
import { WebshopService } from '../../webshop/order/webshop.service';
import type { BasketItemViewModel } from '../../webshop/rules/basket-item';
import { GroupTable } from '../parts/group-table';
import { CourseChoice } from './course-choice';
import { memberBasketLine, memberOrderedLine } from './group-lines';

export interface MemberInfo {
  name: string;
  /** 0 on the pages of other members. */
  readyForPickUpCount: number;
}

/** What one member has put into the group's basket, and what has been ordered for that member. */
@Injectable()
export class GroupMemberOrderDetailService {
  private readonly log = inject(CoreLogService);
  private readonly webshop = inject(WebshopService);
  private readonly inHouseOrder = inject(InHouseOrderService);
  private readonly group = inject(GroupTable);
  private readonly courses = inject(CourseChoice);
  /** Cached product lookups, by product and extras. */
  private readonly products = new Map<string, Promise<BasketItemViewModel | null>>();
  /** The ready items that this page has noticed. They count in its badge for as long as it is open. */
  private readonly _excludePickUpReadyItemIDs = signal<readonly number[]>([]);

  private readonly userToken = toSignal(
    inject(ActivatedRoute).paramMap.pipe(map((path) => path.get('userToken') ?? '')),
    { requireSync: true },
  );
  readonly isOwner = computed(() => this.userToken() === this.group.ownToken);

  /** The whole page updates at once, and only from the newest table. */
  private readonly binding = toSignal(
    combineLatest([
      toObservable(this.group.table).pipe(filter((table) => !!table)),
      toObservable(this.userToken),
      inject(ProductService)
        .ProductChangesOf(this.inHouseOrder.TableData.location, this.webshop.sortiment)
        .pipe(
          tap(() => this.products.clear()),
          startWith(undefined),
        ),
    ]).pipe(switchMap(([table, token]) => this.rebindInHouseTable(table, token))),
  );

  readonly memberGroupBasketItems = computed(() =>
    (this.binding()?.basket ?? []).map(({ record, product }) =>
      memberBasketLine(this.courses.withChoice(record), product, this.courses.menucourses()),
    ),
  );

  readonly memberOrderedItems = computed(() =>
    (this.binding()?.ordered ?? []).map((item) =>
      memberOrderedLine(item, this.courses.menucourses(), new Date()),
    ),
  );

  /** Of basket and ordered lines together. */
  readonly open_price = computed(() => {
    const lines = [...this.memberGroupBasketItems(), ...this.memberOrderedItems()];
    return CoreUtils.moneyRound(lines.reduce((sum, { price }) => sum + price, 0));
  });

  readonly memberInfo = computed<MemberInfo | undefined>(() => {
    const table = this.binding()?.table;
    if (!table) {
      return undefined;
    }
    const customer = customerOf(table, this.userToken());
    return {
      name: customer ? (customer.nickname ?? '') : '[unknown]',
      readyForPickUpCount: this.isOwner()
        ? this.inHouseOrder.GetReadyForPickUpCount(table, this._excludePickUpReadyItemIDs())
        : 0,
    };
  });

  constructor() {
    effect(() => {
      const table = this.binding()?.table;
      if (table && this.isOwner()) {
        untracked(() => this.noticeItems(table));
      }
    });
  }

  private async rebindInHouseTable(table: InHouseTable, token: string) {
    const ordered = table.posTable.items.filter(({ userToken }) => userToken === token);
    const basket = await Promise.all(
      table.qdsTable.group_basket_items
        .filter(({ user_token }) => user_token === token)
        .map(async (record) => ({ record, product: await this.productOf(record) })),
    );
    return { table, basket, ordered };
  }

  /** Null when the product cannot be found or loaded; the next table update asks again. */
  private productOf(record: TableBasketItem): Promise<BasketItemViewModel | null> {
    const key = JSON.stringify([record.product_id, record.extras]);
    const product =
      this.products.get(key) ??
      this.webshop.mapQDSBasketItemToBasketItemViewModel(record).catch((error) => {
        this.log.error('GroupMemberOrderDetailService.rebindInHouseTable', 'map a line', error);
        this.products.delete(key);
        return null;
      });
    this.products.set(key, product);
    return product;
  }

  private noticeItems(table: InHouseTable): void {
    const ids = this.inHouseOrder.GetItemsReadyForPickUp(table).map(({ id }) => id);
    if (ids.length) {
      // Before the call, since the table's change can overtake its answer.
      this._excludePickUpReadyItemIDs.update((known) => [...known, ...ids]);
      // After a failure the next table tries again.
      this.inHouseOrder.ItemsNoticed(ids).catch(() => undefined);
    }
  }
}
