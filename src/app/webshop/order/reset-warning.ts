import { inject, Service } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { VoucherServiceType, WebShopMode } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import { OrderRestore } from './order-restore';
import { OrderSheets } from '../sheets/order-sheets';
import { OrderState } from './order-state';
import { TableBasket } from './table-basket';
import { TableSummary } from './table-summary';

interface Change {
  hasUnpaidItems: boolean;
  hasGroupItems: boolean;
  hasLines: boolean;
  /** Neither location, service mode nor kind of voucher change. */
  isSame: boolean;
  isAtTable: boolean;
}

/** What a guest has to be asked about before a change of location or service mode. */
export function whatIsAtStake(change: Change): 'table' | 'basket' | undefined {
  const { hasUnpaidItems, hasGroupItems, hasLines, isSame, isAtTable } = change;
  const hasItems = hasGroupItems || hasLines;
  if (!(hasUnpaidItems || hasItems) || (isSame && !isAtTable)) {
    return undefined;
  }
  return hasUnpaidItems || isAtTable ? 'table' : 'basket';
}

/** Asks the guest before a change that would drop the order. */
@Service()
export class ResetWarning {
  private readonly log = inject(CoreLogService);
  private readonly table = inject(TableBasket);
  private readonly tableSummary = inject(TableSummary);
  private readonly snackBar = inject(SnackBarService);
  private readonly restore = inject(OrderRestore);
  private readonly sheets = inject(OrderSheets);
  private readonly state = inject(OrderState);

  /**
   * Whether the change may be made. It is the change itself that empties the basket. Without a kind
   * of voucher, the present one stays.
   */
  async allowsChange(
    location: number | null,
    mode: WebShopMode | null,
    voucher?: VoucherServiceType,
  ): Promise<boolean> {
    try {
      // At the start the order of last time may still be on its way.
      await firstValueFrom(this.restore.fullyLoaded);
      const { locationID, locationName, voucherServiceType } = this.state.place();
      const currentMode = this.state.serviceMode();
      const stake = whatIsAtStake({
        hasUnpaidItems: this.tableSummary.current().open_amount > 0,
        hasGroupItems: !!(await this.table.loaded?.HasGroupBasketItems()),
        hasLines: this.state.lines().length > 0,
        isSame:
          location === locationID &&
          mode === currentMode &&
          (voucher ?? voucherServiceType) === voucherServiceType,
        isAtTable: currentMode === WebShopMode.OrderToTable,
      });
      switch (stake) {
        case 'table':
          return await this.sheets.confirmLeavingTable();
        case 'basket':
          return !!(await this.sheets.confirmNewOrder(locationName));
        default:
          return true;
      }
    } catch (error) {
      const tag = 'WebshopService.openWarningResetBasketDialogIfNeed';
      this.log.error(tag, 'catch', error);
      this.snackBar.showFailure();
      return false;
    }
  }
}
