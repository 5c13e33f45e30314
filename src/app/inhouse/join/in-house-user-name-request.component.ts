/*
 * Takes a name in a small form and submits it together with the table code that the base class
 * supplies. The control comes from the nickname helpers, which also check it and may prefill it;
 * its validity drives the button. While the submission runs the overlay is up, and a failure is
 * logged and shown in the snack bar, leaving the guest on the form.
 */
import { Component, inject } from '@angular/core';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { SwipeDirective } from '../../core/views/swipe.directive';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';
import { SubheaderComponent } from '../../shell/page/subheader.component';
import { injectSwipeBack } from '../../shell/routing/inject-swipe-back';
import { UserHelperService } from '../../store/user/user-helper.service';
import { WebshopService } from '../../webshop/order/webshop.service';
import { ResultFrameComponent } from '../../webshop/result/result-frame.component';
import { injectNicknameControl, prefillNickname, validityOf } from './nickname';
import { NicknameFieldComponent } from './nickname-field.component';
import { TableCodeScreen } from './table-code';

/** Asks a guest who orders alone for a name, and seats the guest under it. */
@Component({
  selector: 'inHouseUserNameRequest',
  imports: [
    LangKeyDirective,
    NicknameFieldComponent,
    ResultFrameComponent,
    SubheaderComponent,
    SwipeDirective,
  ],
  providers: [OverlaySpinnerService],
  template: `
    <qd-subheader [hasContent]="true" />
    <div class="page" (swipeRight)="SwiperNavigateBack()">
      <qd-resultframe icon="tessaro-user-single.svg" heading="phInHouse_UseName_Request_Title">
        <p langkey="phInHouse_UseName_Request_Desc"></p>
        <form (submit)="$event.preventDefault(); NavigateToLandingPage()">
          <qd-nicknamefield [control]="inputFormControl" />
          <button
            type="submit"
            class="qd-button"
            langkey="phGlobal_Continue"
            [disabled]="!isLogin && !isValid()"
          ></button>
        </form>
      </qd-resultframe>
    </div>
  `,
  styleUrl: './join-form.scss',
})
export class inHouseUserNameRequestComponent extends TableCodeScreen {
  /**
   * Provided by this component, so the instance belongs to this screen alone.
   */
  private readonly overlay = inject(OverlaySpinnerService);
  private readonly snackBar = inject(SnackBarService);
  private readonly webshop = inject(WebshopService);

  protected readonly SwiperNavigateBack = injectSwipeBack();
  /**
   * Has to be created in an initialiser, because its validator injects services.
   */
  protected readonly inputFormControl = injectNicknameControl();
  /** A customer without a name here is called by the account's. */
  protected readonly isLogin = inject(UserHelperService).IsRegistered;
  /**
   * Must stand below the control that it reads. It starts as false, since an empty name breaks
   * `required`, and is false again while the blacklist is being checked.
   */
  protected readonly isValid = validityOf(this.inputFormControl);

  constructor() {
    super();
    // Not awaited, so the guest can type meanwhile. The call belongs in the constructor, because
    // `prefillNickname` injects its services before its first await. It catches a failed reading
    // of the profile itself.
    void prefillNickname(this.inputFormControl);
  }

  /**
   * Enter in the field comes here too, but not while the submit button is disabled. The template
   * prevents the default action, since the browser would otherwise reload the page.
   */
  protected async NavigateToLandingPage(): Promise<void> {
    // Read once before the wait, so that the log names the very code that was submitted.
    const code = this.tableQrCode();
    try {
      // The await keeps a rejection inside this try; merely returning the promise would bypass the
      // catch.
      await this.overlay.during(
        this.webshop.submitTableCodeData(code, this.inputFormControl.value),
      );
    } catch (error) {
      this.log.error('inHouseUserNameRequestComponent.NavigateToLandingPage', 'catch', code, error);
      this.snackBar.showFailure();
    }
  }
}
