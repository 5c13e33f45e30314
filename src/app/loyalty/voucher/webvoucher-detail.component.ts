/*
 * Shows the customer's voucher code with its balance lines, and lets them refresh or remove it.
 * The constructor and the refresh button share load, which fetches code and balance together under
 * the overlay and writes them to signals. The template follows through computed values: qrContent
 * from the voucher, lines from the balance. Removal goes through VoucherSheets and, on success,
 * leads to the screen for a new voucher.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { CoreLogService } from '../../core/log/core-log.service';
import { SwipeDirective } from '../../core/views/swipe.directive';
import { ListHeaderComponent } from '../../content/lists/list-header.component';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';
import { injectSwipeBack } from '../../shell/routing/inject-swipe-back';
import { WebshopService } from '../../webshop/order/webshop.service';
import {
  qrContentOf,
  UserWebvoucherViewModel,
  WebVoucherBalanceViewModel,
} from '../client/web-voucher';
import { WebvoucherDetailService } from '../client/webvoucher-detail.service';
import { QRCardComponent } from '../parts/qr-card.component';
import { VoucherSheets } from './voucher-sheets';

/** The customer's voucher: what it holds, and its code. */
@Component({
  selector: 'webvoucherdetail',
  imports: [LangKeyDirective, ListHeaderComponent, QRCardComponent, SwipeDirective],
  providers: [OverlaySpinnerService],
  template: `
    <qd-listheader name="phWebvoucherDetail_Title" />
    <div class="page" (swipeRight)="SwiperNavigateBack()">
      <section>
        <div class="amounts" aria-live="polite">
          @for (line of lines(); track line.key) {
            <p>
              <span [langkey]="line.key"></span>: <strong>{{ line.value }}</strong>
            </p>
          }
        </div>
        <qd-qrcard [content]="qrContent()" [text]="voucher()?.webvoucherNumber ?? ''" />
        @if (isFromStorage() && balance(); as balance) {
          <p class="date">
            <span langkey="phWebvoucherDetail_Date_Caption"></span> {{ balance.storageDate }}
          </p>
        }
      </section>
      <button
        type="button"
        class="qd-button"
        langkey="phWebvoucherDetail_Button_Refresh"
        (click)="refreshWebvoucher()"
      ></button>
      <button
        type="button"
        class="qd-button quiet"
        langkey="phWebvoucherDetail_button_Title"
        (click)="OpenWebVoucherModal()"
      ></button>
    </div>
  `,
  styles: `
    @use './voucher-page';

    section {
      min-height: 410px;
      text-align: center;
    }
    .amounts {
      min-height: 36px;
      font: var(--type-label);
      font-variant-numeric: tabular-nums;

      :first-child strong {
        font: var(--type-hero);
      }
    }
    .date {
      color: var(--app-ink-soft);
      font: var(--type-note);
    }
  `,
})
export class WebvoucherDetailComponent {
  private readonly log = inject(CoreLogService);
  private readonly network = inject(CoreCOMService).environment.networkInformation;
  private readonly overlay = inject(OverlaySpinnerService);
  private readonly router = inject(Router);
  private readonly sheets = inject(VoucherSheets);
  private readonly snackBar = inject(SnackBarService);
  private readonly webshop = inject(WebshopService);
  private readonly service = inject(WebvoucherDetailService);
  /**
   * Number of the most recently started load, by which an overtaken one recognises itself.
   */
  private newestLoad = 0;

  protected readonly SwiperNavigateBack = injectSwipeBack();
  /**
   * Null until the first answer; the card then gets an empty text.
   */
  protected readonly voucher = signal<UserWebvoucherViewModel | null>(null);
  /**
   * Stays undefined until a balance has arrived, and keeps the former one when a refresh brings
   * none.
   */
  protected readonly balance = signal<WebVoucherBalanceViewModel | undefined>(undefined);
  /** The balance is the last one known, so its date is shown. */
  protected readonly isFromStorage = signal(false);
  protected readonly qrContent = computed(() => qrContentOf(this.voucher()));
  /**
   * Each row carries its own flag and the filter drops those not set. Before a balance exists all
   * flags are undefined, so no row appears; with only showBalance and showDiscountBonus set, two
   * rows remain in this order.
   */
  protected readonly lines = computed(() => {
    const values = this.balance();
    // The default of 0 is needed because the values are formatted before the filter runs, even
    // when there is no balance yet. The discount is a percentage, so it goes without the currency
    // symbol and gets its own sign.
    const format = (amount = 0, withSymbol = true) =>
      this.webshop.formatCurrency(amount, withSymbol);
    return [
      { isShown: values?.showBalance, key: 'phUser_Credit', value: format(values?.balance) },
      {
        isShown: values?.showDiscountBonus,
        key: 'phUser_Discount',
        value: format(values?.discountBonus, false) + ' %',
      },
      {
        isShown: values?.showBalanceBonus,
        key: 'phUser_InvitationAmount',
        value: format(values?.balanceBonus),
      },
    ].filter(({ isShown }) => isShown);
  });

  constructor() {
    // Not awaited, as a constructor cannot wait; load catches its own errors, so no rejection goes
    // unhandled.
    void this.load('WebvoucherDetailComponent.getWebvoucherDetailViewModel', 'Promise.all');
  }

  protected refreshWebvoucher(): Promise<void> {
    return this.load(
      'WebvoucherDetailComponent.refreshWebvoucher',
      'GetWebvoucherBalanceViewModel',
    );
  }

  protected async OpenWebVoucherModal(): Promise<void> {
    const number = this.voucher()?.webvoucherNumber;
    // Until the voucher has loaded there is no number to remove, so the click is answered with the
    // failure message.
    if (!number) {
      this.snackBar.showFailure();
    } else if (await this.sheets.OpenWebVoucherModal(number)) {
      // The page of a removed voucher is replaced in the history, so that going back does not
      // return to it.
      await this.router.navigateByUrl('/webvoucher', { replaceUrl: true });
    }
  }

  /** The code is shown even when the balance cannot be loaded: the till knows the balance. */
  private async load(tag: string, step: string): Promise<void> {
    // If the first load has number 1 and a refresh starts as number 2, a late balance from load 1
    // fails the comparison below and cannot overwrite the newer one.
    const load = ++this.newestLoad;
    // Read before the requests start, so that the label fits the state in which the balance was
    // asked for, even if the connection changes meanwhile.
    const isOnline = this.network.isOnline;
    try {
      // The voucher is set in its own then, not after Promise.all, so the code appears as soon as
      // it arrives and stays when the balance request rejects. Only the balance is taken from the
      // joint result.
      const [, balance] = await this.overlay.during(
        Promise.all([
          this.service.GetWebvoucherQRCode().then((voucher) => this.voucher.set(voucher)),
          this.service.GetWebvoucherBalanceViewModel(),
        ]),
      );
      // An answer without a number counts as a failed load. The throw leads to the catch below and
      // also keeps the balance from being updated.
      if (!this.voucher()?.webvoucherNumber) {
        throw new Error('no voucher number');
      }
      if (balance && load === this.newestLoad) {
        this.balance.set(balance);
        this.isFromStorage.set(!isOnline);
      }
    } catch (error) {
      this.log.error(tag, step, error);
      this.snackBar.showFailure();
    }
  }
}
