/*
 * Reads the one settings record from the store under a fixed key and hands out its list of
 * location numbers. LocationService turns the null into an empty list.
 */
import { inject, Service } from '@angular/core';
import { ContentType } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import { logFailure } from '../../core/log/log-failure';
import { ReservationSettingsDMKey } from '../../store/models/settings';
import { injectStore } from '../../store/inject-store';

@Service()
export class ReservationSettingService {
  private readonly log = inject(CoreLogService);
  private readonly store = injectStore(ContentType.ReservationSettings);

  /** The locations that take table reservations, or null when none does. */
  async GetReservatonSetting(): Promise<number[] | null> {
    const settings = await logFailure(
      this.log,
      'ReservationSettingService.GetReservatonSetting',
      '._reservationSettingObsServ.GetObject',
      this.store.GetObject(ReservationSettingsDMKey),
    );
    // Null covers three cases alike: no settings record, no list in it, and an empty list.
    return settings?.locations?.length ? settings.locations : null;
  }
}
