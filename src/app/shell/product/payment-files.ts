import { AppEnvironmentConfig } from '../../../settings/app-environment-config';
import { afterFirstScreen } from '../../core/utilities/after-first-screen';

let loading: Promise<boolean> | undefined;

function add(
  tag: 'link' | 'script',
  place: HTMLElement,
  attributes: Record<string, string>,
): HTMLElement {
  const element = document.createElement(tag);
  for (const [name, value] of Object.entries(attributes)) {
    element.setAttribute(name, value);
  }
  place.append(element);
  return element;
}

function providerFiles() {
  const { checkout } = AppEnvironmentConfig;
  return checkout.in_test_mode ? checkout.adyen_test : checkout.adyen;
}

/** The payment provider's own form. Gives false when it cannot be had; the next call tries again. */
export function loadPaymentFiles(): Promise<boolean> {
  const { style, script } = providerFiles();
  loading ??= new Promise((resolve) => {
    add('link', document.head, { rel: 'stylesheet', ...style });
    const library = add('script', document.body, { defer: '', ...script });
    library.onload = () => resolve(true);
    library.onerror = () => {
      loading = undefined;
      resolve(false);
    };
  });
  return loading;
}

/** Fetches the form ahead, behind the first screen. The payment step loads what is missing then. */
export async function addPaymentFiles(): Promise<void> {
  if (providerFiles().script.src) {
    await afterFirstScreen();
    void loadPaymentFiles();
  }
}
