/*
 * Gets a pager number for the order and then leads to the card scan or straight to the payment.
 * Scanned and typed numbers both come back through evScanPagerDone, so pagerScanned is the one
 * place that decides how to go on.
 */
import { Component, inject } from '@angular/core';
import { LangKeyDirective } from '../../../core/language/lang-key.directive';
import { BackButtonComponent } from '../../ordering/widgets/back-button.component';
import { SOTStepperComponent } from '../../ordering/widgets/sot-stepper.component';
import { PayType } from '../../service/models/order-post-model';
import { SOTService } from '../../service/sot.service';
import { InstructionComponent } from './instruction.component';
import { injectScan } from './scan';

/** Reads the number of the pager that the guest takes, or lets them type it. */
@Component({
  selector: 'sot-pager',
  imports: [BackButtonComponent, InstructionComponent, LangKeyDirective, SOTStepperComponent],
  host: { class: 'sot-screen' },
  template: `
    <sot-stepper activeStep="pager" />
    <div class="sot-page">
      <sot-instruction icon="sot/pagerscan_square.svg" textKey="callsystem_use_pager_text">
        <h1 langkey="callsystem_use_pager"></h1>
        <button type="button" class="btn manual" (click)="openManualPagerInput()">
          <span langkey="callsystem_enter_manually"></span>
        </button>
      </sot-instruction>
    </div>
    <footer><sot-backbtn (click)="back()" /></footer>
  `,
  styleUrl: './scan-page.scss',
})
export class PagerComponent {
  private readonly sot = inject(SOTService);
  private readonly scan = injectScan('pager', this.sot.evScanPagerDone, (isRead) =>
    this.pagerScanned(isRead),
  );

  /**
   * Works only while a scan is waiting: after a number has been read, the button does nothing. If
   * the pad closes without an entry or can't open at all, the scan is asked for again.
   */
  protected openManualPagerInput(): void {
    const { scan, sot } = this;
    // A typed number arrives like a scanned one.
    scan.giveWayTo(() =>
      scan.askAfter((ask) => sot.OpenManualPagerInput((isEntered) => isEntered || ask())),
    );
  }

  protected back(): void {
    this.scan.cancel();
    void this.sot.GoToCheckout();
  }

  private pagerScanned(isRead: boolean): void {
    const { sot } = this;
    if (!isRead) {
      // The scan has ended with this result, so a new one is requested once the notice closes.
      this.scan.askAfter(sot.OpenPagerCouldNotBeReadDialog);
    } else if (sot.GetPayType() === PayType.atCard) {
      // An order on the card needs the card read first; the other pay types start paying right
      // away.
      sot.GoToOrderCardScan();
    } else {
      void sot.StartPayment();
    }
  }
}
