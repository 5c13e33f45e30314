/*
 * Turns the bonus points that come with a payment into sentences of markup, with the points and
 * the name of the action emphasized, and shows each beside an icon.
 */
import { Component, computed, inject, input } from '@angular/core';
import type { CheckoutPaymentModel } from '../../checkout/payment/checkout-models';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { emphasized, fill } from '../../core/markup/fill';
import { MarkupPipe } from '../../core/markup/markup.pipe';
import { WebVoucherService } from '../../loyalty/client/web-voucher.service';

/** One line for each bonus action that a payment has earned points for. */
@Component({
  selector: 'qd-bonuslines',
  imports: [InlineSVGDirective, MarkupPipe],
  template: `
    @for (line of bonuspointsHTMLs(); track $index) {
      <p><span inlineSVG="tessaro-bonus.svg"></span><span [innerHTML]="line | markup"></span></p>
    }
  `,
  styles: `
    :host {
      display: contents;
    }
    p {
      display: grid;
      grid-template-columns: 24px 1fr;
      align-items: center;
      gap: var(--space-3);
      width: 100%;
      padding: var(--space-3) var(--space-4);
      border-radius: var(--corner-small);
      background: var(--app-note);
      text-align: left;
    }
  `,
})
export class BonusLinesComponent {
  private readonly language = inject(CoreLanguageService);

  readonly payment = input.required<CheckoutPaymentModel>();

  protected readonly bonuspointsHTMLs = computed(() => {
    const { BonuspointsVersion, BonuspointsForParsing } = this.payment();
    // Version and text are parsed together. Where the parser gives nothing, the list is empty and
    // no line is shown.
    const collected = WebVoucherService.parseNewBonusPointsFromBonusPointString(
      BonuspointsVersion,
      BonuspointsForParsing,
    );
    return (collected ?? []).map(({ points, label_de }) => {
      // Only exactly 1 takes the singular: 1 is followed by the text of phOrderResult_Point, 2 by
      // that of phOrderResult_Points.
      const unit = points === 1 ? 'phOrderResult_Point' : 'phOrderResult_Points';
      // The sentence is a template with places for points and bonusaction. Sentence and unit come
      // from the language service, while the name is label_de in any language.
      return fill(this.language.valueSafe('phOrderResult_CollectedPointsForBonus_BASE'), {
        points: emphasized(`${points} ${this.language.value(unit)}`),
        bonusaction: emphasized(label_de),
      });
    });
  });
}
