import { computed, inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { WebShopMode } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import { injectLazy } from '../../core/utilities/inject-lazy';
import type { InHouseOrderService } from '../../inhouse/table/in-house-order.service';
import { OrderSettings } from '../order/order-settings';
import { OrderState } from '../order/order-state';
import { TableBasket } from '../order/table-basket';
import { TableSummary, TableUiData } from '../order/table-summary';
import { WebshopService } from '../order/webshop.service';
import type { BasketItemViewModel } from '../rules/basket-item';
import { offeredCourses } from '../rules/menu-courses';
import { BasketTableInfo, seatsWithItems, TableSeatViewModel } from './basket-view-models';

export type SortProperty = 'id' | 'menucourse' | 'label' | 'price';

/** A line of the basket with what the screen lets the guest do to it. */
export interface BasketLineViewModel {
  item: BasketItemViewModel;
  canComment: boolean;
  use_menucourse: boolean;
}

/** The order as one basket screen shows it. */
@Injectable()
export class BasketService {
  private readonly log = inject(CoreLogService);
  private readonly webshop = inject(WebshopService);
  private readonly state = inject(OrderState);
  private readonly settings = inject(OrderSettings).current;
  private readonly summary = inject(TableSummary).current;
  private readonly loadTableService = injectLazy(() =>
    import('../../inhouse/table/in-house-order.service').then((file) => file.InHouseOrderService),
  );
  /** Loaded only for a guest at a table. */
  private readonly tableService = signal<InHouseOrderService | undefined>(undefined);
  private readonly sortOptions = signal({ prop: 'id' as SortProperty, ASC: true });
  /** A line keeps its toggles for as long as the screen is open, also with its course taken off. */
  private readonly linesWithCourse = signal<ReadonlySet<number | null>>(new Set());

  readonly isUnread = inject(TableBasket).isUnread.asReadonly();
  /** False while the basket is still being read from the table. */
  readonly isReady = signal(false);

  /** The order goes to the table without a payment step. */
  private readonly ordersDirectly = computed(
    () =>
      !!this.webshop.ordertype?.useQDSBasket &&
      (!!this.settings()?.order_inhouse_without_payment || this.summary().isGroup),
  );
  readonly table = computed((): BasketTableInfo => {
    const { table_no, user_nickname, group_name, place_no, open_price } = this.ordersDirectly()
      ? this.summary()
      : new TableUiData();
    return { no: table_no, name: user_nickname, group: group_name, place: place_no, open_price };
  });
  readonly tableSeats = computed((): TableSeatViewModel[] => {
    const service = this.tableService();
    const table = service?.Table();
    return service && table && this.ordersDirectly()
      ? seatsWithItems([...service.GetSeatsFromTable(table).values()], service.UserToken)
      : [];
  });
  readonly canTip = computed(() => this.webshop.isTippingEnabled() && !this.ordersDirectly());
  readonly hasTimeSelection = computed(
    () => !!this.webshop.ordertype?.settingsModel.hasTimeSelection,
  );
  readonly menucourses = computed(() =>
    this.webshop.getServiceMode() === WebShopMode.OrderToTable
      ? offeredCourses(this.settings())
      : [],
  );

  readonly basketItems = computed((): BasketLineViewModel[] => {
    const { prop, ASC } = this.sortOptions();
    const compare = (a: BasketItemViewModel, b: BasketItemViewModel) =>
      prop === 'label' ? a.label.localeCompare(b.label) : a[prop]! - b[prop]!;
    return this.webshop
      .getShippingCartItems()
      .toSorted((a, b) => (ASC ? compare(a, b) : compare(b, a)))
      .map((item) => ({
        item,
        canComment: !!this.settings()?.use_item_annotation,
        use_menucourse: item.default_menucourse > 0 && this.linesWithCourse().has(item.id),
      }));
  });

  constructor() {
    this.webshop.ShippingCartObserver.pipe(takeUntilDestroyed()).subscribe(() =>
      this.checkCourses(),
    );
    void this.start();
  }

  readonly readAgain = () => this.webshop.syncQDSServerBasketToLocal();

  sortBasketItemsBy(prop: SortProperty, ASC = true): void {
    this.sortOptions.set({ prop, ASC });
  }

  /** Whether the guest may go on: every note has reached the table, something is left, and is offered. */
  async continue(): Promise<boolean> {
    return (
      (await this.webshop.flushItems()) &&
      this.basketItems().length > 0 &&
      (await this.webshop.confirmOffer())
    );
  }

  private async start(): Promise<void> {
    try {
      await this.webshop.getWebshopSettingsDataModel();
      this.checkCourses();
      if (this.webshop.ordertype?.useQDSBasket) {
        this.tableService.set(await this.loadTableService());
        await this.webshop.syncQDSServerBasketToLocal();
      } else if (this.basketItems().length) {
        // Asked again before the guest goes on, which also tells of a failure.
        this.webshop.confirmOffer().catch(() => undefined);
      }
    } catch (error) {
      this.log.error('BasketService.constructor', 'getWebshopSettingsDataModel.catch', error);
    }
    this.isReady.set(true);
  }

  /** A course that is not on offer is taken off its line, without telling the table. */
  private checkCourses(): void {
    if (!this.settings()) {
      return;
    }
    const courses = this.menucourses();
    for (const line of this.state.lines()) {
      const isOffered = courses.some(({ id }) => Number(id) === Number(line.menucourse));
      if (line.menucourse > 0 && line.default_menucourse > 0 && isOffered) {
        this.linesWithCourse.update((ids) => new Set(ids).add(line.id));
      } else if (line.menucourse) {
        this.state.replaceLine(line.with({ menucourse: 0 }));
      }
    }
  }
}
