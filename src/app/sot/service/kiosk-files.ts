import { inject, Service } from '@angular/core';
import { IconCacheService } from '../../core/icons/icon-cache.service';

const icons = `backward backx basket cardscan close coupon coupon-ani done down_arrows edit forward
  in_house language minus pagerscan_square pay_at_pos pay_at_terminal pickup plus service tagFilter
  tagFilter-ani TessaroLogo`
  .split(/\s+/)
  .map((name) => `sot/${name}.svg`);

/**
 * A kiosk runs for weeks, and an update of the web server takes its files away. So its screens come
 * in one download, and its icons are fetched before the first guest.
 */
@Service()
export class KioskFiles {
  private readonly iconCache = inject(IconCacheService);

  async load(): Promise<void> {
    await Promise.all(icons.map((icon) => this.iconCache.getSVG(icon)));
  }
}
