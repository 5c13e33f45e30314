import { Directive, ElementRef, inject, input, OnChanges } from '@angular/core';

/**
 * Shows a text up to the number of lines that its element sets in `--lines`, two unless set. The
 * browser cuts it, so nothing is measured, however long the list.
 */
@Directive({ selector: '[originalText]' })
export class TruncateTextDirective implements OnChanges {
  readonly originalText = input.required<string | null | undefined>();

  private readonly inner = document.createElement('span');

  constructor() {
    this.inner.className = 'truncatedText-inner';
    inject<ElementRef<HTMLElement>>(ElementRef).nativeElement.append(this.inner);
  }

  ngOnChanges(): void {
    this.inner.textContent = this.originalText() ?? '';
  }
}
