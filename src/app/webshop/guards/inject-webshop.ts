import { injectLazy } from '../../core/utilities/inject-lazy';

/** Route files are part of the first download; the order's code is not. */
export function injectWebshop() {
  return injectLazy(() => import('../order/webshop.service').then((file) => file.WebshopService));
}
