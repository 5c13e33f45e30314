import { Component } from '@angular/core';
import { InlineSVGDirective } from '../../../core/icons/inline-svg.directive';

/** Only its address leads here. A location sends no texts for it, so it speaks both languages. */
@Component({
  selector: 'sot-outoforder',
  imports: [InlineSVGDirective],
  host: { class: 'sot-page' },
  template: `
    <div class="box">
      <span class="box-icon" inlineSVG="sot/service.svg"></span>
      <h1 lang="de">Außer Betrieb</h1>
      <p lang="de">Bitte bestelle an der Kasse.</p>
      <h2 lang="en">Out of order</h2>
      <p lang="en">Please order at the till.</p>
    </div>
  `,
})
export class OutofOrderComponent {}
