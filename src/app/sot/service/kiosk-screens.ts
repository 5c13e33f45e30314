import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { CoreLogService } from '../../core/log/core-log.service';

export type KioskScreen =
  | 'splashscreen'
  | 'ordertype'
  | 'menu'
  | 'product'
  | 'recipelink'
  | 'checkout'
  | 'cardscan'
  | 'pager'
  | 'ordercardscan'
  | 'payment'
  | 'paymentconfirmation'
  | 'coupon'
  | 'error';

@Service()
export class KioskScreens {
  private readonly router = inject(Router);
  private readonly log = inject(CoreLogService);
  private newest = 0;

  isShown(screen: KioskScreen): boolean {
    return this.router.url === `/sot/${screen}` && !this.router.currentNavigation();
  }

  /**
   * Whether the screen is shown in the end, with no other asked for meanwhile. The browser keeps no
   * history of it: a step back would lead into another guest's order.
   */
  async show(screen: KioskScreen): Promise<boolean> {
    const request = ++this.newest;
    const url = `/sot/${screen}`;
    try {
      await this.router.navigateByUrl(url, { replaceUrl: true });
    } catch (error) {
      this.log.error('SOTService.navigate', url, error);
    }
    return request === this.newest && this.router.url === url;
  }
}
