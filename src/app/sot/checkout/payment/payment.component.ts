/*
 * Shows the guest where to pay and, once the payment is reported as done, counts down to the start
 * page. Two event streams of SOTService become signals here, one for the pay type and one for the
 * finished payment, and the template picks its blocks from them. A pay type other than terminal or
 * point of sale gets no instruction, only the title and later the countdown.
 */
import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { map } from 'rxjs';
import { LangKeyDirective } from '../../../core/language/lang-key.directive';
import { CoreImageDirective } from '../../../core/pictures/core-image.directive';
import { SOTStepperComponent } from '../../ordering/widgets/sot-stepper.component';
import { PayType } from '../../service/models/order-post-model';
import { SOTService } from '../../service/sot.service';
import { InstructionComponent } from '../scan/instruction.component';
import { leaveOnReset, ReturnToStartComponent } from './return-to-start.component';

/** Says where to pay. An order that is paid at the point of sale also ends here. */
@Component({
  selector: 'sot-payment',
  imports: [
    CoreImageDirective,
    InstructionComponent,
    LangKeyDirective,
    ReturnToStartComponent,
    SOTStepperComponent,
  ],
  host: { class: 'sot-screen' },
  template: `
    <sot-stepper activeStep="payment" />
    <div class="sot-page">
      <h1 langkey="payment_title"></h1>
      @if (pay_at_terminal()) {
        <sot-instruction icon="sot/pay_at_terminal.svg" textKey="payment_terminal_text">
          <h2 langkey="payment_terminal_title"></h2>
        </sot-instruction>
      } @else if (pay_at_pos()) {
        <sot-instruction icon="sot/pay_at_pos.svg" textKey="payment_pos_text">
          <h2 langkey="payment_pos_title"></h2>
        </sot-instruction>
      }
      @if (show_countdown()) {
        <sot-return-to-start />
      }
    </div>
    @if (settings.has_payment_image) {
      <div class="photo" [class.yields]="show_countdown()">
        <img class="qd_image" loading="eager" [src]="settings.payment_image_path" alt="" />
      </div>
    }
  `,
  styles: `
    .photo {
      flex: none;
      height: 20%;
      aspect-ratio: auto;
    }
    @media (orientation: landscape) {
      .sot-page {
        gap: var(--space-4);
        padding-block: var(--space-4);
      }
      /* A low window has no room for both. */
      .yields {
        display: none;
      }
    }
  `,
})
export class PaymentComponent {
  private readonly sot = inject(SOTService);
  /**
   * GetPayType runs again at each change event, and the initial value covers the time before the
   * first one. It is handed over as a bare function, so it has to work without being called on the
   * service.
   */
  private readonly payType = toSignal(this.sot.evPaymentChanged.pipe(map(this.sot.GetPayType)), {
    initialValue: this.sot.GetPayType(),
  });

  protected readonly settings = this.sot.GetSettings();
  protected readonly pay_at_terminal = computed(() => this.payType() === PayType.ecTerminal);
  protected readonly pay_at_pos = computed(() => this.payType() === PayType.atPOS);
  /**
   * Turns true at the first event and stays so for the life of the page. In landscape it also
   * hides the photo.
   */
  protected readonly show_countdown = toSignal(this.sot.evPaymentDone.pipe(map(() => true)), {
    initialValue: false,
  });

  constructor() {
    // Has to run during construction, because it calls inject and takeUntilDestroyed, which need
    // an injection context.
    leaveOnReset();
  }
}
