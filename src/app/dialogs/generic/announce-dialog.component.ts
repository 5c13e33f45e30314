/*
 * Shows an announcement in a bottom sheet and hands the guest's choice back to the opener. The
 * texts come in as injected sheet data and go to the language directive as keys. Each button
 * dismisses the sheet with its own enum value, which the opener receives through the sheet
 * reference.
 */
import { Component, inject } from '@angular/core';
import { MAT_BOTTOM_SHEET_DATA, MatBottomSheetRef } from '@angular/material/bottom-sheet';
import { AnnounceDialogResult as DialogButton } from '../../core/enumerations';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { SheetFrameComponent } from '../sheet/sheet-frame.component';

/**
 * Passed on so that an opener can import the answers from the same module as the dialog.
 */
export { DialogButton };

/** All texts are keys. */
export interface AnnounceData {
  title: string;
  content: string;
  firstBtnLabel: string;
  secondBtnLabel: string;
  /** The second button is the safe choice, so it is the filled one. */
  isSecondSafe?: boolean;
}

/** An announcement with two buttons; answers which one was taken. */
@Component({
  selector: 'app-announcedialog',
  imports: [LangKeyDirective, SheetFrameComponent],
  template: `
    <qd-sheetframe icon="tessaro-achtung.svg">
      <h2 [langkey]="announceData.title"></h2>
      <p [langkey]="announceData.content"></p>
      <div class="qd-dialog-action">
        <button
          type="button"
          class="qd-button"
          [class.second]="announceData.isSecondSafe"
          [langkey]="announceData.firstBtnLabel"
          (click)="firstBtnClick()"
        ></button>
        <button
          type="button"
          class="qd-button"
          [class.second]="!announceData.isSecondSafe"
          [langkey]="announceData.secondBtnLabel"
          (click)="secondBtnClick()"
        ></button>
      </div>
    </qd-sheetframe>
  `,
  styles: `
    .qd-button {
      flex-basis: 100%;
    }
  `,
})
export class AnnounceDialogComponent {
  /**
   * The second type argument ties dismiss() to a DialogButton. A sheet closed in another way, such
   * as by a tap on the backdrop, yields undefined, so openers have three outcomes to handle.
   */
  private readonly bottomSheetRef =
    inject<MatBottomSheetRef<unknown, DialogButton>>(MatBottomSheetRef);
  protected readonly announceData = inject<AnnounceData>(MAT_BOTTOM_SHEET_DATA);

  /**
   * The answer names the position of the button and not its meaning: isSecondSafe swaps the
   * styling, but the first button still answers FirstButton.
   */
  protected firstBtnClick(): void {
    this.bottomSheetRef.dismiss(DialogButton.FirstButton);
  }

  protected secondBtnClick(): void {
    this.bottomSheetRef.dismiss(DialogButton.SecondButton);
  }
}
