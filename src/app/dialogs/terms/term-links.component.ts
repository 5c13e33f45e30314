/*
 * Lists the imprint and the published terms as buttons, read once at construction. A tap starts
 * the navigation and then emits `followed`, so that the surrounding sheet can close. The list is
 * empty until the terms arrive.
 */
import { Component, inject, output, signal } from '@angular/core';
import { Router } from '@angular/router';
import type { ImpressumTermViewModel } from '../../store/models/terms';
import { TermService } from './term.service';

/** Ways from a sheet to the imprint and the terms; the sheet closes itself when one is taken. */
@Component({
  selector: 'qd-termlinks',
  template: `
    @for (term of terms(); track term.id) {
      <button type="button" (click)="navigateToTerms(term.id)">{{ term.label }}</button>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      justify-content: space-evenly;
      width: 100%;
      max-width: 430px;
      margin-top: var(--space-2);
    }
    button {
      min-height: var(--touch);
      padding: 0 var(--space-2);
      border: 0;
      background: none;
      color: var(--brand-strong);
      font: var(--type-note);
      text-decoration: underline;
      text-underline-offset: 3px;
      cursor: pointer;

      @media (min-width: 785px) {
        font-size: 1.1rem;
      }
    }
  `,
})
export class TermLinksComponent {
  private readonly router = inject(Router);
  protected readonly terms = signal<ImpressumTermViewModel[]>([]);
  readonly followed = output<void>();

  constructor() {
    inject(TermService)
      .GetImpressumTermViewModel()
      .then(
        (terms) => this.terms.set(terms),
        // When the terms cannot be read, the sheet shows no links.
        () => undefined,
      );
  }

  protected navigateToTerms(id: number): void {
    // The imprint carries the id -1 from `TermService`, so its button leads to `termcondition/-1`.
    void this.router.navigate(['termcondition', id]);
    // Emitted without waiting for the navigation, so it says that a link was tapped, not that the
    // new screen is showing.
    this.followed.emit();
  }
}
