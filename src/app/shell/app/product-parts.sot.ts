/*
 * Supplies the kiosk's routes and binds the shared tokens for start, languages and dialogs to the
 * kiosk's implementations, without router features or content to load first.
 */
import { KioskLanguages } from '../../core/language/kiosk-languages';
import { KIOSK_DIALOGS } from '../../sot/service/kiosk-dialogs';
import { KioskStart } from '../../sot/service/kiosk-start';
import { SOTLanguageService } from '../../sot/service/sot-language.service';
import { sotDialogs } from '../../sot/sot.dialogs';
import { sotRoutes } from '../../sot/sot.routes';
import { addContentRows } from '../../store/content-table';
import { sotRows } from '../../store/models/sot';
import { AppStart, ProductParts } from '../product/app-start';

// Runs on import, so the rows are registered before the app is bootstrapped with these parts.
addContentRows(sotRows);

export const productParts: ProductParts = {
  routes: sotRoutes,
  routerFeatures: [],
  providers: [
    { provide: AppStart, useExisting: KioskStart },
    { provide: KioskLanguages, useExisting: SOTLanguageService },
    { provide: KIOSK_DIALOGS, useValue: sotDialogs },
  ],
  firstContent: [],
};
