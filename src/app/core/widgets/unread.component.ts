import { Component, input, signal } from '@angular/core';
import { LangKeyDirective } from '../language/lang-key.directive';

/** In place of what could not be loaded. The guest can ask for it again. */
@Component({
  selector: 'qd-unread',
  imports: [LangKeyDirective],
  template: `
    <p role="alert" [langkey]="text()"></p>
    <button
      type="button"
      class="qd-button second"
      langkey="phWebshop_Times_Retry"
      [attr.aria-disabled]="isReading()"
      (click)="readAgain()"
    ></button>
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--space-3);
      padding: var(--space-4);
      border-radius: var(--corner);
      background: var(--app-note);
    }
  `,
})
export class UnreadComponent {
  readonly text = input.required<string>();
  /** Never rejects: a failure is told where it happens. */
  readonly read = input.required<() => Promise<void>>();

  protected readonly isReading = signal(false);

  protected async readAgain(): Promise<void> {
    if (!this.isReading()) {
      this.isReading.set(true);
      await this.read()();
      this.isReading.set(false);
    }
  }
}
