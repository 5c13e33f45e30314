/*
 * Importing this registers the content rows and supplies routes and start behaviour; `useExisting`
 * makes `AppStart` resolve to the same instance as `KioskStart`.
 */
import { KioskStart } from '../sot/service/kiosk-start';
import { sotRoutes } from '../sot/sot.routes';
import { addContentRows } from '../store/content-table';
import { sotRows } from '../store/models/sot';
import { AppStart, ProductParts } from './app-start';

addContentRows(sotRows);

export const productParts: ProductParts = {
  routes: sotRoutes,
  routerFeatures: [],
  providers: [{ provide: AppStart, useExisting: KioskStart }],
  firstContent: [],
};
