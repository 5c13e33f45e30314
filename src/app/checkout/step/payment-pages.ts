/*
 * Runs the payments that finish outside the step: PayPal on a page of its own, wallee in an
 * overlay that its script opens. Both run inside OrderSubmission.attempt, ask the server for the
 * payment first, and open an address from the answer once payment-rules accepts it. Wallee also
 * needs PrepareWallee beforehand, which stores the transaction token that one attempt uses up.
 * CheckoutService shows results that need no outside page, and its promise from openOutsidePayment
 * ends the waiting.
 */
import { inject, Injectable, signal } from '@angular/core';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { leaveFor, openOutside } from '../../core/environment/outside-links';
import { CoreUtils } from '../../core/utilities/core-utils';
import type { CheckoutPaymentmethodsModel, CheckoutPaymentModel } from '../payment/checkout-models';
import { CheckoutService } from '../payment/checkout.service';
import { OrderSubmission } from './order-submission';
import { isPaymentScriptAddress, isSecurePaymentAddress } from './payment-rules';

declare global {
  interface Window {
    /** Set by wallee's script. */
    LightboxCheckoutHandler?: { startPayment(method: undefined, onFailure: () => void): void };
  }
}

export interface WalleePaymentMethod {
  connectorId: number;
  paymentMethodId: number;
  name: string;
  imageUrl: string;
}

/** Milliseconds that PayPal's page gets to open before the step may be used again. */
const openingTime = 5000;

/**
 * A missing or empty action becomes an empty object, so a lookup gives undefined and the address
 * check refuses it. Malformed JSON throws and fails the attempt.
 */
function actionOf({ action_json }: CheckoutPaymentModel): Record<string, unknown> {
  return JSON.parse(action_json || 'null') ?? {};
}

/** Resolves when the script has run, or has failed to load. */
function InjectLightboxScript(src: string): Promise<unknown> {
  // The handler of an earlier attempt would open that attempt's payment.
  window.LightboxCheckoutHandler = undefined;
  // A load error resolves too. The handler was cleared above, so showLightbox finds none in that
  // case and throws.
  return new Promise((resolve) => {
    const members = { src, async: true, onload: resolve, onerror: resolve };
    document.head.append(Object.assign(document.createElement('script'), members));
  });
}

/** The services that take a payment on a page of their own: PayPal and wallee. */
@Injectable()
export class PaymentPages {
  private readonly client = inject(CoreCOMService).environment.client;
  private readonly checkout = inject(CheckoutService);
  private readonly submission = inject(OrderSubmission);
  private _walleeTransactionToken = '';

  readonly walleePaymentMethods = signal<WalleePaymentMethod[]>([]);

  PayPal(): Promise<void> {
    return this.submission.attempt('PayPal', async () => {
      const answer = await this.submission._MakePaymentOnServer('tr_paypal', null);
      if (answer.done !== 'DoAction') {
        return this.checkout.ShowFinalResult(answer);
      }
      const { url } = actionOf(answer);
      if (!isSecurePaymentAddress(url)) {
        throw new Error('wrong action');
      }
      await this.submission.goOutside();
      // The promise is taken before the page opens, so that it is already pending when the guest
      // leaves.
      const returned = this.checkout.openOutsidePayment();
      if (this.client.isMobile) {
        openOutside(url);
      } else {
        leaveFor(url);
      }
      // Whichever comes first ends the attempt. Without the timer, the attempt would stay open for
      // as long as the returned promise does.
      await Promise.race([returned, CoreUtils.wait(openingTime)]);
    });
  }

  /**
   * Replaces the token and the methods of the previous answer together. Missing parts become an
   * empty token and an empty list, and with an empty list PaymentChoice does not offer wallee.
   */
  PrepareWallee({ PaymentMethods, PaymentMethodsConfig }: CheckoutPaymentmethodsModel): void {
    this._walleeTransactionToken = PaymentMethodsConfig?.transaction_token ?? '';
    this.walleePaymentMethods.set(
      (PaymentMethods?.payment_methods ?? []).map((method) => ({
        connectorId: method.ConnectorId,
        paymentMethodId: method.PaymentMethodId,
        name: method.NameTable?.en ?? '',
        imageUrl: method.ImageUrl,
      })),
    );
  }

  /** A transaction serves one attempt; the next one comes with the next methods answer. */
  get needsTransaction(): boolean {
    return !this._walleeTransactionToken;
  }

  /** Resolves when wallee's overlay has closed. */
  Wallee(): Promise<void> {
    return this.submission.attempt('Wallee', async () => {
      // The token is taken and cleared before the first await, so a second call cannot send it
      // again. It stays cleared when the attempt fails, and needsTransaction is then true.
      const transaction_token = this._walleeTransactionToken;
      this._walleeTransactionToken = '';
      const answer = await this.submission._MakePaymentOnServer('wallee', {
        walleePaymentInformation: { transaction_token },
      });
      if (answer.done === 'Authorised') {
        return this.checkout.ShowFinalResult(answer);
      }
      // Any other outcome makes this false, which the check below refuses like a bad address, so
      // one error covers both.
      const address = answer.done === 'DoAction' && actionOf(answer)['javascript_url'];
      if (!isPaymentScriptAddress(address)) {
        throw new Error(`No payment page that may be opened (${answer.done}).`);
      }
      await InjectLightboxScript(address);
      await this.showLightbox();
    });
  }

  private async showLightbox(): Promise<void> {
    const handler = window.LightboxCheckoutHandler;
    if (!handler) {
      throw new Error('The payment page did not load.');
    }
    await this.submission.goOutside();
    try {
      // Two events can settle this: the outside payment ends, or wallee calls the failure
      // callback. The first one counts; a later one has no effect.
      await new Promise((resolve, reject) => {
        void this.checkout.openOutsidePayment().then(resolve);
        handler.startPayment(undefined, () => reject(new Error('The payment page was closed.')));
      });
    } catch (error) {
      // Only a failure withdraws the submission. The error is thrown again so that the attempt
      // fails as well, and the finally block closes the outside payment in either case.
      await this.submission.withdraw();
      throw error;
    } finally {
      this.checkout.closeOutsidePayment();
    }
  }
}
