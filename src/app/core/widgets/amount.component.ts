/*
 * Shows a number between two buttons and asks the parent to change it by one. A click emits only
 * the step; the new number comes back through the value input. The limits are checked on each
 * click, because aria-disabled leaves a button clickable. When taking one away removes the whole
 * control, the focus moves to another element of the same row.
 */
import { Component, ElementRef, inject, input, output } from '@angular/core';
import { InlineSVGDirective } from '../icons/inline-svg.directive';
import { CoreLanguageService } from '../language/core-language.service';
import { injectFocusKeeper } from '../views/keep-focus';

/** Minus, number, plus. The parent owns the number. */
@Component({
  selector: 'qd-amount',
  imports: [InlineSVGDirective],
  host: { class: 'qd-amount' },
  template: `
    <button
      type="button"
      [attr.aria-label]="language.value('phAccessibility_Less')"
      [attr.aria-disabled]="value() <= min()"
      (click)="takeOne()"
    >
      <span inlineSVG="tessaro-minus-voll.svg"></span>
    </button>
    <span aria-live="polite"
      ><ng-content>{{ value() }}</ng-content></span
    >
    <button
      type="button"
      [attr.aria-label]="language.value('phAccessibility_More')"
      [attr.aria-disabled]="value() >= max()"
      (click)="value() < max() && changed.emit(1)"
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
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  /**
   * Calls inject() itself, so it has to run while the component is being constructed.
   */
  private readonly keepFocus = injectFocusKeeper();
  protected readonly language = inject(CoreLanguageService);

  readonly value = input.required<number>();
  readonly min = input(0);
  readonly max = input.required<number>();
  readonly changed = output<1 | -1>();

  protected takeOne(): void {
    if (this.value() <= this.min()) {
      return;
    }
    // Read before the change: the substitute is looked up after the next rendering, when a removed
    // element no longer has a parent.
    const row = this.element.parentElement!;
    this.changed.emit(-1);
    // What is not chosen has no amount. The box that chooses it comes first in the row.
    this.keepFocus(this.element, () => row.querySelector<HTMLElement>('button, input'));
  }
}
