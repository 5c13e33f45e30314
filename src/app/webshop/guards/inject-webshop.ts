import { inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { injectLazy } from '../../core/utilities/inject-lazy';
import { TableSummary } from '../order/table-summary';
import type { WebshopService } from '../order/webshop.service';

/** Route files are part of the first download; the order's code is not. */
export function injectWebshop() {
  return injectLazy(() => import('../order/webshop.service').then((file) => file.WebshopService));
}

/** After a reload the order comes back from the device, or with the seat at a table. */
export function injectWhenRestored() {
  const table = inject(TableSummary);
  return async (webshop: WebshopService) => {
    await firstValueFrom(webshop.getFullyLoadedObservable, { defaultValue: undefined });
    if (webshop.getServiceMode() === null) {
      await table.whenSeated();
    }
  };
}
