/*
 * Reads the signed-in customer's record and voucher balance and turns them into the price level
 * and discounts that the order state holds. A refresh fetches both together and hands them to one
 * private step, which also runs with empty values for a guest who is not signed in. That step sets
 * the shared signals first and has the basket lines priced afterwards, since the pricing reads
 * them.
 */
import { inject, Service, signal } from '@angular/core';
import { WebShopMode } from '../core/enumerations';
import { CoreLogService } from '../core/log/core-log.service';
import type { UserInfo } from '../server/user-info';
import { FeatureServices } from '../shell/feature-services';
import { UserWebvoucherBalance } from '../store/models/order-data';
import { ObjObsInjectHelper } from '../store/obj-obs-inject-helper';
import { UserHelperService } from '../store/user/user-helper.service';
import { BasketPrices } from './basket-prices';
import { OrderSheets } from './order-sheets';
import { OrderState } from './order-state';

/** The signed-in customer's price level, discounts and web voucher. */
@Service()
export class CustomerTerms {
  private readonly log = inject(CoreLogService);
  private readonly helper = inject(ObjObsInjectHelper);
  private readonly features = inject(FeatureServices);
  private readonly userHelper = inject(UserHelperService);
  private readonly state = inject(OrderState);
  private readonly prices = inject(BasketPrices);
  private readonly sheets = inject(OrderSheets);
  private newestRead = 0;

  readonly userWebvoucher = signal<UserWebvoucherBalance | null>(null);

  /** A failure leaves everything as it was. */
  async refresh(): Promise<void> {
    // Numbers the reads so that only the latest counts. If read 1 answers after read 2 has begun,
    // 1 no longer equals newestRead and its answer is dropped. Signing out raises the number too,
    // so an older answer cannot bring the customer's terms back.
    const read = ++this.newestRead;
    this.state.loginState.set(this.userHelper.IsRegistered);
    if (!this.state.loginState()) {
      this.take(undefined, null);
      return;
    }
    try {
      // Both or neither: if the balance cannot be read, the record is not used either.
      const [record, balance] = await Promise.all([
        this.helper.quendoServer.User.GetUserInfo(true),
        this.features.webVoucher().then((service) => service.GetWebVoucherBalanceViewModel()),
      ]);
      if (read === this.newestRead) {
        this.take(record, balance);
      }
    } catch (error) {
      const tag = 'WebshopService.initializeService';
      this.log.error(tag, '_quendoServer.User.GetUserInfo', error);
    }
  }

  private take(record: UserInfo | undefined, balance: UserWebvoucherBalance | null): void {
    const { state } = this;
    const cardnumber = record?.card_number;
    const voucher =
      balance && cardnumber
        ? Object.assign(new UserWebvoucherBalance(), { ...balance, cardnumber })
        : null;
    this.userWebvoucher.set(voucher);

    // A price level of 0 is valid; -1 and a missing value both mean that the customer has none.
    const hasPriceLevel = Number.isInteger(record?.pe) && record!.pe !== -1;
    const userDiscount = record?.discount ?? 0;
    const webvoucherDiscount = voucher?.discountBonus ?? 0;
    const isAtTable = state.serviceMode() === WebShopMode.OrderToTable;
    // At a table the terms are set to null and 0 below, so the guest is told only if there was
    // something to lose. A customer with a 5 percent discount sees the sheet, one without any
    // terms does not.
    if (isAtTable && (hasPriceLevel || userDiscount || webvoucherDiscount)) {
      void this.sheets.openDiscountCannotBeUsed();
    }
    state.userPe.set(hasPriceLevel && !isAtTable ? record!.pe : null);
    state.userDiscountPercent.set(isAtTable ? 0 : userDiscount);
    state.webvoucherDiscountPercent.set(isAtTable ? 0 : webvoucherDiscount);
    // Runs even if the percentage is unchanged, because a new userPe alone can call for new line
    // prices.
    this.prices.applyDiscount(state.discountPercent());
  }
}
