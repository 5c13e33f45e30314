import { Component, computed, inject } from '@angular/core';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { UnconfirmedOrder } from '../payment/unconfirmed-order';
import { unconfirmedOrderText } from '../payment/unconfirmed-order-text';

/** Says that an earlier order may have arrived. Empty while there is no such order. */
@Component({
  selector: 'qd-unconfirmedorder',
  imports: [InlineSVGDirective, LangKeyDirective],
  host: { role: 'status' },
  template: `
    @if (text(); as text) {
      <div>
        <span inlineSVG="tessaro-achtung.svg"></span>
        <p>
          <strong langkey="phPayment_Unconfirmed_Title"></strong>
          {{ text }}
        </p>
      </div>
    }
  `,
  styles: `
    :host,
    strong {
      display: block;
    }
    div {
      display: grid;
      grid-template-columns: 24px minmax(0, 1fr);
      gap: var(--space-3);
      margin: 0 var(--page-edge) var(--space-3);
      padding: var(--space-4);
      border-radius: var(--corner);
      background: var(--app-note);
    }
  `,
})
export class UnconfirmedOrderComponent {
  private readonly language = inject(CoreLanguageService);
  private readonly unconfirmed = inject(UnconfirmedOrder);

  protected readonly text = computed(() => {
    const order = this.unconfirmed.current();
    return order && unconfirmedOrderText(this.language, order);
  });

  constructor() {
    void this.unconfirmed.refresh();
  }
}
