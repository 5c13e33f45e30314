import { inject, Service } from '@angular/core';
import { ContentType } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import { whenOnline } from '../../core/utilities/next-connection';
import { ProductObserverData } from '../../store/object-observer-data';
import { FeatureServices } from './feature-services';
import { injectStores } from '../../store/inject-store';
import { productFeatures } from '../../core/product-features';

const sideBySide = 2;

/**
 * Web shop and digital menu load the menus of all locations ahead, so that a guest who chooses one
 * finds it there. It runs behind the home screen, a few at a time, the chosen location first.
 */
@Service()
export class ProductPreload {
  private readonly log = inject(CoreLogService);
  private readonly stores = injectStores();
  private readonly features = inject(FeatureServices);

  async run(): Promise<void> {
    if (!productFeatures().preloadsProducts) {
      return;
    }
    this.loadSharedParts();
    try {
      const menus = await this.menus();
      const loadNext = async (): Promise<void> => {
        const menu = menus.shift();
        if (menu) {
          await whenOnline();
          // What fails is asked for again by the screen that needs it.
          await this.stores(ContentType.sub_Product, menu)
            .StoreAhead()
            .catch(() => undefined);
          await loadNext();
        }
      };
      await Promise.all(Array.from({ length: sideBySide }, loadNext));
    } catch (error) {
      this.log.error('AppComponent.onDeviceReady', 'Promise.all', error);
    }
  }

  /** Whatever fails here is loaded again by the screen that needs it. */
  private loadSharedParts(): void {
    void Promise.allSettled([
      this.stores(ContentType.Item_Group).ContainsByFilter(() => false),
      this.stores(ContentType.ProductTag).ContainsByFilter(() => false),
      // The product list's resolver waits for this file.
      import('../../menu/list/menugroup.service'),
    ]);
  }

  private async menus(): Promise<ProductObserverData[]> {
    const [menuSettings, webshopSettings, webshop] = await Promise.all([
      this.stores(ContentType.MenuSettings).GetObject(0),
      this.stores(ContentType.WebshopSettings).GetObject(0),
      this.features.webshop(),
    ]);
    const ranges = new Set(webshopSettings?.ordertypes.map(({ sortiment }) => sortiment));
    const chosen = webshop.getServiceLocation();
    const locations = [...(menuSettings?.locations ?? [])];
    locations.sort((a, b) => Number(b === chosen) - Number(a === chosen));
    return locations.flatMap((location) =>
      [...ranges].map((range) => new ProductObserverData(location, range)),
    );
  }
}
