import { AppEnvironmentConfig } from '../../../settings/app-environment-config';
import { productFeatures } from '../../core/product-features';
import { afterFirstScreen } from '../../core/utilities/after-first-screen';

function add(tag: 'link' | 'script', place: HTMLElement, attributes: Record<string, string>): void {
  const element = document.createElement(tag);
  for (const [name, value] of Object.entries(attributes)) {
    element.setAttribute(name, value);
  }
  place.append(element);
}

/**
 * The payment provider's own form, which the payment step shows. Nothing waits for it, so it comes
 * behind the first screen.
 */
export async function addPaymentFiles(): Promise<void> {
  const { checkout } = AppEnvironmentConfig;
  const { style, script } = checkout.in_test_mode ? checkout.adyen_test : checkout.adyen;
  if (!productFeatures().payments || !script.src) {
    return;
  }
  await afterFirstScreen();
  add('link', document.head, { rel: 'stylesheet', ...style });
  add('script', document.body, { defer: '', ...script });
}
