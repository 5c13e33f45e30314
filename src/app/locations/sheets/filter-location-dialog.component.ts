/*
 * Lets the guest pick locations for a filter and returns their customer numbers. The selection
 * lives in one signal of numbers, seeded from the sheet data; the visible locations are split into
 * liked ones, shown without a button, and others that can be toggled. Both lists are computed, so
 * a tap reorders the rows by itself. Nothing leaves the sheet until the filter is saved.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { MAT_BOTTOM_SHEET_DATA, MatBottomSheetRef } from '@angular/material/bottom-sheet';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { GlideDirective } from '../../core/views/glide.directive';
import { dialogTexts } from '../../dialogs/sheet/dialog-text';
import { SheetFrameComponent } from '../../dialogs/sheet/sheet-frame.component';
import { LocationRowComponent } from '../parts/location-row.component';
import { visibleLocations } from '../data/visible-locations';

/**
 * Asks whose content a list shows. Opened with the customer numbers of the present filter; answers
 * the new ones. Liked locations keep their place in the filter.
 */
@Component({
  selector: 'filterlocationdialog',
  imports: [GlideDirective, LangKeyDirective, LocationRowComponent, SheetFrameComponent],
  template: `
    <qd-sheetframe icon="tessaro-standort.svg" [heading]="text('phFilterLayer_Title')">
      <p langkey="phFilterLayer_Description"></p>
      @if (likedLocations().length) {
        <div class="qd-dialog-action">
          @for (location of likedLocations(); track location.tes_cus_nr) {
            <div [locationRow]="location" icon="favorite.svg"></div>
          }
        </div>
      }
      <div class="qd-dialog-action" [glide]="locations()">
        @for (location of locations(); track location.tes_cus_nr) {
          <button
            type="button"
            [locationRow]="location"
            [icon]="isSelected(location) && 'done.svg'"
            [attr.aria-pressed]="isSelected(location)"
            (click)="toggleFilterSelection(location)"
          ></button>
        }
      </div>
      <div class="qd-dialog-action save">
        <button
          type="button"
          class="qd-button"
          langkey="phFilterLayer_Filter"
          (click)="saveFilter()"
        ></button>
      </div>
    </qd-sheetframe>
  `,
  styles: `
    .save {
      position: sticky;
      bottom: 0;
      margin: 0 0 calc(var(--space-4) * -1);
      padding: var(--space-4) 0;
      background: var(--app-card);
    }
  `,
})
export class FilterLocationDialogComponent {
  private readonly bottomSheetRef = inject<MatBottomSheetRef<unknown, number[]>>(MatBottomSheetRef);
  /**
   * Null means that no filter is set yet and starts with an empty selection.
   */
  private readonly selectedIds = signal(inject<number[] | null>(MAT_BOTTOM_SHEET_DATA) ?? []);
  private readonly visible = visibleLocations();
  protected readonly text = dialogTexts();

  /**
   * Shown for information only: these rows do not tell whether they are selected, and a tap on
   * them changes nothing.
   */
  protected readonly likedLocations = computed(() => this.visible().filter(({ like }) => like));
  /** The selected ones first. */
  protected readonly locations = computed(() => {
    // Two passes over the same list keep the visible order within both groups. With Seeblick,
    // Insel, Altstadt and only Insel selected, the result is Insel, Seeblick, Altstadt.
    const others = this.visible().filter(({ like }) => !like);
    return [
      ...others.filter((location) => this.isSelected(location)),
      ...others.filter((location) => !this.isSelected(location)),
    ];
  });

  protected isSelected({ tes_cus_nr }: { tes_cus_nr: number }): boolean {
    // Reads the signal, so the computed list and the template follow each change of the selection.
    return this.selectedIds().includes(tes_cus_nr);
  }

  protected toggleFilterSelection({ tes_cus_nr }: { tes_cus_nr: number }): void {
    // Builds a new array in both cases, because a signal compares by identity and would not notice
    // a change made in place. A second tap undoes the first: [2, 3] with 1 gives [2, 3, 1], then
    // with 3 gives [2, 1].
    this.selectedIds.update((ids) =>
      ids.includes(tes_cus_nr) ? ids.filter((id) => id !== tes_cus_nr) : [...ids, tes_cus_nr],
    );
  }

  protected saveFilter(): void {
    // Goes through the visible locations rather than the stored numbers, so the answer follows the
    // order on screen and leaves out numbers with no visible location. A liked location is
    // returned only if its number was in the filter from the start.
    const selected = [...this.likedLocations(), ...this.locations()].filter((location) =>
      this.isSelected(location),
    );
    this.bottomSheetRef.dismiss(selected.map(({ tes_cus_nr }) => tes_cus_nr));
  }
}
