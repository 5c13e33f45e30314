import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { TableSummary } from '../../webshop/order/table-summary';

/** For screens that need a seat. After a reload they wait until the guest is back at the table. */
export const seatGuard: CanActivateFn = async () => {
  const router = inject(Router);
  return (await inject(TableSummary).whenSeated()) || router.parseUrl('/');
};
