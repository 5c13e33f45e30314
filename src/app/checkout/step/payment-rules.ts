import { AppEnvironmentConfig } from '../../../settings/app-environment-config';
import { parseUrl } from '../../core/utilities/parse-url';
import type { VatStat } from '../../webshop/rules/basket-sums';
import type { CheckoutPaymentmethodsModel } from '../payment/checkout-models';
import { CheckboxPaymentMethod, PaymentMethod, paymentMethods } from '../payment/payment-methods';

const { Adyen, Wallee } = CheckboxPaymentMethod;

/** Of the two card services, Adyen goes first. */
export function listedMethods(payments: readonly string[] | null): PaymentMethod[] {
  const listed = Object.entries(paymentMethods)
    .filter(([, { key }]) => payments?.includes(key))
    .map(([method]): PaymentMethod => Number(method));
  return listed.filter((method) => method !== Wallee || !listed.includes(Adyen));
}

/** The payment icons to show; a card method shows one for each of its brands. */
export function GetPaymentIconsFromCheckoutPaymentmethodsModel({
  PaymentMethods,
}: CheckoutPaymentmethodsModel): string[] {
  return (PaymentMethods?.paymentMethods ?? []).flatMap(({ type, brands }) =>
    type === 'scheme' ? (brands ?? []) : type,
  );
}

const vatEnumeration = 'ABCDEFG';

/**
 * The VAT lines, lettered by rate. A rate without tax is skipped but keeps its letter; a single
 * rate gets no letter.
 */
export function vatLinesOf(stats: readonly VatStat[]): (VatStat & { letter: string })[] {
  return stats
    .map((stat, index) => ({
      ...stat,
      letter: stats.length > 1 ? vatEnumeration.charAt(index) : '',
    }))
    .filter(({ vat }) => vat !== 0);
}

/** Payment pages open over TLS only, but for those that the settings name. */
export function isSecurePaymentAddress(address: unknown): address is string {
  const { protocol, origin = '' } = (typeof address === 'string' && parseUrl(address)) || {};
  return (
    protocol === 'https:' ||
    (protocol === 'http:' && AppEnvironmentConfig.PlainPaymentOrigins.includes(origin))
  );
}

/** A script runs inside the app, so it has to come from a host that the settings name. */
export function isPaymentScriptAddress(address: unknown): address is string {
  return (
    isSecurePaymentAddress(address) &&
    AppEnvironmentConfig.PaymentPageHosts.includes(new URL(address).host)
  );
}
