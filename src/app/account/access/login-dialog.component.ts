import { Component, inject } from '@angular/core';
import { MAT_BOTTOM_SHEET_DATA, MatBottomSheetRef } from '@angular/material/bottom-sheet';
import { Router } from '@angular/router';
import { AppEnvironmentConfig } from '../../../settings/app-environment-config';
import { LoginDialogTab } from '../../core/enumerations';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { fillPlain } from '../../core/markup/fill';
import { SheetFrameComponent } from '../../dialogs/sheet/sheet-frame.component';
import { TermLinksComponent } from '../../dialogs/terms/term-links.component';
import { RouterHelperService } from '../../shell/routing/router-helper.service';

/** Asks a guest to register or sign in before an action that is for members only. */
@Component({
  selector: 'app-logindialog',
  imports: [LangKeyDirective, SheetFrameComponent, TermLinksComponent],
  template: `
    <qd-sheetframe icon="tessaro-user-single.svg" [heading]="dialogTitle">
      <p>{{ dialogContent }}</p>
      <div class="qd-dialog-action">
        <button
          type="button"
          class="qd-button"
          langkey="phLoginDialog_Register"
          (click)="navigateToRegister()"
        ></button>
        <button
          type="button"
          class="qd-button second"
          langkey="phLoginDialog_Login"
          (click)="navigateToLogin()"
        ></button>
      </div>
      <qd-termlinks (followed)="bottomSheetRef.dismiss()" />
    </qd-sheetframe>
  `,
})
export class LoginDialogComponent {
  private readonly router = inject(Router);
  private readonly routerHelper = inject(RouterHelperService);
  private readonly language = inject(CoreLanguageService);
  /** The name of the area that the guest wanted to use. */
  private readonly modulName = inject<string | null>(MAT_BOTTOM_SHEET_DATA);
  protected readonly bottomSheetRef = inject(MatBottomSheetRef);

  protected get dialogTitle(): string {
    return this.text('phLoginDialog_Title');
  }

  protected get dialogContent(): string {
    return this.text(this.modulName ? 'phLoginDialog_Content_ModuleName' : 'phLoginDialog_Content');
  }

  protected navigateToRegister(): void {
    this.navigateToRegistration(LoginDialogTab.Register);
  }

  protected navigateToLogin(): void {
    this.navigateToRegistration(LoginDialogTab.Login);
  }

  /** The guest returns to the screen under the sheet. */
  private navigateToRegistration(tab: LoginDialogTab): void {
    this.routerHelper.setRouteTargetDataByKey('returnUrl', this.router.url);
    this.routerHelper.setRouteTargetDataByKey('tabIndex', tab);
    void this.router.navigateByUrl('/registration');
    this.bottomSheetRef.dismiss();
  }

  private text(key: string): string {
    return fillPlain(this.language.value(key), {
      customer: AppEnvironmentConfig.CustomerName,
      modulename: this.modulName ?? '',
    });
  }
}
