import { AppStart, ProductParts } from './app-start';
import { guestRoutes } from './guest.routes';
import { GuestStart } from './start/guest-start';

/** Phone app, web shop and digital menu. The kiosk's build puts its own file in this one's place. */
export const productParts: ProductParts = {
  routes: guestRoutes,
  providers: [{ provide: AppStart, useExisting: GuestStart }],
};
