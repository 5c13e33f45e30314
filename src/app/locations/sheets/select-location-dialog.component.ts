/*
 * Offers the visible locations as buttons in a bottom sheet and closes the sheet with the number
 * of the one tapped. The ids passed in as sheet data narrow the choice.
 */
import { Component, computed, inject } from '@angular/core';
import { MAT_BOTTOM_SHEET_DATA, MatBottomSheetRef } from '@angular/material/bottom-sheet';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { dialogTexts } from '../../dialogs/sheet/dialog-text';
import { SheetFrameComponent } from '../../dialogs/sheet/sheet-frame.component';
import { LocationRowComponent } from '../parts/location-row.component';
import { visibleLocations } from '../data/visible-locations';

/** Asks for one of the given locations, or of all; answers its customer number. */
@Component({
  selector: 'qd-selectlocationdialog',
  imports: [LangKeyDirective, LocationRowComponent, SheetFrameComponent],
  template: `
    <qd-sheetframe [heading]="text('phSelectedLayer_Title')">
      <p langkey="phSelectedLayer_Description"></p>
      <div class="qd-dialog-action">
        @for (location of locations(); track location.tes_cus_nr) {
          <button
            type="button"
            [locationRow]="location"
            [icon]="location.like && 'favorite.svg'"
            (click)="selectLocation(location.tes_cus_nr)"
          ></button>
        }
      </div>
    </qd-sheetframe>
  `,
})
export class SelectLocationDialogComponent {
  private readonly bottomSheetRef = inject<MatBottomSheetRef<unknown, number>>(MatBottomSheetRef);
  private readonly menuSettingLocationIds = inject<number[] | null>(MAT_BOTTOM_SHEET_DATA);
  private readonly visible = visibleLocations();
  /**
   * Called in the template with a text key.
   */
  protected readonly text = dialogTexts();

  /**
   * Keeps the order of the visible list. With ids [3, 5] only locations 3 and 5 remain, and an id
   * that is not visible is dropped. Null data makes the optional call undefined, so every visible
   * location stays, while an empty array leaves none.
   */
  protected readonly locations = computed(() =>
    this.visible().filter(
      ({ tes_cus_nr }) => this.menuSettingLocationIds?.includes(tes_cus_nr) ?? true,
    ),
  );

  protected selectLocation(id: number): void {
    // The opener receives this number as the sheet's result, and undefined when the sheet is
    // closed without a choice.
    this.bottomSheetRef.dismiss(id);
  }
}
