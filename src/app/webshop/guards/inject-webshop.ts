import { injectAsync } from '@angular/core';

/** Route files are part of the first download; the order's code is not. */
export function injectWebshop() {
  return injectAsync(() => import('../order/webshop.service').then((file) => file.WebshopService));
}
