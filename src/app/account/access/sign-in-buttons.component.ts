import { Component, inject, input, output } from '@angular/core';
import { Router } from '@angular/router';
import { LoginDialogTab } from '../../core/enumerations';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { RouterHelperService } from '../../shell/routing/router-helper.service';

/** A guest who is signed in must not be led back to these. */
const signInScreens = ['registration', 'loginactivation', 'registrationdata', 'forgetpassword'];

/** Register, or sign in. Afterwards the guest returns to the screen that is open now. */
@Component({
  selector: 'qd-signinbuttons',
  imports: [LangKeyDirective],
  template: `
    <button
      type="button"
      class="qd-button"
      langkey="phLoginDialog_Register"
      [class.second]="isOptional()"
      (click)="navigateToRegister()"
    ></button>
    <button
      type="button"
      class="qd-button second"
      langkey="phLoginDialog_Login"
      (click)="navigateToLogin()"
    ></button>
  `,
  styles: `
    button {
      padding-inline: var(--space-3);
    }
  `,
})
export class SignInButtonsComponent {
  private readonly router = inject(Router);
  private readonly routerHelper = inject(RouterHelperService);

  /** The screen has a main button of its own. */
  readonly isOptional = input(false);
  readonly chosen = output<void>();

  protected navigateToRegister(): void {
    this.navigateToRegistration(LoginDialogTab.Register);
  }

  protected navigateToLogin(): void {
    this.navigateToRegistration(LoginDialogTab.Login);
  }

  private navigateToRegistration(tab: LoginDialogTab): void {
    if (!signInScreens.some((screen) => this.router.url.startsWith('/' + screen))) {
      this.routerHelper.setRouteTargetDataByKey('returnUrl', this.router.url);
    }
    this.routerHelper.setRouteTargetDataByKey('tabIndex', tab);
    // The registration may be the open screen: it then only changes its tab.
    void this.router.navigateByUrl('/registration', { onSameUrlNavigation: 'reload' });
    this.chosen.emit();
  }
}
