import { computed, inject, Service, signal } from '@angular/core';
import { Subject } from 'rxjs';
import { furtherAddressChange } from '../../account/access/address-lines';
import { WebShopMode } from '../../core/enumerations';
import { currentLocale } from '../../core/language/current-locale';
import { CoreLogService } from '../../core/log/core-log.service';
import { logFailure } from '../../core/log/log-failure';
import type { DeliveryArea } from '../../store/models/location';
import { AddressType, UserAddressViewModel } from '../../store/models/customer';
import type {
  DeliveryAddressViewModel,
  WebshopOrderDataViewModel,
} from '../../store/models/order-data';
import type {
  CustomerInputFieldSetting,
  DeliveryCountry,
} from '../../store/models/webshop-settings';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
import { UserHelperService } from '../../store/user/user-helper.service';
import { UserProfileService } from '../../store/user/user-profile.service';
import { offersFreeShipping } from '../rules/basket-sums';
import {
  addressInputFields,
  customerInputFields,
  CustomerInputFieldViewModel,
} from '../rules/customer-input-fields';
import { isInDeliveryArea } from '../rules/delivery-destination';
import { OrderSettings } from './order-settings';
import { OrderState } from './order-state';

function countryName({ country_de, country_en }: DeliveryCountry): string {
  return (currentLocale() !== 'de' && country_en) || (country_de ?? '');
}

/** Who orders, and where the order goes. */
@Service()
export class OrderCustomer {
  private readonly log = inject(CoreLogService);
  private readonly user = inject(ObjObsInjectHelper).quendoServer.User;
  private readonly userHelper = inject(UserHelperService);
  private readonly userProfile = inject(UserProfileService);
  private readonly settings = inject(OrderSettings);
  private readonly state = inject(OrderState);
  private newestLoad = 0;

  readonly orderData = signal<WebshopOrderDataViewModel | null>(null);
  readonly deliveryAddress = computed(() => this.state.place().deliveryAddress);
  /**
   * The fields follow the order type and the sign-in. There are none before a location is chosen.
   */
  readonly inputFields = computed(() => {
    const ordertype = this.state.ordertype();
    const hasPlace = this.state.place().locationID !== null;
    return ordertype && hasPlace ? this.createInputFields(ordertype.customer_input_fields) : null;
  });
  /** What is known of the delivery address before one is chosen. */
  readonly destinationAddress = computed<DeliveryAddressViewModel>(() => {
    const { zipCode, city, country } = this.state.place();
    if (this.state.serviceMode() === WebShopMode.Delivery) {
      return { zip_code: zipCode, city };
    }
    return country ? { country: countryName(country) } : {};
  });
  /** The order data are those of another customer, or of none. */
  readonly customerChanged = new Subject<void>();

  /** Cached between calls. For a signed-in customer the data come from the account. */
  async getOrderData(): Promise<WebshopOrderDataViewModel> {
    const data = this.orderData();
    if (data) {
      return data;
    }
    return this.userHelper.IsRegistered ? this.loadFromAccount() : this.startAfresh();
  }

  async initialize(): Promise<void> {
    if (this.state.loginState()) {
      await this.getOrderData();
    } else {
      this.startAfresh();
    }
    this.applyDestination();
  }

  /** Keeps the present order data until the account has been loaded. */
  async followAccount(): Promise<void> {
    if (this.state.loginState()) {
      await this.loadFromAccount();
      this.applyDestination();
    }
  }

  async changeCustomer(): Promise<void> {
    this.forgetCustomer();
    if (this.state.loginState()) {
      await this.loadFromAccount();
    } else {
      this.startAfresh();
    }
    this.applyDestination();
    this.customerChanged.next();
  }

  forgetCustomer(): void {
    this.state.changePlace({ addressedTo: '', deliveryAddress: {} });
  }

  /**
   * The destination goes into the order data of a guest. A customer's account keeps its own
   * address, and a delivery address chosen for the same destination stays.
   */
  applyDestination(): void {
    const { zipCode, city, country, addressedTo } = this.state.place();
    if (!this.state.loginState()) {
      this.orderData.update((data) => ({
        ...data,
        ...(zipCode && { zip_code: zipCode }),
        ...(city && { city }),
        ...(country && { country: countryName(country) }),
      }));
      return;
    }
    const mode = this.state.serviceMode();
    const { email } = this.orderData() ?? {};
    const destination = JSON.stringify([mode, zipCode, city, country?.country_de, email]);
    if (destination === addressedTo) {
      return;
    }
    if (mode === WebShopMode.Delivery || (mode === WebShopMode.Retail && country)) {
      this.forgetDeliveryAddress();
      this.state.changePlace({ addressedTo: destination });
    }
  }

  forgetDeliveryAddress(): void {
    this.state.changePlace({ deliveryAddress: this.destinationAddress() });
  }

  getDeliveryCountries(): DeliveryCountry[] {
    if (this.state.serviceMode() !== WebShopMode.Retail) {
      return [];
    }
    const countries = this.settings.current()?.delivery_countries ?? [];
    return countries.toSorted((a, b) => a.country_de.localeCompare(b.country_de));
  }

  selectDeliveryCountry(country: DeliveryCountry): void {
    this.takeCountry(country);
    this.applyDestination();
  }

  /** Also for new terms of the chosen country, which leave the delivery address as it is. */
  takeCountry(country: DeliveryCountry): void {
    this.state.changePlace({
      country,
      minimumOrderValue: country.minimum_order_value,
      deliveryFee: country.delivery_fee,
      freeShippingThreshold: country.free_shipping_threshold ?? 0,
    });
    this.state.useFreeShipping.set(offersFreeShipping(country));
  }

  /** Without areas of its own, the address is looked up in those of the chosen location. */
  isDeliveryAddressValid(
    zipCode: string,
    city: string,
    areas: readonly DeliveryArea[] | null = this.state.place().deliveryArea,
  ): boolean {
    const mode = this.state.serviceMode();
    return (
      mode === WebShopMode.Retail ||
      (mode === WebShopMode.Delivery && isInDeliveryArea(zipCode, city, areas))
    );
  }

  /** Location and fee were chosen for one destination, so the order has to go there. */
  isAtDestination(zipCode: string, city: string): boolean {
    const place = this.state.place();
    return (
      this.state.serviceMode() !== WebShopMode.Delivery ||
      (zipCode === place.zipCode && (!place.city || city === place.city))
    );
  }

  /** The postal code stays that of the destination, unless that is a whole country. */
  setDeliveryAddress(address: DeliveryAddressViewModel): void {
    const { id, co, address: street, addition, city, country, mobilePhone, selected } = address;
    const isShipped = this.state.serviceMode() === WebShopMode.Retail;
    const deliveryAddress = {
      id: id ?? '',
      address_type: AddressType.Delivery,
      co: co?.trim() ?? '',
      address: street?.trim() ?? '',
      addition: addition?.trim() ?? '',
      zip_code: isShipped ? (address.zip_code?.trim() ?? '') : this.state.place().zipCode,
      city: city?.trim() ?? '',
      country: country?.trim() ?? '',
      mobilePhone: mobilePhone?.trim() ?? '',
      selected,
    };
    this.state.changePlace({ deliveryAddress });
  }

  createInputFields(settings: CustomerInputFieldSetting[] | null): CustomerInputFieldViewModel[] {
    const isDelivery = this.state.serviceMode() === WebShopMode.Delivery;
    return customerInputFields(settings, isDelivery && this.state.loginState());
  }

  getAddressInputFields(): CustomerInputFieldViewModel[] {
    return addressInputFields(this.state.ordertype()?.customer_input_fields);
  }

  /** Failures of both are logged with the request; the order goes on without them. */
  saveNewAddress(address: DeliveryAddressViewModel): void {
    // The same result page may be opened again, from the history of an outside payment page.
    const isKnown = this.orderData()?.furtherAddresses?.some((known) =>
      (['co', 'address', 'addition', 'zip_code', 'city'] as const).every(
        (line) => (known[line] ?? '') === (address[line] ?? ''),
      ),
    );
    if (address.id || isKnown || !this.getAddressInputFields().length) {
      return;
    }
    const members = this.getAddressInputFields().map(({ fieldName }) => [
      fieldName,
      address[fieldName as keyof UserAddressViewModel],
    ]);
    const record = furtherAddressChange(Object.fromEntries(members));
    this.user.SetCustomerFurtherAddressDataModel('', record).catch(() => undefined);
  }

  saveMainAddress(
    data: WebshopOrderDataViewModel,
    fields: readonly CustomerInputFieldViewModel[],
  ): void {
    const members = fields.map(({ fieldName }) => [
      fieldName,
      data[fieldName as keyof WebshopOrderDataViewModel],
    ]);
    this.user.SetCustomerMainAddress(Object.fromEntries(members)).catch(() => undefined);
  }

  private startAfresh(): WebshopOrderDataViewModel {
    this.newestLoad++;
    const data = {};
    this.orderData.set(data);
    return data;
  }

  private async loadFromAccount(): Promise<WebshopOrderDataViewModel> {
    const load = ++this.newestLoad;
    const step = 'GetWebshopOrderDataViewModel';
    const data = await logFailure(
      this.log,
      'WebshopService.' + step,
      step,
      this.userProfile.GetWebshopOrderDataViewModel(),
    );
    if (load === this.newestLoad) {
      this.orderData.set(data);
    }
    return data;
  }
}
