import { provideAppInitializer } from '@angular/core';
import { withPreloading, withViewTransitions } from '@angular/router';
import { ContentType } from '../../core/enumerations';
import { AppStart, ProductParts } from '../product/app-start';
import { addPaymentFiles } from '../product/payment-files';
import { guestRoutes, loadScreen } from './guest.routes';
import { beginScreenMotion } from '../layout/screen-motion';
import { ITEM_GROUP_OPENER } from '../routing/navigation-helper';
import { TABLE_SEAT } from '../../webshop/order/table-seat';
import { focusScreenHeadings } from './screen-focus';
import { ScreenPreload } from './screen-preload';
import { GuestStart } from '../start/guest-start';
import { injectLazy } from '../../core/utilities/inject-lazy';

const isHome = /^(#\/?)?$/.test(location.hash);
const isJump = new URLSearchParams(location.search).get('type') === 'jump';
const leadsToMenu = isJump || /^#\/(menu|webshop)/.test(location.hash);

// The code of the first screens comes while the guest is being signed in.
loadScreen(location.hash).catch(() => undefined);
if (leadsToMenu) {
  import('../../webshop/order/webshop.service').catch(() => undefined);
}
if (isJump) {
  loadScreen('#/menugroup').catch(() => undefined);
  // The screen imports this file through another one, which would cost one more round trip.
  import('../../core/views/paging').catch(() => undefined);
}

const homeContent = [ContentType.Home_Slider, ContentType.Home_Tile, ContentType.Home_PrioTile];
/** All but the products, whose range the settings name. */
const menuContent = [
  ContentType.WebshopSettings,
  ContentType.MenuSettings,
  ContentType.Location,
  ContentType.Item_Group,
  ContentType.ProductTag,
];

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
    {
      provide: ITEM_GROUP_OPENER,
      useFactory: () =>
        injectLazy(() =>
          import('../../menu/location-choice/item-group-opener').then(
            (file) => file.ItemGroupOpener,
          ),
        ),
    },
    provideAppInitializer(focusScreenHeadings),
    provideAppInitializer(() => void addPaymentFiles()),
  ],
  firstContent: [
    ContentType.Navigation,
    ContentType.Settings,
    ...(isHome ? homeContent : []),
    ...(leadsToMenu ? menuContent : []),
  ],
};
