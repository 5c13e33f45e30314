/*
 * Assembles the providers with which the app is bootstrapped, combining what is common to all
 * products with the routes, router features and providers of productParts. Most replacements use
 * useExisting, so the framework's token and the app's own class lead to one shared instance; with
 * useClass a second one would arise. Angular calls the initializers in the order of the list
 * without waiting in between, then holds back the first screen until the promises they returned
 * have settled.
 */
import { OVERLAY_DEFAULT_CONFIG, OverlayContainer } from '@angular/cdk/overlay';
import { LocationStrategy } from '@angular/common';
import {
  ANIMATION_MODULE_TYPE,
  ApplicationConfig,
  ErrorHandler,
  inject,
  provideAppInitializer,
  provideBrowserGlobalErrorListeners,
} from '@angular/core';
import { provideRouter } from '@angular/router';
import { NavigationBarProvider } from '../../core/environment/navigation-bar-provider';
import { StatusBarProvider } from '../../core/environment/status-bar-provider';
import { ValueStorageFacility } from '../../core/environment/value-storage-facility';
import { ErrorNotice } from '../../core/http/error-notice';
import { DialogErrorNotice } from '../../dialogs/messages/dialog-error-notice';
import { ValueStorage } from '../../store/value-storage';
import { AppOverlayContainer } from '../../dialogs/sheet/app-overlay-container';
import { MissingFileNotice } from './missing-file-notice';
import { PageAddress } from './page-address';
import { PlavoService } from '../product/plavo.service';
import { productParts } from './product-parts';
import { ExternLoginReturn } from '../routing/extern-login-return';
import { RouterHelperService } from '../routing/router-helper.service';
import { signInAtStart } from '../start/sign-in-at-start';

/**
 * The order matters twice. The initializer for ExternLoginReturn has to stay ahead of the others,
 * and productParts.providers comes last because the later provider of a token wins, while
 * initializers add up instead of replacing each other. A rejected initializer makes the bootstrap
 * fail, so the background style call catches its own error.
 */
export const appConfig: ApplicationConfig = {
  providers: [
    provideBrowserGlobalErrorListeners(),
    { provide: ErrorHandler, useExisting: MissingFileNotice },
    provideRouter(productParts.routes, ...productParts.routerFeatures),
    { provide: LocationStrategy, useClass: PageAddress },
    { provide: OverlayContainer, useExisting: AppOverlayContainer },
    // Overlays stand in the root view, not in the browser's top layer, so that styles order them.
    { provide: OVERLAY_DEFAULT_CONFIG, useValue: { usePopover: false } },
    { provide: ANIMATION_MODULE_TYPE, useValue: 'NoopAnimations' },
    { provide: ValueStorageFacility, useExisting: ValueStorage },
    { provide: ErrorNotice, useExisting: DialogErrorNotice },
    // Before anything reads the start address.
    provideAppInitializer(() => void inject(ExternLoginReturn)),
    // All begin at once; the first screen waits for all.
    provideAppInitializer(() => signInAtStart(productParts.firstContent)),
    provideAppInitializer(() =>
      inject(StatusBarProvider)
        .SetStausBarBackgroundStyle()
        .catch((error) => console.error('StatusBar SetStausBarBackgroundStyle Failed', error)),
    ),
    provideAppInitializer(() => inject(StatusBarProvider).SetStausBarTextStyle()),
    provideAppInitializer(() => inject(NavigationBarProvider).backgroundColorByHexString()),
    provideAppInitializer(() => {
      // Both follow every navigation from the first one on.
      inject(RouterHelperService);
      // Creating the instance is all that is needed; the block returns nothing, so the start does
      // not wait here.
      inject(PlavoService);
    }),
    ...productParts.providers,
  ],
};
