import type { ProviderConfiguration, ProviderMethods } from '../payment/checkout-models';

// What is used of Adyen's two drop-ins: the browser's library and the phone's own form.

export interface DropInState {
  data: {
    paymentMethod?: { type?: string; brand?: string };
    details?: unknown;
    /** Only from the phone's form. */
    last_card_brand?: unknown;
  };
}

export interface DropInOptions {
  paymentMethodsResponse: ProviderMethods | null;
  paymentMethodsConfiguration: ProviderConfiguration;
  environment: 'test' | 'live';
  locale: string;
  countryCode?: string;
  amount?: unknown;
  originKey?: string;
  publicKey?: string;
  onSubmit?(state: DropInState): void;
  onAdditionalDetails?(state: DropInState): void;
  onError?(error: unknown): void;
}

export interface WebDropIn {
  mount(selector: string): void;
  unmount(selector: string): void;
  setStatus(status: 'loading' | 'ready' | 'error', details?: { message: string }): void;
  handleAction(action: unknown): void;
}

export interface NativeDropIn {
  /** A guest who closes the form is reported as an error. */
  presentDropIn(options: DropInOptions, done: () => void, failed: (error: unknown) => void): void;
  handleAction(action: unknown): void;
  successDropIn(resultCode: string): void;
  errorDropIn(message: string): void;
}

declare global {
  interface Window {
    AdyenCheckout?: new (options: DropInOptions) => { create(kind: 'dropin'): WebDropIn };
    Adyen?: NativeDropIn;
  }
}

/** The card fields stand in the provider's frames, which the app's styles do not reach. */
export function addStylingToInputFields(card: object): object {
  const theme = getComputedStyle(document.documentElement);
  const styles = ['base', 'error', 'placeholder', 'validated'].map((name) => [
    name,
    { color: theme.getPropertyValue(`--adyen-input-${name}-color`).trim() },
  ]);
  return { ...card, styles: Object.fromEntries(styles) };
}
