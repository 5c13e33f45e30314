/*
 * Gathers what a landing page shows and settles at the start whether the table can be used.
 * Service calls and settings are read at once and again after each change, and computed signals
 * derive the page's flags from them. Whether guests can pay is asked only by load, which the page
 * has to call, or isLoaded never turns true. The pick-up count arrives separately, pushed in on
 * table changes or through setReadyForPickUpCount.
 */
import { computed, DestroyRef, inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { BehaviorSubject, distinctUntilChanged } from 'rxjs';
import { CoreLogService } from '../../core/log/core-log.service';
import type { WarningData } from '../../dialogs/generic/warning-dialog.component';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import type { ServiceCallDataModel } from '../../store/models/service-call';
import {
  InHouseLandingPageSettings,
  type InHouseOrderSettings,
  type WebshopSettings,
} from '../../store/models/webshop-settings';
import { ServiceCallService } from './service-call.service';
import { InHouseOrderService } from '../table/in-house-order.service';
import { TableSheets } from '../table/table-sheets';
import { followed } from './followed';
import { TableSettings } from './table-settings';

/** Milliseconds for which the other buttons wait for the answer whether guests can pay here. */
const payButtonPatience = 3000;

const noConnection: WarningData = {
  title: 'phInHouse_NoConnection_Title',
  content: 'phInHouse_NoConnection_Description',
  btnLabel: 'phInHouse_Continue_Btn',
};

/** What a landing page shows, of a table or of a group. Each page provides its own. */
@Injectable()
export class InHauseServiceSelectorService {
  private readonly log = inject(CoreLogService);
  private readonly page = inject(DestroyRef);
  private readonly router = inject(Router);
  private readonly snackBar = inject(SnackBarService);
  private readonly inHouseOrder = inject(InHouseOrderService);
  private readonly sheets = inject(TableSheets);
  private readonly tableSettings = inject(TableSettings);
  private readonly serviceCallService = inject(ServiceCallService);
  private readonly readyCount = new BehaviorSubject(0);
  /**
   * Undefined means that no answer has come yet. isLoaded tells this apart from a no, while
   * hasPayment treats both as false.
   */
  private readonly takesPayments = signal<boolean | undefined>(undefined);

  readonly ObserveServiceCallsChanges = this.serviceCallService.ObserveServiceCallsChanges;
  readonly ObserveWebshopSettingsInHouseOrderChanges = this.tableSettings.ObserveChanges;
  /** Begins at 0 and follows the changes of the table. */
  readonly readyForPickUpCount$ = this.readyCount.pipe(distinctUntilChanged());

  /**
   * Has to stay a field initialiser or move into the constructor: followed uses
   * takeUntilDestroyed, which needs the injection context. The change streams must be declared
   * above it.
   */
  private readonly calls = followed(this.ObserveServiceCallsChanges, () => this.GetServiceCalls());
  private readonly settings = followed(this.tableSettings.ObserveChanges, () =>
    this.tableSettings.read(),
  );

  readonly serviceCalls = computed(() => this.calls.value() ?? []);
  /**
   * Default settings stand in until the first read ends and when no landing page is configured, so
   * readers need no check for undefined.
   */
  readonly landingPage = computed(
    () => this.settings.value()?.in_house_order?.landing_page ?? new InHouseLandingPageSettings(),
  );
  /**
   * False while the settings are unknown, so ordering is not offered too early and then withdrawn.
   */
  readonly takesOrders = computed(() => {
    const settings = this.settings.value();
    return !!settings && !settings.payment_inhouse_without_order;
  });
  readonly orderWithoutPayment = computed(() => {
    const settings = this.settings.value();
    return !!settings && this.isPaidLater(settings);
  });
  readonly hasPayment = computed(() => !!this.takesPayments());
  /** Stays false while the point of sale cannot be reached. */
  readonly isLoaded = computed(
    () => this.takesPayments() !== undefined && this.calls.isLoaded() && this.settings.isLoaded(),
  );

  constructor() {
    const { inHouseOrder } = this;
    inHouseOrder.ObserveOnTableChanged.pipe(takeUntilDestroyed()).subscribe(() => {
      // A change that leaves no table keeps the last count instead of resetting it.
      const table = inHouseOrder.Table();
      if (table) {
        this.setReadyForPickUpCount(inHouseOrder.GetReadyForPickUpCount(table));
      }
    });
  }

  /** Leaves the table when its point of sale cannot be reached. */
  async load(): Promise<void> {
    const tag = 'InHauseServiceSelectorService.load';
    // Started before the status is awaited, so both requests run side by side. The catch is
    // attached at once because a failure may come while GetStatus is still pending; undefined then
    // marks the failure, as distinct from an answer of false.
    const hasPayment = this.inHouseOrder.HasPaymentOnServer().catch((error) => {
      this.log.error(tag, 'HasPaymentOnServer', error);
      return undefined;
    });
    const status = await this.inHouseOrder
      .GetStatus()
      .catch((error) => this.log.error(tag, 'GetStatus', error));
    // A failed GetStatus has been logged and takes the same way out as a missing connection.
    if (status?.has_pos_connection) {
      // Counted from the status reply. If the answer is a yes after 5 seconds, this value no
      // longer holds the page back after 3, and payment appears at 5 when the line below
      // overwrites it.
      const late = setTimeout(() => this.takesPayments.set(false), payButtonPatience);
      const takesPayments = await hasPayment;
      clearTimeout(late);
      this.takesPayments.set(!!takesPayments);
      // A plain no is shown without comment; only a failed request is reported, and only while the
      // page still exists.
      if (takesPayments === undefined && !this.page.destroyed) {
        this.snackBar.showFailure();
      }
    } else if (!this.page.destroyed) {
      // Whoever has lost the seat meanwhile has been told.
      if (this.inHouseOrder.UserToken) {
        this.sheets.warn(noConnection);
      }
      await this.inHouseOrder.leaveTable(false);
      // Outside the table's service there was nothing to leave.
      if (!this.page.destroyed) {
        // Asked again because leaveTable is awaited and the page may have been left by then.
        await this.router.navigateByUrl('/');
      }
    }
  }

  GetServiceCalls(): Promise<ServiceCallDataModel[]> {
    return this.serviceCallService.GetServiceCalls();
  }

  async GetWebshopSettingsInHouseOrder(): Promise<InHouseOrderSettings | undefined> {
    return (await this.tableSettings.read()).in_house_order;
  }

  /**
   * Reads the settings afresh instead of using the signal, so the answer does not depend on
   * whether the first followed read has ended; a failed read rejects.
   */
  async PaymentInhouseWithoutOrder(): Promise<boolean> {
    return !!(await this.tableSettings.read()).payment_inhouse_without_order;
  }

  async OrderInHouseWithoutPayment(): Promise<boolean> {
    return this.isPaidLater(await this.tableSettings.read());
  }

  setReadyForPickUpCount(count: number): void {
    this.readyCount.next(count);
  }

  private isPaidLater({ order_inhouse_without_payment }: WebshopSettings): boolean {
    // Being in a group is enough, whatever the setting says.
    return !!order_inhouse_without_payment || !!this.inHouseOrder.GroupCode;
  }
}
