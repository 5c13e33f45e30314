import { Component, computed, inject, input } from '@angular/core';
import { CoreLanguageService } from '../../core/language/core-language.service';

/** A text with names that guests have typed. They are set off, and never taken for markup. */
@Component({
  selector: 'qd-sentence',
  // prettier-ignore
  template: `@for (piece of pieces(); track $index) {@if ($even) {<span>{{ piece }}</span>} @else {<bdi class="emphasized">{{ names()[piece] }}</bdi>@if (piece === breakAfter()) {<br />}}}`,
  styles: `
    .emphasized {
      color: var(--brand-strong);
      overflow-wrap: anywhere;
    }
  `,
})
export class SentenceComponent {
  private readonly language = inject(CoreLanguageService);

  readonly key = input.required<string>();
  /** By placeholder. */
  readonly names = input.required<Record<string, string>>();
  readonly breakAfter = input<string>();

  /** Words and placeholders in turn. */
  protected readonly pieces = computed(() => this.language.value(this.key()).split(/\{(\w+)\}/));
}
