import { inject, Service, signal } from '@angular/core';
import { WebShopMode } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import type { WebVoucherBalanceViewModel } from '../../loyalty/client/web-voucher';
import type { UserInfo } from '../../server/user-info';
import { UserWebvoucherBalance } from '../../store/models/order-data';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
import { UserHelperService } from '../../store/user/user-helper.service';
import { BasketPrices } from './basket-prices';
import { OrderSheets } from '../sheets/order-sheets';
import { OrderState } from './order-state';
import { injectLazy } from '../../core/utilities/inject-lazy';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';

function priceLevelOf(record: UserInfo | undefined): number | null {
  return Number.isInteger(record?.pe) && record!.pe !== -1 ? record!.pe : null;
}

/** The signed-in customer's price level, discounts and web voucher. */
@Service()
export class CustomerTerms {
  private readonly log = inject(CoreLogService);
  private readonly helper = inject(ObjObsInjectHelper);
  private readonly webVoucher = injectLazy(() =>
    import('../../loyalty/client/web-voucher.service').then((file) => file.WebVoucherService),
  );
  private readonly userHelper = inject(UserHelperService);
  private readonly state = inject(OrderState);
  private readonly prices = inject(BasketPrices);
  private readonly sheets = inject(OrderSheets);
  private readonly snackBar = inject(SnackBarService);
  private newestRead = 0;
  private typedDiscount = 0;

  readonly userWebvoucher = signal<UserWebvoucherBalance | null>(null);

  /**
   * After a change of service, the account data stored on the device count until the backend has
   * answered.
   */
  async recall(): Promise<void> {
    if (this.userHelper.IsRegistered) {
      const stored = this.helper.quendoServer.User.GetStoredUserInfo();
      this.setTerms(await stored.catch(() => undefined));
    }
  }

  /**
   * A failure leaves everything as it was. The guest is told, since a discount may be missing, unless
   * the terms are read again before she pays.
   */
  async refresh(withNotice = true): Promise<void> {
    const read = ++this.newestRead;
    this.state.loginState.set(this.userHelper.IsRegistered);
    if (!this.state.loginState()) {
      this.take(undefined);
      return;
    }
    try {
      // The record names the card whose balance is asked for.
      const record = await this.helper.quendoServer.User.GetUserInfo(true);
      const balance = await (await this.webVoucher()).GetWebVoucherBalanceViewModel();
      if (read === this.newestRead) {
        this.take(record, balance);
      }
    } catch (error) {
      const tag = 'WebshopService.initializeService';
      this.log.error(tag, '_quendoServer.User.GetUserInfo', error);
      if (withNotice && read === this.newestRead) {
        this.snackBar.showFailure();
      }
    }
  }

  /**
   * The discount of a typed voucher code. It holds until set to 0, or the customer has a voucher.
   */
  setTypedDiscount(percent: number): void {
    this.typedDiscount = percent;
    if (!this.isAtTable) {
      this.prices.setDiscounts({ webvoucherDiscount: this.voucherDiscount });
    }
  }

  private get voucherDiscount(): number {
    return this.userWebvoucher()?.discountBonus ?? this.typedDiscount;
  }

  private take(record: UserInfo | undefined, balance?: WebVoucherBalanceViewModel): void {
    const cardnumber = record?.card_number;
    const voucher =
      balance && cardnumber
        ? Object.assign(new UserWebvoucherBalance(), { ...balance, cardnumber })
        : null;
    this.userWebvoucher.set(voucher);

    const hasTerms = priceLevelOf(record) !== null || record?.discount || this.voucherDiscount;
    if (this.isAtTable && hasTerms) {
      void this.sheets.openDiscountCannotBeUsed();
    }
    this.setTerms(record);
    this.prices.applyDiscount(this.state.discountPercent());
  }

  private setTerms(record: UserInfo | undefined): void {
    const { isAtTable, state } = this;
    state.userPe.set(isAtTable ? null : priceLevelOf(record));
    state.userDiscountPercent.set(isAtTable ? 0 : (record?.discount ?? 0));
    state.webvoucherDiscountPercent.set(isAtTable ? 0 : this.voucherDiscount);
  }

  /** At a table the menu's own prices hold for everyone. */
  private get isAtTable(): boolean {
    return this.state.serviceMode() === WebShopMode.OrderToTable;
  }
}
