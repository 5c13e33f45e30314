/*
 * Runs a screen that holds two forms, one to register and one to sign in, with one of them current
 * at a time. Data handed over by the router helper decides which tab opens and where a finished
 * sign-in leads: ngOnInit reads it at the start, and an effect follows the tab afterwards. A
 * submit first checks its form, then runs the request through the one shared ScreenAction, and the
 * callback turns the result into a navigation or a message signal. When another step must follow,
 * the typed user and the return address are put into ShareDataService before the navigation, so
 * that the step finds them there.
 */
import { Component, computed, effect, inject, OnInit, signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { Router } from '@angular/router';
import { LoginDialogTab, LoginResult } from '../../core/enumerations';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { fill, fillPlain, Markup } from '../../core/markup/fill';
import { SwipeDirective } from '../../core/views/swipe.directive';
import { CustomInputComponent } from '../../core/widgets/custom-input.component';
import { ErrorValidationComponent } from '../../core/widgets/error-validation.component';
import { EmailValidator, PasswordValidator } from '../../core/widgets/validators';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import { TermsCheckComponent } from '../../dialogs/terms/terms-check.component';
import { HeaderTabsComponent } from '../../menu/list/header-tabs.component';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';
import { SubheaderComponent } from '../../shell/page/subheader.component';
import { HandOver, injectRegisterPrivacyData } from '../../shell/routing/route-data';
import { RouterHelperService } from '../../shell/routing/router-helper.service';
import { FormState, textControl } from '../parts/form-state';
import { ScreenAction } from '../../shell/page/screen-action';
import { RegistrationService } from './registration.service';
import { RegistrationUserViewModel, ShareDataService } from './share-data.service';

const { Register, Login } = LoginDialogTab;

/** Where a guest creates an account or signs in. */
@Component({
  selector: 'app-registration',
  imports: [
    CustomInputComponent,
    EmailValidator,
    ErrorValidationComponent,
    HeaderTabsComponent,
    LangKeyDirective,
    PasswordValidator,
    ReactiveFormsModule,
    SubheaderComponent,
    SwipeDirective,
    TermsCheckComponent,
  ],
  providers: [OverlaySpinnerService],
  templateUrl: './registration.component.html',
  styleUrl: './registration.component.scss',
})
export class RegistratinComponent implements OnInit {
  private readonly router = inject(Router);
  private readonly routerHelper = inject(RouterHelperService);
  private readonly language = inject(CoreLanguageService);
  private readonly snackBar = inject(SnackBarService);
  private readonly registration = inject(RegistrationService);
  private readonly shareData = inject(ShareDataService);
  private readonly action = new ScreenAction();
  /**
   * Where a finished sign-in leads unless ngOnInit finds a better target in the hand-over data.
   */
  private returnUrl = '/userprofile';

  protected readonly LoginDialogTab = LoginDialogTab;
  protected readonly tabs = computed(() =>
    ['phRegistration_TabName_Register', 'phRegistration_TabName_Login'].map((key) =>
      this.language.value(key),
    ),
  );
  protected readonly currentHeaderIndex = signal(Register);
  /** Missing when the legal texts cannot be read; then nobody can register. */
  protected readonly consent = injectRegisterPrivacyData();

  /**
   * The form stays invalid until checkPrivacy is exactly true. That control is written by
   * setConsent, so no registration is sent without consent.
   */
  protected readonly registerForm = new FormGroup({
    registerUserName: textControl(),
    registerPassword: textControl(),
    checkPrivacy: new FormControl(false, Validators.requiredTrue),
  });
  protected readonly register = new FormState(this.registerForm);
  protected readonly registerFailedMessage = signal('');

  protected readonly loginForm = new FormGroup({
    loginUserName: textControl(),
    loginPassword: textControl(),
  });
  protected readonly login = new FormState(this.loginForm);
  protected readonly loginFailed = signal(false);
  protected readonly hasForgetPassword = signal(false);
  protected readonly loginTitleContent = computed(() =>
    fill(this.language.value('phLogin_Tab_Title'), { phloginTitleBreak: new Markup('<br>') }),
  );

  constructor() {
    // Handed over anew when the guest chooses to sign in or to register while this screen is open.
    effect(() => {
      const tab = this.routerHelper.getRouteTargetData('tabIndex');
      // Only the handed-over tab may trigger the effect. selectedTabIndexChange reads
      // currentHeaderIndex, and if that were tracked too, a guest who was sent to Login and then
      // picks Register would be thrown back to Login at once. The comparison with undefined lets a
      // tab with the value 0 through.
      untracked(() => tab !== undefined && this.selectedTabIndexChange(tab));
    });
    this.loginForm.statusChanges.pipe(takeUntilDestroyed()).subscribe((status) => {
      // The message about a refused sign-in goes as soon as the form turns invalid, for instance
      // when a field is emptied. It stays while an edit leaves the form valid.
      if (status === 'INVALID') {
        this.loginFailed.set(false);
      }
    });
  }

  ngOnInit(): void {
    if (!this.consent()) {
      this.snackBar.showFailure();
    }
    const returnUrl = this.routerHelper.getRouteTargetData('returnUrl');
    // "/" counts as no target, so a guest who came from there ends at /userprofile.
    if (returnUrl && returnUrl !== '/') {
      this.returnUrl = returnUrl;
    }
    this.hasForgetPassword.set(!!this.routerHelper.getRouteTargetData('forgetPassword'));
    // The onboarding cannot import the hand-over data, so it names the tab in the navigation's
    // `info`.
    const info = this.router.lastSuccessfulNavigation()?.extras.info as
      Partial<HandOver> | undefined;
    // The hand-over data wins over the navigation's info. With ?? instead of || a tab whose value
    // is 0 is not mistaken for a missing one.
    const tab = this.routerHelper.getRouteTargetData('tabIndex') ?? info?.tabIndex;
    // Set directly, because selectedTabIndexChange would clear the hasForgetPassword flag that was
    // just set.
    this.currentHeaderIndex.set(tab ?? Register);
    // Drops the user, password and return address of an earlier attempt, so that a later step
    // cannot pick up stale ones.
    this.shareData.resetSharedData();
  }

  /** A valid address goes along to the other tab; nothing else does. */
  protected selectedTabIndexChange(tab: LoginDialogTab): void {
    // Without this return, choosing the current tab again would empty both forms and lose what was
    // typed.
    if (tab === this.currentHeaderIndex()) {
      return;
    }
    const { registerUserName } = this.registerForm.controls;
    const { loginUserName } = this.loginForm.controls;
    const [from, to] =
      tab === Login ? [registerUserName, loginUserName] : [loginUserName, registerUserName];
    // Has to be read before the resets below, which clear both controls. An address that fails
    // validation becomes null, so the other tab starts empty.
    const address = from.valid ? from.value : null;
    this.registerForm.reset();
    this.loginForm.reset();
    to.setValue(address);
    // The messages belong to the attempt on the tab that is being left, and would be wrong above
    // the emptied forms.
    this.registerFailedMessage.set('');
    this.loginFailed.set(false);
    this.hasForgetPassword.set(false);
    this.currentHeaderIndex.set(tab);
  }

  protected setConsent(isGiven: boolean): void {
    const { checkPrivacy } = this.registerForm.controls;
    checkPrivacy.setValue(isGiven);
    // setValue alone does not mark a control as touched. This counts the guest's choice as an
    // interaction, also when consent is taken back.
    checkPrivacy.markAsTouched();
  }

  protected async submitRegisterData(): Promise<void> {
    // Kept in a constant, so the terms that were checked here are the same ones that are sent
    // along below, even if the signal changes meanwhile.
    const consent = this.consent();
    if (!consent) {
      return this.snackBar.showFailure();
    }
    if (!this.register.valid) {
      return this.register.showMessages();
    }
    // A form's value is typed as partial. The assertions below rely on the validity check above,
    // so the order of the two must stay.
    const { registerUserName, registerPassword } = this.registerForm.value;
    const user = { userName: registerUserName!, password: registerPassword! };
    // RegisterUser gives false for a taken address, which shows a message and keeps the guest
    // here. On true the same user object goes on to the activation step.
    await this.action.run(
      () => this.registration.RegisterUser(user, consent.termConfirmationViewModels),
      (isCreated) => (isCreated ? this.goOnAt('/loginactivation', user) : this.showTaken(user)),
    );
  }

  protected async submitLoginData(): Promise<void> {
    if (!this.login.valid) {
      return this.login.showMessages();
    }
    const { loginUserName, loginPassword } = this.loginForm.value;
    const user = { userName: loginUserName!, password: loginPassword! };
    await this.action.run(
      () => this.registration.LoginUser(user),
      (result) => this.setLoginResponse(result, user),
    );
  }

  protected navigateToForgetPassword(): void {
    const { valid, value } = this.loginForm.controls.loginUserName;
    // The value is tested as well as the validity, so an empty field hands nothing over even where
    // the validators accept it.
    if (valid && value) {
      this.routerHelper.setRouteTargetDataByKey('userName', value);
    }
    void this.router.navigateByUrl('/forgetpassword');
  }

  private setLoginResponse(result: LoginResult, user: RegistrationUserViewModel): unknown {
    switch (result) {
      case LoginResult.LogedIn:
        // A step back should not show the form to somebody who is signed in.
        return this.router.navigateByUrl(this.returnUrl, { replaceUrl: true });
      case LoginResult.NotVerified:
        return this.goOnAt('/loginactivation', user);
      // Arises only after the server has accepted the password, so unlike NotVerified, which is a
      // refusal, the customer is already signed in here.
      case LoginResult.IncompleteRegistration:
        return this.goOnAt('/registrationdata', user);
      case LoginResult.WrongUserOrPassword:
        return this.loginFailed.set(true);
    }
  }

  /**
   * Stores the data before it navigates, since the next step may read it as soon as it opens. The
   * navigation does not replace the history entry, so a step back leads to this screen again.
   */
  private goOnAt(step: string, user: RegistrationUserViewModel): Promise<boolean> {
    this.shareData.setSharedDataByKey('registerationUserViewModel', user);
    this.shareData.setSharedDataByKey('returnUrl', this.returnUrl);
    return this.router.navigateByUrl(step);
  }

  private showTaken({ userName: email }: RegistrationUserViewModel): void {
    const text = this.language.value('phRegister_Failed_message');
    this.registerFailedMessage.set(fillPlain(text, { email }));
  }
}
