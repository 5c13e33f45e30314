import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { merge, Subject } from 'rxjs';
import { ContentType, WebShopMode } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import { WebshopLocationViewModel } from '../../locations/data/location-view-models';
import { injectStore } from '../../store/inject-store';
import { definitionOf } from '../../store/models/ordertype-definitions';
import type { WebshopSettings } from '../../store/models/webshop-settings';
import { offersFreeShipping } from '../rules/basket-sums';
import { findDeliveryArea } from '../rules/delivery-destination';
import { OrdertypeViewModel } from '../rules/ordertype-view-model';
import { OrderSheets } from '../sheets/order-sheets';
import { BasketPrices } from './basket-prices';
import { OrderCustomer } from './order-customer';
import { OrderSettings } from './order-settings';
import { OrderState } from './order-state';

const { Delivery, OrderToTable, Retail, Viewing } = WebShopMode;

/**
 * What the restaurant offers and demands. An order may be older than that: it is kept on the device,
 * and apps and tabs stay open for days.
 */
@Service()
export class OrderTerms {
  private readonly log = inject(CoreLogService);
  private readonly router = inject(Router);
  private readonly snackBar = inject(SnackBarService);
  private readonly sheets = inject(OrderSheets);
  private readonly state = inject(OrderState);
  private readonly settings = inject(OrderSettings);
  private readonly customer = inject(OrderCustomer);
  private readonly prices = inject(BasketPrices);
  private readonly locations = injectStore(ContentType.Location);
  private isTelling = false;

  /** A basket costs something else than before, or is not taken any more. */
  readonly changed = new Subject<void>();

  follow(): void {
    merge(this.locations.ObserveChanges, this.settings.refreshed).subscribe(() => {
      this.followChange().catch((error) => this.log.error('OrderTerms.follow', 'catch', error));
    });
  }

  /** The terms of the chosen location. Those of the destination are part of them. */
  take(location: WebshopLocationViewModel, settings: WebshopSettings): void {
    const mode = this.state.serviceMode();
    const { zipCode, city, country } = this.state.place();
    this.state.changePlace({
      deliveryArea: location.delivery_areas,
      locationOpenDays: location.openDaysList ?? null,
      openTimeService: location.momentOpenTimeService,
    });
    this.state.locationMwst1.set(location.mwst1);
    this.takeOrdertype(settings);
    const times = definitionOf(mode)?.timeSources;
    if (times) {
      this.state.changePlace({
        serviceLeadTime: location[times.leadTime],
        serviceCycletime: location[times.step],
      });
    }
    if (mode === Delivery) {
      const area = findDeliveryArea(location.delivery_areas, zipCode, city);
      this.state.changePlace({
        minimumOrderValue: area?.minimum_order_value ?? 0,
        deliveryFee: area?.delivery_fee ?? 0,
        freeShippingThreshold: settings.free_shipping_threshold ?? 0,
      });
      this.state.useFreeShipping.set(offersFreeShipping(settings));
    } else if (mode === Retail && country) {
      const current = settings.delivery_countries?.find(
        ({ country_de }) => country_de === country.country_de,
      );
      if (current) {
        this.customer.takeCountry(current);
      }
    }
  }

  /**
   * Brings a kept order up to date. True if that changed what the basket costs. Never rejects: terms
   * that cannot be read stay as they were.
   */
  async refresh(): Promise<boolean> {
    const { place, serviceMode, allowBasketModification } = this.state;
    const { locationID } = place();
    const mode = serviceMode();
    if (locationID === null || mode === null) {
      return false;
    }
    try {
      const [record, settings] = await Promise.all([
        this.locations.GetObject(locationID),
        this.settings.getWebshopSettings(),
      ]);
      const isSame = place().locationID === locationID && serviceMode() === mode;
      // A basket that was put together elsewhere keeps the terms that it came with.
      if (!record || !isSame || !allowBasketModification()) {
        return false;
      }
      const before = this.describe();
      this.take(new WebshopLocationViewModel(record, mode, new Date()), settings);
      return this.describe() !== before;
    } catch (error) {
      this.log.error('OrderTerms.refresh', 'catch', error);
      return false;
    }
  }

  /**
   * Whether the order can be placed. If not, the guest is told, and may choose again. Rejects when
   * nobody can say.
   */
  confirm(): Promise<boolean> {
    return this.confirmThat(() => this.offersOrder());
  }

  /** The same for a link that names a service, with or without a location. */
  confirmLink(mode: WebShopMode, location: number | null): Promise<boolean> {
    // Who delivers depends on the address.
    const place = mode === Delivery ? null : location;
    return this.confirmThat(() => this.offers(mode, place));
  }

  /** A guest who is about to order is led back to the basket, to see what has changed. */
  async showChange(): Promise<void> {
    this.state.takenOver.next();
    if (await this.offersOrder().catch(() => true)) {
      this.snackBar.showBasketChange();
    } else {
      await this.tellNotOffered();
    }
  }

  private async followChange(): Promise<void> {
    const isOther = await this.refresh();
    const isWatched = this.changed.observed && this.state.lines().length > 0;
    if (isWatched && (isOther || !(await this.offersOrder()))) {
      this.changed.next();
    }
  }

  /** Whether guests can tip, and what they are asked for. */
  private takeOrdertype({ ordertypes }: WebshopSettings): void {
    const model = ordertypes.find(({ id }) => Number(id) === Number(this.state.serviceMode()));
    this.state.ordertype.update((known) =>
      known && model && JSON.stringify(model) !== JSON.stringify(known.model)
        ? new OrdertypeViewModel(model, known.settingsModel, known.locationIDs, this.log)
        : known,
    );
  }

  /** What the terms make of the basket. */
  private describe(): string {
    const { prices } = this;
    return JSON.stringify([prices.total(), prices.isMinimumReached(), prices.getVatStats()]);
  }

  /** The table itself says what it takes, and a basket that was put together elsewhere is agreed. */
  private async offersOrder(): Promise<boolean> {
    const { locationID, zipCode, city } = this.state.place();
    const mode = this.state.serviceMode()!;
    return (
      mode === OrderToTable ||
      !this.state.allowBasketModification() ||
      this.offers(mode, locationID, { zipCode, city })
    );
  }

  private async offers(
    mode: WebShopMode,
    location: number | null,
    { zipCode, city } = { zipCode: '', city: '' },
  ): Promise<boolean> {
    const [{ ordertypes }, locations] = await Promise.all([
      this.settings.getWebshopSettings(),
      this.locations.GetAllObjects(),
    ]);
    const isInSettings = ordertypes.some(({ id }) => Number(id) === Number(mode));
    if (!isInSettings && !definitionOf(mode)?.worksWithoutSettings) {
      return false;
    }
    // Locations that cannot be read are not gone.
    if (location === null || !locations.length) {
      return true;
    }
    const record = locations.find(({ tes_cus_nr }) => tes_cus_nr === location);
    if (!record?.isOffered || !(mode === Viewing || record.offersService(mode))) {
      return false;
    }
    const areas = record.delivery_areas ?? [];
    const isServed = !areas.length || !!findDeliveryArea(areas, zipCode, city);
    return mode !== Delivery || !zipCode || isServed;
  }

  private async confirmThat(isOffered: () => Promise<boolean>): Promise<boolean> {
    if (await isOffered()) {
      return true;
    }
    // The device may know less than the backend.
    await this.locations.RefreshObjectsFromServer();
    await this.settings.askBackend();
    if (await isOffered()) {
      return true;
    }
    void this.tellNotOffered();
    return false;
  }

  private async tellNotOffered(): Promise<void> {
    if (this.isTelling) {
      return;
    }
    this.isTelling = true;
    const choosesAgain = await this.sheets.openNotOffered().finally(() => (this.isTelling = false));
    if (choosesAgain) {
      void this.router.navigateByUrl('/menuservice');
    }
  }
}
