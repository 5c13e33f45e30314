import { Provider } from '@angular/core';
import { Routes } from '@angular/router';
import { AppStart } from './app-start';
import { guestRoutes } from './guest.routes';
import { GuestStart } from './start/guest-start';

/** What a product consists of. */
export interface ProductParts {
  routes: Routes;
  providers: Provider[];
}

/** Phone app, web shop and digital menu. The kiosk's build puts its own file in this one's place. */
export const productParts: ProductParts = {
  routes: guestRoutes,
  providers: [{ provide: AppStart, useExisting: GuestStart }],
};
