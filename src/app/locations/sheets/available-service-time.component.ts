/*
 * Tells the guest when a service is available and lets them continue regardless. The opener passes
 * the hours and the service mode as sheet data; the definition of that mode then picks the texts.
 * If the location still opens on this business day, one line with its hours is enough, else the
 * whole week is listed. The answer goes back through the sheet's reference.
 */
import { Component, inject } from '@angular/core';
import { MAT_BOTTOM_SHEET_DATA, MatBottomSheetRef } from '@angular/material/bottom-sheet';
import type { ServiceMode } from '../../core/enumerations';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { dialogTexts } from '../../dialogs/sheet/dialog-text';
import { SheetFrameComponent } from '../../dialogs/sheet/sheet-frame.component';
import { definitionOf, serviceHoursTitle } from '../../store/models/ordertype-definitions';
import { LocationOpenDayViewModel } from '../data/location-view-models';
import { OpenDaysComponent } from '../parts/open-days.component';

/**
 * What the opener has to pass in. The week needs at least one entry when isLocationOpen is true,
 * since the template then reads entry 0 directly.
 */
export interface AvailableServiceTimeData {
  /** Open on this business day, only not now. */
  isLocationOpen: boolean;
  /** The service's week from the business day on. */
  locationOpenDays: LocationOpenDayViewModel[];
  serviceMode: ServiceMode;
}

/** The restaurant is closed for the service now; answers true when the guest goes on anyway. */
@Component({
  selector: 'qd-availableservicetime',
  imports: [LangKeyDirective, OpenDaysComponent, SheetFrameComponent],
  template: `
    <qd-sheetframe icon="tessaro-achtung.svg" [heading]="text('phAvailableService_title_' + name)">
      <p [langkey]="'phAvailableService_content_' + name"></p>
      <section>
        <h3 [langkey]="serviceOpenTimeTitle"></h3>
        @if (data.isLocationOpen) {
          <p class="today">{{ data.locationOpenDays[0].timesToString() }}</p>
        } @else {
          <qd-opendays [days]="data.locationOpenDays" />
        }
      </section>
      <div class="qd-dialog-action">
        <button
          type="button"
          class="qd-button"
          langkey="phGlobal_Continue"
          (click)="routeToLocation()"
        ></button>
      </div>
    </qd-sheetframe>
  `,
  styles: `
    section {
      display: grid;
      gap: var(--space-2);
      margin-top: var(--space-4);
    }
    h3 {
      font: var(--type-name);
    }
    .today {
      font: var(--type-price);
    }
  `,
})
export class AvailableServiceTimeComponent {
  private readonly bottomSheetRef = inject<MatBottomSheetRef<unknown, true>>(MatBottomSheetRef);
  /**
   * Stands before the fields below because initializers run in order and they read the service
   * mode from it.
   */
  protected readonly data = inject<AvailableServiceTimeData>(MAT_BOTTOM_SHEET_DATA);
  protected readonly text = dialogTexts();
  /**
   * Undefined when the mode has no definition or its definition has no texts for service hours;
   * both fields below have a fallback for that.
   */
  private readonly texts = definitionOf(this.data.serviceMode)?.serviceHours;
  /**
   * The ending of two text keys. Without a text of its own a service gets OpenTime, which gives
   * phAvailableService_title_OpenTime and phAvailableService_content_OpenTime.
   */
  protected readonly name = this.texts?.closedSheet ?? 'OpenTime';
  protected readonly serviceOpenTimeTitle =
    this.texts?.closedTitle ?? serviceHoursTitle(this.data.serviceMode);

  /**
   * The one place here that answers true. The opener must treat any other result of the sheet as
   * not going on.
   */
  protected routeToLocation(): void {
    this.bottomSheetRef.dismiss(true);
  }
}
