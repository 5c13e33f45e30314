/*
 * Has the guest's card read at the end of an order and starts the card payment if it fits the card
 * known so far. The scan begins as soon as the page is created, and each result goes to
 * cardScanned, which asks again, reports a wrong card or pays.
 */
import { Component, inject } from '@angular/core';
import { LangKeyDirective } from '../../../core/language/lang-key.directive';
import { BackButtonComponent } from '../../ordering/widgets/back-button.component';
import { SOTStepperComponent } from '../../ordering/widgets/sot-stepper.component';
import { SOTService } from '../../service/sot.service';
import { InstructionComponent } from './instruction.component';
import { injectScan } from './scan';

/** Asks for the operation card once more, to book the order on it. */
@Component({
  selector: 'sot-cardscan',
  imports: [BackButtonComponent, InstructionComponent, LangKeyDirective, SOTStepperComponent],
  host: { class: 'sot-screen' },
  template: `
    <header class="sot-dark">
      <sot-backbtn (click)="back()" />
      <sot-stepper activeStep="card" />
    </header>
    <div class="sot-page">
      <sot-instruction icon="sot/cardscan.svg" textKey="process_start_card_scann_text">
        <h1 langkey="process_start_card_scann"></h1>
      </sot-instruction>
    </div>
  `,
  styleUrl: './scan-page.scss',
})
export class CardScanComponent {
  private readonly sot = inject(SOTService);
  /**
   * Taken once when the page is created, so that a later read can be compared with it. Without a
   * known card, the first readable one is accepted.
   */
  private readonly last_card = this.sot.currentCard;
  private readonly scan = injectScan('card', this.sot.evScanCardDone, (isRead) =>
    this.cardScanned(isRead),
  );

  protected back(): void {
    const { sot } = this;
    this.scan.cancel();
    // Where pagers are in use, that page is the step before this one.
    if (sot.GetSettings().use_pager) {
      sot.GoToPager();
    } else {
      void sot.GoToCheckout();
    }
  }

  private cardScanned(isRead: boolean): void {
    const { sot, last_card } = this;
    if (!isRead) {
      // With card 900 known, reading 901 opens the notice and no payment starts.
      this.scan.askAfter(sot.OpenCardCouldNotBeReadDialog);
    } else if (last_card && last_card.no !== sot.currentCard?.no) {
      sot.OpenWrongCardDialog();
    } else {
      sot.TryCardPayment();
    }
  }
}
