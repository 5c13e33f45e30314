import { computed, DestroyRef, inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { filter, Subject } from 'rxjs';
import { CoreLogService } from '../../core/log/core-log.service';
import { logFailure } from '../../core/log/log-failure';
import { CoreUtils } from '../../core/utilities/core-utils';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import {
  ChangeType,
  HubRequestStatus,
  StatusReply,
  TableDataType,
  TablePaymentItem,
} from '../../server/table-records';
import { WebshopService } from '../../webshop/order/webshop.service';
import { InHouseOrderService } from '../table/in-house-order.service';
import {
  getOrdersFromTable,
  SeatOrderSortOption,
  SeatOrderViewModel,
  SelectionOwner,
  sortOptions,
} from './seat-orders';

const { moneyRound } = CoreUtils;

/** What the guest has chosen to pay, and the tip. The hub keeps the choice for the whole table. */
@Injectable()
export class InhousePaymentOrderService implements SelectionOwner {
  private readonly destroyRef = inject(DestroyRef);
  private readonly log = inject(CoreLogService);
  private readonly router = inject(Router);
  private readonly snackBar = inject(SnackBarService);
  private readonly table = inject(InHouseOrderService);
  private readonly webshop = inject(WebshopService);

  private readonly blocks = signal<SeatOrderViewModel[]>([]);
  private readonly confirmedSum = signal(0);
  private readonly activity = new Subject<void>();
  private sortOption = sortOptions[0];
  /** The number of changes that the hub has not answered yet. */
  private openChanges = 0;
  /** No read that began after the last answer has shown what the hub holds. */
  private isBehind = false;
  private changes: Promise<unknown> = Promise.resolve();

  readonly showTipping = this.webshop.isTippingEnabled();
  private readonly percent = signal(
    (this.showTipping && this.webshop.ordertype?.tip_percentage) || 0,
  );
  /** Unset while the tip follows the sum. */
  private readonly fixedTip = signal<number | undefined>(undefined);

  readonly tableNo = this.table.UiData.table_no;
  readonly groupName = this.table.GroupName;
  readonly orders = this.blocks.asReadonly();
  /** Moves when the hub has agreed, not at the tap. */
  readonly sum = this.confirmedSum.asReadonly();
  readonly tippingPercent = this.percent.asReadonly();
  readonly tippingAmount = computed(
    () => this.fixedTip() ?? moneyRound((this.sum() * this.percent()) / 100),
  );
  readonly total = computed(() => moneyRound(this.sum() + this.tippingAmount()));
  readonly canContinue = computed(() => this.total() > 0);
  /** A change of the choice has been sent. */
  readonly activityTriggerd$ = this.activity.asObservable();

  constructor() {
    const { table } = this;
    // The app closes the connection itself when the last items are paid.
    table.ObserveClosed.pipe(
      filter(() => table.autoreconnect),
      takeUntilDestroyed(),
    ).subscribe(() => {
      table.OpenWarningLostConnection();
      void this.router.navigateByUrl('/');
    });
    table.ObserveOnTableChanged.pipe(takeUntilDestroyed()).subscribe(
      () => void this.refresh(false).then(() => this.whenAnswered()),
    );
  }

  async startPaymentSelect(): Promise<boolean> {
    const call = this.table.StartPaymentSelect();
    const status = await this.statusOf('startPaymentSelect', 'StartPaymentSelect', call);
    return status === HubRequestStatus.Okay && this.refresh(true);
  }

  async abortPaymentSelect(): Promise<boolean> {
    const call = this.table.AbortPaymentSelect();
    const status = await this.statusOf('abortPaymentSelect', 'AbortPaymentSelect', call);
    return status === HubRequestStatus.Okay;
  }

  async bindNewTableData(fetchesTable = false): Promise<void> {
    const { changes, openChanges } = this;
    const table = await logFailure(
      this.log,
      'InhousePaymentOrderService.bindNewTableData',
      'catch',
      this.table.GetTable(fetchesTable ? TableDataType.All : null),
    );
    if (fetchesTable && !openChanges && changes === this.changes) {
      this.isBehind = false;
    }
    // A table that was read before the last answer must not take a tap back.
    const ownCounts = this.isBehind
      ? new Map(this.chosenLines().map((line) => [line.itemDataModel.id, line.selectedCount]))
      : undefined;
    this.show(getOrdersFromTable(table, this.table.UserToken, this, ownCounts));
    if (!this.isBehind) {
      this.recalcSum();
    }
  }

  selectAll(): void {
    this.toggleSelection(() => true);
  }

  selectNone(): void {
    this.toggleSelection(() => false);
  }

  /** Also selects the items that belong to nobody. */
  selectMyItems(): void {
    this.toggleSelection(({ userToken }) => ['', this.table.UserToken].includes(userToken));
  }

  changeItemsSelection(items: TablePaymentItem[]): void {
    if (items.length) {
      this.activity.next();
      this.changes = Promise.all([this.changes, this.send(items)]);
    }
  }

  /**
   * Resolves when sum and blocks follow the hub's answers to the changes so far. False when the hub
   * holds something else than the guest has chosen, or cannot say.
   */
  async whenAnswered(): Promise<boolean> {
    const chosen = this.sumOfChoice();
    await this.changes;
    if (this.isBehind) {
      await this.refresh(true);
    }
    return !this.isBehind && chosen === this.sumOfChoice();
  }

  setTippingPercent(percent: number): void {
    this.percent.set(percent);
    this.fixedTip.set(undefined);
  }

  setTippingAmount(amount: number): void {
    this.fixedTip.set(amount);
  }

  setSelectedSortOption(option: SeatOrderSortOption): void {
    this.sortOption = option;
    this.show([...this.blocks()]);
  }

  /** Only the tip is handed on: the order reads its items back from the hub. */
  continue(): void {
    if (!this.canContinue()) {
      throw new Error('Can not continue');
    }
    this.webshop.setFixTrinkgeldAmount(this.tippingAmount());
  }

  retrunToInHauseServiceSelector(): void {
    // Whoever has lost the seat is led on by the table's own sheets.
    if (!this.destroyRef.destroyed && this.table.UserToken) {
      void this.table.openInHauseLandingPage({ replaceUrl: true });
    }
  }

  private toggleSelection(selects: (block: SeatOrderViewModel) => boolean): void {
    this.changeItemsSelection(
      this.blocks().flatMap((block) => block.prepareToggleSelection(selects(block))),
    );
  }

  private async send(items: TablePaymentItem[]): Promise<void> {
    const request = { change_type: ChangeType.Diff, items, return_items: false };
    const call = this.table.ChangePaymentSelect(request);
    this.openChanges++;
    this.isBehind = true;
    const status = await this.statusOf('changeItemsSelection', 'ChangePaymentSelect', call);
    this.openChanges--;
    if (status === HubRequestStatus.Okay) {
      this.recalcSum();
    } else if (status !== HubRequestStatus.Fail) {
      if (!this.destroyRef.destroyed) {
        this.snackBar.showFailure();
        this.retrunToInHauseServiceSelector();
      }
      return;
    }
    if (!this.openChanges) {
      await this.refresh(true);
    }
  }

  /** A call that failed counts as an error. */
  private async statusOf(operation: string, method: string, call: Promise<StatusReply>) {
    const tag = 'InhousePaymentOrderService.' + operation;
    try {
      const { status } = await call;
      if (status !== HubRequestStatus.Okay) {
        this.log.error(tag, `${method} status not Okay`, status);
      }
      return status;
    } catch (error) {
      this.log.error(tag, 'catch', error);
      return HubRequestStatus.Error;
    }
  }

  /** False when the table could not be read; the former blocks stay then. */
  private refresh(fetchesTable: boolean): Promise<boolean> {
    return this.bindNewTableData(fetchesTable).then(
      () => true,
      () => false,
    );
  }

  private show(blocks: SeatOrderViewModel[]): void {
    blocks.forEach((block) => (block.items = block.items.toSorted(this.sortOption.compare)));
    this.blocks.set(blocks);
  }

  private chosenLines() {
    return this.blocks().flatMap(({ items }) => items.filter((line) => line.isSelected));
  }

  private sumOfChoice(): number {
    return this.chosenLines().reduce((sum, { price }) => moneyRound(sum + price), 0);
  }

  private recalcSum(): void {
    this.confirmedSum.set(this.sumOfChoice());
  }
}
