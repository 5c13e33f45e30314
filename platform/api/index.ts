import { accountEndpoints } from './account.ts';
import { checkoutEndpoints } from './checkout.ts';
import { contentEndpoints } from './content.ts';
import type { Endpoints } from './endpoint.ts';
import { groupEndpoints } from './groups.ts';
import { guestEndpoints } from './guest.ts';
import { orderEndpoints } from './order.ts';
import { voucherEndpoints } from './vouchers.ts';

/** What the app asks the backend, by its path below "api/". */
export const endpoints: Endpoints = {
  ...accountEndpoints,
  ...checkoutEndpoints,
  ...contentEndpoints,
  ...groupEndpoints,
  ...guestEndpoints,
  ...orderEndpoints,
  ...voucherEndpoints,
};
