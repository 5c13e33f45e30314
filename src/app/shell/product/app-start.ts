import { EnvironmentProviders, Provider } from '@angular/core';
import { RouterFeatures, Routes } from '@angular/router';
import { ContentType } from '../../core/enumerations';

/** What a product consists of. */
export interface ProductParts {
  routes: Routes;
  routerFeatures: RouterFeatures[];
  providers: (Provider | EnvironmentProviders)[];
  /** What the first screen shows: it is on its way while the frame is built. */
  firstContent: ContentType[];
}

/** What each product does with the device's events and with the address it was started with. */
export abstract class AppStart {
  abstract followDevice(): void;
  abstract begin(query: URLSearchParams): void;
}
