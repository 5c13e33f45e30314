import { EnvironmentProviders, Provider } from '@angular/core';
import { RouterFeatures, Routes } from '@angular/router';

/** What a product consists of. */
export interface ProductParts {
  routes: Routes;
  routerFeatures: RouterFeatures[];
  providers: (Provider | EnvironmentProviders)[];
}

/** What each product does with the device's events and with the address it was started with. */
export abstract class AppStart {
  abstract followDevice(): void;
  abstract begin(query: URLSearchParams): void;
}
