/*
 * Lets the guest set a tip with a percentage slider or a typed amount. The slider works on a local
 * copy of the percentage while it is dragged and reports it once on release; the text field is
 * parsed with the current locale and reports an amount. Neither path changes the inputs, so the
 * new tip shows only after the parent has passed it back.
 */
import { Component, computed, inject, input, linkedSignal, output } from '@angular/core';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { currentLocale } from '../../core/language/current-locale';
import { CoreUtils } from '../../core/utilities/core-utils';
import { IosHelperService } from '../../core/views/ios-helper.service';
import { NumberInputDirective } from '../../core/widgets/number-input.directive';
import { typedAmount } from '../rules/typed-amount';

/**
 * Both the end of the slider and the divisor of its filled share, so the two stay in step.
 */
const highestPercentage = 50;

/** The tip, by slider or typed. The parent owns percentage and amount and keeps them in step. */
@Component({
  selector: 'qd-tip',
  imports: [NumberInputDirective],
  template: `
    @let title = language.value('phWebshop_Shippingcart_tip');
    <h2>{{ title }}</h2>
    <div class="slider" [style.--share]="share()">
      <span aria-hidden="true">{{ formatTipSliderLabel(trinkgeldSliderValue()) }}</span>
      <!-- Dragging the thumb is no swipe across the page. -->
      <input
        #tipSlider
        type="range"
        min="0"
        [max]="highestPercentage"
        [value]="trinkgeldSliderValue()"
        [attr.aria-label]="title"
        [attr.aria-valuetext]="formatTipSliderLabel(trinkgeldSliderValue())"
        (pointerdown)="$event.stopPropagation()"
        (input)="trinkgeldSliderValue.set(tipSlider.valueAsNumber)"
        (change)="percentageChange.emit(tipSlider.valueAsNumber)"
      />
    </div>
    <label class="amount">
      <span class="visually-hidden">{{ title }}</span>
      <input
        #field
        numericInput
        class="qd-input-text"
        inputmode="decimal"
        autocomplete="off"
        maxlength="8"
        [value]="trinkgeldInputValue()"
        (focus)="field.select()"
        (paste)="$event.preventDefault()"
        (drop)="$event.preventDefault()"
        (change)="onInputTrinkgeldChange(field)"
        (blur)="iosHelper.setWebviewAfterBlur()"
      />
      <span class="symbol">{{ currencySymbol() || '€' }}</span>
    </label>
  `,
  styleUrl: './tip.component.scss',
})
export class TipComponent {
  protected readonly language = inject(CoreLanguageService);
  protected readonly iosHelper = inject(IosHelperService);

  readonly percentage = input.required<number>();
  readonly amount = input.required<number>();
  /**
   * The template falls back to the euro sign while this is empty.
   */
  readonly currencySymbol = input('');
  readonly percentageChange = output<number>();
  readonly amountChange = output<number>();

  /**
   * Templates reach only members of the class, hence the copy of the constant.
   */
  protected readonly highestPercentage = highestPercentage;
  /** Follows the thumb; the tip changes when the guest lets go. */
  protected readonly trinkgeldSliderValue = linkedSignal(() => this.percentage());
  /**
   * The filled part of the track from 0 to 1: 25 % gives 25 / 50 = 0.5. A percentage of 60 from
   * the parent would give 1.2 and is capped at 1.
   */
  protected readonly share = computed(() =>
    Math.min(this.trinkgeldSliderValue() / highestPercentage, 1),
  );
  protected readonly trinkgeldInputValue = computed(() =>
    CoreUtils.currencyFormatter(this.amount(), '', false),
  );

  /**
   * NaN shows as 0 too, and the no-break space keeps number and sign on one line.
   */
  protected formatTipSliderLabel(value: number): string {
    return `${value || 0}\u00a0%`;
  }

  protected onInputTrinkgeldChange(field: HTMLInputElement): void {
    // Has to be read before the field is overwritten below, or the typed text would be lost.
    const amount = typedAmount(field.value, currentLocale());
    // Reformats the text here, since the binding does not when the tip is unchanged.
    field.value = this.trinkgeldInputValue();
    // Compares with `undefined` so that a typed 0 still goes out and can remove the tip. For
    // unreadable text nothing is emitted, and the field keeps the former amount.
    if (amount !== undefined) {
      this.amountChange.emit(amount);
    }
  }
}
