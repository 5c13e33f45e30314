import { inject, Service } from '@angular/core';
import { RedirectCommand, Router } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import { injectWebshop } from './inject-webshop';

@Service()
export class ServiceModeResolver {
  private readonly router = inject(Router);
  private readonly webshop = injectWebshop();

  async resolve() {
    const webshop = await this.webshop();
    // After a reload the order comes back from the device.
    await firstValueFrom(webshop.getFullyLoadedObservable, { defaultValue: undefined });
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
    return location || new RedirectCommand(this.router.parseUrl('/menuservice'));
  }
}
