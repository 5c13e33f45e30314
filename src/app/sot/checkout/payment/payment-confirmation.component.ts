/*
 * Draws the closing page around the order number held by the service. Numbers of more than six
 * characters get the class long, so 123456 is drawn without it and 1234567 with it.
 */
import { Component, inject } from '@angular/core';
import { InlineSVGDirective } from '../../../core/icons/inline-svg.directive';
import { LangKeyDirective } from '../../../core/language/lang-key.directive';
import { SOTStepperComponent } from '../../ordering/widgets/sot-stepper.component';
import { SOTService } from '../../service/sot.service';
import { leaveOnReset, ReturnToStartComponent } from './return-to-start.component';

/** Shows the number of the paid order. */
@Component({
  selector: 'sot-paymentconfirmation',
  imports: [InlineSVGDirective, LangKeyDirective, ReturnToStartComponent, SOTStepperComponent],
  host: { class: 'sot-screen' },
  template: `
    <sot-stepper activeStep="done" />
    <div class="sot-page">
      <h1 langkey="done_title"></h1>
      <span class="box-icon check-icon" inlineSVG="sot/done.svg"></span>
      <div class="box" role="status">
        <h2 langkey="done_orderno"></h2>
        <p class="number" [class.long]="order_no.length > 6">{{ order_no }}</p>
        <strong langkey="done_preparing"></strong>
        <p langkey="done_info"></p>
      </div>
      <sot-return-to-start />
    </div>
  `,
  styleUrl: './confirmation.scss',
})
export class PaymentConfirmationComponent {
  private readonly sot = inject(SOTService);

  /**
   * A getter and not a copy, so each check of the template reads the service's current value. If
   * that value changes while the page is open, the next check shows the new one.
   */
  protected get order_no(): string {
    return this.sot.currentOrderNo;
  }

  constructor() {
    leaveOnReset();
  }
}
