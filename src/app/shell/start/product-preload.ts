import { inject, Service } from '@angular/core';
import { AppEnvironmentConfig } from '../../../settings/app-environment-config';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { ContentType, ProductType } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import type { DataModelBase } from '../../store/data-model-base';
import type { MenuSettingsDataModel } from '../../store/models/menu-settings';
import type { WebshopSettings } from '../../store/models/webshop-settings';
import { ProductObserverData } from '../../store/object-observer-data';
import { ObjectObserverRegistry } from '../../store/object-observer-registry';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
import { FeatureServices } from './feature-services';

const sideBySide = 2;

/**
 * Web shop and digital menu load the menus of all locations ahead, so that a guest who chooses one
 * finds it there. It runs behind the first screen, a few at a time, the chosen location first.
 */
@Service()
export class ProductPreload {
  private readonly log = inject(CoreLogService);
  private readonly helper = inject(ObjObsInjectHelper);
  private readonly features = inject(FeatureServices);
  private readonly isMobile = inject(CoreCOMService).environment.client.isMobile;

  async run(): Promise<void> {
    const { producttype } = AppEnvironmentConfig;
    if (producttype !== ProductType.plavo && producttype !== ProductType.webshop) {
      return;
    }
    try {
      const menus = await this.menus();
      const loadNext = async (): Promise<void> => {
        const menu = menus.shift();
        if (menu) {
          await this.load(menu);
          await loadNext();
        }
      };
      await Promise.all(Array.from({ length: sideBySide }, loadNext));
    } catch (error) {
      this.log.error('AppComponent.onDeviceReady', 'Promise.all', error);
    }
  }

  private async menus(): Promise<ProductObserverData[]> {
    const settings = <T extends DataModelBase>(type: ContentType) =>
      ObjectObserverRegistry.GetObjectObserverByInjectionHelper<T>(type, this.helper).GetObject(0);
    const [menuSettings, webshopSettings, webshop] = await Promise.all([
      settings<MenuSettingsDataModel>(ContentType.MenuSettings),
      settings<WebshopSettings>(ContentType.WebshopSettings),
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

  private async load(menu: ProductObserverData): Promise<void> {
    const type = ContentType.sub_Product;
    const store = ObjectObserverRegistry.GetObjectObserverByInjectionHelper(
      type,
      this.helper,
      menu,
    );
    const loaded = store.ContainsByFilter(() => false).catch(() => false);
    if (this.isMobile) {
      void ObjectObserverRegistry.ReleaseObjectObserver(type, menu);
    }
    await loaded;
  }
}
