/*
 * Opens dialogs through the Angular CDK and hands back a small reference with `close` and a
 * promise of the answer. Each specialised method ends in `openDialog`; the ones that ask a
 * question first turn a table of text keys and results into buttons, and a pressed button closes
 * the dialog with its result. The components come through the `KIOSK_DIALOGS` token. The service
 * itself remembers just a counter for ids and the shared loader.
 */
import { Dialog } from '@angular/cdk/dialog';
import { createNoopScrollStrategy } from '@angular/cdk/overlay';
import { inject, Service, Type } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import {
  dialogTitleId,
  KIOSK_DIALOGS,
  ProductDialogData,
  ProductTagFilterDialogData,
  SimpleMessageDialogData,
  SingleProductDialogData,
  StillThereAnswer,
} from './kiosk-dialogs';

/**
 * A dialog can be closed with 'cancel' besides its own results, and without a result `closed`
 * gives undefined, so callers have to expect both.
 */
export interface SOTDialogRef<Result = unknown> {
  close(result?: Result | 'cancel'): void;
  /** Resolves asynchronously, so that the code that closes a dialog finishes first. */
  readonly closed: Promise<Result | undefined>;
}

export type PayFailAnswer = 'retry_pay' | 'pos_pay' | 'cancel';
export type RescanAnswer = 'rescan' | 'continue';

/** Opens the kiosk's dialogs. They ignore Escape and touches outside, and outlive a navigation. */
@Service()
export class SOTDialogService {
  private readonly dialog = inject(Dialog);
  private readonly components = inject(KIOSK_DIALOGS);
  /**
   * Set from `showLoaderDialog` until `hideLoaderDialog`.
   */
  private loader?: SOTDialogRef;
  private opened = 0;

  get is_loader_dialog_shown(): boolean {
    return !!this.loader;
  }

  openDialog<Result = void>(
    component: Type<unknown>,
    data?: unknown,
    ...styles: string[]
  ): SOTDialogRef<Result> {
    // The counter keeps ids unique while dialogs lie on top of each other, since the CDK refuses
    // an id that is already open. The title's id is derived from it, which ties the label to the
    // right dialog.
    const id = `sot-dialog-${++this.opened}`;
    const dialog = this.dialog.open<Result>(component, {
      id,
      data,
      ariaLabelledBy: dialogTitleId({ id }),
      autoFocus: 'dialog',
      disableClose: true,
      closeOnNavigation: false,
      hasBackdrop: true,
      panelClass: ['sot-dialogpanelclass', ...styles],
      backdropClass: 'sot-overlaybackdropclass',
      scrollStrategy: createNoopScrollStrategy(),
    });
    // The default value matters when the stream ends without an answer: `firstValueFrom` would
    // otherwise reject.
    return {
      close: (result) => dialog.close(result as Result),
      closed: firstValueFrom(dialog.closed, { defaultValue: undefined }),
    };
  }

  openSimpleMessageDialog<Result = string>(data: SimpleMessageDialogData): SOTDialogRef<Result> {
    return this.openDialog(this.components.message, data);
  }

  /**
   * This loader belongs to the caller, who has to close it through the reference;
   * `hideLoaderDialog` does not know of it.
   */
  openLoaderDialog(): SOTDialogRef {
    return this.openDialog(this.components.loader);
  }

  showLoaderDialog(): void {
    // A second call while the loader is open does nothing. Calls are not counted, so two shows are
    // ended by one hide.
    this.loader ??= this.openLoaderDialog();
  }

  hideLoaderDialog(): void {
    this.loader?.close();
    // Without this reset the next `showLoaderDialog` would take the closed loader for an open one.
    this.loader = undefined;
  }

  openSingleProductDialog(data: SingleProductDialogData): SOTDialogRef {
    return this.openDialog(this.components.singleProduct, data);
  }

  openProductRecommendationDialog(data: ProductDialogData): SOTDialogRef {
    return this.openDialog(this.components.recommendation, data);
  }

  openArticleTagFilterDialog(data: ProductTagFilterDialogData): SOTDialogRef<number[]> {
    return this.openDialog(this.components.tagFilter, data);
  }

  openCardlimitDialog(): SOTDialogRef {
    return this.openDialog(this.components.cardlimit);
  }

  openNumberPadDialog(): SOTDialogRef<string> {
    return this.openDialog(this.components.numberPad);
  }

  openCouponNumberPadDialog(digits: number): SOTDialogRef<string> {
    return this.openDialog(this.components.couponNumberPad, digits);
  }

  openStillThereDialog(timeout: number): SOTDialogRef<StillThereAnswer> {
    return this.openDialog(this.components.countdown, { timeout });
  }

  openTippingDialog(basketprice: number): SOTDialogRef<number> {
    return this.openDialog(this.components.tip, { basketprice });
  }

  openPayFailDialog(posPayOffered: boolean): SOTDialogRef<PayFailAnswer> {
    // The order of the entries is the order of the buttons. Spreading `false` adds nothing, so
    // without `posPayOffered` two buttons remain.
    return this.choice('dialog_pay_fail', {
      dialog_pay_fail_retry_pay: 'retry_pay',
      ...(posPayOffered && { dialog_pay_fail_pos_pay: 'pos_pay' }),
      dialog_pay_fail_cancel: 'cancel',
    });
  }

  openWrongCardDialog(): SOTDialogRef<RescanAnswer> {
    return this.choice('process_wrong_card', {
      process_wrong_card_rescan: 'rescan',
      process_wrong_card_continue: 'continue',
    });
  }

  openCardCouldNotBeReadDialog(): SOTDialogRef {
    // The only button closes without a result, so callers can wait for `closed` but learn nothing
    // from its value.
    return this.choice('dialog_cannot_be_read', { ok: undefined });
  }

  openPagerCouldNotBeReadDialog(): SOTDialogRef {
    return this.choice('dialog_pager_cannot_be_read', { ok: undefined });
  }

  openCouponCouldNotBeReadDialog(): SOTDialogRef<RescanAnswer> {
    return this.couponChoice('coupons_invalid_code');
  }

  openCouponArticleNotAvailable(): SOTDialogRef<RescanAnswer> {
    return this.couponChoice('coupons_notavailable_code');
  }

  openOrderCancelDialog(): SOTDialogRef<'yes' | 'no'> {
    return this.question('dialog_sure_cancel');
  }

  openServiceCallDialog(): SOTDialogRef<'yes' | 'no'> {
    return this.question('dialog_service_call');
  }

  /** Without buttons: it stays until the printer works again. */
  openPrinterErrorDialog(): SOTDialogRef {
    // With no button to press, the caller has to keep the reference in order to close the dialog.
    const data = { langkey: 'dialog_printer_error', buttons: [] };
    return this.openDialog(this.components.message, data, 'sot-notice');
  }

  private couponChoice(langkey: string): SOTDialogRef<RescanAnswer> {
    // The cancel button answers 'continue', not 'cancel', so that both coupon questions share the
    // answers of the wrong card dialog.
    return this.choice(langkey, { coupons_enter_new_code: 'rescan', coupons_cancel: 'continue' });
  }

  private question(langkey: string): SOTDialogRef<'yes' | 'no'> {
    // Button texts are derived from the question's key: `dialog_service_call` needs
    // `dialog_service_call_no` and `dialog_service_call_yes` among the texts.
    const buttons = buttonsOf({ [`${langkey}_no`]: 'no', [`${langkey}_yes`]: 'yes' });
    return this.openSimpleMessageDialog({
      langkey,
      buttons,
      default_button: 1,
      buttons_in_row: true,
    });
  }

  /**
   * The compiler does not compare `Result` with the values in `results`; whoever adds a button has
   * to extend the answer type as well.
   */
  private choice<Result>(
    langkey: string,
    results: Record<string, string | undefined>,
  ): SOTDialogRef<Result> {
    const buttons = buttonsOf(results);
    return this.openSimpleMessageDialog({
      langkey,
      buttons,
      default_button: 0,
      buttons_in_row: false,
    });
  }
}

function buttonsOf(
  results: Record<string, string | undefined>,
): SimpleMessageDialogData['buttons'] {
  // `Object.entries` keeps the order in which text keys were written, but would move keys that
  // look like whole numbers to the front.
  return Object.entries(results).map(([langkey, result]) => ({
    langkey,
    onClick: (dialog) => dialog.close(result),
    style: '',
  }));
}
