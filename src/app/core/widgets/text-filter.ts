import { Directive, ElementRef, inject } from '@angular/core';

/**
 * Keeps a text field to what `accepts` allows, whether it is typed, pasted or dropped. Keys that
 * write nothing are left alone.
 */
@Directive({ host: { '(beforeinput)': 'refuse($event)', '(input)': 'check($event)' } })
export abstract class TextFilter {
  protected readonly field = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;

  protected abstract accepts(text: string): boolean;

  /** Called when the field holds an accepted text. */
  protected abstract report(text: string, isTyped: boolean): void;

  protected refuse(event: InputEvent): void {
    const { value, selectionStart, selectionEnd } = this.field;
    const before = value.slice(0, selectionStart!);
    if (event.data && !this.accepts(before + event.data + value.slice(selectionEnd!))) {
      event.preventDefault();
    }
  }

  /** Some phone keyboards compose their text, which cannot be refused beforehand. */
  protected check(event: InputEvent): void {
    const { value, selectionStart } = this.field;
    if (event.data && !this.accepts(value)) {
      this.field.setRangeText('', Math.max(selectionStart! - 1, 0), selectionStart!);
      this.field.dispatchEvent(new Event('input', { bubbles: true }));
    } else {
      this.report(value, !!event.data);
    }
  }
}
