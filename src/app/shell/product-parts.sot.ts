import { KioskStart } from '../sot/service/kiosk-start';
import { sotRoutes } from '../sot/sot.routes';
import { addContentRows } from '../store/content-table';
import { sotRows } from '../store/models/sot';
import { AppStart } from './app-start';
import type { ProductParts } from './product-parts';

addContentRows(sotRows);

export const productParts: ProductParts = {
  routes: sotRoutes,
  providers: [{ provide: AppStart, useExisting: KioskStart }],
};
