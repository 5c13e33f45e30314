/*
 * Lets a new customer request the confirmation mail again and check whether the account is
 * activated. The user and the return address are copied from ShareDataService into fields during
 * construction, because ngOnInit then clears the shared data. Without a user the screen leads
 * straight back to the sign-in. A positive check hands the return address on and opens the
 * registration data step, while a negative one shows a notice in the card.
 */
import { Component, inject, OnInit, signal } from '@angular/core';
import { Router } from '@angular/router';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { fillPlain } from '../../core/markup/fill';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';
import { SubheaderComponent } from '../../shell/page/subheader.component';
import { ScreenAction } from '../../shell/page/screen-action';
import { LoginActivationService } from './login-activation.service';
import { RegistrationUserViewModel, ShareDataService } from './share-data.service';
import { injectBackToSignIn } from './sign-in-tab';

/** Waits until the new customer has confirmed the mail. */
@Component({
  selector: 'loginActivation',
  imports: [InlineSVGDirective, LangKeyDirective, SubheaderComponent],
  providers: [OverlaySpinnerService],
  template: `
    <qd-subheader class="above-card" [hasContent]="true"
      ><h1 langkey="phLoginActivation_Title"></h1
    ></qd-subheader>
    @if (registerationUserViewModel; as user) {
      <div class="page">
        <div class="card">
          <span class="sign" inlineSVG="mail_outline.svg"></span>
          <h2 langkey="phLoginActivation_TitleMessage"></h2>
          <p>{{ loginActivationMainMessage }}</p>
          <button
            type="button"
            class="qd-button quiet"
            langkey="phLoginActivation_ResetPassword"
            (click)="resendLoginActivateRequest(user)"
          ></button>
          @if (userActivationInvalid()) {
            <p class="notice" role="alert">{{ loginActivationFailedMessage }}</p>
          }
          <button
            type="button"
            class="qd-button"
            langkey="phLoginActivation_Continue"
            (click)="loginAvtivation(user)"
          ></button>
        </div>
      </div>
    }
  `,
  styles: `
    @use '../parts/screen';

    .card {
      text-align: center;
    }
    h2 {
      font: var(--type-title);
    }
    .quiet {
      text-decoration: underline;
    }
  `,
})
export class LoginActivationComponent implements OnInit {
  private readonly router = inject(Router);
  private readonly language = inject(CoreLanguageService);
  private readonly activation = inject(LoginActivationService);
  private readonly shareData = inject(ShareDataService);
  private readonly backToSignIn = injectBackToSignIn();
  private readonly action = new ScreenAction();

  /**
   * Has to be read in a field initializer: by the end of ngOnInit the shared data is reset.
   */
  private readonly returnUrl = this.shareData.getSharedDateByKey('returnUrl');
  protected readonly registerationUserViewModel = this.shareData.getSharedDateByKey(
    'registerationUserViewModel',
  );
  /**
   * Both messages must be declared after registerationUserViewModel. Field initializers run in
   * order, and text() would otherwise find no user and fill in an empty address.
   */
  protected readonly loginActivationMainMessage = this.text('phLoginActivation_MainMessage');
  protected readonly loginActivationFailedMessage = this.text('phLoginActivation_Failed_Message');
  protected readonly userActivationInvalid = signal(false);

  ngOnInit(): void {
    // From here on the fields hold the only copy this component uses, so the check for a missing
    // user looks at the field.
    this.shareData.resetSharedData();
    if (!this.registerationUserViewModel) {
      this.backToSignIn();
    }
  }

  protected loginAvtivation(user: RegistrationUserViewModel): Promise<void> {
    // False means that the address is not yet confirmed and brings up the notice. Refused
    // credentials arrive as a rejection, so they do not set userActivationInvalid.
    return this.action.run(
      () => this.activation.CheckUserActivation(user),
      (isActivated) => (isActivated ? this.goOn() : this.userActivationInvalid.set(true)),
    );
  }

  protected resendLoginActivateRequest({ userName }: RegistrationUserViewModel): Promise<void> {
    // ResendActivationRequest throws when the mail was not sent, so there is no result to check
    // before the success message.
    return this.action.run(
      () => this.activation.ResendActivationRequest(userName),
      () => this.action.showSuccess(),
    );
  }

  private goOn(): Promise<boolean> {
    // Puts back what ngOnInit cleared. This has to happen before the navigation, because
    // RegistrationDataComponent reads the return address while it is being constructed.
    if (this.returnUrl) {
      this.shareData.setSharedDataByKey('returnUrl', this.returnUrl);
    }
    return this.router.navigateByUrl('/registrationdata');
  }

  private text(key: string): string {
    // The user name serves as the email address in the text. It can be missing, since the messages
    // are built before ngOnInit leads away.
    const email = this.registerationUserViewModel?.userName ?? '';
    return fillPlain(this.language.value(key), { email });
  }
}
