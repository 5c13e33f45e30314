import { inject, Service } from '@angular/core';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { CoreLogService } from '../../core/log/core-log.service';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import type { CheckoutPaymentModel } from './checkout-models';
import { CheckoutService } from './checkout.service';

const hive = 0;
const returnedOrderKey = 'WebshopReturnedOrderId';

/** The phone's own payment form, while it is open. */
export interface OpenDropIn {
  goOn(answer: CheckoutPaymentModel): Promise<void>;
  fail(): void;
}

/**
 * Takes the app links by which outside payment pages lead back. It needs no screen: the app may
 * have been closed in the meantime.
 */
@Service()
export class PaymentReturn {
  private readonly log = inject(CoreLogService);
  private readonly snackBar = inject(SnackBarService);
  private readonly checkout = inject(CheckoutService);
  private readonly environment = inject(CoreCOMService).environment;
  private isAsking = false;

  dropIn?: OpenDropIn;

  async onExternIntent(link: string): Promise<void> {
    // A "+" in a token is no blank.
    const query = new URLSearchParams(link.slice(link.indexOf('://') + 3).replaceAll('+', '%2B'));
    const token = query.get('token');
    if (query.get('type') !== 'checkout' || !token || this.isAsking) {
      return;
    }
    this.isAsking = true;
    try {
      await this.showOutcome(token, query.get('outside') === 'true');
    } catch (error) {
      this.log.error('PaymentReturn.onExternIntent', 'GetStoredCheckoutPaymentModel', error);
      this.dropIn?.fail();
      this.checkout.closeOutsidePayment();
      this.snackBar.showFailure();
    } finally {
      this.isAsking = false;
    }
  }

  private async showOutcome(token: string, isOutside: boolean): Promise<void> {
    const { valueStorage } = this.environment;
    const id = (await this.checkout.getLastOrderInfo())?.id;
    // Android hands the link that started the app to every later start from the list of recent apps.
    if (!id || id === (await valueStorage.get(hive, returnedOrderKey).catch(() => undefined))) {
      return;
    }
    const answer = await this.checkout.GetStoredCheckoutPaymentModel(token, id);
    if (answer.done === 'DoAction') {
      throw new Error('The payment was not finished.');
    }
    await (this.dropIn && !isOutside
      ? this.dropIn.goOn(answer)
      : this.checkout.ShowFinalResult(answer));
    if (!answer.action_json) {
      await valueStorage.set(hive, returnedOrderKey, id).catch(() => undefined);
    }
  }
}
