import { inject, Service } from '@angular/core';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { WebShopMode } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import type { InHouseOrderData } from '../../inhouse/table/seat';
import { seatCacheKey, TableSummary } from '../../webshop/order/table-summary';
import { FeatureServices } from './feature-services';
import { RootOverlay } from '../page/root-overlay';

/** Takes the guest back to the seat kept on this device. */
@Service()
export class TableReturn {
  private readonly log = inject(CoreLogService);
  private readonly environment = inject(CoreCOMService).environment;
  private readonly snackBar = inject(SnackBarService);
  private readonly summary = inject(TableSummary);
  private readonly features = inject(FeatureServices);
  private readonly overlay = inject(RootOverlay);

  /** False when the table was closed meanwhile, null when there is no seat to return to. */
  TryGetBackToStoredTableOrGroup(): Promise<boolean | null> {
    return this.summary.expect(this.getBack());
  }

  /** Says nothing to a guest who has just paid, or has ordered by another service since. */
  async tellOfClosedTable(): Promise<void> {
    const webshop = await this.features.webshop();
    const table = await this.features.inHouseOrder();
    table.OpenWarningTableClosed(
      () =>
        webshop.getServiceMode() === WebShopMode.OrderToTable &&
        !table.suppressNextTableClosedWarning,
    );
  }

  async fromUnfinishedPayment(): Promise<void> {
    if (await this.TryGetBackToStoredTableOrGroup()) {
      await (await this.features.inHouseOrder()).openInHauseLandingPage();
    }
  }

  private async getBack(): Promise<boolean | null> {
    const tag = 'AppComponent.TryGetBackToStoredTableOrGroup';
    try {
      // Most guests keep no seat, and need neither the table's code nor a cover.
      const seat = await this.environment.valueStorage.get<InHouseOrderData>(0, seatCacheKey);
      if (!seat) {
        return null;
      }
      const table = await this.features.inHouseOrder();
      const result = await this.overlay.during(table.TryGetBackToStoredTableOrGroup());
      if (result && !result.success) {
        this.log.info(tag, 'inHouseOrderService.TryGetBackToStoredTableOrGroup not success');
      }
      return result && (result.success || (seat.hasLeft ? null : false));
    } catch (error) {
      this.log.error(tag, 'TryGetBackToStoredTableOrGroup catch', error);
      // A device without network says so itself.
      if (this.environment.networkInformation.isOnline) {
        this.snackBar.showFailure();
      }
      throw error;
    }
  }
}
