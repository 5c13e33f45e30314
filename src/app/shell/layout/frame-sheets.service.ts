/*
 * Opens the frame's sheets, loading the code of each dialog on demand before handing its component
 * to the bottom sheet helper. Once the home screen has reported ready, the login and language
 * dialogs and the location service are fetched ahead, so that opening them later need not wait for
 * the network. The sheet for changing the location first gathers data from the order service, the
 * menu settings and the location service.
 */
import { inject, Service } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import {
  BottomSheetHelperService,
  SheetHeight,
} from '../../dialogs/sheet/bottom-sheet-helper.service';
import { ContentType, ServiceMode } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import { logFailure } from '../../core/log/log-failure';
import { MenuSettingsDMKey } from '../../store/models/menu-settings';
import { definitionOf } from '../../store/models/ordertype-definitions';
import { FeatureServices } from '../start/feature-services';
import { HomeReadyService } from '../routing/home-ready.service';
import { injectStore } from '../../store/inject-store';

/**
 * Preloading and opening share these functions: a module that has been imported is not fetched
 * again by a second import.
 */
const loginDialog = () => import('../../account/access/login-dialog.component');
const languageDialog = () => import('../../dialogs/generic/language-dialog.component');

/** The sheets that open from the frame. The small ones are preloaded after the home screen. */
@Service()
export class FrameSheets {
  private readonly log = inject(CoreLogService);
  private readonly bottomSheet = inject(BottomSheetHelperService);
  private readonly features = inject(FeatureServices);
  private readonly menuSettings = injectStore(ContentType.MenuSettings);

  constructor() {
    // The subject replays, so this also works when the home screen was ready before this service
    // was created. A failed preload is swallowed because nobody asked for it yet; opening a sheet
    // runs its import again.
    firstValueFrom(inject(HomeReadyService).homeready)
      .then(() => Promise.all([loginDialog(), languageDialog(), this.features.locations()]))
      .catch(() => undefined);
  }

  async openLoginDialog(): Promise<void> {
    const { LoginDialogComponent } = await loginDialog();
    this.bottomSheet.open(LoginDialogComponent);
  }

  async openCookieDialog(): Promise<void> {
    const { CookiePolicyComponent } = await import('../../dialogs/consent/cookie-policy.component');
    this.bottomSheet.open(CookiePolicyComponent);
  }

  async openLanguageDialog(): Promise<void> {
    const { LanguageDialogComponent } = await languageDialog();
    this.bottomSheet.open(LanguageDialogComponent);
  }

  async openChangeLocationDialog(): Promise<void> {
    const webshop = await this.features.webshop();
    const { locationID } = webshop;
    // Without a chosen location there is nothing to change, so no sheet opens.
    if (!locationID) {
      return;
    }
    const hasOneLocation = await this.hasOneLocation(webshop.getServiceMode());
    const { MenuChangeLocationDialogComponent } =
      await import('../../menu/location-choice/menu-change-location-dialog.component');
    // Reading took a moment: the mode may have changed.
    const mode = webshop.getServiceMode();
    // Vouchers are passed on as Viewing; other modes, and null, go through unchanged.
    this.bottomSheet.open(MenuChangeLocationDialogComponent, {
      data: {
        locationID,
        serviceID: mode === ServiceMode.Webvoucher ? ServiceMode.Viewing : mode,
        hasOneLocation,
      },
      panelClass: SheetHeight.full,
    });
  }

  /** The sheet then offers no change of location. */
  private async hasOneLocation(mode: ServiceMode | null): Promise<boolean> {
    // Without a mode, or for one that does not take its only location by itself, the answer is
    // false and nothing is read.
    if (mode === null || !definitionOf(mode)?.takesOnlyLocation) {
      return false;
    }
    const tag = 'MainNavComponent.openChangeLocationDialog';
    const settings = await logFailure(
      this.log,
      tag,
      '_menuSettingObsServ.GetObject',
      this.menuSettings.GetObject(MenuSettingsDMKey),
    );
    const locations = await logFailure(
      this.log,
      tag,
      '_locationService.GetWebshopGuardSingleLocationData',
      this.features
        .locations()
        .then((service) =>
          service.GetWebshopGuardSingleLocationData(mode, settings?.locations ?? []),
        ),
    );
    // Exactly one counts: an empty list gives false, just as two locations do.
    return locations.length === 1;
  }
}
