/*
 * Takes the kiosk from its start parameters to the start page. It loads the location's content,
 * repeating that until it succeeds, then binds the bridge connection and hands over to KioskFlow.
 * Progress is published through KioskTerminal's status, and its settings are filled on the way for
 * the later steps to read. The order matters: the data of a former location is removed before new
 * content is fetched, and the periodic refresh begins only after a complete load.
 */
import { DestroyRef, inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, interval } from 'rxjs';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { CoreLogService } from '../../core/log/core-log.service';
import { CoreUtils } from '../../core/utilities/core-utils';
import { ProductDetailsHelperService } from '../../menu/catalogue/product-details-helper.service';
import { injectStores } from '../../store/inject-store';
import { StoreMigration } from '../../store/store-migration';
import { SOTWebSocketService } from './bridge/sot-web-socket.service';
import { KioskAvailability } from './kiosk-availability';
import { KioskBridge } from './kiosk-bridge';
import { KioskFiles } from './kiosk-files';
import { KioskFlow } from './kiosk-flow';
import { KioskLink } from './kiosk-link';
import { KioskProducts } from './kiosk-products';
import { KioskScreens } from './kiosk-screens';
import { InitialisationStatus, KioskTerminal, locationKey } from './kiosk-terminal';
import { IncompleteContent, LocationContentStores } from './location-content';
import { SOTLanguageService } from './sot-language.service';
import { SOTStyleService } from './sot-style.service';

const tag = 'AppComponent.init';
/**
 * Ten minutes between refreshes of products, texts and style; missing details are retried every
 * minute.
 */
const productRefreshInterval = 600_000;
const detailsRetryInterval = 60_000;
/** Milliseconds between a failed load and the next. */
const retryPause = 15_000;

/** From the start address to the start page. The error page shows for as long as that fails. */
@Service()
export class KioskStartUp {
  private readonly log = inject(CoreLogService);
  private readonly coreCOMService = inject(CoreCOMService);
  private readonly coreLanguage = inject(CoreLanguageService);
  private readonly details = inject(ProductDetailsHelperService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly stores = injectStores();
  private readonly terminal = inject(KioskTerminal);
  private readonly languages = inject(SOTLanguageService);
  private readonly style = inject(SOTStyleService);
  private readonly files = inject(KioskFiles);
  private readonly products = inject(KioskProducts);
  private readonly availability = inject(KioskAvailability);
  private readonly socket = inject(SOTWebSocketService);
  private readonly link = inject(KioskLink);
  private readonly bridge = inject(KioskBridge);
  private readonly flow = inject(KioskFlow);
  private readonly screens = inject(KioskScreens);

  async init(
    location: number | undefined,
    port: number | undefined,
    payAtTerminal: boolean,
    payAtPOS: boolean,
    payAtCard: boolean,
  ): Promise<void> {
    const { terminal } = this;
    terminal.changeInitalisationStatus(InitialisationStatus.start_init);
    terminal.location = location;
    // Paying by card excludes the other two ways: if payAtCard is set, both become false whatever
    // was passed in, and the conflict is only logged.
    terminal.payAtTerminal = payAtTerminal && !payAtCard;
    terminal.payAtPOS = payAtPOS && !payAtCard;
    terminal.payAtCard = payAtCard;
    if (payAtCard && (payAtTerminal || payAtPOS)) {
      this.log.error(tag, 'payAtCard is set and (payAtTerminal || payAtPOS) is set too');
    }
    if (location === undefined) {
      this.log.error(tag, 'location is not set');
      // Settled even without a location, because code awaiting locationSettled would otherwise
      // never go on.
      terminal.settleLocation();
      await this.screens.show('error');
      return;
    }
    // The port has to be in place before the connection is bound below; without one the socket
    // keeps its own.
    this.socket.port = port ?? this.socket.port;
    // A terminal is often switched on before its network, and nobody is there to start it again.
    while (!(await this.load(location))) {
      await this.fail();
      await CoreUtils.wait(retryPause);
      // The service may have been destroyed during the pause, and the loop must not go on loading
      // then.
      if (this.destroyRef.destroyed) {
        return;
      }
    }
    terminal.changeInitalisationStatus(InitialisationStatus.open_connection);
    this.bridge.BindSOTConnection();
    if (!port) {
      this.log.error(tag, 'Start without WebSocket');
    } else if (!(await this.link.WaitOpenSOTConnection())) {
      // Unlike a failed load, this is not repeated here: init ends on the error page without going
      // to the start page.
      return this.fail();
    }
    // Also sets hasStarted, which has to be true before the start page is opened.
    terminal.changeInitalisationStatus(InitialisationStatus.done);
    await this.flow.GoToStart(false);
  }

  private async load(location: number): Promise<boolean> {
    try {
      // Moving comes first, since locationSettled promises that no former location's stores are
      // still being deleted. If it throws, the promise stays open until a later attempt succeeds.
      await this.moveTo(location);
      this.terminal.settleLocation();
      await this.LoadServerData(location);
      return true;
    } catch (error) {
      // Incomplete content is an expected outcome, so its message is enough; other errors are
      // logged whole.
      const reason = error instanceof IncompleteContent ? error.message : error;
      this.log.error(tag, 'LoadServerData try catch', reason);
      return false;
    }
  }

  private async fail(): Promise<void> {
    this.terminal.changeInitalisationStatus(InitialisationStatus.error);
    await this.screens.show('error');
  }

  private async moveTo(location: number): Promise<void> {
    const { valueStorage } = this.coreCOMService.environment;
    // On a first start nothing is stored, so former equals location and nothing is deleted. With
    // 12 stored and 15 given, the data of 12 is cleaned up. A stored 0 counts as a location, which
    // is why this is ?? and not ||.
    const former = (await valueStorage.get<number>(0, locationKey)) ?? location;
    if (former !== location) {
      await this.cleanupLocationData(former);
    }
    // Written only after the cleanup. If that fails, the old value remains and the next attempt
    // cleans up again.
    await valueStorage.set(0, locationKey, location);
  }

  /** The details of all products go, so no location may ask only for their changes afterwards. */
  private async cleanupLocationData(location: number): Promise<void> {
    await this.details.ForgetAllProductDetailsCalls();
    await StoreMigration.CleanUpDataOfSOT(this.coreCOMService, location);
  }

  private async LoadServerData(location: number): Promise<void> {
    const { terminal, products } = this;
    // A store that is new to the device fetches by itself, and need not be asked twice.
    const since = Date.now() - 1;
    try {
      terminal.changeInitalisationStatus(InitialisationStatus.sync_data_sot);
      const stores = new LocationContentStores(this.stores, location);
      // These three do not depend on each other and run together; one failure fails the whole
      // load.
      await Promise.all([stores.refresh(since), this.refreshLook(since), this.files.load()]);

      terminal.changeInitalisationStatus(InitialisationStatus.prepare_data);
      // Reading has to wait for the refresh above. The settings taken from this content decide
      // further down whether availability is followed.
      products.content = await stores.read();
      terminal.settings.set(products.content.settings);

      terminal.changeInitalisationStatus(InitialisationStatus.sync_data_products);
      await products.syncProductDataFromServer(since);

      terminal.changeInitalisationStatus(InitialisationStatus.prepare_data);
      await products.syncProductDataToCache();
      if (terminal.settings().use_product_availability) {
        await this.availability.follow(since);
      }
      // The last steps of a load, so that attempts which failed earlier leave no subscriptions or
      // timers behind to pile up with each retry.
      products.followStores();
      this.keepFresh();
    } catch (error) {
      // Incomplete content is left for load to log. Everything is thrown on, as load turns the
      // error into another attempt.
      if (!(error instanceof IncompleteContent)) {
        this.log.error('SOTService.LoadServerData', 'try catch', error);
      }
      throw error;
    }
  }

  /** The texts are in place before the start page asks for the default language. */
  private async refreshLook(since?: number): Promise<void> {
    // Both refreshes must be through before the next line applies languages and style, or it would
    // work with the old ones.
    await Promise.all([this.languages.refresh(since), this.style.refresh(since)]);
    await Promise.all([this.coreLanguage.setSOTLanguages(), this.style.writeSOTStyle()]);
  }

  /** Failures are logged where they happen; the next turn asks again. */
  private keepFresh(): void {
    const { networkInformation } = this.coreCOMService.environment;
    // A tick that falls into an offline phase is dropped, not made up for later. The destroyRef is
    // passed in because this runs outside an injection context.
    const onlineEvery = (period: number) =>
      interval(period).pipe(
        filter(() => networkInformation.isOnline),
        takeUntilDestroyed(this.destroyRef),
      );
    onlineEvery(detailsRetryInterval).subscribe(() => void this.products.retryDetails());
    onlineEvery(productRefreshInterval).subscribe(() => {
      // Texts and style too: a kiosk that started without the latest must not stay so for weeks.
      void Promise.allSettled([
        this.products.syncProductDataFromServer(),
        this.languages.refresh(),
        this.style.refresh(),
      ]);
    });
  }
}
