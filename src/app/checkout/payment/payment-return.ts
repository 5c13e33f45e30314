import { inject, Service } from '@angular/core';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { CoreLogService } from '../../core/log/core-log.service';
import { Lock } from '../../core/utilities/lock';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import { CheckoutPaymentModel, finalResults } from './checkout-models';
import { CheckoutService } from './checkout.service';

const hive = 0;
const returnedPaymentsKey = 'WebshopReturnedPayments';
/** Of the last order whose result was shown after a return. */
const returnedOrderKey = 'WebshopReturnedOrderId';
/** How many links are told from new ones when they come again. */
const memory = 20;

/** The phone's own payment form, while it is open. */
export interface OpenDropIn {
  goOn(answer: CheckoutPaymentModel): Promise<void>;
  fail(): void;
}

/** A payment that an outside page has led back from, and the order that was the last one then. */
interface ReturnedPayment {
  token: string;
  id: string;
}

/**
 * Takes the app links by which outside payment pages lead back. It needs no screen: the app may
 * have been closed in the meantime. Android hands the link that started the app to every later
 * start too, so an old link can come together with a new one.
 */
@Service()
export class PaymentReturn {
  private readonly log = inject(CoreLogService);
  private readonly snackBar = inject(SnackBarService);
  private readonly checkout = inject(CheckoutService);
  private readonly environment = inject(CoreCOMService).environment;
  private readonly turns = new Lock();
  /** Counts the payments that have come back in this run. */
  private returns = 0;

  dropIn?: OpenDropIn;

  async onExternIntent(link: string): Promise<void> {
    // A "+" in a token is no blank.
    const query = new URLSearchParams(link.slice(link.indexOf('://') + 3).replaceAll('+', '%2B'));
    const token = query.get('token');
    if (query.get('type') === 'checkout' && token) {
      await this.turns.run(() => this.takeLink(token, query.get('outside') === 'true'));
    }
  }

  /**
   * Asks again for a result that did not arrive or was not final. True when a payment has come back
   * by the end: a table link that came with it is an old one.
   */
  async askAgain(): Promise<boolean> {
    const { returns } = this;
    const isBack = () => this.returns !== returns;
    await this.turns.run(async () => isBack() || this.repeatQuestion());
    return isBack();
  }

  private async takeLink(token: string, isOutside: boolean): Promise<void> {
    const dropIn = isOutside ? undefined : this.dropIn;
    try {
      const { id, isKnown } = await this.recognize(token);
      if (!id || id !== (await this.openOrder())) {
        return;
      }
      if (isKnown && !dropIn) {
        return await this.repeatQuestion();
      }
      this.returns++;
      const answer = await this.checkout.GetStoredCheckoutPaymentModel(token, id);
      if (answer.done === 'DoAction') {
        throw new Error('The payment was not finished.');
      }
      await this.show(answer, id, dropIn);
    } catch (error) {
      this.log.error('PaymentReturn.onExternIntent', 'GetStoredCheckoutPaymentModel', error);
      this.dropIn?.fail();
      this.checkout.closeOutsidePayment();
      this.snackBar.showFailure();
    }
  }

  /** The guest has been told once that the result is missing, so only a final one shows. */
  private async repeatQuestion(): Promise<void> {
    try {
      const { token, id } = (await this.returnedPayments()).at(-1) ?? {};
      if (token && id && id === (await this.openOrder())) {
        const answer = await this.checkout.readOutcome(token, id);
        if (finalResults.includes(answer.done)) {
          this.returns++;
          await this.show(answer, id);
        }
      }
    } catch (error) {
      this.log.error('PaymentReturn.repeatQuestion', 'readOutcome', error);
    }
  }

  private async show(answer: CheckoutPaymentModel, id: string, dropIn?: OpenDropIn): Promise<void> {
    if (dropIn) {
      await dropIn.goOn(answer);
    } else {
      // Whatever lies over the page goes, such as the warning that this result is missing.
      const backdrops = document.querySelectorAll<HTMLElement>('.cdk-overlay-backdrop');
      backdrops.forEach((backdrop) => backdrop.click());
      await this.checkout.ShowFinalResult(answer);
    }
    if (finalResults.includes(answer.done) && !this.checkout.unshownSuccess) {
      await this.environment.valueStorage.set(hive, returnedOrderKey, id).catch(() => undefined);
    }
  }

  /** A link belongs to the order that was the last one when it first came. */
  private async recognize(token: string): Promise<{ id?: string; isKnown: boolean }> {
    const payments = await this.returnedPayments();
    const known = payments.find((payment) => payment.token === token);
    const id = known?.id ?? (await this.checkout.getLastOrderInfo())?.id;
    if (id && !known) {
      await this.environment.valueStorage
        .set(hive, returnedPaymentsKey, [...payments, { token, id }].slice(-memory))
        .catch(() => undefined);
    }
    return { id, isKnown: !!known };
  }

  private async returnedPayments(): Promise<ReturnedPayment[]> {
    const { valueStorage } = this.environment;
    const stored = valueStorage.get<ReturnedPayment[]>(hive, returnedPaymentsKey);
    return (await stored.catch(() => undefined)) ?? [];
  }

  /** The last order's id, until its result was shown. */
  private async openOrder(): Promise<string | undefined> {
    const { valueStorage } = this.environment;
    const id = (await this.checkout.getLastOrderInfo())?.id;
    const closed = await valueStorage.get(hive, returnedOrderKey).catch(() => undefined);
    return id === closed ? undefined : id;
  }
}
