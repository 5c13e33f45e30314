/*
 * Shows a bottom sheet that names the location of the current order and passes the guest's
 * decision back through its reference. The location comes in as the sheet's data and is set into a
 * translated sentence. The component changes no basket itself: whoever opened the sheet reads the
 * boolean and acts on it.
 */
import { Component, inject } from '@angular/core';
import { MAT_BOTTOM_SHEET_DATA, MatBottomSheetRef } from '@angular/material/bottom-sheet';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { fillPlain } from '../../core/markup/fill';
import { SheetFrameComponent } from '../../dialogs/sheet/sheet-frame.component';

export interface ResetBasketWarningData {
  /** Of the order that would be given up. */
  locationName: string;
}

/** Asks before a basket is dropped; answers true for a new order, false to stay with the old one. */
@Component({
  selector: 'qd-resetbasketwarningdialog',
  imports: [LangKeyDirective, SheetFrameComponent],
  template: `
    <qd-sheetframe
      icon="tessaro-achtung.svg"
      [heading]="language.value('phResetBasketWarning_Title')"
    >
      <p>{{ setSubHeaderContent() }}</p>
      <p langkey="phResetBasketWarning_Content"></p>
      <div class="qd-dialog-action">
        <button
          type="button"
          class="qd-button"
          langkey="phResetBasketWarning_ResetBasket_Button"
          (click)="resetBasket()"
        ></button>
        <button
          type="button"
          class="qd-button second"
          langkey="phResetBasketWarning_RemainOrder_Button"
          (click)="cancelChangeBasket()"
        ></button>
      </div>
    </qd-sheetframe>
  `,
})
export class ResetBasketWarningDialogComponent {
  /**
   * The result type holds for the two buttons only. A bottom sheet closed by other means, such as
   * a tap on the backdrop, reports undefined, so the opener has to tell three outcomes apart.
   */
  private readonly bottomSheetRef = inject<MatBottomSheetRef<unknown, boolean>>(MatBottomSheetRef);
  private readonly data = inject<ResetBasketWarningData>(MAT_BOTTOM_SHEET_DATA);
  protected readonly language = inject(CoreLanguageService);

  /**
   * The template calls this on change detection, so the sentence follows the value that the
   * language service gives at that moment.
   */
  protected setSubHeaderContent(): string {
    const text = this.language.value('phResetBasketWarning_SubHeaderContent');
    return fillPlain(text, { locationName: this.data.locationName });
  }

  protected resetBasket(): void {
    this.bottomSheetRef.dismiss(true);
  }

  protected cancelChangeBasket(): void {
    this.bottomSheetRef.dismiss(false);
  }
}
