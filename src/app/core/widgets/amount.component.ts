import { Component, inject, input, output } from '@angular/core';
import { InlineSVGDirective } from '../icons/inline-svg.directive';
import { CoreLanguageService } from '../language/core-language.service';

/** Minus, number, plus. The parent owns the number. */
@Component({
  selector: 'qd-amount',
  imports: [InlineSVGDirective],
  host: { class: 'qd-amount' },
  template: `
    <button
      type="button"
      [attr.aria-label]="language.value('phAccessibility_Less')"
      [disabled]="value() <= min()"
      (click)="changed.emit(-1)"
    >
      <span inlineSVG="tessaro-minus-voll.svg"></span>
    </button>
    <span aria-live="polite"
      ><ng-content>{{ value() }}</ng-content></span
    >
    <button
      type="button"
      [attr.aria-label]="language.value('phAccessibility_More')"
      [disabled]="value() >= max()"
      (click)="changed.emit(1)"
    >
      <span inlineSVG="tessaro-plus-voll.svg"></span>
    </button>
  `,
  styles: `
    .icon {
      width: 18px;
    }
  `,
})
export class AmountComponent {
  protected readonly language = inject(CoreLanguageService);

  readonly value = input.required<number>();
  readonly min = input(0);
  readonly max = input.required<number>();
  readonly changed = output<1 | -1>();
}
