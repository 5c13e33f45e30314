/*
 * Supplies a route with the chosen service mode or location, and sends the guest to the service
 * choice when there is none.
 */
import { inject, Service } from '@angular/core';
import { RedirectCommand, Router } from '@angular/router';
import { injectWebshop, injectWhenRestored } from './inject-webshop';

@Service()
export class ServiceModeResolver {
  private readonly router = inject(Router);
  private readonly webshop = injectWebshop();
  private readonly whenRestored = injectWhenRestored();

  async resolve() {
    const webshop = await this.webshop();
    // Right after a reload the mode could still be null, and the guest would be redirected despite
    // having an order.
    await this.whenRestored(webshop);
    const mode = webshop.getServiceMode();
    return mode ?? new RedirectCommand(this.router.parseUrl('/menuservice'));
  }
}

@Service()
export class ServiceLocationResolver {
  private readonly router = inject(Router);
  private readonly webshop = injectWebshop();

  async resolve() {
    const location = (await this.webshop()).getServiceLocation();
    // Unlike the mode, where 0 is a valid value, a location of 0 counts as not chosen.
    return location || new RedirectCommand(this.router.parseUrl('/menuservice'));
  }
}
