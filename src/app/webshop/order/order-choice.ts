import { inject, Service, signal } from '@angular/core';
import { Router } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import { Ordertype, VoucherServiceType, WebShopMode } from '../../core/enumerations';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { CoreLogService } from '../../core/log/core-log.service';
import { logFailure } from '../../core/log/log-failure';
import { Lock } from '../../core/utilities/lock';
import { ViewTypeService } from '../../core/views/view-type.service';
import type { WebshopLocationViewModel } from '../../locations/data/location-view-models';
import { LocationService } from '../../locations/data/location.service';
import { definitionOf } from '../../store/models/ordertype-definitions';
import type { WebshopSettings } from '../../store/models/webshop-settings';
import { CustomerTerms } from './customer-terms';
import { leaveLink } from './menu-link';
import { OrderCustomer } from './order-customer';
import { OrderSettings } from './order-settings';
import { OrderState } from './order-state';
import { OrderTerms } from './order-terms';
import { RestorePoint } from './restore-point';
import { TableBasket } from './table-basket';
import { WebshopOrdertypesService } from './webshop-ordertypes.service';

const hive = 0;
const termsKey = 'gtc';

/** How the guest orders, and where. */
@Service()
export class OrderChoice {
  private readonly log = inject(CoreLogService);
  private readonly router = inject(Router);
  private readonly environment = inject(CoreCOMService).environment;
  private readonly view = inject(ViewTypeService);
  private readonly locations = inject(LocationService);
  private readonly ordertypes = inject(WebshopOrdertypesService);
  private readonly state = inject(OrderState);
  private readonly settings = inject(OrderSettings);
  private readonly customer = inject(OrderCustomer);
  private readonly customerTerms = inject(CustomerTerms);
  private readonly terms = inject(OrderTerms);
  private readonly restorePoint = inject(RestorePoint);
  private readonly table = inject(TableBasket);
  private readonly acceptedTerms = signal(false);
  /** Of two quick choices the later one counts, however long each takes. */
  private readonly choices = new Lock();

  get hasAcceptedAGB(): boolean {
    return this.acceptedTerms();
  }

  /** Only at a table is the acceptance stored beyond this order. */
  set hasAcceptedAGB(hasAccepted: boolean) {
    this.acceptedTerms.set(hasAccepted);
    if (this.state.serviceMode() === WebShopMode.OrderToTable) {
      this.environment.valueStorage.set(hive, termsKey, hasAccepted).catch(() => undefined);
    }
  }

  async setServiceMode(
    mode: WebShopMode,
    checksVoucher: boolean,
    voucherServiceType: VoucherServiceType | null,
  ): Promise<WebShopMode> {
    if (mode !== WebShopMode.Viewing) {
      leaveLink();
    }
    if (await this.takeMode(mode, checksVoucher, voucherServiceType)) {
      await this.customerTerms.recall();
      await this.customerTerms.refresh(false);
    }
    return mode;
  }

  /** True when the mode has changed, and with it the customer's prices. */
  takeMode(
    mode: WebShopMode,
    checksVoucher = false,
    voucherServiceType: VoucherServiceType | null = null,
  ): Promise<boolean> {
    return this.choices.run(async () => {
      // The order is touched only when all that the new mode needs is there.
      const [settings, ordertype, hasAccepted] = await Promise.all([
        this.settings.getWebshopSettings(),
        firstValueFrom(this.ordertypes.getOrdertypeByID(mode)),
        mode === WebShopMode.OrderToTable && this.readAcceptedTerms(),
      ]);
      const { serviceMode, place } = this.state;
      const service = this.serviceOf(mode, settings);
      const { voucherServiceType: voucher } = place();
      const isOtherVoucher = checksVoucher && voucher !== null && voucher !== voucherServiceType;
      if ((serviceMode() !== null && serviceMode() !== mode) || isOtherVoucher) {
        this.resetAll(mode === WebShopMode.OrderToTable);
      }
      this.acceptedTerms.set(hasAccepted);
      // What is in the basket stays what it is: credit for a voucher, or a voucher to give away.
      const held = this.state.lines().length ? place().voucherServiceType : null;
      const isNew = serviceMode() !== mode;
      serviceMode.set(mode);
      this.state.ordertype.set(ordertype ?? null);
      this.state.changePlace({
        voucherServiceType:
          voucherServiceType ??
          held ??
          (mode === WebShopMode.Webvoucher ? VoucherServiceType.Order : null),
      });
      if (service) {
        this.state.servicePe.set(service.default_pe);
        this.state.sortiment.set(service.sortiment);
      }
      this.state.startAfresh();
      return isNew;
    });
  }

  /**
   * For a guest who chooses a location, maybe the same again. Whether it was accepted shows in the
   * order's location afterwards.
   */
  setServiceLocationInfo(
    location: WebshopLocationViewModel,
    zipCode: string,
    city: string,
  ): Promise<void> {
    this.state.startAfresh();
    return this.tryLocation(location, zipCode, city);
  }

  async setServiceLocationByID(id: number): Promise<void> {
    const location = await logFailure(
      this.log,
      'WebshopService.setServiceLocationByID',
      '_locationService.GetWebshopLocationViewModelByID',
      this.locations.GetWebshopLocationInfoViewModel(this.state.serviceMode()!, id),
    );
    await this.tryLocation(location, '', '');
    if (this.state.place().locationID !== id) {
      throw new Error(`location ${id} was not taken over`);
    }
  }

  /** The only location that offers a service is chosen at once, unless that would drop an order. */
  async HasSingleLocation(mode: WebShopMode): Promise<boolean> {
    const tag = 'MenuServiceSelectorComponent.checkSingleLocation';
    const { locations } = await this.settings.getMenuSettings();
    const offering = await logFailure(
      this.log,
      tag,
      '_locationService.GetWebshopGuardSingleLocationData',
      this.locations.GetWebshopGuardSingleLocationData(mode, locations),
    );
    const [only] = offering;
    const hasOrderElsewhere =
      this.state.lines().length && this.state.place().locationID !== only?.tes_cus_nr;
    if (offering.length !== 1 || hasOrderElsewhere) {
      return false;
    }
    await logFailure(
      this.log,
      tag,
      '_webshopService.setServiceLocationByID',
      this.setServiceLocationByID(only.tes_cus_nr),
    );
    return true;
  }

  /** Makes the order ready for lines. False without a service mode, which the guest then chooses. */
  async initializeService(): Promise<boolean> {
    if (this.state.serviceMode() === null) {
      const text = 'Tried to initialize while ServiceMode null';
      this.log.error('WebshopService.initializeService', text);
      this.resetWebshopService();
      void this.router.navigateByUrl('/menuservice');
      return false;
    }
    if (!this.state.ordertype() && !definitionOf(this.state.serviceMode())?.worksWithoutSettings) {
      throw new Error('the shop does not offer this service');
    }
    if (!this.state.isInitialized()) {
      await this.customer.getOrderData();
      const settings = await this.settings.getWebshopSettings();
      const { article_availability, article_availability_minimum = 0 } = settings;
      const minimum = article_availability ? article_availability_minimum : null;
      this.state.availabilityMinimum.set(minimum);
      this.state.isInitialized.set(true);
    }
    return true;
  }

  resetWebshopService(): void {
    this.resetAll(false);
  }

  resetWebshopLocationService(): void {
    this.resetPlace(false);
  }

  /** Credit goes to the customer's own voucher, so that its order ends with the sign-in. */
  endVoucherCharge(): void {
    if (this.state.place().voucherServiceType === VoucherServiceType.Charge) {
      this.resetWebshopService();
    }
  }

  /** While a basket from elsewhere is paid, it cannot be changed and nothing leads away from it. */
  toggleFixedMode(isFixed: boolean): void {
    this.view.navigationEnabled = !isFixed;
    this.state.allowBasketModification.set(!isFixed);
  }

  private resetAll(staysAtTable: boolean): void {
    this.state.forgetService();
    this.resetPlace(staysAtTable);
    void this.restorePoint.save();
  }

  /** A guest who has just sat down keeps the connection to the table. */
  private resetPlace(staysAtTable: boolean): void {
    this.state.forgetPlace();
    this.toggleFixedMode(false);
    if (!staysAtTable) {
      this.table.disconnect();
    }
    this.state.announceBasket();
  }

  /** A failure is logged, and leaves the order without the location. */
  private async tryLocation(
    location: WebshopLocationViewModel,
    zipCode: string,
    city: string,
  ): Promise<void> {
    try {
      await this.choices.run(async () => {
        if (await this.initializeService()) {
          await this.takeLocation(location, zipCode, city);
        }
      });
    } catch (error) {
      this.log.error('WebshopService.setServiceLocationInfo', 'try catch', error);
    }
  }

  private async takeLocation(
    location: WebshopLocationViewModel,
    zipCode: string,
    city: string,
  ): Promise<void> {
    const settings = await this.settings.getWebshopSettings();
    const mode = this.state.serviceMode();
    const { locationID, voucherServiceType } = this.state.place();
    if (locationID !== null && locationID !== location.tes_cus_nr) {
      leaveLink();
      this.resetPlace(mode === WebShopMode.OrderToTable);
      this.state.changePlace({ voucherServiceType });
      this.state.startAfresh();
    }
    this.state.changePlace({
      locationID: location.tes_cus_nr,
      locationName: location.label,
      zipCode,
      city,
    });
    this.terms.take(location, settings);
    await this.customer.initialize();
  }

  /** Price level and product range. Vouchers without a type of their own borrow a range. */
  private serviceOf(mode: WebShopMode, { ordertypes }: WebshopSettings) {
    const find = (id: number) => ordertypes.find((ordertype) => ordertype.id === id);
    const ordertype = find(mode);
    if (!ordertype && mode === WebShopMode.Webvoucher) {
      const { sortiment } = find(Ordertype.delivery) ?? ordertypes[0];
      return { default_pe: 0, sortiment };
    }
    if (!ordertype) {
      const text = 'could not find ordertype infos for sortiment and';
      this.log.error('WebshopService.setServiceMode', text);
    }
    return ordertype;
  }

  /** Whether the guest has accepted the terms before; that acceptance does not expire. */
  private async readAcceptedTerms(): Promise<boolean> {
    try {
      const stored = await this.environment.valueStorage.get(hive, termsKey);
      return this.acceptedTerms() || stored === true;
    } catch (error) {
      this.log.error('WebshopService.setServiceMode', 'valueStorage.get gtc catch', error);
      return this.acceptedTerms();
    }
  }
}
