/*
 * Draws the progress bar of an order. A list of five possible steps is filtered once, when the
 * component is created, by the pager setting and the way of paying. The template then marks the
 * step whose name equals the input.
 */
import { Component, inject, input } from '@angular/core';
import { LangKeyDirective } from '../../../core/language/lang-key.directive';
import { PayType } from '../../service/models/order-post-model';
import { SOTService } from '../../service/sot.service';

type Step = 'order' | 'pager' | 'card' | 'payment' | 'done';

/** The steps from the order to its end, as far as this kiosk and the way of paying have them. */
@Component({
  selector: 'sot-stepper',
  imports: [LangKeyDirective],
  host: { class: 'sot-dark' },
  template: `
    <ol class="steps">
      @for (step of steps; track step.name) {
        @let isActive = step.name === activeStep();
        <li
          class="step"
          [class.active]="isActive"
          [attr.aria-current]="isActive ? 'step' : null"
          [langkey]="step.langkey"
        ></li>
      }
    </ol>
  `,
  styles: `
    :host {
      display: block;
      flex: none;
    }
  `,
})
export class SOTStepperComponent {
  /**
   * Has to stay above the steps, whose initializer already reads it through the getters.
   */
  private readonly sot = inject(SOTService);

  /**
   * If it names a step that was filtered out, no step is marked.
   */
  readonly activeStep = input.required<Step>();

  /** Fixed while the page is shown, also when the guest changes the way of paying. */
  protected readonly steps = [
    { name: 'order', langkey: 'order_order', isShown: true },
    { name: 'pager', langkey: 'callsystem_callsystem', isShown: this.getHasPagerScanStep },
    { name: 'card', langkey: 'process_order_card_card', isShown: this.getHasCardScanStep },
    { name: 'payment', langkey: 'payment_payment', isShown: this.getHasPaymentStep },
    { name: 'done', langkey: 'done_done', isShown: this.getHasDoneStep },
  ].filter(({ isShown }) => isShown);

  private get getHasPagerScanStep(): boolean {
    return this.sot.GetSettings().use_pager;
  }

  private get getHasCardScanStep(): boolean {
    return this.sot.payAtCard;
  }

  /**
   * The opposite of the card step, so exactly one of the two is shown.
   */
  private get getHasPaymentStep(): boolean {
    return !this.sot.payAtCard;
  }

  /**
   * Missing only for atPOS without payAtCard, where the bar ends with the payment.
   */
  private get getHasDoneStep(): boolean {
    return this.sot.payAtCard || this.sot.GetPayType() !== PayType.atPOS;
  }
}
