import { inject, Service } from '@angular/core';
import { ContentType } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import { logFailure } from '../../core/log/log-failure';
import {
  ReservationSettingsDataModel,
  ReservationSettingsDMKey,
} from '../../store/models/settings';
import { ObjectObserverRegistry } from '../../store/object-observer-registry';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';

@Service()
export class ReservationSettingService {
  private readonly log = inject(CoreLogService);
  private readonly store =
    ObjectObserverRegistry.GetObjectObserverByInjectionHelper<ReservationSettingsDataModel>(
      ContentType.ReservationSettings,
      inject(ObjObsInjectHelper),
    );

  /** The locations that take table reservations, or null when none does. */
  async GetReservatonSetting(): Promise<number[] | null> {
    const settings = await logFailure(
      this.log,
      'ReservationSettingService.GetReservatonSetting',
      '._reservationSettingObsServ.GetObject',
      this.store.GetObject(ReservationSettingsDMKey),
    );
    return settings?.locations?.length ? settings.locations : null;
  }
}
