/*
 * Draws a closing page whose steps, number and texts stand in the template, some as language keys
 * and some in plain German. It reads no order, so the number and its class long are set by hand.
 * The stylesheet is shared with the payment confirmation, so a change there shows on both pages.
 */
import { Component } from '@angular/core';
import { InlineSVGDirective } from '../../../core/icons/inline-svg.directive';
import { LangKeyDirective } from '../../../core/language/lang-key.directive';
import { leaveOnReset, ReturnToStartComponent } from './return-to-start.component';

/** A sample of a closing page, with fixed content. Only its address leads here. */
@Component({
  selector: 'sot-pagerconfirmation',
  imports: [InlineSVGDirective, LangKeyDirective, ReturnToStartComponent],
  host: { class: 'sot-screen' },
  template: `
    <ol class="steps sot-dark">
      <li class="step" langkey="order_order"></li>
      <li class="step" lang="de">Karte scannen</li>
      <li class="step" lang="de">Pager scannen</li>
      <li class="step active" lang="de" aria-current="step">Abschluss</li>
    </ol>
    <div class="sot-page">
      <h1 langkey="done_title"></h1>
      <span class="box-icon check-icon" inlineSVG="sot/done.svg"></span>
      <div class="box" lang="de">
        <h2>Deine Pagernummer lautet</h2>
        <p class="number long">1234565</p>
        <strong>Deine Bestellung wird jetzt zubereitet.</strong>
        <p>Die Getränke können nun an der Theke abgeholt werden.</p>
      </div>
      <sot-return-to-start [offersNewOrder]="false" />
    </div>
  `,
  styleUrl: './confirmation.scss',
})
export class PagerConfirmationComponent {
  constructor() {
    // Called in the constructor, so it runs once for each page, before the first drawing.
    leaveOnReset();
  }
}
