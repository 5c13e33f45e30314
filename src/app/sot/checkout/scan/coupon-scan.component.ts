/*
 * Turns a scanned or typed coupon code into a product of the order. Both ways meet in redeem,
 * which takes the code and two callbacks, one for another try and one for giving up. The callbacks
 * are what sets the ways apart: after a scan they mean a new scan or the menu, after typing the
 * pad again or a new scan.
 */
import { Component, inject } from '@angular/core';
import { LangKeyDirective } from '../../../core/language/lang-key.directive';
import { BackButtonComponent } from '../../ordering/widgets/back-button.component';
import { CouponResult } from '../../service/kiosk-questions';
import { SOTService } from '../../service/sot.service';
import { InstructionComponent } from './instruction.component';
import { injectScan } from './scan';

/** Reads a coupon, or lets the guest type its code. Either flow outlives the page, but not the order. */
@Component({
  selector: 'sot-coupon',
  imports: [BackButtonComponent, InstructionComponent, LangKeyDirective],
  host: { class: 'sot-screen' },
  template: `
    <div class="sot-page">
      <sot-instruction icon="sot/coupon-ani.svg" textKey="coupons_scan_text">
        <h1 langkey="coupons_scan"></h1>
        <button type="button" class="btn manual" (click)="openManualCouponInput()">
          <span langkey="coupons_enter_code"></span>
        </button>
      </sot-instruction>
    </div>
    <footer><sot-backbtn (click)="back()" /></footer>
  `,
  styleUrl: './scan-page.scss',
})
export class CouponScanComponent {
  private readonly sot = inject(SOTService);
  private readonly scan = injectScan('coupon', this.sot.evScanCouponDone, (code) =>
    this.couponScanned(code),
  );

  protected openManualCouponInput(): void {
    // The pad opens only while a scan is waiting, and that scan is cancelled first.
    this.scan.giveWayTo(() => this._RetryAddManualCoupon());
  }

  protected back(): void {
    this.scan.cancel();
    this.navigateBack();
  }

  private couponScanned(code: string | undefined): void {
    // Sent although a result has just arrived; the scan spec expects this cancel right after the
    // request.
    this.scan.cancel();
    this.redeem(code, this.scan.ask, () => this.navigateBack());
  }

  private _RetryAddManualCoupon(): void {
    void this.sot.OpenManualCouponInput().then(
      this.sot.whileThisOrder((code: string | undefined) => {
        // A missing or empty code leads back to scanning, while the answer "cancel" ends this flow
        // without a new scan.
        if (!code) {
          this.scan.ask();
        } else if (code !== 'cancel') {
          this.redeem(code, () => this._RetryAddManualCoupon(), this.scan.ask);
        }
      }),
    );
  }

  private redeem(code: string | undefined, retry: () => void, giveUp: () => void): void {
    const { sot } = this;
    const conclude = (result: CouponResult) => {
      if (result === 'done') {
        this.navigateBack();
      } else if (result === 'error') {
        // An error shows no notice here and counts as giving up.
        giveUp();
      } else {
        const openNotice =
          result === 'code_not_valid'
            ? sot.OpenCouponCouldNotBeReadDialog
            : sot.openCouponArticleNotAvailable;
        // A notice that can't open would call neither callback, so the page falls back to a new
        // scan. That request does nothing once the page is destroyed.
        if (!openNotice((again) => (again ? retry() : giveUp()))) {
          this.scan.ask();
        }
      }
    };
    void sot.openCouponProduct(code).then(sot.whileThisOrder(conclude));
  }

  private navigateBack(): void {
    void this.sot.GoToMenu();
  }
}
