/*
 * Prepares Adyen's payment form for the offered methods, opens it, and carries what the guest
 * submits to the backend and back. PrepareDropIn must have succeeded before Adyen opens the form:
 * browsers mount it ahead of time, phones present it on demand. A submit passes the brand check
 * and the time check, then pay and goOn send it through OrderSubmission while PaymentTurn keeps
 * attempts apart. An answer either carries an action, which goes back into the form as a
 * confirmation, or leads to the result page. Signals tell the step whether the form is ready,
 * failed, shown or waiting for a confirmation.
 */
import { computed, DestroyRef, inject, Injectable, signal } from '@angular/core';
import { AppEnvironmentConfig } from '../../../settings/app-environment-config';
import { ClientType } from '../../core/environment/client-info';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { CoreLogService } from '../../core/log/core-log.service';
import {
  WarningData,
  WarningDialogComponent,
} from '../../dialogs/generic/warning-dialog.component';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import {
  BottomSheetHelperService,
  SheetHeight,
} from '../../dialogs/sheet/bottom-sheet-helper.service';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';
import { loadPaymentFiles } from '../../shell/product/payment-files';
import { OutOfStep } from '../../webshop/order/table-seat';
import type { CheckoutPaymentmethodsModel, CheckoutPaymentModel } from '../payment/checkout-models';
import { CheckoutService } from '../payment/checkout.service';
import { PaymentReturn } from '../payment/payment-return';
import { addStylingToInputFields, DropInOptions, DropInState, WebDropIn } from './adyen';
import { LostAnswer, OrderSubmission, PaymentTurn } from './order-submission';
import { OrderTime } from './order-time';
import { GetPaymentIconsFromCheckoutPaymentmethodsModel } from './payment-rules';

const container = '#dropin-container';

/** Adyen's form for cards and wallets: part of the page in browsers, the phone's own on phones. */
@Injectable()
export class DropIn {
  private readonly log = inject(CoreLogService);
  private readonly snackBar = inject(SnackBarService);
  private readonly bottomSheet = inject(BottomSheetHelperService);
  private readonly overlay = inject(OverlaySpinnerService);
  private readonly client = inject(CoreCOMService).environment.client;
  private readonly checkout = inject(CheckoutService);
  private readonly paymentReturn = inject(PaymentReturn);
  private readonly submission = inject(OrderSubmission);
  private readonly turn = inject(PaymentTurn);
  private readonly time = inject(OrderTime);

  /**
   * Also marks the newest preparation: PrepareDropIn compares this object by identity after its
   * waits.
   */
  private _adyenDropInOtionts?: DropInOptions;
  private _adyenWebDropIn?: WebDropIn;
  /**
   * Filled by the card field in browsers or by the submitted data, and added to a card payment
   * before it is sent.
   */
  private dropin_last_cardbrand?: string;
  /** The origin key in browsers, the public key on phones. */
  private key?: Promise<string>;
  /**
   * Covers the gap before the turn is taken: a second submit during the time check would otherwise
   * start a second payment.
   */
  private isCheckingTime = false;

  /**
   * This and hasFailed are both false while a preparation runs and after a withdrawal.
   */
  readonly isReady = signal(false);
  readonly hasFailed = signal(false);
  readonly showWebDropIn = signal(false);
  /** The bank has asked for a confirmation, which the form shows. */
  private readonly isChallenged = signal(false);
  /**
   * In browsers a confirmation lives inside the mounted form, so it counts as open only while that
   * form is shown.
   */
  readonly isChallengeOpen = computed(
    () => this.isChallenged() && (this.client.isMobile || this.showWebDropIn()),
  );
  readonly adyenPaymentIcons = signal<string[]>([]);

  constructor() {
    // Withdrawing also stops a preparation that still waits for its key, which would otherwise
    // mount into a page that is gone. The handlers are dropped because they point to this
    // instance.
    inject(DestroyRef).onDestroy(() => {
      this.withdraw();
      this._adyenWebDropIn?.unmount(container);
      this.paymentReturn.dropIn = undefined;
    });
  }

  /** Discards the prepared form, because the order has changed. */
  withdraw(): void {
    this._adyenDropInOtionts = undefined;
    this.isReady.set(false);
    this.hasFailed.set(false);
  }

  async PrepareDropIn(answer: CheckoutPaymentmethodsModel): Promise<void> {
    this.withdraw();
    try {
      // Stored before the first wait, so that a later call or a withdrawal can replace it and be
      // noticed below.
      const options = (this._adyenDropInOtionts = this.optionsOf(answer));
      this.adyenPaymentIcons.set(GetPaymentIconsFromCheckoutPaymentmethodsModel(answer));
      if (!this.client.isMobile && !(await loadPaymentFiles())) {
        // The other methods are offered all the same, so this is no failure to announce.
        this.log.error('CheckoutComponent.PrepareDropIn', 'drop-in', 'The library did not load.');
        this.hasFailed.set(true);
        return;
      }
      const key = await this.getKey();
      // If the order changes while the key for the first options is on its way, the field holds
      // the second options or nothing. The first call then ends here, without mounting an outdated
      // form or announcing it as ready.
      if (options !== this._adyenDropInOtionts) {
        return;
      }
      if (this.client.isMobile) {
        // The phone's key goes into the stored object, which Adyen presents later. The browser's
        // form is mounted at once from a copy.
        options.publicKey = key;
      } else {
        this.mount({ ...options, originKey: key }, answer.location);
      }
      this.isReady.set(true);
    } catch (error) {
      this.hasFailed.set(true);
      this.report('PrepareDropIn', error);
    }
  }

  Adyen(): void {
    this.isChallenged.set(false);
    if (!this.client.isMobile) {
      // After a failed attempt the drop-in would still show only its error.
      this._adyenWebDropIn?.setStatus('ready');
      this.showWebDropIn.set(true);
    } else if (!this.paymentReturn.dropIn) {
      // While these handlers are set, the phone's form counts as open and another call does not
      // present it twice. They also let a payment that returns from outside continue or fail in
      // this form.
      this.paymentReturn.dropIn = {
        goOn: (answer) => this.HandleNativeDropInPaymentResult(answer),
        fail: () => this.showError(),
      };
      void this.checkout.openOutsidePayment();
      window.Adyen!.presentDropIn(
        this._adyenDropInOtionts!,
        () => undefined,
        (error) => {
          // Without this the handlers would stay set, and the next tap could not present the form
          // again.
          this.forgetNativeDropIn();
          this.report('Adyen', error);
        },
      );
    }
  }

  private optionsOf(answer: CheckoutPaymentmethodsModel): DropInOptions {
    // Thrown inside PrepareDropIn's try block, so an unsuitable device ends as hasFailed.
    if (this.client.isMobile ? !window.Adyen : this.client.type !== ClientType.browser) {
      throw new Error('This device has no drop-in.');
    }
    const configuration = answer.PaymentMethodsConfig ?? {};
    return {
      paymentMethodsResponse: answer.PaymentMethods,
      paymentMethodsConfiguration: configuration,
      environment: AppEnvironmentConfig.checkout.in_test_mode ? 'test' : 'live',
      locale: this.checkout.GetLocale(),
      countryCode: configuration.countryCode,
      amount: configuration.amount,
      onSubmit: (state) => void this.MakeAdyenPayment(state),
      // These details continue a payment that has already been submitted, so they skip the time
      // check and do not take the turn again.
      onAdditionalDetails: ({ data }) =>
        void this.pay(() => this.goOn(this.submission.MakeAdyenPaymentDetails(data))),
    };
  }

  private getKey(): Promise<string> {
    // The promise itself is kept, so calls that overlap share one request.
    this.key ??= this.client.isMobile
      ? this.checkout.GetPublicKey().then(({ public_key }) => public_key)
      : this.checkout.GenerateOriginKey(location.origin).then(({ origin_key }) => origin_key);
    // An empty key counts as a failure. Every failure clears the kept promise, since the next
    // preparation would otherwise receive the same rejection instead of asking again.
    return this.key
      .then((key) => key || Promise.reject(new Error('The key is empty.')))
      .catch((error) => {
        this.key = undefined;
        throw error;
      });
  }

  private mount(options: DropInOptions, locationId: number): void {
    // A shallow copy, so that replacing the card and Apple Pay entries leaves the stored options
    // as they were.
    const configuration = { ...options.paymentMethodsConfiguration };
    const onError = (error: unknown) => {
      // The card field reports through here, too, whenever a typing error comes or goes.
      if (!Object.hasOwn(error ?? {}, 'fieldType')) {
        this.report('onError', error);
      }
    };
    // Changes the entry only if the backend configured cards; a missing entry stays missing.
    configuration.card &&= {
      ...addStylingToInputFields(configuration.card),
      onBrand: ({ brand }: { brand: string }) => (this.dropin_last_cardbrand = brand),
    };
    configuration.applepay &&= {
      ...configuration.applepay,
      // The handlers come last in the chain, so a session that is not valid JSON rejects the
      // validation just as a failed request does.
      onValidateMerchant: (resolve: (session: unknown) => void, reject: () => void, url: string) =>
        this.checkout
          .GetApplePaySessionFromServer(locationId, url)
          .then(({ session_json }) => JSON.parse(session_json))
          .then(resolve, reject),
      onSubmit: options.onSubmit,
      onError,
    };
    // The container is reused, so the previous form has to leave first. Its brand goes too, or it
    // could be attached to a card typed into the new form.
    this._adyenWebDropIn?.unmount(container);
    this.dropin_last_cardbrand = undefined;
    this._adyenWebDropIn = new window.AdyenCheckout!({
      ...options,
      paymentMethodsConfiguration: configuration,
      onError,
    }).create('dropin');
    this._adyenWebDropIn.mount(container);
  }

  private async MakeAdyenPayment({ data }: DropInState): Promise<void> {
    if (this.isCheckingTime || this.turn._isProcessingOrder()) {
      return;
    }
    // A brand in the submitted data wins over the remembered one. On phones it is the only source,
    // because onBrand is set just for the mounted form.
    if (typeof data.last_card_brand === 'string' && data.last_card_brand) {
      this.dropin_last_cardbrand = data.last_card_brand;
    }
    if (data.paymentMethod?.type === 'scheme') {
      // "card": the number belongs to none of the offered brands.
      if (this.dropin_last_cardbrand === 'card') {
        this.openUnsupportedCardTypeDialog();
        return;
      }
      // Copies instead of changing the form's own state: with 'visa' remembered, { type: 'scheme'
      // } is sent as { type: 'scheme', brand: 'visa' }.
      const paymentMethod = { ...data.paymentMethod, brand: this.dropin_last_cardbrand };
      data = { ...data, paymentMethod };
    }
    if (await this.isInTime()) {
      // The turn is taken inside pay, so a refusal because another tab is paying also shows up as
      // an error in the form.
      await this.pay(() =>
        this.turn.take(() => this.goOn(this.submission._MakePaymentOnServer('adyen', data))),
      );
    }
  }

  /** The guest may have left the form open for hours. */
  private async isInTime(): Promise<boolean> {
    this.isCheckingTime = true;
    try {
      const isWanted = !!this.submission.order();
      // In browsers the time is confirmed with the form in place. On phones that happens only if
      // there is still an order and its time is still offered; otherwise the form has to close
      // first.
      if (!this.client.isMobile || (isWanted && (await this.time.isOffered()))) {
        // Awaited here so that a rejection reaches the catch below and the flag stays set until
        // the guest has answered.
        return await this.time.confirm();
      }
      // The phone's form would cover the question, so it closes, and opens again with the new time.
      this.showError();
      // showError has dropped the handlers, so Adyen can present the form afresh. This submit
      // still ends with false: the guest pays from the reopened form.
      if (await this.time.confirm()) {
        this.Adyen();
      }
    } catch (error) {
      this.showError();
      this.report('MakeAdyenPayment', error);
    } finally {
      this.isCheckingTime = false;
    }
    return false;
  }

  private async pay(work: () => Promise<void>): Promise<void> {
    try {
      this._adyenWebDropIn?.setStatus('loading');
      await this.overlay.during(work());
    } catch (error) {
      // Comes before the distinction below, so the form leaves its loading state after every kind
      // of error. LostAnswer and OutOfStep add no further message here.
      this.showError();
      if (error instanceof LostAnswer) {
        // The next attempt begins at the pay button, which asks first.
        this.showWebDropIn.set(false);
      } else if (!(error instanceof OutOfStep)) {
        this.report('MakeAdyenPayment', error);
      }
    }
  }

  private async goOn(call: Promise<CheckoutPaymentModel>): Promise<void> {
    const answer = await call;
    if (answer.action_json) {
      // Must be finished before the action is handled: that may lead away from the app, and
      // goOutside stores the order that a return needs.
      this.isChallenged.set(true);
      await this.submission.goOutside();
    }
    const handling = this.client.isMobile
      ? this.HandleNativeDropInPaymentResult(answer)
      : this.HandleWebDropInPaymentResult(answer);
    // At this point the backend has answered, so a failure does not mean that nothing was paid.
    // loseAnswer turns it into a LostAnswer, while a rejected call above passes through unchanged.
    await handling.catch((error) => this.submission.loseAnswer(error));
  }

  private async HandleWebDropInPaymentResult(answer: CheckoutPaymentModel): Promise<void> {
    if (answer.action_json) {
      // Ends the loading state set by pay, so that the form can show the confirmation.
      this._adyenWebDropIn!.setStatus('ready');
      this._adyenWebDropIn!.handleAction(JSON.parse(answer.action_json));
    } else {
      await this.checkout.ShowFinalResult(answer);
    }
  }

  /**
   * Reached from goOn and also directly through the handler that Adyen registers for returns from
   * outside.
   */
  private async HandleNativeDropInPaymentResult(answer: CheckoutPaymentModel): Promise<void> {
    if (answer.action_json) {
      window.Adyen!.handleAction(JSON.parse(answer.action_json));
    } else {
      // The payment is over, so a later return finds no handler and the form may be presented
      // again.
      this.paymentReturn.dropIn = undefined;
      window.Adyen!.successDropIn(answer.done);
      await this.checkout.ShowFinalResult(answer);
    }
  }

  /** Showing the error also closes the phone's payment form. */
  private showError(): void {
    if (this.client.isMobile) {
      this.forgetNativeDropIn();
      window.Adyen!.errorDropIn('Zahlung fehlgeschlagen');
    } else {
      this.isChallenged.set(false);
      this._adyenWebDropIn?.setStatus('error', { message: 'Something went wrong.' });
    }
  }

  /**
   * Undoes what Adyen set up before presenting: the handlers and the open outside payment.
   */
  private forgetNativeDropIn(): void {
    this.isChallenged.set(false);
    this.paymentReturn.dropIn = undefined;
    this.checkout.closeOutsidePayment();
  }

  /**
   * Runs before the time check and the turn, so nothing has been sent and the guest can try
   * another card.
   */
  private openUnsupportedCardTypeDialog(): void {
    if (this.client.isMobile) {
      // The phone's form would cover the sheet, and wait for ever.
      this.showError();
    }
    this.bottomSheet.open<unknown, WarningData>(WarningDialogComponent, {
      panelClass: SheetHeight.full,
      data: {
        title: 'phPayment_UnsupportedCardType_Title',
        content: 'phPayment_UnsupportedCardType_Content',
        btnLabel: 'phPayment_UnsupportedCardType_Button',
      },
    });
  }

  /** Only the message is logged: the provider's errors may carry what the guest has typed. */
  private report(step: string, error: unknown): void {
    this.log.error('CheckoutComponent.' + step, 'drop-in', String(error));
    this.snackBar.showFailure();
  }
}
