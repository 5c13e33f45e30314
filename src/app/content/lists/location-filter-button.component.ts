/*
 * Draws a button that shows whether a location filter is on and lets the guest change it in a
 * bottom sheet. The component keeps no selection of its own: the parent's numbers come in through
 * ids, go to the sheet as its data, and the sheet's answer leaves through chosen. Icon and colour
 * follow ids, so they change once the parent has passed the new numbers back in.
 */
import { Component, inject, input, output } from '@angular/core';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { BottomSheetHelperService } from '../../dialogs/sheet/bottom-sheet-helper.service';

/** Opens the sheet in which the guest narrows a list to some locations. */
@Component({
  selector: 'qd-locationfilterbutton',
  imports: [InlineSVGDirective, LangKeyDirective],
  template: `
    <button
      type="button"
      class="qd-icon-button"
      [class.on]="ids().length"
      (click)="openFilterDialog()"
    >
      <span
        [inlineSVG]="ids().length ? 'tessaro-standort-voll.svg' : 'tessaro-standort.svg'"
      ></span>
      <span class="visually-hidden" langkey="phFilterLayer_Title"></span>
      @if (hasBadge()) {
        <span class="badge" aria-hidden="true">!</span>
      }
    </button>
  `,
  styles: `
    button {
      position: relative;
      background: var(--app-card);
    }
    .on {
      background: var(--brand-ink);
      color: var(--app-card);
    }
    .badge {
      position: absolute;
      top: -2px;
      right: -2px;
      width: 20px;
      border-radius: var(--corner-round);
      background: var(--brand-ink);
      box-shadow: 0 0 0 2px var(--brand-page);
      color: var(--app-card);
      font: 700 13px/20px var(--brand-font-text);
    }
  `,
})
export class LocationFilterButtonComponent {
  private readonly bottomSheet = inject(BottomSheetHelperService);

  /** Customer numbers of the chosen locations. */
  readonly ids = input.required<number[]>();
  readonly hasBadge = input.required<boolean>();
  readonly chosen = output<number[]>();

  /**
   * The dialog is imported on the tap, so its code is not needed to draw the list.
   */
  protected async openFilterDialog(): Promise<void> {
    const chosen = await this.bottomSheet.ask<number[], number[]>(
      import('../../locations/sheets/filter-location-dialog.component').then(
        (file) => file.FilterLocationDialogComponent,
      ),
      { data: this.ids() },
    );
    // An empty array is truthy, so clearing all locations is emitted too; an undefined answer
    // leaves the filter as it was.
    if (chosen) {
      this.chosen.emit(chosen);
    }
  }
}
