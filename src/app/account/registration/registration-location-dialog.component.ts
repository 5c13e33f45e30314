/*
 * Shows the locations as toggle buttons in a bottom sheet and closes it with the numbers of the
 * selected ones. The selection lives in its own signal, which starts with the opener's list; each
 * toggle changes it at once and reorders the rows a moment later. Nothing is handed back before
 * the confirm button is pressed, so closing the sheet in another way gives no selection.
 */
import { Component, inject, signal } from '@angular/core';
import { MAT_BOTTOM_SHEET_DATA, MatBottomSheetRef } from '@angular/material/bottom-sheet';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { GlideDirective } from '../../core/views/glide.directive';
import { dialogTexts } from '../../dialogs/sheet/dialog-text';
import { SheetFrameComponent } from '../../dialogs/sheet/sheet-frame.component';
import type { LocationViewModel } from '../../locations/data/location-view-models';
import { LocationRowComponent } from '../../locations/parts/location-row.component';

export interface LocationDialogData {
  /** Chosen so far. */
  locationIds: readonly number[];
  /** Liked locations come first. */
  registered: boolean;
  /**
   * Stays in the opener's order, because sorted() works on a copy.
   */
  locationData: readonly LocationViewModel[];
}

/** In milliseconds: the guest sees the heart change before its row moves. */
const sortAfter = 200;

/** Asks for a new customer's favourite locations; answers their customer numbers. */
@Component({
  selector: 'qd-registrationLocationDialog',
  imports: [GlideDirective, LangKeyDirective, LocationRowComponent, SheetFrameComponent],
  template: `
    <qd-sheetframe [heading]="text('phFilterLayer_Title')">
      <p langkey="phLocationDialog_Description"></p>
      <div id="locationList" [glide]="locations()">
        @for (location of locations(); track location.tes_cus_nr) {
          <button
            type="button"
            [locationRow]="location"
            [icon]="isSelected(location) ? 'favorite.svg' : 'favorite-border.svg'"
            [attr.aria-pressed]="isSelected(location)"
            (click)="toggleFilterSelection(location)"
          ></button>
        }
      </div>
      <button
        type="button"
        class="qd-button wide"
        langkey="phLocationDialog_ConfirmButton"
        (click)="setUserLocation()"
      ></button>
    </qd-sheetframe>
  `,
  styles: `
    #locationList {
      position: relative;
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: var(--space-2);
      align-self: stretch;
      // Heading and button stay in view.
      max-height: clamp(120px, 100 * var(--vh) - 380px, 60 * var(--vh));
      margin: var(--space-2) 0;
      overflow-y: auto;
      overflow-anchor: none;

      button:focus-visible {
        outline-offset: -3px;
      }
    }
  `,
})
export class RegistrationLocationDialogComponent {
  private readonly bottomSheetRef = inject<MatBottomSheetRef<unknown, number[]>>(MatBottomSheetRef);
  private readonly locationDialogData = inject<LocationDialogData>(MAT_BOTTOM_SHEET_DATA);
  /**
   * Starts with the opener's own array. Toggling sets a new array each time, so that one is never
   * changed.
   */
  private readonly selectedIds = signal(this.locationDialogData.locationIds);

  protected readonly text = dialogTexts();
  /**
   * Must come after selectedIds, which sorted() reads while this field is initialized.
   */
  protected readonly locations = signal(this.sorted());

  protected isSelected({ tes_cus_nr }: LocationViewModel): boolean {
    return this.selectedIds().includes(tes_cus_nr);
  }

  protected toggleFilterSelection(location: LocationViewModel): void {
    // With 5 and 8 selected, toggling 8 leaves 5, and toggling 9 gives 5, 8, 9.
    const others = this.selectedIds().filter((id) => id !== location.tes_cus_nr);
    this.selectedIds.set(this.isSelected(location) ? others : [...others, location.tes_cus_nr]);
    // The order is worked out when the timer fires and not when it is set, so after quick toggles
    // each timer uses the selection of that moment.
    setTimeout(() => this.locations.set(this.sorted()), sortAfter);
  }

  protected setUserLocation(): void {
    // Sorts afresh because locations() can lag behind the last toggle. Going through the list also
    // drops any selected number that has no location in it.
    const selected = this.sorted().filter((location) => this.isSelected(location));
    this.bottomSheetRef.dismiss(selected.map(({ tes_cus_nr }) => tes_cus_nr));
  }

  private sorted(): LocationViewModel[] {
    const { registered, locationData } = this.locationDialogData;
    // For registered customers liked and selected gives 3, liked 2, selected 1 and neither 0;
    // otherwise only 1 and 0 occur.
    const rank = (location: LocationViewModel) =>
      (registered && location.like ? 2 : 0) + (this.isSelected(location) ? 1 : 0);
    // Higher ranks come first. Equal ranks give a difference of 0, which lets the ascending
    // sort_nr decide.
    return locationData.toSorted((a, b) => rank(b) - rank(a) || a.sort_nr - b.sort_nr);
  }
}
