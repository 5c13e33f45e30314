import { inject, Service } from '@angular/core';
import { Ordertype, ServiceMode } from '../../core/enumerations';
import {
  BottomSheetHelperService,
  SheetHeight,
} from '../../dialogs/sheet/bottom-sheet-helper.service';
import type { LocationDataModel } from '../../store/models/location';
import type { AvailableServiceTimeData } from './available-service-time.component';
import { weekOf } from '../data/location-view-models';

/** Tells guests that a service is closed, and when it opens. */
@Service()
export class ServiceTimeNotice {
  private readonly bottomSheet = inject(BottomSheetHelperService);

  /** True when the guest goes on anyway. */
  async open(data: AvailableServiceTimeData): Promise<boolean> {
    const { AvailableServiceTimeComponent } = await import('./available-service-time.component');
    const goesOn = await this.bottomSheet.ask<AvailableServiceTimeData, true>(
      AvailableServiceTimeComponent,
      { panelClass: SheetHeight.full, data },
    );
    return goesOn ?? false;
  }

  /** On a location's own page its general hours say which business day it is. */
  async openIfClosed(location: LocationDataModel, serviceMode: ServiceMode): Promise<boolean> {
    const now = new Date();
    const hours = location.hoursOf(serviceMode);
    if (location.hasOpened(now, hours, Ordertype.allUnknown)) {
      return true;
    }
    const today = location.businessDay(now);
    return this.open({
      isLocationOpen: location.GetOpenDayForYMD(today, hours).open,
      locationOpenDays: weekOf(location, today, hours),
      serviceMode,
    });
  }
}
