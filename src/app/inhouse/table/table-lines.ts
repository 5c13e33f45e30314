import { inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { SnackBarPanelClass } from '../../core/enumerations';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { localisedUnlessBlank } from '../../core/language/current-locale';
import { CoreLogService } from '../../core/log/core-log.service';
import { fillPlain } from '../../core/markup/fill';
import { readingTime, SnackBarService } from '../../dialogs/messages/snack-bar.service';
import { NoReply } from '../../server/hub-client';
import {
  ChangeType,
  HubRequestStatus,
  StatusReply,
  TableBasketItem,
  TableDataType,
} from '../../server/table-records';
import { Basket } from '../../webshop/order/basket';
import { TableBasket } from '../../webshop/order/table-basket';
import { OutOfStep, TableLines } from '../../webshop/order/table-seat';
import { TableSummary } from '../../webshop/order/table-summary';
import { WebshopService } from '../../webshop/order/webshop.service';
import type { BasketItemViewModel } from '../../webshop/rules/basket-item';
import { InHouseOrderData, Seat } from './seat';
import { TableChanges } from './table-changes';
import { TableConnection } from './table-connection';
import { TableExit } from './table-exit';
import { TableHub } from './table-hub';
import { TableLineRecords } from './table-line-records';
import { TableReads } from './table-reads';

/** By position, product and count: prices and courses may be changed by the app itself. */
function isSameBasket(items: TableBasketItem[], lines: readonly BasketItemViewModel[]): boolean {
  const held = items.map(({ position, product_id, amount }) => [position, product_id, amount]);
  const shown = lines.map(({ id, pos_product_id, count }) => [id, pos_product_id, count]);
  return String(held.sort()) === String(shown.sort());
}

/**
 * Keeps the guest's basket equal to the one at the table. Called in the basket's own queue; only
 * `readAgain` enters it by itself. A basket that may be out of step is read before anything is done
 * with it.
 */
@Service()
export class TableBasketLines implements TableLines {
  private readonly log = inject(CoreLogService);
  private readonly language = inject(CoreLanguageService);
  private readonly snackBar = inject(SnackBarService);
  private readonly webshop = inject(WebshopService);
  private readonly basket = inject(Basket);
  private readonly summary = inject(TableSummary);
  private readonly tableBasket = inject(TableBasket);
  private readonly changes = inject(TableChanges);
  private readonly connection = inject(TableConnection);
  private readonly exit = inject(TableExit);
  private readonly hub = inject(TableHub);
  private readonly reads = inject(TableReads);
  private readonly records = inject(TableLineRecords);
  private readonly seat = inject(Seat);
  /** The seat whose basket was read last; unset once the table may hold other lines than that. */
  private readSeat?: InHouseOrderData;
  /** Calls without an answer, which the table may still carry out. */
  private openCalls = 0;
  /** In a row. */
  private failedReads = 0;

  constructor() {
    this.changes.tableChanged.pipe(takeUntilDestroyed()).subscribe(() => void this.refresh());
  }

  async catchUp(): Promise<boolean> {
    await this.summary.whenSeated();
    // Without a seat the change itself fails, which leads the guest back to one.
    if (this.isInStep || !this.seat.isHeld) {
      return true;
    }
    await this.syncAndCompare();
    return this.isRead;
  }

  async syncAndCompare(): Promise<boolean> {
    const isSeen = await this.read(this.isInStep);
    if (isSeen === undefined) {
      this.snackBar.showFailure();
    } else if (!isSeen && this.isRead) {
      this.snackBar.showBasketChange();
    }
    return !!isSeen;
  }

  /** For a call that orders the basket, or hands it to the group: only what the guest sees goes out. */
  async sendOn(call: () => Promise<StatusReply>): Promise<StatusReply> {
    if (!(await this.syncAndCompare())) {
      throw new OutOfStep();
    }
    return this.watch(call);
  }

  /** For every call that changes the whole basket: without an answer, nobody knows what is in it. */
  async watch(call: () => Promise<StatusReply>): Promise<StatusReply> {
    try {
      return await call();
    } catch (error) {
      this.readSeat = undefined;
      if (error instanceof NoReply) {
        this.openCalls++;
        void Promise.allSettled([error.answer]).then(() => {
          this.openCalls--;
          return this.readAgain();
        });
      }
      throw error;
    }
  }

  readAgain(): Promise<void> {
    this.readSeat = undefined;
    return this.refresh();
  }

  async updateQDSItem(line: BasketItemViewModel): Promise<boolean> {
    const tag = 'WebshopService.updateQDSItem';
    await this.summary.whenSeated();
    const asker = this.seat.data();
    try {
      const { status } = await this.change([this.records.itemOf(line)]);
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

  async syncQDSServerBasketToLocal(): Promise<void> {
    if ((await this.read()) === undefined) {
      this.snackBar.showFailure();
    }
  }

  mapQDSBasketItemToBasketItemViewModel(item: TableBasketItem): Promise<BasketItemViewModel> {
    return this.records.lineOf(item);
  }

  private get isRead(): boolean {
    return this.readSeat === this.seat.data();
  }

  private get isInStep(): boolean {
    return this.isRead && !this.openCalls;
  }

  /** Tells the guest, who has done nothing, only of dishes that have left the menu. */
  private async refresh(): Promise<void> {
    await this.basket.inTurn(async () => this.isInStep || !this.seat.isHeld || this.read());
  }

  /**
   * Shows what the table holds. True if the guest has seen just that, undefined if it cannot be read.
   * Lines that were in step keep the prices that the guest saw.
   */
  private async read(wasInStep = false): Promise<boolean | undefined> {
    await this.summary.whenSeated();
    const asker = this.seat.data();
    this.readSeat = undefined;
    try {
      const { qdsTable } = await this.connection.repeatIfLost(() =>
        this.reads.GetTable(TableDataType.MyBasked),
      );
      const items = qdsTable.user_basket_items;
      const isSeen =
        (wasInStep && isSameBasket(items, this.webshop.shippingCartItems)) ||
        (await this.show(items, asker));
      if (this.isStillAt(asker)) {
        this.readSeat = this.seat.data();
        this.tableBasket.isUnread.set(false);
        this.failedReads = 0;
      }
      return isSeen;
    } catch (error) {
      if (!this.isStillAt(asker)) {
        return false;
      }
      this.tableBasket.isUnread.set(true);
      this.changes.readAgainLater(this.failedReads++);
      this.log.error('WebshopService.syncQDSServerBasketToLocal', 'catch', error);
      return undefined;
    }
  }

  /** Equal lines stay apart, as they are at the table: a change names one position. */
  private async show(items: TableBasketItem[], asker: InHouseOrderData): Promise<boolean> {
    const failures: unknown[] = [];
    const found = await Promise.all(
      items.map((item) => this.records.findLine(item).catch((error) => void failures.push(error))),
    );
    if (!this.isStillAt(asker)) {
      return false;
    }
    const lines = found.filter((line) => !!line);
    const isSeen = this.basket.replaceAll(lines);
    if (failures.length) {
      throw new AggregateError(failures, 'lines that cannot be shown yet');
    }
    await this.correct(items, lines);
    return isSeen;
  }

  /** The table bills what the guest sees: the prices of now, and no dish that has left the menu. */
  private async correct(items: TableBasketItem[], lines: BasketItemViewModel[]): Promise<void> {
    const corrections = items.flatMap((item) => {
      const line = lines.find(({ id }) => id === item.position);
      const shown = line ? this.records.itemOf(line) : { ...item, amount: 0 };
      return shown.amount && shown.price === item.price ? [] : shown;
    });
    if (!corrections.length) {
      return;
    }
    const { status } = await this.change(corrections);
    if (status !== HubRequestStatus.Okay) {
      throw new Error(`ChangeBasket status ${status}`);
    }
    const gone = corrections.filter(({ amount }) => !amount);
    if (gone.length) {
      const dishes = gone.map(({ name_de, name_en }) => localisedUnlessBlank(name_de, name_en));
      const text = this.language.value('phInHouse_Basket_DishesGone');
      const message = fillPlain(text, { dishes: dishes.join(', ') });
      this.snackBar.ShowMessage(message, SnackBarPanelClass.Warning, readingTime);
    }
  }

  private change(items: TableBasketItem[]): Promise<StatusReply> {
    const request = { change_type: ChangeType.Diff, return_items: false, items };
    return this.connection.repeatIfLost(() => this.hub.ask('ChangeBasket', request));
  }

  private isStillAt({ userToken }: InHouseOrderData): boolean {
    return this.seat.data().userToken === userToken;
  }
}
