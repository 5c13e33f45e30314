import { AddressType, UserAddressViewModel } from './customer';

/** Where an order goes. An address typed for one order has no id. */
export interface DeliveryAddressViewModel extends UserAddressViewModel {
  address_type?: AddressType;
  mobilePhone?: string;
  selected?: boolean;
}

/** Who orders, under the names of the customer fields. */
export interface WebshopOrderDataViewModel {
  prefix?: string;
  fname?: string;
  name?: string;
  email?: string;
  bday_ymd?: number;
  co?: string;
  address?: string;
  addition?: string;
  zip_code?: string;
  city?: string;
  country?: string;
  telephone1?: string;
  telephone2?: string;
  telephone_mobile?: string;
  furtherAddresses?: DeliveryAddressViewModel[];
}

/** The signed-in customer's web voucher. Amounts are in currency units. */
export class UserWebvoucherBalance {
  balance!: number;
  balanceBonus!: number;
  /** What the voucher takes off every price, in percent. */
  discountBonus!: number;
  cardnumber!: string;

  get totalBalance(): number {
    return this.balance + this.balanceBonus;
  }
}
