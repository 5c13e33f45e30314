/*
 * Assembles the purchase order record from the order state, the customer, the tip and the
 * location's currency. The goods come either from the basket or, where a table pays its bill, from
 * the items that the guest has picked there; both go through the same calculation of amounts.
 * Building is not free of side effects: it may set the handover time in the state, and it saves
 * the restore point before the record is returned.
 */
import { inject, Service } from '@angular/core';
import { VoucherServiceType, WebShopMode } from '../../core/enumerations';
import { currentLocale } from '../../core/language/current-locale';
import { PosTableItem, TableDataType } from '../../server/table-records';
import { definitionOf } from '../../store/models/ordertype-definitions';
import { UserHelperService } from '../../store/user/user-helper.service';
import {
  AddPurchaseOrderDataModel,
  amountsOf,
  customerOf,
  goodsOfBasket,
  goodsOfTable,
  handoverOf,
  itemsToPay,
  mapWebShopModeToOrderType,
  OrderGoods,
  PartialPayment,
} from '../rules/purchase-order';
import { BasketPrices } from './basket-prices';
import { OrderCustomer } from './order-customer';
import { OrderLocation } from './order-location';
import { OrderSettings } from './order-settings';
import { OrderState } from './order-state';
import { RestorePoint } from './restore-point';
import { TABLE_SEAT } from './table-seat';
import { TableSummary } from './table-summary';
import { Tip } from './tip';

const { OrderToTable, Webvoucher } = WebShopMode;

/** Turns the guest's order into the record that is paid. */
@Service()
export class PurchaseOrderBuilder {
  private readonly userHelper = inject(UserHelperService);
  private readonly state = inject(OrderState);
  private readonly settings = inject(OrderSettings);
  private readonly location = inject(OrderLocation);
  private readonly customer = inject(OrderCustomer);
  private readonly prices = inject(BasketPrices);
  private readonly summary = inject(TableSummary);
  private readonly table = inject(TABLE_SEAT);
  private readonly tip = inject(Tip);
  private readonly restorePoint = inject(RestorePoint);

  async create(
    withDeliveryAddress: boolean,
    partialPayment?: PartialPayment,
  ): Promise<AddPurchaseOrderDataModel> {
    const { state } = this;
    const [currencySymbol, paysBill] = await Promise.all([
      this.location.read('currencySymbol'),
      this.paysTableBill(),
    ]);
    const goods = paysBill ? goodsOfTable(await this.getInHousePaymentItems()) : this.basketGoods();

    const mode = state.serviceMode();
    const definition = definitionOf(mode);
    // Services without hours of their own are handed over now. This has to precede the reading of
    // place() below, because changePlace() puts a new object there and one read earlier would
    // still hold the old time.
    if (!definition?.serviceHours) {
      state.changePlace({ serviceOrderTime: new Date() });
    }
    const { locationID, serviceOrderTime, qrCode, addPurchaseOrderToken } = state.place();
    if (locationID === null) {
      throw new Error('an order needs a location');
    }
    // Both conditions count: for TakeAway an address that was entered stays out of the record,
    // even if the caller asks for it.
    const isSent = withDeliveryAddress && definition?.isSentToAddress;
    const address = isSent ? this.customer.deliveryAddress() : undefined;
    // An empty qrCode spreads to nothing, so the key is absent rather than ''.
    const order: AddPurchaseOrderDataModel = {
      language: currentLocale(),
      location: locationID,
      ordertype: mapWebShopModeToOrderType(mode, !state.allowBasketModification()),
      currencySymbol: currencySymbol || '€',
      comment: state.orderComment() ?? '',
      ...handoverOf(serviceOrderTime, state.orderASAP()),
      cusGuest: !this.userHelper.IsRegistered,
      ...customerOf(this.customer.orderData() ?? {}, address),
      ...amountsOf(goods, this.tip.value(), partialPayment),
      ...(qrCode && { qrCode }),
      token: addPurchaseOrderToken,
    };
    // Comes last so that the handover time set above is in the state by then. If saving rejects,
    // the caller gets no order.
    await this.restorePoint.save();
    return order;
  }

  /** Without a voucher's part. */
  basketAmounts() {
    // Counts the basket even where create() would take the table's bill.
    return amountsOf(this.basketGoods(), this.tip.value());
  }

  /** At a table that orders first and pays later, which a group always does. Else the basket is paid. */
  async paysTableBill(): Promise<boolean> {
    // Read for every service, not just at tables, so create() rejects without settings even for a
    // delivery.
    const { order_inhouse_without_payment } = await this.settings.getWebshopSettings();
    return (
      this.state.serviceMode() === OrderToTable &&
      (order_inhouse_without_payment || this.summary.current().isGroup)
    );
  }

  /** What the guest has chosen to pay of the table's bill. */
  async getInHousePaymentItems(): Promise<PosTableItem[]> {
    const table = await this.table();
    const { posTable, qdsTable } = await table.GetTable(TableDataType.All);
    const payment = qdsTable.payments.find(({ userToken }) => userToken === table.UserToken);
    // Without an entry for this guest undefined is passed, and for an entry without items an empty
    // list, which keeps the two cases apart.
    return itemsToPay(posTable.items, payment && (payment.items ?? []));
  }

  /**
   * The voucher type is checked together with the mode, since it is kept in the place and
   * forgetService() does not clear it.
   */
  private basketGoods(): OrderGoods {
    const { lines, locationMwst1, place, serviceMode } = this.state;
    return goodsOfBasket(lines(), {
      deliveryFee: this.prices.finalDeliveryFee(),
      locationVat: locationMwst1(),
      isVoucherCharge:
        serviceMode() === Webvoucher && place().voucherServiceType === VoucherServiceType.Charge,
    });
  }
}
