import { computed, Service, signal } from '@angular/core';
import { BehaviorSubject, Subject } from 'rxjs';
import { VoucherServiceType, WebShopMode } from '../../core/enumerations';
import type { DeliveryArea, LocationOpenDay, OpenTimeRange } from '../../store/models/location';
import { definitionOf } from '../../store/models/ordertype-definitions';
import type { DeliveryAddressViewModel } from '../../store/models/order-data';
import type { DeliveryCountry } from '../../store/models/webshop-settings';
import type { BasketItemViewModel } from '../rules/basket-item';
import type { OrdertypeViewModel } from '../rules/ordertype-view-model';
import type { ServiceTimeViewModel } from '../rules/service-times';

/** Milliseconds that an order is kept after its last change. */
export const orderLifetime = 120 * 60_000;

/** What the restaurant demands. Tabs may know different terms for the same order. */
interface PlaceTerms {
  readonly deliveryArea: readonly DeliveryArea[] | null;
  /** In minutes: until the first time offered, and between two of them. */
  readonly serviceLeadTime: number;
  readonly serviceCycletime: number;
  readonly minimumOrderValue: number;
  readonly deliveryFee: number;
  readonly freeShippingThreshold: number;
  readonly locationOpenDays: readonly LocationOpenDay[] | null;
  /** The hours of the service day, empty when closed. */
  readonly openTimeService: readonly OpenTimeRange[] | null;
}

/** What belongs to the chosen location. With another one it starts afresh. */
export interface OrderPlace extends PlaceTerms {
  /** Customer number. */
  readonly locationID: number | null;
  /** In the language in which it was chosen. */
  readonly locationName: string;
  /** Where the order goes. */
  readonly zipCode: string;
  readonly city: string;
  readonly country: DeliveryCountry | null;
  /** Chosen by a signed-in customer. One that was typed for this order has an empty id. */
  readonly deliveryAddress: DeliveryAddressViewModel;
  /** The customer and the destination that the delivery address is for. */
  readonly addressedTo: string;
  /** The times that were offered last. */
  readonly serviceOpenTimeViewModels: readonly ServiceTimeViewModel[] | null;
  readonly serviceOrderTime: Date | null;
  readonly activeItemGroupId: number | null;
  readonly voucherServiceType: VoucherServiceType | null;
  readonly recommendationIds: readonly number[];
  /** The table's code and name. */
  readonly qrCode: string;
  readonly tableName: string;
  /** Fixed basket: its token, and the addresses that the guest returns to. */
  readonly addPurchaseOrderToken: string;
  readonly returnURLSuccess: string;
  readonly returnURLFail: string;
  readonly returnURLBasket: string;
}

export const noTerms: PlaceTerms = {
  deliveryArea: null,
  serviceLeadTime: 0,
  serviceCycletime: 0,
  minimumOrderValue: 0,
  deliveryFee: 0,
  freeShippingThreshold: 0,
  locationOpenDays: null,
  openTimeService: null,
};

const noPlace: OrderPlace = {
  ...noTerms,
  locationID: null,
  locationName: '',
  zipCode: '',
  city: '',
  country: null,
  deliveryAddress: {},
  addressedTo: '',
  serviceOpenTimeViewModels: null,
  serviceOrderTime: null,
  activeItemGroupId: null,
  voucherServiceType: null,
  recommendationIds: [],
  qrCode: '',
  tableName: '',
  addPurchaseOrderToken: '',
  returnURLSuccess: '',
  returnURLFail: '',
  returnURLBasket: '',
};

export enum TrinkgeldInputMethod {
  /** The amount follows from the percentage and the basket. */
  Percentage = 0,
  /** The percentage follows from the amount. */
  Fixed = 1,
}

/** The guest's current order: state only. The services beside it make the changes. */
@Service()
export class OrderState {
  readonly serviceMode = signal<WebShopMode | null>(null);
  readonly ordertype = signal<OrdertypeViewModel | null>(null);
  /** Letter of the product range. */
  readonly sortiment = signal('');
  readonly servicePe = signal<number | null>(null);

  readonly place = signal(noPlace);
  /** The location's VAT rate, which is also that of the delivery fee. */
  readonly locationMwst1 = signal(0);
  readonly useFreeShipping = signal(false);

  /** Whether the restore point is written: not after a change of location, until the first dish. */
  readonly isInitialized = signal(false);
  /** A product is on offer while its stock exceeds this number; `null` switches the check off. */
  readonly availabilityMinimum = signal<number | null>(null);

  readonly lines = signal<readonly BasketItemViewModel[]>([]);
  /** When the last line was taken out, in milliseconds; 0 unless that is why the basket is empty. */
  emptiedAt = 0;
  readonly allowBasketModification = signal(true);
  readonly orderComment = signal('');
  readonly orderASAP = signal(false);

  readonly trinkgeldInputMethod = signal(TrinkgeldInputMethod.Percentage);
  readonly trinkgeldPercentage = signal(0);
  readonly trinkgeldValue = signal(0);

  /** The guest is a registered customer, as far as the order has taken notice. */
  readonly loginState = signal(false);
  /** The customer's own price level and discounts. */
  readonly userPe = signal<number | null>(null);
  readonly userDiscountPercent = signal(0);
  readonly webvoucherDiscountPercent = signal(0);
  /** The higher of the two discounts; they never add up. */
  readonly discountPercent = computed(() =>
    Math.max(this.userDiscountPercent(), this.webvoucherDiscountPercent()),
  );

  /** Goods that leave the house have their own deposit and VAT. */
  readonly isServiceAusserHaus = computed(() => !!definitionOf(this.serviceMode())?.isAusserHaus);

  /** Another tab, the table or new terms changed the basket: what was built from it is void. */
  readonly takenOver = new Subject<void>();

  private readonly cart = new BehaviorSubject<readonly BasketItemViewModel[]>([]);
  readonly ShippingCartObserver = this.cart.asObservable();
  /** Also tells of what the guest has chosen beside the lines, such as time and destination. */
  readonly placeChanged = new Subject<void>();

  changePlace(change: Partial<OrderPlace>): void {
    this.place.update((place) => ({ ...place, ...change }));
    this.placeChanged.next();
  }

  /** Puts the line in the place of the one with its id; with a count of 0 it leaves the basket. */
  replaceLine(line: BasketItemViewModel): void {
    this.lines.update((lines) =>
      lines.flatMap((other) => (other.id !== line.id ? other : line.count ? line : [])),
    );
    this.emptiedAt = this.lines().length ? 0 : Date.now();
  }

  /** The first line begins a new order, unless another was taken out less than two hours ago. */
  appendLine(line: BasketItemViewModel): void {
    if (Date.now() - this.emptiedAt >= orderLifetime) {
      this.startAfresh();
    }
    this.lines.update((lines) => [...lines, line]);
  }

  announceBasket(): void {
    if (this.lines().length) {
      this.emptiedAt = 0;
    }
    this.cart.next(this.lines());
  }

  /** Time and tip that the guest has chosen belong to one order. The next one has the usual tip. */
  startAfresh(): void {
    if (this.lines().length) {
      return;
    }
    this.trinkgeldInputMethod.set(TrinkgeldInputMethod.Percentage);
    this.trinkgeldPercentage.set(this.ordertype()?.tip_percentage ?? 0);
    if (definitionOf(this.serviceMode())?.hasTimeSelection) {
      this.changePlace({ serviceOrderTime: null });
    }
  }

  forgetPlace(): void {
    this.isInitialized.set(false);
    this.place.set(noPlace);
    this.trinkgeldValue.set(0);
    this.lines.set([]);
    this.emptiedAt = 0;
  }

  forgetService(): void {
    this.serviceMode.set(null);
    this.trinkgeldInputMethod.set(TrinkgeldInputMethod.Percentage);
    this.orderComment.set('');
    this.orderASAP.set(false);
  }
}
