/*
 * Opens the dialogs that the screens need and turns each answer into a callback, a promise result
 * or a direct call on the order, scans, flow or link. All dialogs share one DialogSlot: openers
 * built on its open method report a taken slot, while the service, order-cancel and wrong-card
 * dialogs go through replace and report nothing. Openers that return a promise have to settle it
 * for an answer, a dismissal and a refused slot alike. The coupon path opens no dialog itself; it
 * checks a code against the current offer and then waits on the product flow.
 */
import { inject, Service } from '@angular/core';
import { CoreLogService } from '../../core/log/core-log.service';
import { DialogSlot } from './dialog-slot';
import { KioskCatalogue } from './kiosk-catalogue';
import type { ProductDialogData } from './kiosk-dialogs';
import { KioskFlow } from './kiosk-flow';
import { KioskLink } from './kiosk-link';
import { KioskOrder } from './kiosk-order';
import { KioskScans } from './kiosk-scans';
import { KioskTerminal } from './kiosk-terminal';
import type { SOTProductViewModel } from './models/product-view-model';
import type { SOTMenuEntry } from './models/recipe-linking-view-model';
import { RescanAnswer, SOTDialogRef, SOTDialogService } from './sot-dialog.service';

/**
 * "code_not_valid" covers a wrong length, an unknown number and a coupon outside its schedule;
 * "error" means that there is no offer or that something threw.
 */
export type CouponResult = 'done' | 'code_not_valid' | 'product_not_available' | 'error';

const couponTag = 'SOTService.openCouponProduct';

/**
 * The dialogs that screens open. An opener that gives false found the slot taken and runs nothing;
 * neither does one whose dialog is dismissed, as at the end of the order.
 */
@Service()
export class KioskQuestions {
  private readonly log = inject(CoreLogService);
  private readonly settings = inject(KioskTerminal).settings;
  private readonly order = inject(KioskOrder);
  private readonly catalogue = inject(KioskCatalogue);
  private readonly link = inject(KioskLink);
  private readonly scans = inject(KioskScans);
  private readonly flow = inject(KioskFlow);
  private readonly dialogs = inject(SOTDialogService);
  private readonly slot = inject(DialogSlot);

  /**
   * True says only that the dialog opened. The answer reaches nobody, since then is called without
   * it.
   */
  OpenCardlimitDialog(then?: () => unknown): boolean {
    return this.slot.open(
      () => this.dialogs.openCardlimitDialog(),
      () => then?.(),
    );
  }

  OpenCardCouldNotBeReadDialog(then?: () => unknown): boolean {
    return this.slot.open(
      () => this.dialogs.openCardCouldNotBeReadDialog(),
      () => then?.(),
    );
  }

  OpenPagerCouldNotBeReadDialog(then?: () => unknown): boolean {
    return this.slot.open(
      () => this.dialogs.openPagerCouldNotBeReadDialog(),
      () => then?.(),
    );
  }

  OpenCouponCouldNotBeReadDialog(then: (again: boolean) => unknown): boolean {
    return this.askAgain(() => this.dialogs.openCouponCouldNotBeReadDialog(), then);
  }

  openCouponArticleNotAvailable(then: (again: boolean) => unknown): boolean {
    return this.askAgain(() => this.dialogs.openCouponArticleNotAvailable(), then);
  }

  OpenTippingDialog(then?: () => unknown): boolean {
    return this.slot.open(
      () => this.dialogs.openTippingDialog(this.order.basket.getTotalSum()),
      (percent) => {
        // Closing without a percentage sets the tip to 0, so an earlier choice does not survive.
        // The tip is stored before then runs, which may therefore read it from the order.
        this.order.tipPercent = percent ?? 0;
        then?.();
      },
    );
  }

  /** A typed number arrives as a scan's result first; act on false only. */
  OpenManualPagerInput(then: (isEntered: boolean) => unknown): boolean {
    return this.slot.open(
      () => this.dialogs.openNumberPadDialog(),
      (digits) => {
        // Typed digits take the same path as a scanned pager: _setPager parses them, sets
        // order.pagerNo and emits on evScanPagerDone, all before then(true). That true means only
        // that something was typed; whether the number counts is what the event tells.
        if (digits) {
          this.scans._setPager(digits);
        }
        then(!!digits);
      },
    );
  }

  /** The code; nothing when the guest cancels or the slot is taken; "cancel" when dismissed. */
  OpenManualCouponInput(): Promise<string | undefined> {
    return new Promise((resolve) => {
      const open = () => this.dialogs.openCouponNumberPadDialog(this.settings().coupons_length);
      // The third argument settles the promise on dismissal, when the answer handler does not run.
      // A refused open calls neither handler, so the branch below has to resolve by itself or the
      // caller would wait forever.
      if (!this.slot.open(open, resolve, () => resolve('cancel'))) {
        this.log.error('SOTService.OpenManualCouponInput', 'dialog was opened twice and canceled');
        resolve(undefined);
      }
    });
  }

  OpenProductDialog(
    product: SOTMenuEntry,
    is_info_type: boolean,
    then?: (result: unknown) => unknown,
  ): boolean {
    return this.slot.open(
      () => this.dialogs.openSingleProductDialog({ product, is_info_type }),
      then,
    );
  }

  OpenProductRecommendationDialog(
    { recommendations }: Pick<ProductDialogData, 'recommendations'>,
    isItemTagEnabled: boolean,
    then?: (result: unknown) => unknown,
  ): boolean {
    return this.slot.open(
      () => this.dialogs.openProductRecommendationDialog({ recommendations, isItemTagEnabled }),
      then,
    );
  }

  /** The chosen tag ids, which the caller makes the filter; nothing without a choice. */
  openProductTagFilterDialog(): Promise<number[] | undefined> {
    return new Promise((resolve) => {
      const isOpen = this.slot.open(
        () =>
          this.dialogs.openArticleTagFilterDialog({
            productTags: this.catalogue.GetProductTags(),
            selectedProductTags: [...this.order.tagFilter()],
          }),
        (ids) => {
          // Set after any answer, even one that is no list, but not after a dismissal. An empty
          // array counts as a choice and is passed on as such.
          this.order.forceTagFilterClosed = true;
          resolve(Array.isArray(ids) ? ids : undefined);
        },
        () => resolve(undefined),
      );
      if (!isOpen) {
        this.log.error('SOTService.openArticleTagFilterDialog', 'dialog canceled');
        resolve(undefined);
      }
    });
  }

  OpenServiceDialog(): void {
    this.slot.replace(
      () => this.dialogs.openServiceCallDialog(),
      (answer) => answer === 'yes' && this.link.SOTConnectionSendServiceCall(),
    );
  }

  OpenOrderCancelDialog(toStartScreen: boolean): void {
    this.slot.replace(
      () => this.dialogs.openOrderCancelDialog(),
      (answer) => answer === 'yes' && this.flow.GoToStart(!toStartScreen),
    );
  }

  OpenWrongCardDialog(): void {
    this.slot.replace(
      () => this.dialogs.openWrongCardDialog(),
      (answer) => (answer === 'continue' ? this.flow.TryCardPayment() : this.scans.request('card')),
    );
  }

  /** "done" comes when the guest leaves the coupon's product, and never if the order ends first. */
  async openCouponProduct(code: string | null | undefined): Promise<CouponResult> {
    try {
      // Number turns null and an empty code into 0 and undefined into NaN, and couponProduct
      // refuses both. The raw code goes along for the log.
      const product = this.couponProduct(Number(code), code);
      // A string is already the final result; anything else is the product to open.
      return typeof product === 'string'
        ? product
        : await new Promise<CouponResult>((resolve) => {
            this.flow
              .OpenProduct(product, null, null, () => resolve('done'))
              .catch((error) => {
                // The surrounding try does not see this rejection, because the promise of
                // OpenProduct is not awaited. Without resolving here the caller would hang.
                this.log.error(couponTag, 'OpenProduct.catch', error);
                resolve('error');
              });
          });
    } catch (error) {
      this.log.error(couponTag, 'catch', error);
      return 'error';
    }
  }

  private couponProduct(number: number, code: unknown): SOTProductViewModel | CouponResult {
    // Written as a negation so that NaN fails too. The length is that of the number, not of the
    // text: with coupons_length 4, "1234" passes, but "0042" becomes 42, has length 2 and is
    // refused.
    if (!(number > 0) || String(number).length !== this.settings().coupons_length) {
      this.log.error(couponTag, 'couponCode wrong', code);
      return 'code_not_valid';
    }
    const offer = this.catalogue.offer(couponTag);
    if (!offer) {
      return 'error';
    }
    const product = offer.products.find(({ free_item_nr }) => free_item_nr === number);
    // The schedule is refreshed right before its active flag is read, so that the flag fits the
    // present context. An unknown number leaves product undefined and ends in the same branch as
    // an inactive one.
    product?.refreshSchadule(this.catalogue.scheduleContext());
    if (!product?.schadule.active) {
      return 'code_not_valid';
    }
    return product.is_available ? product : 'product_not_available';
  }

  private askAgain(
    open: () => SOTDialogRef<RescanAnswer>,
    then: (again: boolean) => unknown,
  ): boolean {
    // "rescan" gives then(true) and any other non-empty answer then(false); an empty answer calls
    // nothing.
    return this.slot.open(open, (answer) => answer && then(answer === 'rescan'));
  }
}
