import { inject, Service } from '@angular/core';
import { CoreLogService } from '../../core/log/core-log.service';
import { FeatureServices } from '../../shell/start/feature-services';
import type { ItemGroupViewModel } from '../../store/models/item-group';

/** The tabs of the product list: item groups that hold products at the chosen location. */
@Service()
export class ItemGroupMenuResolver {
  private readonly log = inject(CoreLogService);
  private readonly features = inject(FeatureServices);

  async resolve(): Promise<ItemGroupViewModel[] | null> {
    try {
      const { locationID } = await this.features.webshop();
      const menugroupService = await this.features.menugroup();
      return await menugroupService.GetItemGroupsWithProducts(locationID);
    } catch (error) {
      this.log.error('ItemGroupMenuResolver.resolve', 'GetItemMenuGroup', error);
      return null;
    }
  }
}
