import { provideAppInitializer } from '@angular/core';
import { withPreloading, withViewTransitions } from '@angular/router';
import { ContentType } from '../../core/enumerations';
import { AppStart, ProductParts } from '../product/app-start';
import { guestRoutes, loadScreen } from './guest.routes';
import { beginScreenMotion } from '../layout/screen-motion';
import { TABLE_SEAT } from '../../webshop/order/table-seat';
import { focusScreenHeadings } from './screen-focus';
import { ScreenPreload } from './screen-preload';
import { GuestStart } from '../start/guest-start';
import { addPaymentFiles } from '../start/payment-files';
import { injectLazy } from '../../core/utilities/inject-lazy';

// The first navigation asks for both: they come while the guest is being signed in.
import('../../webshop/order/webshop.service').catch(() => undefined);
loadScreen(location.hash).catch(() => undefined);

/** Phone app, web shop and digital menu. The kiosk's build puts its own file in this one's place. */
export const productParts: ProductParts = {
  routes: guestRoutes,
  routerFeatures: [
    withPreloading(ScreenPreload),
    withViewTransitions({
      skipInitialTransition: true,
      onViewTransitionCreated: beginScreenMotion,
    }),
  ],
  providers: [
    { provide: AppStart, useExisting: GuestStart },
    {
      provide: TABLE_SEAT,
      useFactory: () =>
        injectLazy(() =>
          import('../../inhouse/table/in-house-order.service').then(
            (file) => file.InHouseOrderService,
          ),
        ),
    },
    provideAppInitializer(focusScreenHeadings),
    provideAppInitializer(() => void addPaymentFiles()),
  ],
  firstContent: [
    ContentType.Navigation,
    ContentType.Settings,
    ...(/^(#\/?)?$/.test(location.hash)
      ? [ContentType.Home_Slider, ContentType.Home_Tile, ContentType.Home_PrioTile]
      : []),
  ],
};
