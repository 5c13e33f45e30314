/*
 * Shows a bottom sheet that tells a guest an area is for members and offers to register or sign
 * in. The caller may hand in the name of the area as the sheet's data, which selects and fills the
 * text. The navigation is done by the buttons inside; the sheet only closes itself once a button
 * or a term link reports that it was used.
 */
import { Component, inject } from '@angular/core';
import { MAT_BOTTOM_SHEET_DATA, MatBottomSheetRef } from '@angular/material/bottom-sheet';
import { AppEnvironmentConfig } from '../../../settings/app-environment-config';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { fillPlain } from '../../core/markup/fill';
import { SheetFrameComponent } from '../../dialogs/sheet/sheet-frame.component';
import { TermLinksComponent } from '../../dialogs/terms/term-links.component';
import { SignInButtonsComponent } from './sign-in-buttons.component';

/** Asks a guest to register or sign in before an action that is for members only. */
@Component({
  selector: 'app-logindialog',
  imports: [SheetFrameComponent, SignInButtonsComponent, TermLinksComponent],
  template: `
    <qd-sheetframe icon="tessaro-user-single.svg" [heading]="dialogTitle">
      <p>{{ dialogContent }}</p>
      <qd-signinbuttons class="qd-dialog-action" (chosen)="bottomSheetRef.dismiss()" />
      <qd-termlinks (followed)="bottomSheetRef.dismiss()" />
    </qd-sheetframe>
  `,
})
export class LoginDialogComponent {
  private readonly language = inject(CoreLanguageService);
  /** The name of the area that the guest wanted to use. */
  private readonly modulName = inject<string | null>(MAT_BOTTOM_SHEET_DATA);
  protected readonly bottomSheetRef = inject(MatBottomSheetRef);

  /**
   * A getter, so the text is looked up again whenever the template is checked.
   */
  protected get dialogTitle(): string {
    return this.text('phLoginDialog_Title');
  }

  protected get dialogContent(): string {
    return this.text(this.modulName ? 'phLoginDialog_Content_ModuleName' : 'phLoginDialog_Content');
  }

  /**
   * Both placeholders are offered for every text. Without an area modulename is filled with '',
   * and the content key chosen then is the one without the area.
   */
  private text(key: string): string {
    return fillPlain(this.language.value(key), {
      customer: AppEnvironmentConfig.CustomerName,
      modulename: this.modulName ?? '',
    });
  }
}
