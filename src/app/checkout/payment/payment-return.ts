import { inject, Service } from '@angular/core';
import { CoreLogService } from '../../core/log/core-log.service';
import { CoreUtils } from '../../core/utilities/core-utils';
import { Lock } from '../../core/utilities/lock';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import { BottomSheetHelperService } from '../../dialogs/sheet/bottom-sheet-helper.service';
import type { RequestOptions } from '../../server/quendo-server-api';
import { CheckoutPaymentModel, finalResults, paymentFailures } from './checkout-models';
import { CheckoutRefusal, CheckoutService } from './checkout.service';
import { isRecent, SentOrder, SentOrders } from './sent-orders';

/** Milliseconds in which a sheet closes, unless the guest may not close it. */
const closingTime = 1000;

/** The phone's own payment form, while it is open. */
export interface OpenDropIn {
  goOn(answer: CheckoutPaymentModel): Promise<void>;
  fail(): void;
}

/**
 * Takes the addresses and app links by which outside payment pages lead back. It needs no screen:
 * the app may have been closed in the meantime. Android hands the link that started the app to every
 * later start too, so an old link can come together with a new one.
 */
@Service()
export class PaymentReturn {
  private readonly log = inject(CoreLogService);
  private readonly snackBar = inject(SnackBarService);
  private readonly bottomSheet = inject(BottomSheetHelperService);
  private readonly checkout = inject(CheckoutService);
  private readonly sentOrders = inject(SentOrders);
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
   * by the end: a table link that came with it is an old one. The app's start counts from 0, because
   * the link that started it may have been answered already.
   */
  async askAgain(returns = this.returns): Promise<boolean> {
    const isBack = () => this.returns !== returns;
    await this.turns.run(async () => {
      for (const token of await this.openTokens()) {
        if (!isBack()) {
          await this.repeatQuestion(token);
        }
      }
    });
    return isBack();
  }

  /**
   * What has become of the payment that leads back with this token; none if that is no news. Whoever
   * was told that a payment had failed, or was not finished, hears more only if that changes.
   */
  async answerTo(
    token: string,
    options?: RequestOptions,
  ): Promise<CheckoutPaymentModel | undefined> {
    const orders = await this.ordersOf(token);
    const [likeliest] = orders;
    if (!likeliest) {
      return undefined;
    }
    // Written before the answer is there: the question may have to be asked again.
    await this.sentOrders.change(likeliest, { token });
    try {
      const [order, answer] = await this.ask(token, orders, options);
      if (order !== likeliest) {
        await this.sentOrders.change(likeliest, { token: likeliest.token });
        await this.sentOrders.change(order, { token });
      }
      return await this.take(answer, order);
    } catch (error) {
      if (!options?.withoutNotice) {
        await this.sentOrders.warn(likeliest);
      }
      throw error;
    }
  }

  private async takeLink(token: string, isOutside: boolean): Promise<void> {
    const dropIn = isOutside ? undefined : this.dropIn;
    const [order] = await this.ordersOf(token);
    if (!order) {
      return;
    }
    if (order.token === token && !dropIn) {
      return this.repeatQuestion(token);
    }
    this.returns++;
    try {
      const answer = await this.answerTo(token);
      if (!answer || answer.done === 'DoAction') {
        throw new Error('The payment was not finished.');
      }
      await this.show(answer, dropIn);
    } catch (error) {
      this.log.error('PaymentReturn.onExternIntent', 'GetStoredCheckoutPaymentModel', error);
      this.dropIn?.fail();
      this.checkout.closeOutsidePayment();
      this.snackBar.showFailure();
    }
  }

  /** The guest has been told once that the result is missing, so only a final one shows. */
  private async repeatQuestion(token: string): Promise<void> {
    try {
      const answer = await this.answerTo(token, { withoutNotice: true });
      if (answer && finalResults.includes(answer.done)) {
        this.returns++;
        await this.show(answer);
        // Whoever has gone on before the page was there pays for another order. The next question
        // shows it.
        this.checkout.unshownSuccess = undefined;
      }
    } catch (error) {
      this.log.error('PaymentReturn.repeatQuestion', 'GetStoredCheckoutPaymentModel', error);
    }
  }

  private async show(answer: CheckoutPaymentModel, dropIn?: OpenDropIn): Promise<void> {
    if (dropIn) {
      await dropIn.goOn(answer);
    } else {
      // Whatever lies over the page goes, such as the warning that this result is missing.
      const backdrops = document.querySelectorAll<HTMLElement>('.cdk-overlay-backdrop');
      backdrops.forEach((backdrop) => backdrop.click());
      // A sheet may lead elsewhere as it closes, such as home from a closed table.
      await Promise.race([this.bottomSheet.whenClosed(), CoreUtils.wait(closingTime)]);
      await this.checkout.ShowFinalResult(answer);
    }
  }

  /** Of the payments that have come back without a result, or may still be paid; the newest first. */
  private async openTokens(): Promise<string[]> {
    const isOpen = (order: SentOrder) =>
      order.isTaken === undefined || (!order.isTaken && isRecent(order));
    const orders = (await this.sentOrders.all()).reverse();
    return orders.flatMap((order) => (order.token && isOpen(order) ? order.token : []));
  }

  /** The orders that a token may belong to, the likeliest first; none once its result was shown. */
  private async ordersOf(token: string): Promise<SentOrder[]> {
    const orders = (await this.sentOrders.all()).reverse();
    const isPaid = orders.some((order) => order.token === token && order.isTaken);
    const open = isPaid ? [] : orders.filter(({ id, isTaken }) => id && !isTaken);
    // An order that has come back with another token is the least likely.
    const rank = (order: SentOrder) => (order.token === token ? 0 : order.token ? 2 : 1);
    return open.sort((one, other) => rank(one) - rank(other));
  }

  /** The backend knows which order a token belongs to, and refuses to answer for any other. */
  private async ask(
    token: string,
    [order, ...others]: SentOrder[],
    options?: RequestOptions,
  ): Promise<[SentOrder, CheckoutPaymentModel]> {
    try {
      return [order, await this.checkout.GetStoredCheckoutPaymentModel(token, order.id!, options)];
    } catch (error) {
      if (error instanceof CheckoutRefusal && others.length) {
        return this.ask(token, others, options);
      }
      throw error;
    }
  }

  private async take(
    answer: CheckoutPaymentModel,
    order: SentOrder,
  ): Promise<CheckoutPaymentModel | undefined> {
    if (answer.done === 'DoAction' || paymentFailures.includes(answer.done)) {
      await this.sentOrders.settle(order, false);
      if (order.isTaken === false) {
        return undefined;
      }
    } else {
      await this.sentOrders.change(order, { isTaken: undefined });
    }
    answer.sentKey = order.key;
    return answer;
  }
}
