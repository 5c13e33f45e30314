/*
 * Loads the item groups for the location the webshop has chosen, and gives null instead of failing
 * when any step goes wrong.
 */
import { inject, Service } from '@angular/core';
import { CoreLogService } from '../../core/log/core-log.service';
import { injectWebshop } from '../../webshop/guards/inject-webshop';
import type { ItemGroupViewModel } from '../../store/models/item-group';
import { injectLazy } from '../../core/utilities/inject-lazy';

/** The tabs of the product list: item groups that hold products at the chosen location. */
@Service()
export class ItemGroupMenuResolver {
  private readonly log = inject(CoreLogService);
  private readonly webshop = injectWebshop();
  /**
   * The dynamic import lets the bundler keep this service in a chunk of its own.
   */
  private readonly menugroup = injectLazy(() =>
    import('./menugroup.service').then((file) => file.MenugroupService),
  );

  async resolve(): Promise<ItemGroupViewModel[] | null> {
    try {
      const { locationID } = await this.webshop();
      const menugroupService = await this.menugroup();
      // The await matters: without it a rejection would bypass the catch below and reach the
      // caller.
      return await menugroupService.GetItemGroupsWithProducts(locationID);
    } catch (error) {
      this.log.error('ItemGroupMenuResolver.resolve', 'GetItemMenuGroup', error);
      return null;
    }
  }
}
