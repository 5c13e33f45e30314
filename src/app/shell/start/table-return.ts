import { inject, Service } from '@angular/core';
import { CoreLogService } from '../../core/log/core-log.service';
import { FeatureServices } from './feature-services';
import { RootOverlay } from '../page/root-overlay';

/** Takes the guest back to the seat kept on this device. */
@Service()
export class TableReturn {
  private readonly log = inject(CoreLogService);
  private readonly features = inject(FeatureServices);
  private readonly overlay = inject(RootOverlay);

  /** False when no seat was kept or it could not be taken again. */
  async TryGetBackToStoredTableOrGroup(): Promise<boolean> {
    const tag = 'AppComponent.TryGetBackToStoredTableOrGroup';
    try {
      // Covered only once there is something to wait for: most guests keep no seat.
      const table = await this.features.inHouseOrder();
      const result = await this.overlay.during(table.TryGetBackToStoredTableOrGroup());
      if (result && !result.success) {
        this.log.info(tag, 'inHouseOrderService.TryGetBackToStoredTableOrGroup not success');
      }
      return !!result?.success;
    } catch (error) {
      this.log.error(tag, 'TryGetBackToStoredTableOrGroup catch', error);
      throw error;
    }
  }
}
