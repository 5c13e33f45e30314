/*
 * Gathers the kiosk's services behind one object for the screens and keeps no state of its own. A
 * call from a screen goes straight to the service that owns the matter, and news comes back
 * through the forwarded `ev` streams or through values read again. Bound methods and streams are
 * taken over once, when this service is created; arrow functions and getters ask the owner at each
 * use. A value that can change therefore needs one of the latter two.
 */
import { inject, Service } from '@angular/core';
import { CoreLogService } from '../../core/log/core-log.service';
import type { OperationCard } from './bridge/frames';
import { InactivityWatch } from './inactivity-watch';
import { KioskAvailability } from './kiosk-availability';
import { KioskBridge } from './kiosk-bridge';
import { KioskCatalogue } from './kiosk-catalogue';
import { KioskFlow } from './kiosk-flow';
import { KioskLocale } from './kiosk-locale';
import { KioskOrder } from './kiosk-order';
import { KioskPayment } from './kiosk-payment';
import { KioskProducts } from './kiosk-products';
import { KioskQuestions } from './kiosk-questions';
import { KioskScans } from './kiosk-scans';
import { KioskStartUp } from './kiosk-start-up';
import { InitialisationStatus, KioskTerminal } from './kiosk-terminal';

/**
 * The kiosk as its screens see it. They keep no state of the order, and navigate only through here.
 * What they read in a template or a computed value follows by itself.
 */
@Service()
export class SOTService {
  /**
   * Public, unlike the services below, so that whoever holds this service can also log through it.
   */
  readonly coreLogService = inject(CoreLogService);
  /**
   * The injected services have to stay above the forwards, because initialisers run from top to
   * bottom and `this.startUp.init` is read at once.
   */
  private readonly terminal = inject(KioskTerminal);
  private readonly startUp = inject(KioskStartUp);
  private readonly locale = inject(KioskLocale);
  private readonly products = inject(KioskProducts);
  private readonly catalogue = inject(KioskCatalogue);
  private readonly availability = inject(KioskAvailability);
  private readonly order = inject(KioskOrder);
  private readonly flow = inject(KioskFlow);
  private readonly watch = inject(InactivityWatch);
  private readonly questions = inject(KioskQuestions);
  private readonly scans = inject(KioskScans);
  private readonly payment = inject(KioskPayment);
  private readonly bridge = inject(KioskBridge);

  // Start-up and settings
  readonly init = this.startUp.init.bind(this.startUp);
  /**
   * The very object of the terminal, not a copy. This service adds no clean-up to the streams it
   * forwards, so subscribers end their subscriptions themselves.
   */
  readonly evInitalisationStatusChanged = this.terminal.evInitalisationStatusChanged;
  /**
   * Reads the settings at each call; storing the result of `settings()` here would freeze the
   * state at creation.
   */
  readonly GetSettings = () => this.terminal.settings();
  /**
   * Asynchronous in its signature only: nothing is awaited, and the promise holds whatever
   * `content` has at the moment of the call.
   */
  readonly getWebshopSettingsDataModel = async () => this.products.content.webshopSettings;
  /** The settings without waiting; they are loaded before any screen of an order opens. */
  readonly GetWebshopSettings = () => this.products.content.webshopSettings;

  // Language
  readonly LocaleChanged = this.locale.LocaleChanged;
  /**
   * `bind` keeps the owner as `this`, so that the method can be handed on as a callback or called
   * from a template.
   */
  readonly GetCurrentLanguage = this.locale.GetCurrentLanguage.bind(this.locale);
  readonly ChangeLanguage = this.locale.ChangeLanguage.bind(this.locale);
  readonly TranslateKeyToLanguage = this.locale.TranslateKeyToLanguage.bind(this.locale);
  readonly formatCurrency = this.locale.formatCurrency.bind(this.locale);

  // Catalogue
  readonly evProductsChanged = this.products.evProductsChanged;
  /**
   * Starts with the products service, while the reading methods below go to the catalogue; a
   * change to loading and one to listing belong in different classes.
   */
  readonly refreshProductData = this.products.refreshProductData.bind(this.products);
  readonly GetStartpages = this.catalogue.GetStartpages.bind(this.catalogue);
  readonly GetAdvertisments = this.catalogue.GetAdvertisments.bind(this.catalogue);
  readonly GetItemGroups = this.catalogue.GetItemGroups.bind(this.catalogue);
  readonly GetRecommendations = this.catalogue.GetRecommendations.bind(this.catalogue);
  readonly GetAllProducts = this.catalogue.GetAllProducts.bind(this.catalogue);
  readonly GetProductTags = this.catalogue.GetProductTags.bind(this.catalogue);
  readonly GetProductTagsByIds = this.catalogue.GetProductTagsByIds.bind(this.catalogue);
  readonly AvailabilityGetProductCount = this.availability.AvailabilityGetProductCount.bind(
    this.availability,
  );
  /**
   * Also the name under which `SOTPriceContext` asks for the stock, so renaming one means renaming
   * the other.
   */
  readonly AvailabilityIsProductAvailable = this.availability.AvailabilityIsProductAvailable.bind(
    this.availability,
  );

  // The order
  readonly GetOrderType = this.order.GetOrderType.bind(this.order);
  readonly GetNewProductBasket = this.order.GetNewProductBasket.bind(this.order);
  readonly SetPayType = this.order.SetPayType.bind(this.order);
  readonly whileThisOrder = this.order.whileThisOrder.bind(this.order);
  /**
   * Looks up `basket` at each call. Should the order put another basket in its place, the next
   * call gives the new one, while a reference kept by a screen would still point to the old.
   */
  readonly GetBasket = () => this.order.basket;
  readonly GetPayType = () => this.order.payType();
  readonly GetProductTagFilter = () => this.order.tagFilter();
  /**
   * Null and undefined both clear the filter. It is stored as an empty list, so this setter never
   * puts null into it.
   */
  readonly SetProductTagFilter = (ids?: number[] | null) => this.order.tagFilter.set(ids ?? []);
  readonly getForceTagFilterClosed = () => this.order.forceTagFilterClosed;
  readonly setForceTagFilterClosed = (isClosed: boolean) =>
    (this.order.forceTagFilterClosed = isClosed);

  // Navigation. While no order runs, the ways into one lead to the start.
  readonly CleanUp = this.flow.CleanUp.bind(this.flow);
  /**
   * Screens navigate through the flow and not through the router, since only then do the flow's
   * own rules on entering an order apply.
   */
  readonly GoToStartscreen = this.flow.GoToStartscreen.bind(this.flow);
  readonly GoToOrdertype = this.flow.GoToOrdertype.bind(this.flow);
  readonly GoToMenu = this.flow.GoToMenu.bind(this.flow);
  readonly GoToCheckout = this.flow.GoToCheckout.bind(this.flow);
  readonly GoToCouponScan = this.flow.GoToCouponScan.bind(this.flow);
  readonly GoToPager = this.flow.GoToPager.bind(this.flow);
  readonly GoToOrderCardScan = this.flow.GoToOrderCardScan.bind(this.flow);
  readonly StartPayment = this.flow.StartPayment.bind(this.flow);
  readonly TryCardPayment = this.flow.TryCardPayment.bind(this.flow);
  readonly OpenProduct = this.flow.OpenProduct.bind(this.flow);
  readonly OpenEditBasketProduct = this.flow.OpenEditBasketProduct.bind(this.flow);
  /**
   * Product, menu and checkout share `takeHandOver` and are told apart by the key alone, so each
   * screen has to use the method with its own name.
   */
  readonly GetAndClearProductComponentBuffer = () => this.flow.takeHandOver('product');
  readonly GetAndClearMenuComponentBuffer = () => this.flow.takeHandOver('menu');
  readonly GetAndClearCheckoutComponentBuffer = () => this.flow.takeHandOver('checkout');

  // Inactivity
  readonly userActionDetected = this.watch.userActionDetected.bind(this.watch);
  /**
   * Starting and stopping concern the same watch that `userActionDetected` reports to, so the
   * three have to go on reaching one instance.
   */
  readonly StartInactiveDialogTimer = () => this.watch.inactive_dlg_start();
  readonly StopInactiveDialogTimer = () => this.watch.inactive_dlg_stop();

  // Dialogs
  readonly OpenCardlimitDialog = this.questions.OpenCardlimitDialog.bind(this.questions);
  readonly OpenCardCouldNotBeReadDialog = this.questions.OpenCardCouldNotBeReadDialog.bind(
    this.questions,
  );
  readonly OpenPagerCouldNotBeReadDialog = this.questions.OpenPagerCouldNotBeReadDialog.bind(
    this.questions,
  );
  readonly OpenCouponCouldNotBeReadDialog = this.questions.OpenCouponCouldNotBeReadDialog.bind(
    this.questions,
  );
  readonly openCouponArticleNotAvailable = this.questions.openCouponArticleNotAvailable.bind(
    this.questions,
  );
  readonly OpenTippingDialog = this.questions.OpenTippingDialog.bind(this.questions);
  readonly OpenManualPagerInput = this.questions.OpenManualPagerInput.bind(this.questions);
  readonly OpenManualCouponInput = this.questions.OpenManualCouponInput.bind(this.questions);
  readonly OpenProductDialog = this.questions.OpenProductDialog.bind(this.questions);
  readonly OpenProductRecommendationDialog = this.questions.OpenProductRecommendationDialog.bind(
    this.questions,
  );
  readonly openProductTagFilterDialog = this.questions.openProductTagFilterDialog.bind(
    this.questions,
  );
  readonly OpenServiceDialog = this.questions.OpenServiceDialog.bind(this.questions);
  readonly OpenOrderCancelDialog = this.questions.OpenOrderCancelDialog.bind(this.questions);
  readonly OpenWrongCardDialog = this.questions.OpenWrongCardDialog.bind(this.questions);
  readonly openCouponProduct = this.questions.openCouponProduct.bind(this.questions);

  // The bridge
  readonly evPaymentDone = this.payment.evPaymentDone;
  readonly evPaymentChanged = this.payment.evPaymentChanged;
  readonly evResetAfterPayment = this.payment.evResetAfterPayment;
  readonly evScanCardDone = this.scans.evScanCardDone;
  readonly evScanPagerDone = this.scans.evScanPagerDone;
  readonly evScanCouponDone = this.scans.evScanCouponDone;
  /**
   * The three requests differ only in the kind they pass on. Each kind has its own `Done` stream
   * above, so a screen has to pair the two: 'pager' goes with `evScanPagerDone`.
   */
  readonly SOTConnectionSendScanCard = () => this.scans.request('card');
  readonly SOTConnectionSendScanPager = () => this.scans.request('pager');
  readonly SOTConnectionSendScanCoupon = () => this.scans.request('coupon');
  readonly SOTConnectionSendCancelScanning = this.scans.SOTConnectionSendCancelScanning.bind(
    this.scans,
  );
  readonly StopScan = this.scans.StopScan.bind(this.scans);

  /**
   * A getter, so that the status is read at each access and a template or computed value can
   * follow it.
   */
  get initalisation_status(): InitialisationStatus {
    return this.terminal.status();
  }

  /**
   * Can be undefined, so callers have to deal with a kiosk that has no location.
   */
  get location(): number | undefined {
    return this.terminal.location;
  }

  /**
   * Nothing here makes the three ways to pay exclude one another, so test each flag instead of
   * concluding one from another.
   */
  get payAtTerminal(): boolean {
    return this.terminal.payAtTerminal;
  }

  get payAtPOS(): boolean {
    return this.terminal.payAtPOS;
  }

  get payAtCard(): boolean {
    return this.terminal.payAtCard;
  }

  /**
   * Asks the order and does not read the field of the same name in the settings.
   */
  get deposit_view(): boolean {
    return this.order.deposit_view;
  }

  /**
   * Can be asked at any time, whereas `evProductsChanged` needs a listener.
   */
  get ProductsChanged(): boolean {
    return this.products.ProductsChanged;
  }

  /** Changes when an order ends. */
  get orderId(): number {
    // To notice an order that ended during a wait, keep the number before it and compare
    // afterwards: 7 before and 8 after means that the result belongs to an order that is over.
    return this.order.serial;
  }

  /**
   * Text, and apart from the numeric `orderId`; the two are not interchangeable.
   */
  get currentOrderNo(): string {
    return this.order.orderNo();
  }

  /** It covers the screen until the printer works again. */
  get hasPrinterNotice(): boolean {
    return this.bridge.hasPrinterNotice;
  }

  /**
   * Null is a regular value here, so check it before reading the card.
   */
  get currentCard(): OperationCard | null {
    return this.order.card();
  }

  /**
   * Both this total and the limit check below come from the order, so screens should not reckon
   * them again from `currentCard`.
   */
  get cardTotalAmount(): number {
    return this.order.cardTotalAmount;
  }

  get isCardUnderLimit(): boolean {
    return this.order.isCardUnderLimit;
  }
}
