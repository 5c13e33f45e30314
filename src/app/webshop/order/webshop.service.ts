import { inject, Service, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { concatMap, filter, Observable, startWith, switchMap } from 'rxjs';
import { ContentType, VoucherServiceType, WebShopMode } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import { CoreUtils } from '../../core/utilities/core-utils';
import { injectLazy } from '../../core/utilities/inject-lazy';
import type { WebshopLocationViewModel } from '../../locations/data/location-view-models';
import type { ProductPrices } from '../../menu/catalogue/product-prices';
import { NavigationService } from '../../shell/routing/navigation.service';
import type { TableBasketItem } from '../../server/table-records';
import type { ModelKey } from '../../store/data-model-base';
import type { FixedBasketResponse } from '../../store/models/fixed-basket';
import type { DeliveryArea, OpenTimeRange } from '../../store/models/location';
import type { MenuSettingsDataModel } from '../../store/models/menu-settings';
import type {
  DeliveryAddressViewModel,
  UserWebvoucherBalance,
  WebshopOrderDataViewModel,
} from '../../store/models/order-data';
import type {
  ProductDataModel,
  ProductDetailsDataModel,
  ProductExtra,
} from '../../store/models/product';
import {
  CustomerInputFieldSetting,
  DeliveryCountry,
  DepositView,
  WebshopSettings,
} from '../../store/models/webshop-settings';
import { UserHelperService } from '../../store/user/user-helper.service';
import { UserProfileService } from '../../store/user/user-profile.service';
import { AgeCheck } from './age-check';
import { Basket, LineNotes } from './basket';
import type { BasketItemViewModel } from '../rules/basket-item';
import { discountBasketItem, NotOnMenu, ProductConfiguration } from '../rules/basket-line';
import { BasketPrices, Discounts } from './basket-prices';
import { addVatStat, VatStat } from '../rules/basket-sums';
import { addressInputFields, CustomerInputFieldViewModel } from '../rules/customer-input-fields';
import { CustomerTerms } from './customer-terms';
import { OrderChoice } from './order-choice';
import { OrderCustomer } from './order-customer';
import { OrderLocation } from './order-location';
import { OrderRestore } from './order-restore';
import { OrderSettings } from './order-settings';
import { OrderSheets } from '../sheets/order-sheets';
import { OrderState, TrinkgeldInputMethod } from './order-state';
import { OrderTerms } from './order-terms';
import type { OrderedBasket } from '../rules/ordered-basket';
import type { OrdertypeViewModel } from '../rules/ordertype-view-model';
import type { OpenDayViewModel } from '../rules/open-day-view-model';
import type { AddPurchaseOrderDataModel, PartialPayment } from '../rules/purchase-order';
import type { ServiceTimeViewModel } from '../rules/service-times';
import { Recommendations } from './recommendations';
import { ResetWarning } from './reset-warning';
import { RestorePoint, WebshopBasketRestorePoint } from './restore-point';
import { ShopEntries } from './shop-entries';
import { TableBasket } from './table-basket';
import { Tip } from './tip';
import { productFeatures } from '../../core/product-features';

/**
 * The guest's order, as every other part of the app sees it. Each concern has a file of its own
 * beside this one. What is read here in a template or a computed value follows the order.
 */
@Service()
export class WebshopService {
  private readonly log = inject(CoreLogService);
  private readonly state = inject(OrderState);
  private readonly settings = inject(OrderSettings);
  private readonly location = inject(OrderLocation);
  private readonly choice = inject(OrderChoice);
  private readonly entries = inject(ShopEntries);
  private readonly customer = inject(OrderCustomer);
  private readonly customerTerms = inject(CustomerTerms);
  private readonly basket = inject(Basket);
  private readonly prices = inject(BasketPrices);
  private readonly tip = inject(Tip);
  private readonly recommendations = inject(Recommendations);
  private readonly ageCheck = inject(AgeCheck);
  private readonly table = inject(TableBasket);
  private readonly terms = inject(OrderTerms);
  private readonly restorePoint = inject(RestorePoint);
  private readonly restore = inject(OrderRestore);
  private readonly resetWarning = inject(ResetWarning);
  private readonly sheets = inject(OrderSheets);
  private readonly userHelper = inject(UserHelperService);
  private readonly userProfile = inject(UserProfileService);
  private readonly navigation = inject(NavigationService);
  private readonly times = injectLazy(() =>
    import('./service-times').then((file) => file.ServiceTimes),
  );
  private readonly purchaseOrder = injectLazy(() =>
    import('./purchase-order-builder').then((file) => file.PurchaseOrderBuilder),
  );
  private readonly hasBonusSystem = signal(false);

  /** For templates. */
  readonly WebShopMode = WebShopMode;
  readonly ShippingCartObserver = this.state.ShippingCartObserver;
  readonly webshopSettingsDataModelObserveChanges: Observable<ModelKey[]> =
    this.settings.ObserveChanges;
  readonly webshopOrderDataViewModelChangedAfterUserLoginStatusChangedObserver: Observable<void> =
    this.customer.customerChanged;
  /** Emits once the stored order is restored or dropped; replayed to late subscribers. */
  readonly getFullyLoadedObservable: Observable<void> = this.restore.fullyLoaded;
  readonly orderTakenOver: Observable<void> = this.state.takenOver;
  /** The restaurant's terms make another order of the basket, or none at all. */
  readonly termsChanged: Observable<void> = this.terms.changed;

  constructor() {
    if (productFeatures().kiosk) {
      return;
    }
    this.settings.follow();
    this.location.follow();
    this.terms.follow();
    this.restorePoint.follow();
    this.restore.followOtherTabs();
    void this.customerTerms.refresh();
    this.followCustomer();
    this.followNavigation();
    this.restoreFromValueStorage();
  }

  // How the guest orders, and where

  getServiceMode(): WebShopMode | null {
    return this.state.serviceMode();
  }

  /** Another mode drops the order; so does another kind of voucher, if that is to be checked. */
  setServiceMode(
    mode: WebShopMode,
    checksVoucher = false,
    voucherServiceType: VoucherServiceType | null = null,
  ): Promise<WebShopMode> {
    return this.choice.setServiceMode(mode, checksVoucher, voucherServiceType);
  }

  get ordertype(): OrdertypeViewModel | null {
    return this.state.ordertype();
  }

  /** Letter of the product range, "" before the first mode is chosen. */
  get sortiment(): string {
    return this.state.sortiment();
  }

  get servicePe(): number | null {
    return this.state.servicePe();
  }

  get voucherServiceType(): VoucherServiceType | null {
    return this.state.place().voucherServiceType;
  }

  /** Goods leave the house: they have their own deposit and VAT. */
  isServiceAusserHaus(): boolean {
    return this.state.isServiceAusserHaus();
  }

  get locationID(): number | null {
    return this.state.place().locationID;
  }

  getServiceLocation(): number | null {
    return this.locationID;
  }

  get locationName(): string {
    return this.state.place().locationName;
  }

  /** Never rejects: whether the location was taken over shows in `locationID`. */
  setServiceLocationInfo(
    location: WebshopLocationViewModel,
    zipCode: string,
    city = '',
  ): Promise<void> {
    return this.choice.setServiceLocationInfo(location, zipCode, city);
  }

  /** Rejects when the location was not taken over. */
  setServiceLocationByID(id: number): Promise<void> {
    return this.choice.setServiceLocationByID(id);
  }

  HasSingleLocation(mode: WebShopMode): Promise<boolean> {
    return this.choice.HasSingleLocation(mode);
  }

  getLocationPhoneNumber(): Promise<string> {
    return this.location.read('phone_no');
  }

  getLocationStreet(): Promise<string> {
    return this.location.read('street');
  }

  initializeService(): Promise<boolean> {
    return this.choice.initializeService();
  }

  resetWebshopService(): void {
    this.choice.resetWebshopService();
  }

  resetWebshopLocationService(): void {
    this.choice.resetWebshopLocationService();
  }

  /** Asks the guest first when the change would drop something. The answer comes exactly once. */
  async openWarningResetBasketDialogIfNeed(
    location: number | null,
    mode: WebShopMode | null,
    answer: (goOn: boolean) => void,
    voucher?: VoucherServiceType,
  ): Promise<void> {
    answer(await this.resetWarning.allowsChange(location, mode, voucher));
  }

  /** Whether the restaurant still takes the order. If not, the guest is told, and may choose again. */
  confirmOffer(): Promise<boolean> {
    return this.terms.confirm();
  }

  /** The same for a link into the shop. */
  confirmLink(mode: WebShopMode | null, location: number | null): Promise<boolean | undefined> {
    return this.entries.confirmLink(mode, location);
  }

  /** Leads a guest who is about to order back to the basket, and says why. */
  showTermsChange(): void {
    void this.terms.showChange();
  }

  navigateToWebshop(mode: WebShopMode | null = null, location: number | null = null): void {
    void this.entries.navigateToWebshop(mode, location);
  }

  tryAndRouteToSingleVariableWebvoucher(): void {
    void this.entries.tryAndRouteToSingleVariableWebvoucher();
  }

  /** The item group that the menu has shown last. */
  get activeItemGroupId(): number | null {
    return this.state.place().activeItemGroupId;
  }

  set activeItemGroupId(activeItemGroupId: number | null) {
    this.state.changePlace({ activeItemGroupId });
  }

  // Settings

  getWebshopSettingsDataModel(): Promise<WebshopSettings> {
    return this.settings.getWebshopSettings();
  }

  getMenuSettings(): Promise<MenuSettingsDataModel> {
    return this.settings.getMenuSettings();
  }

  /** Whether the prices of lists and product pages include the deposit. */
  get includeDeposit(): boolean {
    const settings = this.settings.current();
    return !settings || settings.deposit_view === DepositView.AddInArticlelist;
  }

  openVacationWarningDialog(): void {
    const text = this.settings.current()?.vacation_notification_text;
    void this.sheets.openVacationWarning(text ?? '');
  }

  // Basket

  get shippingCartItems(): readonly BasketItemViewModel[] {
    return this.state.lines();
  }

  getShippingCartItems(): readonly BasketItemViewModel[] {
    return this.state.lines();
  }

  getTotalCountOfItems(): number {
    return this.state.lines().reduce((sum, { count }) => sum + count, 0);
  }

  describeBasket(): OrderedBasket {
    const service = this.getServiceMode();
    const lines = service === WebShopMode.OrderToTable ? [] : this.state.lines();
    return {
      service,
      voucherservice: this.voucherServiceType,
      location: this.locationID,
      products: lines.map(({ product_id }) => product_id),
    };
  }

  /** False when the guest declined to confirm the product's age limit. */
  addItemToShippingCartAndCheckAge(
    location: number,
    productId: number,
    configuration: ProductConfiguration = {},
  ): Promise<boolean> {
    return this.basket.addWithAgeCheck(location, productId, configuration);
  }

  /** Without the sync flag the table is not asked. */
  addItemToShippingCart(
    location: number,
    productId: number,
    configuration: ProductConfiguration = {},
    sync = true,
  ): Promise<void> {
    return this.basket.add(location, productId, configuration, sync);
  }

  addBasketItemToShippingCart(line: BasketItemViewModel, sync = true): Promise<void> {
    return this.basket.addLine(line, sync);
  }

  getBasketItemViewModel(
    location: number,
    productId: number,
    configuration: ProductConfiguration = {},
  ): Promise<BasketItemViewModel> {
    return this.basket.createLine(location, productId, configuration);
  }

  mapProductConfigurationToBasketItemViewModel(
    product: ProductDataModel,
    configuration: ProductConfiguration,
    details?: ProductDetailsDataModel,
  ): Promise<BasketItemViewModel> {
    return this.basket.createLineOf(product, configuration, details);
  }

  addCountItem(line: BasketItemViewModel): Promise<void> {
    return this.basket.changeCount(line, 1);
  }

  removeCountItem(line: BasketItemViewModel): Promise<void> {
    return this.basket.changeCount(line, -1);
  }

  annotateItem(line: BasketItemViewModel, notes: LineNotes): void {
    this.basket.annotate(line, notes);
  }

  /** Waits for the changes that are on their way to the table; false when it refused one. */
  flushItems(): Promise<boolean> {
    return this.basket.flush();
  }

  clearItems(): void {
    this.basket.clear();
  }

  /** True when the change of a line may be taken over; at a table its server is asked. */
  updateQDSItem(line: BasketItemViewModel): Promise<boolean> {
    return this.basket.inTurn(() => this.table.updateQDSItem(line));
  }

  /** False while a basket that was put together elsewhere is paid. */
  get allowBasketModification(): boolean {
    return this.state.allowBasketModification();
  }

  toggleFixedMode(isFixed: boolean): void {
    this.choice.toggleFixedMode(isFixed);
  }

  UseFixedBasket(token: string, hash: string): void {
    void this.entries.UseFixedBasket(token, hash);
  }

  GetBasketFromServer(token: string, hash: string): Promise<FixedBasketResponse> {
    return this.entries.GetBasketFromServer(token, hash);
  }

  get addPurchaseOrderToken(): string {
    return this.state.place().addPurchaseOrderToken;
  }

  get returnURLSuccess(): string {
    return this.state.place().returnURLSuccess;
  }

  get returnURLFail(): string {
    return this.state.place().returnURLFail;
  }

  get returnURLBasket(): string {
    return this.state.place().returnURLBasket;
  }

  // Products for the basket

  isProductAvailable(posId: number): boolean {
    return this.recommendations.isProductAvailable(posId);
  }

  get recommendationProductIds(): readonly number[] {
    return this.state.place().recommendationIds;
  }

  setRecommendationList(): Promise<void> {
    return this.recommendations.refresh();
  }

  /** `null` when the product is not sold here. */
  getProductByProcutId(posId: number): Promise<ProductDataModel | null> {
    return this.recommendations.findProduct(posId);
  }

  /** Of several products with one number, those on the menu come first, then those of that name. */
  async getProductFromPOSProductID(
    location: number,
    posId: number,
    labelDE?: string,
  ): Promise<ProductDataModel> {
    const rank = ({ deleted, label_de }: ProductDataModel) =>
      (deleted ? 2 : 0) + (label_de === labelDE ? 0 : 1);
    const products = await this.recommendations.productsOf(location, posId);
    const [product] = products.toSorted((a, b) => rank(a) - rank(b));
    if (!product) {
      throw new NotOnMenu(`Could not find Product ${posId}`);
    }
    return product;
  }

  async getProductExtraFromPOSProductID(
    details: ProductDetailsDataModel,
    posId: number,
    recipeId: number,
  ): Promise<ProductExtra> {
    const extra = details.extras.find(
      ({ product_id, rez_id }) => product_id === posId && rez_id === recipeId,
    );
    if (!extra) {
      throw new NotOnMenu(`Could not find Extra ${posId}`);
    }
    return extra;
  }

  HasAgeConfirm(age: number): Promise<boolean> {
    return this.ageCheck.HasAgeConfirm(age);
  }

  SaveAgeConfirm(age: number): Promise<void> {
    return this.ageCheck.SaveAgeConfirm(age);
  }

  async OpenAgeConfirmDialog(age: number, answer: (isConfirmed?: boolean) => void): Promise<void> {
    answer(await this.sheets.confirmAge(age));
  }

  // Prices

  /** For cards and lists: the price level, deposit and VAT that the basket would take. */
  getProductPrices(
    product: ProductDataModel,
    withExtras = true,
    details: ProductDetailsDataModel | null = null,
  ): Promise<ProductPrices> {
    return this.prices.getProductPrices(product, withExtras, details);
  }

  /** Synchronous form, for `computed`. Extras are priced only with the details. */
  pricesOf(
    product: ProductDataModel,
    details: ProductDetailsDataModel | null = null,
  ): ProductPrices {
    return this.prices.pricesOf(product, details);
  }

  /** What the basket would charge for a choice; throws when it would refuse it. */
  priceChoice(
    product: ProductDataModel,
    configuration: ProductConfiguration,
    details?: ProductDetailsDataModel,
  ): BasketItemViewModel {
    return this.prices.createItem(product, configuration, details, false);
  }

  calcBasketItemPrices(line: BasketItemViewModel): void {
    this.prices.priceItem(line);
  }

  get currencySymbol(): string {
    return this.location.currencySymbol() ?? '';
  }

  formatCurrency(amount: number, withSymbol = true, useGrouping = true): string {
    return CoreUtils.currencyFormatter(amount, this.currencySymbol, withSymbol, useGrouping);
  }

  get discountPercent(): number {
    return this.state.discountPercent();
  }

  get userDiscountPercent(): number {
    return this.state.userDiscountPercent();
  }

  get webvoucherDiscountPercent(): number {
    return this.state.webvoucherDiscountPercent();
  }

  setDiscounts(discounts: Discounts): void {
    this.prices.setDiscounts(discounts);
  }

  setBasketItemDiscount(line: BasketItemViewModel, percent: number): void {
    discountBasketItem(line, percent);
  }

  recalcDiscountPricesInBasket(percent: number): void {
    this.prices.applyDiscount(percent);
  }

  openDiscountCannotBeUsed(): void {
    void this.sheets.openDiscountCannotBeUsed();
  }

  /** With deposits, without delivery fee and tip. */
  getBasketSumDiscounted(): number {
    return this.prices.basketSum();
  }

  getBasketSumTotal(): number {
    return this.prices.total();
  }

  getBasketVatStats(): VatStat[] {
    return this.prices.getVatStats();
  }

  addVatStat(stats: VatStat[], percent: number, amount: number): void {
    addVatStat(stats, percent, amount);
  }

  get minimumOrderValue(): number {
    return this.state.place().minimumOrderValue;
  }

  get meetMinimomPrice(): boolean {
    return this.prices.isMinimumReached();
  }

  get deliveryFee(): number {
    return this.state.place().deliveryFee;
  }

  /** 0 once the basket reaches the free-shipping threshold. */
  get finalDeliveryFee(): number {
    return this.prices.finalDeliveryFee();
  }

  get useFreeShipping(): boolean {
    return this.state.useFreeShipping();
  }

  get freeShippingThreshold(): number {
    return this.state.place().freeShippingThreshold;
  }

  /** Below 0 once the threshold is passed. */
  get remainingAmountUntilFreeShipping(): number {
    return this.prices.missingForFreeShipping();
  }

  // Tip

  isTippingEnabled(): boolean {
    return this.tip.isEnabled();
  }

  get trinkgeldInputMethod(): TrinkgeldInputMethod {
    return this.state.trinkgeldInputMethod();
  }

  get trinkgeldPercentage(): number {
    return this.tip.percentage();
  }

  get trinkgeldValue(): number {
    return this.tip.value();
  }

  calculateTrinkGeld(): void {
    this.tip.calculate();
  }

  setTrinkgeldPercentage(percentage: number): void {
    this.tip.setPercentage(percentage);
  }

  setTrinkgeldAmount(amount: number): void {
    this.tip.setAmount(amount);
  }

  /** Leaves the percentage and the basket stream alone. */
  setFixTrinkgeldAmount(amount: number): void {
    this.tip.setFixAmount(amount);
  }

  // Time, comment and terms

  get orderASAP(): boolean {
    return this.state.orderASAP();
  }

  set orderASAP(orderASAP: boolean) {
    this.state.orderASAP.set(orderASAP);
  }

  get serviceOrderTime(): Date | null {
    return this.state.place().serviceOrderTime;
  }

  /** A date text; none for an empty one. */
  setServiceOrderTime(text: string | null | undefined): void {
    this.state.changePlace({ serviceOrderTime: text ? new Date(text) : null });
  }

  get serviceLeadTime(): number {
    return this.state.place().serviceLeadTime;
  }

  getOpenTimeService(): readonly OpenTimeRange[] | null {
    return this.state.place().openTimeService;
  }

  /** Null where guests order only for today. */
  async getOpenDays(): Promise<OpenDayViewModel[] | null> {
    return (await this.times()).getOpenDays();
  }

  /** For the `value` of an open day; without one, for today. */
  async getServicePickuptimeViewModel(day = ''): Promise<ServiceTimeViewModel[]> {
    return (await this.times()).getTimes(day);
  }

  getLocationPickupTime(): readonly ServiceTimeViewModel[] | null {
    return this.state.place().serviceOpenTimeViewModels;
  }

  get orderComment(): string {
    return this.state.orderComment();
  }

  set orderComment(comment: string) {
    this.state.orderComment.set(comment);
  }

  get hasAcceptedAGB(): boolean {
    return this.choice.hasAcceptedAGB;
  }

  set hasAcceptedAGB(hasAccepted: boolean) {
    this.choice.hasAcceptedAGB = hasAccepted;
  }

  // Customer and destination

  /** Never rejects; a failure leaves everything as it was. */
  onUserChange(): Promise<void> {
    return this.customerTerms.refresh();
  }

  get loginState(): boolean {
    return this.state.loginState();
  }

  get userPe(): number | null {
    return this.state.userPe();
  }

  get userWebvoucher(): UserWebvoucherBalance | null {
    return this.customerTerms.userWebvoucher();
  }

  get userHasWebvoucher(): boolean {
    return this.userWebvoucher !== null;
  }

  get canCollectBonuspoints(): boolean {
    return this.hasBonusSystem() && this.getServiceMode() !== WebShopMode.Webvoucher;
  }

  get webshopOrderDataViewModel(): WebshopOrderDataViewModel | null {
    return this.customer.orderData();
  }

  GetWebshopOrderDataViewModel(): Promise<WebshopOrderDataViewModel> {
    return this.customer.getOrderData();
  }

  initializeOrderDataViewModel(): Promise<void> {
    return this.customer.initialize();
  }

  setOrderDataViewModel(data: WebshopOrderDataViewModel): void {
    this.customer.orderData.set(data);
  }

  get DestinationZipCode(): string {
    return this.state.place().zipCode;
  }

  get DestinationCity(): string {
    return this.state.place().city;
  }

  get DestinationCountry(): DeliveryCountry | null {
    return this.state.place().country;
  }

  get deliveryArea(): readonly DeliveryArea[] | null {
    return this.state.place().deliveryArea;
  }

  setOrderDataDestination(): void {
    this.customer.applyDestination();
  }

  getDeliveryCountries(): DeliveryCountry[] {
    return this.customer.getDeliveryCountries();
  }

  selectDeliveryCountry(country: DeliveryCountry): void {
    this.customer.selectDeliveryCountry(country);
  }

  /** Without areas, those of the chosen location count. */
  isDeliveryAddressValid(
    zipCode: string,
    city: string,
    areas?: readonly DeliveryArea[] | null,
  ): boolean {
    return this.customer.isDeliveryAddressValid(zipCode, city, areas);
  }

  isDeliveryAddressDestinationAdress(zipCode: string, city: string): boolean {
    return this.customer.isAtDestination(zipCode, city);
  }

  get deliveryAddressViewModel(): DeliveryAddressViewModel {
    return this.customer.deliveryAddress();
  }

  getDelivaryAddress(): DeliveryAddressViewModel {
    return this.customer.deliveryAddress();
  }

  setDeliveryAddress(address: DeliveryAddressViewModel): void {
    this.customer.setDeliveryAddress(address);
  }

  saveNewCustomerFurtherAddress(address: DeliveryAddressViewModel): void {
    this.customer.saveNewAddress(address);
  }

  setCustomerMainAddressDataModel(
    data: WebshopOrderDataViewModel,
    fields: readonly CustomerInputFieldViewModel[],
  ): void {
    this.customer.saveMainAddress(data, fields);
  }

  get customerInputFieldViewModels(): CustomerInputFieldViewModel[] | null {
    return this.customer.inputFields();
  }

  get hasCustomerInputFields(): boolean {
    return !!this.ordertype?.customer_input_fields?.some(({ used }) => used);
  }

  createCustomerInputFieldViewModel(
    settings: CustomerInputFieldSetting[] | null,
  ): CustomerInputFieldViewModel[] {
    return this.customer.createInputFields(settings);
  }

  createAddressInputFields(
    settings: CustomerInputFieldSetting[] | null,
  ): CustomerInputFieldViewModel[] {
    return addressInputFields(settings);
  }

  getAddressInputFields(): CustomerInputFieldViewModel[] {
    return this.customer.getAddressInputFields();
  }

  // Table

  /** Ends on the table's landing page, in a sheet or in a message. */
  async submitTableCodeData(code: string, nickname: string, checksOpening = true): Promise<void> {
    await (await this.table.load()).submitTableCodeData(code, nickname, checksOpening);
  }

  /** Makes the basket what the table holds for the guest. Tells the guest of a failure itself. */
  syncQDSServerBasketToLocal(): Promise<void> {
    return this.basket.inTurn(() => this.table.syncQDSServerBasketToLocal());
  }

  /** For a basket that is paid in advance. True if the table holds what the guest had seen. */
  async syncAndCompareBasket(): Promise<boolean> {
    const paysBill = await (await this.purchaseOrder()).paysTableBill();
    return paysBill || this.basket.inTurn(() => this.table.syncAndCompare());
  }

  async mapQDSBasketItemToBasketItemViewModel(item: TableBasketItem): Promise<BasketItemViewModel> {
    return (await this.table.load()).lines.mapQDSBasketItemToBasketItemViewModel(item);
  }

  get qrCode(): string {
    return this.state.place().qrCode;
  }

  set qrCode(qrCode: string) {
    this.state.changePlace({ qrCode });
  }

  get tableName(): string {
    return this.state.place().tableName;
  }

  set tableName(tableName: string) {
    this.state.changePlace({ tableName });
  }

  // The order for the backend

  /** The restore point is written before it resolves. */
  async createAddPurchaseOrderDataModel(
    withDeliveryAddress = false,
    partialPayment?: PartialPayment,
  ): Promise<AddPurchaseOrderDataModel> {
    return (await this.purchaseOrder()).create(withDeliveryAddress, partialPayment);
  }

  /** What the basket comes to by now, for an order that was built from it earlier. */
  async getBasketAmounts(): Promise<Partial<AddPurchaseOrderDataModel>> {
    return (await this.purchaseOrder()).basketAmounts();
  }

  // The order on the device

  restoreFromValueStorage(): void {
    void this.restore.restoreFromValueStorage();
  }

  restoreFromRestorePoint(point: WebshopBasketRestorePoint): Promise<void> {
    return this.restore.restoreFromRestorePoint(point);
  }

  /** Resolves once the device has the order; never rejects. */
  saveToStorage(): Promise<void> {
    return this.restorePoint.save();
  }

  private followCustomer(): void {
    this.userHelper.RegisterObserver.pipe(
      filter((isRegistered) => isRegistered !== this.loginState),
      // Signing out does not wait for an account that is still to answer.
      switchMap(async (isRegistered) => {
        await this.customerTerms.refresh();
        if (isRegistered === this.loginState) {
          if (!isRegistered) {
            this.choice.endVoucherCharge();
          }
          // A failure is logged, and the next change of the account tries again.
          await this.customer.changeCustomer().catch(() => undefined);
        }
      }),
      takeUntilDestroyed(),
    ).subscribe();
    this.userProfile.ObserveUserDataChanged.pipe(
      concatMap(() => this.customer.followAccount().catch(() => undefined)),
      takeUntilDestroyed(),
    ).subscribe();
  }

  private followNavigation(): void {
    this.navigation.ObserveChanges.pipe(
      startWith(undefined),
      switchMap(() =>
        this.navigation.isContenttypeActive(ContentType.Bonussystem).catch((error) => {
          this.log.error('WebshopService.constructor', 'isContenttypeActive', error);
          return false;
        }),
      ),
    ).subscribe((isActive) => this.hasBonusSystem.set(isActive));
  }
}
