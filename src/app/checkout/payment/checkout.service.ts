import { Service } from '@angular/core';

export interface LastOrderInfo {
  id?: string;
  fixedBasket: boolean;
}

export interface CheckoutPaymentModel {
  done: string;
}

/** Takes payments and remembers the last order. */
@Service()
export class CheckoutService {
  getLastOrderInfo(): Promise<LastOrderInfo | undefined> {
    return Promise.resolve(undefined);
  }

  GetStoredCheckoutPaymentModel(_token: string, _orderId: string): Promise<CheckoutPaymentModel> {
    return Promise.reject(new Error('no payments yet'));
  }

  ShowFinalResult(_model: CheckoutPaymentModel): void {}
}
