/** The guest's choice of how to pay. */
export enum CheckboxPaymentMethod {
  None = 0,
  Webvoucher = 1,
  Cash = 2,
  Cashless = 3,
  MPA = 4,
  PayPal = 5,
  Adyen = 6,
  Wallee = 7,
}

export type PaymentMethod = Exclude<CheckboxPaymentMethod, CheckboxPaymentMethod.None>;

/** Text keys. */
interface PaymentMethodText {
  name: string;
  note?: string;
}

interface PaymentMethodDefinition {
  /** What the backend calls the method. */
  key: string;
  /** The request that pays with it. */
  path: string;
  /**
   * "direct" needs nothing but the backend. "form" sends what the guest has entered in the provider's
   * form. "page" orders nothing before the provider's page has opened.
   */
  kind: 'direct' | 'form' | 'page';
  text: PaymentMethodText;
  /** Where it differs for pickup. */
  pickupText?: PaymentMethodText;
}

const { Webvoucher, Cash, Cashless, MPA, PayPal, Adyen, Wallee } = CheckboxPaymentMethod;

/** All that the app knows of a payment method. They are shown in the order of their numbers. */
export const paymentMethods: Readonly<Record<PaymentMethod, PaymentMethodDefinition>> = {
  [Webvoucher]: {
    key: 'tr_webvoucher',
    path: 'MakeWebvoucherPayment',
    kind: 'direct',
    text: { name: 'phPayment_Webvoucher' },
  },
  // For pickup, cash and cashless have the same name, so a second line tells them apart.
  [Cash]: {
    key: 'tr_cash',
    path: 'MakeCashPayment',
    kind: 'direct',
    text: { name: 'phPayment_CashDelivery' },
    pickupText: {
      name: 'phPayment_PayOnCollection',
      note: 'phPayment_MethodName_Cash_DeliveryTakeAway',
    },
  },
  [Cashless]: {
    key: 'tr_cashless',
    path: 'MakeCashlessPayment',
    kind: 'direct',
    text: { name: 'phPayment_CashlessDelivery' },
    pickupText: {
      name: 'phPayment_PayOnCollection',
      note: 'phPayment_MethodName_Cashess_Delivery',
    },
  },
  [MPA]: {
    key: 'tr_mpa',
    path: 'MakeAccountingPayment',
    kind: 'direct',
    text: { name: 'phPayment_MPA' },
  },
  [PayPal]: {
    key: 'tr_paypal',
    path: 'MakePayPalPayment',
    kind: 'page',
    text: { name: 'phPayment_PayPal' },
  },
  [Adyen]: {
    key: 'adyen',
    path: 'MakeAdyenPayment',
    kind: 'form',
    text: { name: 'phPayment_MorePaymentMethods' },
  },
  [Wallee]: {
    key: 'wallee',
    path: 'PrepareWalleeCompletion',
    kind: 'page',
    text: { name: 'phPayment_MorePaymentMethods' },
  },
};

export function paymentMethodOf(key: string): PaymentMethodDefinition | undefined {
  return Object.values(paymentMethods).find((method) => method.key === key);
}
