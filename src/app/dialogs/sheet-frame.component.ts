import { Component, inject, input } from '@angular/core';
import { MatBottomSheetRef } from '@angular/material/bottom-sheet';
import { InlineSVGDirective } from '../core/icons/inline-svg.directive';
import { BottomSheetCloseButtonComponent } from './bottom-sheet-close-button.component';

/**
 * The frame of every sheet: the cross, a sign, the heading, then what the sheet says, then its
 * buttons (`<div class="qd-dialog-action">`), the safe choice first.
 */
@Component({
  selector: 'qd-sheetframe',
  imports: [BottomSheetCloseButtonComponent, InlineSVGDirective],
  host: { class: 'qd-bottomsheet-container qd-typography' },
  template: `
    @if (closable()) {
      <qd-bottomsheetclosebottom [bottomSheetRef]="bottomSheetRef" />
    }
    <div class="qd-bottomsheet-content-center">
      @if (icon(); as icon) {
        <span class="qd-bottomsheet-title-icon" [inlineSVG]="icon"></span>
      }
      @if (heading(); as heading) {
        <h2>{{ heading }}</h2>
      }
      <ng-content />
    </div>
  `,
  styles: `
    :host {
      display: block;
      padding-bottom: calc(var(--space-5, 20px) + env(safe-area-inset-bottom));
    }
    .qd-bottomsheet-content-center {
      display: grid;
      justify-items: center;
      gap: var(--space-2);
      padding: 0 var(--space-6);
      text-align: center;

      &:first-child {
        padding-top: var(--space-8);
      }
    }
    .qd-bottomsheet-title-icon {
      width: 52px;
      height: 52px;
      color: var(--brand-strong);
    }
    h2 {
      font: var(--type-title);
    }
    :host ::ng-deep .qd-dialog-action {
      display: grid;
      gap: var(--space-3);
      justify-self: stretch;
      margin-top: var(--space-6);
    }
  `,
})
export class SheetFrameComponent {
  protected readonly bottomSheetRef = inject(MatBottomSheetRef);
  /** File name in the icon folder. */
  readonly icon = input<string>();
  readonly heading = input<string>();
  /** False for the sheets that only their own buttons or their opener close. */
  readonly closable = input(true);
}
