/*
 * Shows how a payment ended and, when it was authorised, empties the order and gathers what the
 * page says about it. The payment comes from the route data through an effect; show stores it and
 * starts initialize for an authorised one. That reads the last order, notes what the basket was,
 * has it emptied and then fills the two signals on which the texts and documents depend. Until
 * then those stay empty. The note has to come before the emptying, since it may have to be taken
 * from the basket itself.
 */
import { Component, computed, effect, inject, signal, untracked } from '@angular/core';
import { Router } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import {
  CheckoutPaymentModel,
  LastOrderInfo,
  ResponseCode_Done,
} from '../../checkout/payment/checkout-models';
import { CheckoutService } from '../../checkout/payment/checkout.service';
import { VoucherServiceType, WebShopMode } from '../../core/enumerations';
import { isWebAddress, openOutside } from '../../core/environment/outside-links';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { CoreLogService } from '../../core/log/core-log.service';
import { emphasized, fill } from '../../core/markup/fill';
import { MarkupPipe } from '../../core/markup/markup.pipe';
import { CoreUtils } from '../../core/utilities/core-utils';
import { RouterHelperService } from '../../shell/routing/router-helper.service';
import { definitionOf } from '../../store/models/ordertype-definitions';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
import { WebshopService } from '../order/webshop.service';
import { BonusLinesComponent } from './bonus-lines.component';
import { extractTickets, extractWebvouchers } from './order-documents';
import { formatDate, orderSuccessText } from './order-success-text';
import { PaidOrder } from './paid-order';
import { ResultFrameComponent } from './result-frame.component';

/** What the page keeps of the order before that is emptied. */
interface Ordered {
  service: WebShopMode | null;
  voucherservice: VoucherServiceType | null;
  currencySymbol: string;
  hadChoiceOfDay: boolean;
}

/** How the payment ended. A paid order is emptied; any other stays for another try. */
@Component({
  selector: 'qd-orderresult',
  imports: [BonusLinesComponent, LangKeyDirective, MarkupPipe, ResultFrameComponent],
  providers: [PaidOrder],
  templateUrl: './order-result.component.html',
  styleUrl: './order-result.component.scss',
})
export class OrderResultComponent {
  private readonly baseURI = inject(ObjObsInjectHelper).quendoServer.BaseURI;
  private readonly checkout = inject(CheckoutService);
  private readonly language = inject(CoreLanguageService);
  private readonly log = inject(CoreLogService);
  private readonly paidOrder = inject(PaidOrder);
  private readonly router = inject(Router);
  private readonly routerHelper = inject(RouterHelperService);
  private readonly webshop = inject(WebshopService);

  protected readonly ResponseCode_Done = ResponseCode_Done;
  protected readonly formatDate = formatDate;
  protected readonly checkoutpaymentmodel = signal<CheckoutPaymentModel | undefined>(undefined);
  private readonly lastOrderInfo = signal<LastOrderInfo | undefined>(undefined);
  private readonly ordered = signal<Ordered | undefined>(undefined);
  private readonly service = computed(() => this.ordered()?.service ?? null);

  protected readonly returnURL = computed(() => {
    const address = this.lastOrderInfo()?.returnURLSuccess ?? '';
    return isWebAddress(address) ? address : '';
  });
  protected readonly confirmationmailtext = computed(() =>
    this.mailText('phOrderResult_ConfirmationMailSend_TEXT'),
  );
  protected readonly voucherconfirmationmailtext = computed(() =>
    this.mailText('phOrderResult_SuccessWebvoucher_ConfirmationMailSend'),
  );
  protected readonly ordersuccesstext = computed(() => {
    const [lastOrder, ordered] = [this.lastOrderInfo(), this.ordered()];
    const text = (key: string) => this.language.value(key);
    // Both are needed: without a readable last order there is no text, though the payment itself
    // is still shown.
    return lastOrder && ordered
      ? orderSuccessText(ordered.service, lastOrder, ordered.hadChoiceOfDay, text)
      : '';
  });
  protected readonly isRetail = computed(() => this.service() === WebShopMode.Retail);
  /** The name by which the order is called out or asked for at the counter. */
  protected readonly orderName = computed(() => {
    const { table_name, order_id } = this.checkoutpaymentmodel()!;
    if (this.isRetail()) {
      // An id of 0 counts as no number: 71 gives "Nr. 71", while 0 or an empty id gives no name.
      return order_id && order_id !== '0' ? `Nr. ${order_id}` : '';
    }
    return definitionOf(this.service())?.isAusserHaus ? table_name : '';
  });
  /**
   * The service is null until ordered is set, so the second test reads ordered only once it is
   * there.
   */
  protected readonly isCredit = computed(
    () =>
      this.service() === WebShopMode.Webvoucher &&
      this.ordered()!.voucherservice !== VoucherServiceType.Order,
  );
  protected readonly phonenumber = computed(() =>
    this.service() === WebShopMode.OrderToTable ? '' : this.lastOrderInfo()?.locTele,
  );

  /**
   * Empty until the order has been noted, so a payment that is not authorised shows no documents.
   * It also lets webvouchers read ordered without a check, since its map runs only over vouchers
   * that were found.
   */
  private readonly items = computed(
    () => (this.ordered() && this.checkoutpaymentmodel()?.items) || [],
  );
  protected readonly tickets = computed(() =>
    this.items().flatMap((item) => extractTickets(item?.ticketnumbers)),
  );
  protected readonly webvouchers = computed(() =>
    this.items()
      .flatMap((item) => extractWebvouchers(item?.webvouchernumbers))
      .map((voucher) => ({
        ...voucher,
        formattedPrice: CoreUtils.currencyFormatter(voucher.amount, this.ordered()!.currencySymbol),
      })),
  );

  constructor() {
    // While a payment is pending the page stays open, and is handed the result when that comes.
    effect(() => {
      const payment = this.routerHelper.getRouteTargetData('CheckoutPaymentModel');
      // Without untracked, signals read inside show would become dependencies of the effect, and
      // it could run again for other reasons than a new payment.
      untracked(() => this.show(payment));
    });
  }

  private show(payment: CheckoutPaymentModel | undefined): void {
    if (!payment) {
      void this.router.navigateByUrl('/', { replaceUrl: true, skipLocationChange: true });
      return;
    }
    this.checkoutpaymentmodel.set(payment);
    // A pending payment that is authorised later arrives through the effect and gets here then.
    // Any other result leaves the basket as it is.
    if (payment.done === ResponseCode_Done.Authorised) {
      void this.initialize();
    }
  }

  protected loadVoucherPDF(): void {
    // The id of the first voucher is used. With no voucher there is none, and openDocument does
    // nothing.
    this.openDocument('/VoucherHandler.ashx?ON=', this.webvouchers()[0]?.pdf);
  }

  protected loadTicketPDF(): void {
    this.openDocument('/TicketHandler.ashx?ON=', this.tickets()[0]?.pdf);
  }

  protected gotoHome(): void {
    void this.router.navigateByUrl('/');
  }

  /** Replaces this page in the history: going back from the basket must not show a stale result. */
  protected returnToCheckout(): void {
    void this.router.navigateByUrl('/webshop', { replaceUrl: true });
  }

  /** The order is emptied first, whatever becomes of the texts. */
  private async initialize(): Promise<void> {
    await firstValueFrom(this.webshop.getFullyLoadedObservable);
    // A last order that cannot be read is logged and becomes undefined. The emptying goes on even
    // so, and what was paid for does not stay in the basket.
    const lastOrder = await this.orNothing(
      this.checkout.getLastOrderInfo(),
      '_checkoutService.getLastOrderInfo',
    );
    const { currencySymbol } = this.webshop;
    // The basket that was paid counts, as the guest may have chosen another service since. If the
    // last order does not name it, the present basket is described instead, which has to happen
    // before empty is called.
    const { service, voucherservice } = lastOrder?.basket ?? this.webshop.describeBasket();
    this.paidOrder.empty(lastOrder);
    const settings = await this.orNothing(
      this.webshop.getWebshopSettingsDataModel(),
      'getWebshopSettingsDataModel',
    );
    // Settings that cannot be read count as no choice of day, so the text names no day.
    const hadChoiceOfDay = (settings?.order_day_limit ?? 0) > 0;
    // Set together with ordered, after the last await, so that the page does not show half of its
    // texts in between.
    this.lastOrderInfo.set(lastOrder);
    this.ordered.set({ service, voucherservice, currencySymbol, hadChoiceOfDay });
    this.paidOrder.keepAddress(lastOrder);
  }

  private orNothing<T>(read: Promise<T>, step: string): Promise<T | undefined> {
    // The void turns the result of the logging into undefined, so a failed read resolves instead
    // of stopping initialize.
    return read.catch((error) => void this.log.error('OrderResultComponent.ngOnInit', step, error));
  }

  private mailText(key: string): string {
    const mail = this.lastOrderInfo()?.customerMail;
    return mail ? fill(this.language.valueSafe(key), { email: emphasized(mail) }) : '';
  }

  private openDocument(handler: string, id: string | undefined): void {
    if (id) {
      openOutside(this.baseURI + handler + id);
    }
  }
}
