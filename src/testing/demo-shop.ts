/*
 * Runs the real order service in a test, with a made-up company as backend and recorders in place
 * of router, sheets and snack bar. Requests go from the stores through the device to the reply
 * method, which reads the company data at that moment. Opening configures a new TestBed over the
 * same device, and closing destroys only the TestBed, so stored values outlive a reload. Tests
 * change the company, the customer or the queued answers beforehand and read the recorded sheets,
 * messages and pages afterwards.
 */
import { EnvironmentProviders, Provider } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { firstValueFrom, Subject } from 'rxjs';
import { ContentType, WebShopMode } from '../app/core/enumerations';
import { CoreCOMService } from '../app/core/environment/core-com.service';
import { CoreLogService } from '../app/core/log/core-log.service';
import { InHouseOrderService } from '../app/inhouse/table/in-house-order.service';
import { TABLE_SEAT } from '../app/webshop/order/table-seat';
import { ObjObsInjectHelper } from '../app/store/obj-obs-inject-helper';
import { ObjectObserverData, ProductObserverData } from '../app/store/object-observer-data';
import { ObjectObserverRegistry } from '../app/store/object-observer-registry';
import { ValueStorage } from '../app/store/value-storage';
import { WebshopService } from '../app/webshop/order/webshop.service';
import { StoreDevice } from './store-device';
import { provideSheets, provideSnackBar } from './messages';

const ordertype = {
  sortiment: 'A',
  default_pe: 1,
  tip_percentage: 0,
  customer_input_fields: '',
};

/**
 * Spreading copies only the top level, so all products share this one prices array. A test that
 * needs prices should replace the array, not push into it.
 */
const product = {
  usingtype: 0,
  wgr_grp_id_item: 1,
  saleable: true,
  deleted: false,
  scheduled: false,
  dep: 0,
  dep_ah: 0,
  dep_with_extras: 0,
  dep_with_extras_ah: 0,
  prices: [],
  noDiscount: false,
  minDiscountPrice: 0,
};

/** A small company: one location, a pizza, a cola, wine from 18 and spirits from 21. */
export function demoCompany() {
  // The locations differ on purpose-relevant points: 101 delivers and uses euros, 102 offers no
  // delivery and uses francs. Both open from 11:00 to 22:00 on all weekdays for types 1 and 2. The
  // lists are built anew on each call, so a test may change them.
  return {
    settings: {
      id: 0,
      ordertypes: [
        { ...ordertype, id: 1, can_request_tip: true, request_tip: true, tip_percentage: 10 },
        { ...ordertype, id: 2 },
        { ...ordertype, id: 3 },
        { ...ordertype, id: 8 },
      ],
      use_free_shipping: true,
      free_shipping_threshold: 30,
      use_ask_age: true,
      vacation_notification: false,
      holidays: [],
    } as Record<string, unknown>,
    menuSettings: { id: 0, locations: [101, 102] } as object | undefined,
    locations: [101, 102].map((tes_cus_nr) => ({
      tes_cus_nr,
      label_de: tes_cus_nr === 101 ? 'Demo Mitte' : 'Demo Ost',
      street: 'Hauptstr. 1',
      currencySymbol: tes_cus_nr === 101 ? '€' : 'CHF',
      participate: true,
      deleted: false,
      mwst1: 19,
      service_pickup: true,
      service_delivery: tes_cus_nr === 101,
      service_webvoucher: true,
      open_days: [1, 2].flatMap((type) =>
        [1, 2, 3, 4, 5, 6, 7].map((weekday) => ({
          type,
          weekday,
          open: true,
          times: [{ start_hms: 110000, end_hms: 220000 }],
        })),
      ),
      pickup_lead_time: 30,
      pickup_beat: 15,
      delivery_lead_time: 45,
      delivery_beat: 15,
      delivery_areas: [{ zip: '10115', city: '', minimum_order_value: 15, delivery_fee: 2.5 }],
    })),
    products: [
      { ...product, id: 1, product_id: 901, label_de: 'Pizza', price: 9.5, vat: 19, vat_ah: 7 },
      {
        ...product,
        id: 2,
        product_id: 902,
        label_de: 'Cola',
        price: 2.8,
        dep: 0.25,
        dep_ah: 0.25,
        vat: 19,
        vat_ah: 19,
        wgr_grp_id_item: 2,
      },
      {
        ...product,
        id: 3,
        product_id: 903,
        label_de: 'Wein',
        price: 5,
        vat: 19,
        vat_ah: 19,
        ask_age: 18,
      },
      {
        ...product,
        id: 4,
        product_id: 904,
        label_de: 'Gin',
        price: 8,
        vat: 19,
        vat_ah: 19,
        ask_age: 21,
      },
    ] as Record<string, unknown>[],
    details: [] as Record<string, unknown>[],
    /** Put together elsewhere. */
    baskets: [] as object[],
  };
}

/** The guest's order over real services and stores, on a device that survives a reload. */
export class DemoShop {
  /**
   * Read again on each request, so a change counts from the next time the app asks the backend.
   */
  readonly company = demoCompany();
  /**
   * Created once per shop and never replaced by a reload; what the app has stored survives here.
   */
  readonly device = new StoreDevice();
  readonly customer = {
    record: undefined as object | undefined,
    /** The backend does not answer, and only what the device knows is there. */
    isSilent: false,
    changed: new Subject<void>(),
  };
  /** What the guest answers to the next sheets; then every sheet is closed without an answer. */
  readonly answers: unknown[] = [];
  /** The data of the sheets that opened. */
  readonly sheets: Record<string, unknown>[] = [];
  readonly messages: string[] = [];
  readonly pages: string[] = [];
  /** Providers that replace the default ones. */
  readonly providers: (Provider | EnvironmentProviders)[] = [];
  /**
   * Unset until the app has been started, and replaced by each further start.
   */
  service!: WebshopService;

  constructor() {
    this.device.answer = (path, body) => this.reply(path, body);
  }

  /** Closes the app once all pending work has ended. */
  async close(): Promise<void> {
    // Work that ends after the reset would meet a destroyed injector, so it gets 10 ms first.
    // Under fully faked timers this waits until the test moves the clock.
    await new Promise((resolve) => setTimeout(resolve, 10));
    TestBed.resetTestingModule();
  }

  /** Opens the app, with what it has kept on the device, and waits for the order of last time. */
  async open(): Promise<WebshopService> {
    const service = this.start();
    await firstValueFrom(service.getFullyLoadedObservable);
    return service;
  }

  /**
   * Does not wait for loading and does not reset TestBed. An earlier app must have been closed or
   * reset first, since TestBed cannot be configured again once something was injected.
   */
  start(): WebshopService {
    const stores: [ContentType, ObjectObserverData?][] = [
      [ContentType.Location],
      [ContentType.MenuSettings],
      [ContentType.WebshopSettings],
      [ContentType.Navigation],
      [ContentType.ArticleAvailabililty],
      [ContentType.Local_ValueStorage],
      ...[101, 102].map((location): [ContentType, ObjectObserverData] => [
        ContentType.sub_Product,
        new ProductObserverData(location, 'A'),
      ]),
    ];
    // The registry is reached statically, so a TestBed reset does not clear it. Its observers are
    // released here so that a new start does not go on with those of the previous app. Products
    // need one release per location.
    stores.forEach(([type, data]) => void ObjectObserverRegistry.ReleaseObjectObserver(type, data));
    const { helper, log } = this.device;
    const User = {
      ObserveUserDataChanged: this.customer.changed,
      // A forced request to a silent backend stays pending for good, as opposed to failing.
      // Without force the known record still comes back.
      GetUserInfo: async (force = false) =>
        force && this.customer.isSilent ? new Promise(() => {}) : this.customer.record,
      GetStoredUserInfo: async () => this.customer.record,
    };
    Object.assign(helper.quendoServer, { User });
    // A getter, because the storage must come from the TestBed that is current when it is read,
    // and nothing may be injected before the configuration below. It is configurable so that the
    // next start can define it again on the same device.
    Object.defineProperty(helper.coreCOMService.environment, 'valueStorage', {
      get: () => TestBed.inject(ValueStorage),
      configurable: true,
    });
    const goTo = (page: string) => this.pages.push(page);
    const open = (_: unknown, { data }: { data: Record<string, unknown> }) => {
      this.sheets.push(data);
      const dismissed = new Subject<unknown>();
      // The answer is taken when the timeout fires, not when the sheet opens. The delay also gives
      // the opener time to subscribe, as a plain Subject does not repeat a value. An empty queue
      // yields undefined, as for a sheet closed without an answer.
      setTimeout(() => dismissed.next(this.answers.shift()));
      return { afterDismissed: () => dismissed };
    };
    // The shop's own providers come last, since the later of two providers for a token wins.
    // Navigation is only recorded, with the parts of a route joined by slashes.
    TestBed.configureTestingModule({
      providers: [
        { provide: TABLE_SEAT, useValue: async () => TestBed.inject(InHouseOrderService) },
        { provide: ObjObsInjectHelper, useValue: helper },
        { provide: CoreCOMService, useValue: helper.coreCOMService },
        { provide: CoreLogService, useValue: log },
        {
          provide: Router,
          useValue: { navigateByUrl: goTo, navigate: (to: unknown[]) => goTo(to.join('/')) },
        },
        provideSheets(open),
        provideSnackBar((text: string) => this.messages.push(text)),
        this.providers,
      ],
    });
    this.service = TestBed.inject(WebshopService);
    return this.service;
  }

  /**
   * Needs a started app. The mode is settled before the location is set, as both calls change the
   * same order.
   */
  async choose(mode: WebShopMode, location = 101): Promise<WebshopService> {
    await this.service.setServiceMode(mode);
    await this.service.setServiceLocationByID(location);
    return this.service;
  }

  private reply(path: string, { id }: Record<string, unknown>): object {
    const { company } = this;
    // A fixed time on the day of the tests, so replies do not depend on the clock.
    const stamp = { request_at_ymd: 20261218, request_at_hms: 120000 };
    switch (path) {
      case 'location/GetNewLocations2':
        return { ...stamp, locations: company.locations };
      case 'menu/GetNewMenuSettings2':
        // A test that sets menuSettings to undefined gets a company without any: the list is
        // empty.
        return { ...stamp, settings: company.menuSettings ? [company.menuSettings] : [] };
      case 'webshop/GetNewWebshopSettings2':
        return { ...stamp, settings: [company.settings] };
      case 'menu/GetNewProducts4':
        return { ...stamp, products: company.products };
      // The only reply that looks at the request; an id without details leaves the field
      // undefined.
      case 'menu/GetNewProductDetails3':
        return {
          ...stamp,
          product_details: company.details.find((details) => details['id'] === id),
        };
      case 'reservation/GetBasket':
        return { ...stamp, basket: company.baskets };
      // Other paths get empty lists too, so an unexpected request passes without failing the test.
      default:
        return { ...stamp, article_availability: [], navigation: [] };
    }
  }
}
