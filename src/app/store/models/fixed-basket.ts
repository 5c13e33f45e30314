import { SyncRequestBase } from '../data-model-base';

/** Asks for a basket that was filled outside the app. */
export class FixedBasketRequest extends SyncRequestBase {
  constructor(
    readonly token: string,
    readonly hash: string,
  ) {
    super();
  }
}

export interface FixedBasketItem {
  /** The product's id in the location's store. */
  id: number;
  count: number;
  /** 0 for none. */
  valid_date_ymd: number;
  variable_price: number;
  comment: string;
}

export interface FixedBasket {
  location: number;
  token: string;
  /** Where the guest goes after a successful payment, a failed one, and back to change the basket. */
  urlTrue: string;
  urlFalse: string;
  urlBasket: string;
  comment: string;
  items: FixedBasketItem[];
}

export class FixedBasketResponse {
  basket?: FixedBasket[];

  /** Baskets are not kept, so they stay as they came. */
  DeserializeType(): void {}
}
