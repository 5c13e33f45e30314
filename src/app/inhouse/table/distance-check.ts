/*
 * Decides whether a guest is close enough to a restaurant by comparing the device's position with
 * the location's coordinates. A missing position or too great a distance opens a sheet that leads
 * to the menu service page once dismissed. When both positions are known, the outcome is also
 * written to `distance` on the location passed in.
 */
import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { CoreLogService } from '../../core/log/core-log.service';
import { CoreUtils } from '../../core/utilities/core-utils';
import {
  BottomSheetHelperService,
  SheetHeight,
} from '../../dialogs/sheet/bottom-sheet-helper.service';
import type { WebshopLocationViewModel } from '../../locations/data/location-view-models';
import { LocationService } from '../../locations/data/location.service';
import { LocationDialogComponent, LocationDialogData } from './location-dialog.component';

/** Lets a guest order to a table only when at the restaurant. */
@Service()
export class DistanceCheck {
  private readonly log = inject(CoreLogService);
  private readonly router = inject(Router);
  private readonly bottomSheet = inject(BottomSheetHelperService);
  private readonly locations = inject(LocationService);

  /** The radius is in metres. A guest who may not go on has been told why. */
  async ChecklocationDistance(
    location: WebshopLocationViewModel,
    radius: number,
  ): Promise<boolean> {
    const position = await this.locations.getCurrentLocation();
    if (!position) {
      this.warn('phLocation_Required_Dialog_Title', 'phLocation_Required_Dialog_Sub_Text');
      return false;
    }
    const { latitude, longitude, tes_cus_nr } = location;
    // The negated test also catches missing or NaN coordinates. The guest may then go on, and
    // `distance` stays as it was.
    if (!(latitude > 0 && longitude > 0)) {
      this.log.error('WebshopService.ChecklocationDistance', 'location has no gps', tes_cus_nr);
      return true;
    }
    const kilometres = CoreUtils.getDistanceBetweenPoints(
      position.latitude,
      position.longitude,
      latitude,
      longitude,
    );
    // Half the accuracy is added to the radius in the guest's favour, then metres become
    // kilometres. Radius 200 and accuracy 50 give 0.225, so 0.22 passes and 0.23 does not.
    const isNear = kilometres <= ((radius ?? 0) + position.accuracy / 2) / 1000;
    // Rounded to one decimal, so 0.22 becomes 0.2; -1 marks a location out of reach.
    location.distance = isNear ? Math.round(kilometres * 10) / 10 : -1;
    if (!isNear) {
      this.warn('phLocation_Dialog_Distance_Title', 'phLocation_Dialog_Distance_Sub_Text');
    }
    return isNear;
  }

  /**
   * Returns while the sheet is still open; the navigation follows however it is dismissed.
   */
  private warn(title: string, description: string): void {
    this.bottomSheet
      .open<unknown, LocationDialogData>(LocationDialogComponent, {
        panelClass: SheetHeight.medium,
        data: { title, description, buttonText: 'phLocation_Required_Dialog_Button' },
      })
      .afterDismissed()
      .subscribe(() => void this.router.navigateByUrl('/menuservice'));
  }
}
