/*
 * Draws the cross of a sheet and dismisses that sheet when it is tapped. The sheet's ref comes in
 * as an input, so the button does not look one up itself.
 */
import { Component, inject, input } from '@angular/core';
import { MatBottomSheetRef } from '@angular/material/bottom-sheet';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { CoreLanguageService } from '../../core/language/core-language.service';

/** Closes its sheet without an answer. */
@Component({
  selector: 'qd-bottomsheetclosebottom',
  imports: [InlineSVGDirective],
  template: `
    <button
      type="button"
      class="qd-icon-button"
      [attr.aria-label]="language.value('phGlobal_Close')"
      (click)="closeModal()"
    >
      <span inlineSVG="close.svg"></span>
    </button>
  `,
  styles: `
    :host {
      display: flex;
      justify-content: flex-end;
      margin-right: calc(var(--space-3) * -1);
    }
  `,
})
export class BottomSheetCloseButtonComponent {
  protected readonly language = inject(CoreLanguageService);
  readonly bottomSheetRef = input.required<MatBottomSheetRef>();

  protected closeModal(): void {
    // Dismissed without an argument, the sheet reports `undefined` to whoever waits on
    // `afterDismissed`.
    this.bottomSheetRef().dismiss();
  }
}
