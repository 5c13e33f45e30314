/*
 * Shows in a bottom sheet at which location the guest is ordering, and offers the ways to change
 * location or service. The opener passes the ids in as sheet data, and a resource loads the
 * location once from them. The computed values follow that resource, so the text fills in when the
 * location arrives. Both buttons navigate and then close the sheet.
 */
import { Component, computed, inject, resource } from '@angular/core';
import { MAT_BOTTOM_SHEET_DATA, MatBottomSheetRef } from '@angular/material/bottom-sheet';
import { Router } from '@angular/router';
import { ServiceMode } from '../../core/enumerations';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { CoreLogService } from '../../core/log/core-log.service';
import { logFailure } from '../../core/log/log-failure';
import { emphasized, fill } from '../../core/markup/fill';
import { MarkupPipe } from '../../core/markup/markup.pipe';
import { SheetFrameComponent } from '../../dialogs/sheet/sheet-frame.component';
import { LocationService } from '../../locations/data/location.service';
import { OpenDaysComponent } from '../../locations/parts/open-days.component';
import { serviceHoursTitle } from '../../store/models/ordertype-definitions';

export interface MenuChangeLocationData {
  locationID: number;
  /** Whose hours are shown. */
  serviceID: ServiceMode;
  /** There is no other location to choose. */
  hasOneLocation: boolean;
}

/** Where the guest is ordering, and the ways to another location or service. */
@Component({
  selector: 'app-menuchangelocationdialog',
  imports: [LangKeyDirective, MarkupPipe, OpenDaysComponent, SheetFrameComponent],
  templateUrl: './menu-change-location-dialog.component.html',
  styleUrl: './menu-change-location-dialog.component.scss',
})
export class MenuChangeLocationDialogComponent {
  private readonly log = inject(CoreLogService);
  private readonly router = inject(Router);
  private readonly language = inject(CoreLanguageService);
  private readonly locationService = inject(LocationService);
  private readonly bottomSheetRef = inject(MatBottomSheetRef);
  protected readonly data = inject<MenuChangeLocationData>(MAT_BOTTOM_SHEET_DATA);
  /**
   * Fields are set in the order they are written, so data has to stay above this line.
   */
  protected readonly serviceOpenTimeTitle = serviceHoursTitle(this.data.serviceID);

  /**
   * There are no params, so a sheet loads once and does not follow later changes. Reading value()
   * after a failed load would throw, which is why hasValue() is asked first below.
   */
  private readonly location = resource({ loader: () => this.GetLocationData() });
  /** Null when the location cannot be read; the sheet still shows its buttons. */
  protected readonly menuChangeLocationViewModel = computed(() =>
    this.location.hasValue() ? this.location.value() : null,
  );
  /**
   * Until the location is there, or if it cannot be read, the sentence appears without a name.
   */
  protected readonly getLocationText = computed(() => {
    const text = this.language.value('phMenuChangeLocationDialog_YouAreInLocation_BASE');
    return fill(text, { location: emphasized(this.menuChangeLocationViewModel()?.label ?? '') });
  });

  protected onChangeLocation(): void {
    this.leaveFor('/menulocation');
  }

  protected onChangeService(): void {
    this.leaveFor('/menuservice');
  }

  private GetLocationData() {
    const { locationID, serviceID } = this.data;
    // The failure is logged under this method's name, and the resource keeps the error state that
    // the view model turns into null.
    return logFailure(
      this.log,
      'MenuChangeLocationDialogComponent.GetLocationData',
      'GetMenuChangeLocation',
      this.locationService.GetMenuChangeLocation(locationID, serviceID),
    );
  }

  private leaveFor(screen: string): void {
    // Navigation is started but not awaited, so the sheet closes at once. It is dismissed without
    // a result, so its opener learns nothing of the choice.
    void this.router.navigateByUrl(screen);
    this.bottomSheetRef.dismiss();
  }
}
