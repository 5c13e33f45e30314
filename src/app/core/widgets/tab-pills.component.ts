import { Component, input, model } from '@angular/core';
import { LangKeyDirective } from '../language/lang-key.directive';

/** A few tabs as pills; the selected one is dark. */
@Component({
  selector: 'qd-tabpills',
  imports: [LangKeyDirective],
  host: { role: 'tablist' },
  template: `
    @for (name of names(); track name) {
      <button
        type="button"
        role="tab"
        class="qd-chip"
        [class.on]="$index === selected()"
        [attr.aria-selected]="$index === selected()"
        [langkey]="name"
        (click)="selected.set($index)"
      ></button>
    }
  `,
  styles: `
    :host {
      display: flex;
      gap: var(--space-1);
    }
    button {
      // Narrower below 360 px, where a title stands beside them.
      padding: 0 clamp(10px, 15vw - 38px, var(--space-4));
      font: var(--type-label);

      &:not(.on) {
        background: none;
        color: var(--app-ink-soft);
      }
    }
  `,
})
export class TabPillsComponent {
  /** Text keys. */
  readonly names = input.required<readonly string[]>();
  /** The index of the selected tab. */
  readonly selected = model.required<number>();
}
