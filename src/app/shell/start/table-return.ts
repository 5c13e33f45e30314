import { inject, Service } from '@angular/core';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { CoreLogService } from '../../core/log/core-log.service';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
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

  /** False when no seat was kept or it could not be taken again. */
  TryGetBackToStoredTableOrGroup(): Promise<boolean> {
    return this.summary.expect(this.getBack());
  }

  async fromUnfinishedPayment(): Promise<void> {
    if (await this.TryGetBackToStoredTableOrGroup()) {
      await (await this.features.inHouseOrder()).openInHauseLandingPage();
    }
  }

  private async getBack(): Promise<boolean> {
    const tag = 'AppComponent.TryGetBackToStoredTableOrGroup';
    try {
      // Most guests keep no seat, and need neither the table's code nor a cover.
      if (!(await this.environment.valueStorage.get(0, seatCacheKey))) {
        return false;
      }
      const table = await this.features.inHouseOrder();
      const result = await this.overlay.during(table.TryGetBackToStoredTableOrGroup());
      if (result && !result.success) {
        this.log.info(tag, 'inHouseOrderService.TryGetBackToStoredTableOrGroup not success');
      }
      return !!result?.success;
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
