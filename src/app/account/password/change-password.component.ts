/*
 * Lets a signed-in customer replace the password. `changePassword` first checks the form through
 * the shared `FormState`, then sends the old and the new password to `ChangepasswordService`. The
 * answer decides between `finish`, which leads to the profile, and a failure message that leaves
 * the guest on the form.
 */
import { Component, inject, resource } from '@angular/core';
import { FormGroup, ReactiveFormsModule } from '@angular/forms';
import { Router } from '@angular/router';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { SwipeDirective } from '../../core/views/swipe.directive';
import { CustomInputComponent } from '../../core/widgets/custom-input.component';
import { ErrorValidationComponent } from '../../core/widgets/error-validation.component';
import { EmailConfirmationValidator, PasswordValidator } from '../../core/widgets/validators';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';
import { SubheaderComponent } from '../../shell/page/subheader.component';
import { RouterHelperService } from '../../shell/routing/router-helper.service';
import { UserHelperService } from '../../store/user/user-helper.service';
import { FormState, textControl } from '../parts/form-state';
import { ScreenAction } from '../../shell/page/screen-action';
import { injectSwipeBack } from '../../shell/routing/inject-swipe-back';
import { ChangepasswordService } from './changepassword.service';

@Component({
  selector: 'changePassword',
  imports: [
    CustomInputComponent,
    EmailConfirmationValidator,
    ErrorValidationComponent,
    LangKeyDirective,
    PasswordValidator,
    ReactiveFormsModule,
    SubheaderComponent,
    SwipeDirective,
  ],
  providers: [ChangepasswordService, OverlaySpinnerService],
  templateUrl: './change-password.component.html',
  styleUrl: '../parts/_screen.scss',
})
export class ChangePasswordComponent {
  private readonly router = inject(Router);
  private readonly routerHelper = inject(RouterHelperService);
  private readonly snackBar = inject(SnackBarService);
  private readonly userHelper = inject(UserHelperService);
  private readonly passwords = inject(ChangepasswordService);
  private readonly action = new ScreenAction();

  protected readonly SwipeNavigateBack = injectSwipeBack('/userprofile');
  /**
   * If the user data cannot be read, the value is undefined and the form remains usable.
   */
  protected readonly customer = resource({
    loader: () => this.userHelper.GetUserData().catch(() => undefined),
  });
  /**
   * The controls start as null and get no validators here, so whether the form is valid rests on
   * what the template attaches to them.
   */
  protected readonly changePasswordForm = new FormGroup({
    oldPassword: textControl(),
    newPassword: textControl(),
    confirmPassword: textControl(),
  });
  /**
   * Takes the form as an argument and therefore has to follow it.
   */
  protected readonly state = new FormState(this.changePasswordForm);

  protected async changePassword(): Promise<void> {
    // An invalid form sends nothing; the tap makes the messages visible instead.
    if (!this.state.valid) {
      return this.state.showMessages();
    }
    // The confirmation is not sent; it matters only for the validity of the form. The non-null
    // assertions below rely on the check above having ruled out empty fields.
    const { oldPassword, newPassword } = this.changePasswordForm.value;
    await this.action.run(
      () => this.passwords.changePassword(oldPassword!, newPassword!),
      (isChanged) => (isChanged ? this.finish() : this.snackBar.showFailure()),
    );
  }

  protected navigateBack(): void {
    this.routerHelper.navigateBackOr('/userprofile');
  }

  /**
   * Goes to the profile directly, whereas `navigateBack` prefers the helper's way back.
   */
  private finish(): Promise<boolean> {
    this.action.showSuccess();
    return this.router.navigateByUrl('/userprofile');
  }
}
