/*
 * Shows a form with a single email field and asks the backend to send the reset mail to that
 * address. The field is first filled from the route target data, if an earlier screen left a user
 * name there. Button and Enter key both lead to `resetPassword()`, which checks the form and then
 * hands the request and its follow-up to the `ScreenAction`. What the `/registration` screen needs
 * to know is stored as route target data before the router is called.
 */
import { Component, inject, OnInit } from '@angular/core';
import { FormGroup, ReactiveFormsModule } from '@angular/forms';
import { Router } from '@angular/router';
import { LoginDialogTab } from '../../core/enumerations';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { CustomInputComponent } from '../../core/widgets/custom-input.component';
import { ErrorValidationComponent } from '../../core/widgets/error-validation.component';
import { EmailValidator } from '../../core/widgets/validators';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';
import { SubheaderComponent } from '../../shell/page/subheader.component';
import { RouterHelperService } from '../../shell/routing/router-helper.service';
import { FormState, textControl } from '../parts/form-state';
import { ScreenAction } from '../../shell/page/screen-action';
import { ForgetPasswordService } from './forget-password.service';

/** Has the backend send the mail with which a customer chooses a new password. */
@Component({
  selector: 'forgetPassword',
  imports: [
    CustomInputComponent,
    EmailValidator,
    ErrorValidationComponent,
    LangKeyDirective,
    ReactiveFormsModule,
    SubheaderComponent,
  ],
  providers: [ForgetPasswordService, OverlaySpinnerService],
  template: `
    <qd-subheader
      class="above-card"
      [hasContent]="true"
      [disableNavigateBack]="true"
      (onNavigateBackClick)="navigateBack()"
    >
      <h1 langkey="phForgetPassword_Title"></h1>
    </qd-subheader>
    <div class="page">
      <form class="card" [formGroup]="form">
        <p langkey="phForgetPassword_Message"></p>
        <qd-customInput
          formControlName="customerUserName"
          inputType="email"
          autocomplete="username"
          inputPlaceholder="phForgetPassword_Email_PlaceHolder"
          required
          appEmailValidator
          (enterKeyUp)="handleEnterKeyup($event)"
        >
          <qd-errorvalidation errorMessage="phForgetPassword_ValidationMessage" />
        </qd-customInput>
        <button
          id="submitForm"
          type="button"
          class="qd-button"
          langkey="phForgetPassword_ResetPassword"
          [attr.aria-disabled]="!state.valid"
          (click)="resetPassword()"
        ></button>
      </form>
    </div>
  `,
  styleUrl: '../parts/_screen.scss',
})
export class ForgetPasswordComponent implements OnInit {
  private readonly router = inject(Router);
  private readonly routerHelper = inject(RouterHelperService);
  private readonly forgetPassword = inject(ForgetPasswordService);
  private readonly action = new ScreenAction();

  protected readonly form = new FormGroup({ customerUserName: textControl() });
  protected readonly state = new FormState(this.form);

  ngOnInit(): void {
    // Without a stored user name the control gets null, its empty value, because `setValue`
    // expects an entry for each control of the group.
    const customerUserName = this.routerHelper.getRouteTargetData('userName') ?? null;
    this.form.setValue({ customerUserName });
  }

  /** On phones Enter only closes the keyboard. */
  protected handleEnterKeyup(isPhone: boolean): void {
    if (!isPhone) {
      void this.resetPassword();
    }
  }

  protected async resetPassword(): Promise<void> {
    // The button is only marked with `aria-disabled`, so a click on an incomplete form still
    // arrives here and brings up the messages instead of a request.
    if (!this.state.valid) {
      return this.state.showMessages();
    }
    // The request rejects when the backend refuses the mail, so a refusal reaches `run` as an
    // error and not as a return value. The `!` relies on the check above: the field is required,
    // so a valid form holds a user name.
    await this.action.run(
      () => this.forgetPassword.SendForgetPasswordRequest(this.form.value.customerUserName!),
      () => {
        this.action.showSuccess();
        // Both values are stored before the navigation starts, so the next screen finds them when
        // it opens.
        this.routerHelper.setRouteTargetDataByKey('forgetPassword', true);
        this.routerHelper.setRouteTargetDataByKey('tabIndex', LoginDialogTab.Login);
        return this.router.navigateByUrl('/registration');
      },
    );
  }

  protected navigateBack(): void {
    // The tab is stored first, as the call below may already leave this screen.
    this.routerHelper.setRouteTargetDataByKey('tabIndex', LoginDialogTab.Login);
    this.routerHelper.navigateBackOr('/registration');
  }
}
