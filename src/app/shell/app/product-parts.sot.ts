import { KioskLanguages } from '../../core/language/kiosk-languages';
import { KioskStart } from '../../sot/service/kiosk-start';
import { SOTLanguageService } from '../../sot/service/sot-language.service';
import { sotRoutes } from '../../sot/sot.routes';
import { addContentRows } from '../../store/content-table';
import { sotRows } from '../../store/models/sot';
import { AppStart, ProductParts } from '../product/app-start';

addContentRows(sotRows);

export const productParts: ProductParts = {
  routes: sotRoutes,
  routerFeatures: [],
  providers: [
    { provide: AppStart, useExisting: KioskStart },
    { provide: KioskLanguages, useExisting: SOTLanguageService },
  ],
  firstContent: [],
};
