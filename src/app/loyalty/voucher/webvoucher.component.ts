/*
 * Lets a customer create a voucher or attach an existing one by its number. Both actions run
 * through once, which admits one at a time and keeps the overlay up. After success the webshop is
 * informed first, then navigateByReturnURL leads to the stored return address, to the start of
 * charging, or by default to the voucher's page. A number that is not accepted stays on the
 * screen, with the reason held in refusal and turned into text by webvoucherFailedMessage.
 */
import { Component, computed, inject, OnInit, signal } from '@angular/core';
import { Router } from '@angular/router';
import { ListHeaderComponent } from '../../content/lists/list-header.component';
import { SnackBarPanelClass, VoucherServiceType, WebShopMode } from '../../core/enumerations';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { CoreLogService } from '../../core/log/core-log.service';
import { fillPlain } from '../../core/markup/fill';
import { IosHelperService } from '../../core/views/ios-helper.service';
import { ErrorValidationComponent } from '../../core/widgets/error-validation.component';
import {
  WarningData,
  WarningDialogComponent,
} from '../../dialogs/generic/warning-dialog.component';
import { SnackBarMessage, SnackBarService } from '../../dialogs/messages/snack-bar.service';
import {
  BottomSheetHelperService,
  SheetHeight,
} from '../../dialogs/sheet/bottom-sheet-helper.service';
import { RefusedRequest } from '../../server/service-response';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';
import { RouterHelperService } from '../../shell/routing/router-helper.service';
import { WebshopService } from '../../webshop/order/webshop.service';
import { CustomerPoints } from '../client/customer-points';
import { VoucherEntryBlocked, WebVoucherNumberLength } from '../client/web-voucher';
import { WebVoucherService } from '../client/web-voucher.service';
import { VoucherCodeDirective } from './voucher-code.directive';

/** Where a customer without a voucher creates one, or attaches one by its number. */
@Component({
  selector: 'webvoucher',
  imports: [ErrorValidationComponent, LangKeyDirective, ListHeaderComponent, VoucherCodeDirective],
  providers: [OverlaySpinnerService],
  templateUrl: './webvoucher.component.html',
  styles: `
    @use './voucher-page';

    h2 {
      font: var(--type-title);
    }
    .failure {
      min-height: 20px;
      color: var(--app-error);
      font: var(--type-note);
      text-align: center;
    }
  `,
})
export class WebvoucherComponent implements OnInit {
  private readonly bottomSheet = inject(BottomSheetHelperService);
  private readonly iosHelper = inject(IosHelperService);
  private readonly isMobile = inject(CoreCOMService).environment.client.isMobile;
  private readonly log = inject(CoreLogService);
  private readonly overlay = inject(OverlaySpinnerService);
  private readonly points = inject(CustomerPoints);
  private readonly router = inject(Router);
  private readonly routerHelper = inject(RouterHelperService);
  private readonly snackBar = inject(SnackBarService);
  private readonly webshop = inject(WebshopService);
  private readonly webVoucher = inject(WebVoucherService);
  protected readonly language = inject(CoreLanguageService);

  /**
   * Used when nobody stored a return address, so a new voucher is shown right away.
   */
  private returnUrl = '/webvoucherdetail';
  private isRunning = false;

  protected readonly codeLength = WebVoucherNumberLength;
  protected readonly webvoucherCode = signal('');
  /**
   * Set by leaving the field or by submitting an incomplete number, so that no error needs to show
   * while the customer is still typing for the first time.
   */
  protected readonly isTouched = signal(false);
  /**
   * Both conditions count: the pattern refuses an empty text and anything but digits, the length
   * refuses a number that is too short or too long.
   */
  protected readonly isValid = computed(
    () => /^\d+$/.test(this.webvoucherCode()) && this.webvoucherCode().length === this.codeLength,
  );
  /**
   * Holds undefined for no verdict, 'wrong' for a rejected number, or the error itself, because
   * its minutes are needed for the message.
   */
  private readonly refusal = signal<'wrong' | VoucherEntryBlocked | undefined>(undefined);
  /**
   * A block of 5 minutes puts 5 in place of delaytime. Since the text is computed, it also follows
   * a change of language if the language service's value reads a signal; without a refusal it is
   * empty.
   */
  protected readonly webvoucherFailedMessage = computed(() => {
    const refusal = this.refusal();
    if (refusal instanceof VoucherEntryBlocked) {
      return fillPlain(this.language.value('phWebvoucher_Error_Blocked'), {
        delaytime: refusal.minutes,
      });
    }
    return refusal ? this.language.value('phWebvoucher_Error_WrongWebvoucher') : '';
  });

  ngOnInit(): void {
    // Read once at the start. An empty or missing entry keeps the default.
    this.returnUrl = this.routerHelper.getRouteTargetData('returnUrl') || this.returnUrl;
  }

  protected createWebVoucherCode(): Promise<void> {
    return this.once(async () => {
      try {
        const { success, too_much_tries } = await this.webVoucher.CreateWebVoucherCode();
        // Checked before success, so the warning wins whenever the limit is reported. It is an
        // expected answer and is not logged as an error.
        if (too_much_tries) {
          this.openWarningDialog();
        } else if (success) {
          // Awaited before leaving, so that the next screen opens only after the webshop has dealt
          // with the new voucher.
          await this.webshop.onUserChange();
          await this.navigateByReturnURL();
        } else {
          // Joins the path of a failed request, so both are logged and shown in the same way.
          throw new Error('Failed');
        }
      } catch (error) {
        this.log.error(
          'WebvoucherComponent.createWebVoucherCode',
          '_webVoucherService.CreateWebVoucher',
          error,
        );
        this.snackBar.showFailure();
      }
    });
  }

  protected async setWebvoucherCode(): Promise<void> {
    // Nothing is sent for an incomplete number; marking the field as touched is the only effect.
    if (!this.isValid()) {
      this.isTouched.set(true);
      return;
    }
    await this.once(async () => {
      // The steps run only after a successful attach. Webshop and points are brought up to date
      // one after the other before the screen is left.
      if (await this.attach()) {
        await this.webshop.onUserChange();
        await this.resetBonuspoint();
        await this.navigateByReturnURL();
      }
    });
  }

  protected handleFocusEvent(): void {
    // The footer makes way while the field has focus on a mobile device. The blur handler has the
    // same condition, so hiding and showing stay paired.
    if (this.isMobile) {
      this.routerHelper.hideFooter();
    }
  }

  protected handleBlurEvent(): void {
    this.isTouched.set(true);
    if (this.isMobile) {
      this.routerHelper.showFooter();
    }
    this.iosHelper.setWebviewAfterBlur();
  }

  /** The overlay stops fingers, but not the keyboard. */
  private async once(work: () => Promise<void>): Promise<void> {
    // A call during a running one is dropped, not queued. The flag is cleared in finally, so a
    // rejected task does not block the buttons for good.
    if (!this.isRunning) {
      this.isRunning = true;
      await this.overlay.during(work()).finally(() => (this.isRunning = false));
    }
  }

  /**
   * Gives true only if the voucher was attached. Otherwise it has already set the refusal or shown
   * a message, so the caller needs to do nothing more.
   */
  private async attach(): Promise<boolean> {
    try {
      if (await this.webVoucher.SetWebVoucher(this.webvoucherCode())) {
        return true;
      }
    } catch (error) {
      // A block is an expected answer, so it is not logged, and its error is kept for the waiting
      // time.
      if (error instanceof VoucherEntryBlocked) {
        this.refusal.set(error);
        return false;
      }
      this.log.error(
        'WebvoucherComponent.SetWebVoucher',
        '_webVoucherService.SetWebVoucher',
        error,
      );
      // Only a final refusal counts as a verdict on the number and falls through to 'wrong'. A
      // lost connection, for example, clears an earlier refusal and shows the general message
      // instead.
      if (!(error instanceof RefusedRequest && error.isFinal)) {
        // The code was not judged. Who reads that it is invalid may throw the voucher away.
        this.refusal.set(undefined);
        this.snackBar.showFailure();
        return false;
      }
    }
    // Reached in two ways: SetWebVoucher answered false, or it threw a final refusal.
    this.refusal.set('wrong');
    return false;
  }

  private async resetBonuspoint(): Promise<void> {
    // The voucher is attached by now, so a failure here is only logged and the customer still gets
    // to the next screen.
    await this.points.fetch().catch((error) => {
      this.log.error(
        'WebvoucherComponent.resetBonuspoint',
        '_webVoucherService.GetBounspoints',
        error,
      );
    });
  }

  private openWarningDialog(): void {
    const data: WarningData = {
      title: 'phWebvoucher_MuchTry_Title',
      content: 'phWebvoucher_MuchTry_Description',
      btnLabel: 'phWebvoucher_MuchTry_Button',
    };
    this.bottomSheet.open(WarningDialogComponent, { data, panelClass: SheetHeight.full });
  }

  /** This screen leaves the history: on the way back it would offer a second voucher. */
  private async navigateByReturnURL(): Promise<void> {
    this.snackBar.ShowMessage(SnackBarMessage.successfullyExecuted, SnackBarPanelClass.Successful);
    // The prefix also fits /webvoucherdetail. It turns false once the customer has gone elsewhere,
    // say to /menuservice.
    const isShown = () => this.router.url.startsWith('/webvoucher');
    try {
      // A return address of /vouchercredit means that the customer came to charge, so charging
      // starts directly instead of showing the choice again. Any other address is opened as
      // stored. If the screen has been left, the service mode is not touched.
      const isCharging = isShown() && this.returnUrl.includes('vouchercredit');
      const address = isCharging ? await this.beginCharging() : this.returnUrl;
      // Asked a second time because beginCharging waits, and the customer may have left in
      // between.
      if (isShown()) {
        await this.router.navigateByUrl(address, { replaceUrl: true });
      }
    } catch (error) {
      this.log.error('WebvoucherComponent.navigateFurther', String(error));
      this.snackBar.showFailure();
    }
  }

  private async beginCharging(): Promise<string> {
    // The mode is set before the locations are asked for. With a single location there is nothing
    // to choose, so the way leads to /menugroup; otherwise /menulocation comes first.
    await this.webshop.setServiceMode(WebShopMode.Webvoucher, true, VoucherServiceType.Charge);
    return (await this.webshop.HasSingleLocation(WebShopMode.Webvoucher))
      ? '/menugroup'
      : '/menulocation';
  }
}
