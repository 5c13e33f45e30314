/*
 * Holds the route table of the guest products and a helper that fetches a screen's code from the
 * same table. Screens inside the frame are children of one route with an empty path and share its
 * guard, while the others are its siblings. Because loadScreen reads the table itself, a route
 * added here can be fetched ahead without a second list.
 */
import { mapToCanActivateChild, Routes } from '@angular/router';
import { accountRoutes, signInTestRoute } from '../../account/account.routes';
import { contentRoutes } from '../../content/content.routes';
import { ContentType } from '../../core/enumerations';
import { grouporderRoutes } from '../../grouporder/grouporder.routes';
import { inhouseRoutes } from '../../inhouse/inhouse.routes';
import { locationRoutes } from '../../locations/locations.routes';
import { loyaltyRoutes } from '../../loyalty/loyalty.routes';
import { menuRoutes } from '../../menu/menu.routes';
import { webshopRoutes } from '../../webshop/webshop.routes';
import { BasketModificationGuard } from '../../webshop/guards/basket-modification.guard';
import { MainLayoutComponent } from '../layout/main-layout.component';

/**
 * Shared by two routes; the browser keeps an imported module, so the file is fetched once.
 */
const emptyScreen = () => import('./empty-screen.component').then((file) => file.EmptyComponent);

/** The screens of phone app, web shop and digital menu, most of them inside the frame. */
export const guestRoutes: Routes = [
  { path: 'custom', loadComponent: emptyScreen },
  {
    path: '',
    component: MainLayoutComponent,
    canActivateChild: mapToCanActivateChild([BasketModificationGuard]),
    children: [
      {
        path: '',
        pathMatch: 'full',
        // Needs the full match above, since an empty path is otherwise a prefix of every address.
        loadComponent: () =>
          import('../../content/home/home.component').then((file) => file.HomeComponent),
        data: { highlightContentType: ContentType.Home_Slider },
      },
      ...locationRoutes,
      ...contentRoutes,
      ...loyaltyRoutes,
      ...accountRoutes,
      ...menuRoutes,
      ...webshopRoutes,
      ...inhouseRoutes,
      ...grouporderRoutes,
    ],
  },
  signInTestRoute,
  {
    path: 'checkout',
    // Stands outside the frame's children, so the guard set there does not run for this screen.
    loadComponent: () =>
      import('../../checkout/step/checkout-page.component').then(
        (file) => file.CheckoutPageComponent,
      ),
  },
  {
    path: 'onboarding',
    loadComponent: () =>
      import('../../dialogs/onboarding/onboarding.component').then(
        (file) => file.OnboardingComponent,
      ),
  },
  {
    path: 'debugview',
    loadComponent: () =>
      import('../../dialogs/debug/debug-view.component').then((file) => file.DebugViewComponent),
  },
  { path: 'load', loadComponent: emptyScreen },
];

/** Fetches the code of the screen that an address such as "#/news" leads to, ahead of the router. */
export async function loadScreen(address: string): Promise<void> {
  // "#/news?id=3" splits into "#", "news" and "id=3", which gives "news"; an empty hash or "#/"
  // gives "" and so means home.
  const [, start = ''] = address.split(/[/?]/);
  // Puts the frame's children in the frame's place; otherwise its own empty path would be found
  // for home.
  const screens = guestRoutes.flatMap((route) => route.children ?? route);
  // The first route whose leading segment fits wins, so "news/:id" would also serve "news".
  // Without a match or a loadComponent nothing is fetched, while a failed import rejects and is
  // left to the caller.
  await screens.find(({ path }) => path?.split('/')[0] === start)?.loadComponent?.();
}
