/*
 * Draws the footer line and hands its buttons on: legal texts open through the router, the cookie
 * and language dialogs through FrameSheets. The list of texts is loaded on creation and again
 * after a notice from either observable of the term service, then reaches the template as a
 * signal.
 */
import { Component, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { merge, startWith, switchMap } from 'rxjs';
import { AppSettings } from '../../../settings/app-settings';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { currentLocale } from '../../core/language/current-locale';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { TermService } from '../../dialogs/terms/term.service';
import { FrameSheets } from './frame-sheets.service';

/** Ends every page of the wide layout: company, version, legal texts, cookies, language. */
@Component({
  selector: 'qd-widefooter',
  imports: [InlineSVGDirective, LangKeyDirective],
  template: `
    <footer>
      <span>© {{ year }} {{ company }} {{ version }}</span>
      @for (term of terms(); track term.id) {
        <button type="button" (click)="navigateToTerms(term.id)">{{ term.label }}</button>
      }
      @if (!isMobile) {
        <button
          type="button"
          langkey="phCookie_Cookie"
          (click)="sheets.openCookieDialog()"
        ></button>
      }
      @if (canSelectLanguage()) {
        <button
          type="button"
          [attr.aria-label]="language.value('phLanguageDialog_Title')"
          (click)="sheets.openLanguageDialog()"
        >
          <span [inlineSVG]="'flag-' + currentLocale() + '.svg'"></span>
        </button>
      }
    </footer>
  `,
  styles: `
    footer {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: 0 var(--space-6);
      width: min(100% - 2 * var(--space-4), 1168px);
      margin: var(--space-12) auto 0;
      padding: var(--space-6) 0;
      border-top: 1px solid var(--app-line);
      color: var(--app-ink-soft);
      font: var(--type-note);
    }
    span:first-child {
      margin-right: auto;
    }
    .icon {
      overflow: hidden;
      border-radius: var(--corner-round);
    }
    button {
      min-width: var(--touch);
      min-height: var(--touch);
      padding: 0;
      border: 0;
      background: none;
      color: inherit;
      font: inherit;
      // Safari before 26.2 does not know the shorthand with a colour.
      text-decoration-line: underline;
      text-decoration-color: transparent;
      text-underline-offset: 4px;
      cursor: pointer;
      transition: text-decoration-color var(--motion-hover) var(--ease);

      &:hover {
        text-decoration-color: currentColor;
      }
    }
  `,
})
export class WideFooterComponent {
  private readonly router = inject(Router);
  private readonly termService = inject(TermService);
  protected readonly language = inject(CoreLanguageService);
  protected readonly sheets = inject(FrameSheets);
  /**
   * Read once on creation; a mobile client gets no cookie button.
   */
  protected readonly isMobile = inject(CoreCOMService).environment.client.isMobile;

  readonly canSelectLanguage = input(false);

  /**
   * The function itself, not its result, since a template reaches only members of its class; a
   * result of 'de' gives 'flag-de.svg'.
   */
  protected readonly currentLocale = currentLocale;
  /**
   * Taken once, so a page left open over New Year keeps the old year until the footer is created
   * anew.
   */
  protected readonly year = new Date().getFullYear();
  protected readonly company = AppSettings.company;
  protected readonly version = 'v' + AppSettings.version;

  /**
   * startWith sets off the first load without waiting for a notice. switchMap drops a load still
   * running when the next notice comes, so a slow older answer cannot replace a newer one. Until
   * the first load is done the list is empty.
   */
  protected readonly terms = toSignal(
    merge(this.termService.ImpressumObserveChanges, this.termService.TermObserveChanges).pipe(
      startWith(undefined),
      switchMap(() => this.loadTerms()),
    ),
    { initialValue: [] },
  );

  protected navigateToTerms(id: number): void {
    // An id of 7 leads to /termcondition/7.
    void this.router.navigate(['/termcondition', id]);
  }

  private async loadTerms() {
    // A failed load counts as an empty list. Let through, the error would end the stream: later
    // notices would load nothing, and reading terms would throw.
    const terms = await this.termService.GetImpressumTermViewModel().catch(() => []);
    // Sorts in place, in ascending order: 30, 10, 20 becomes 10, 20, 30, and texts with equal
    // numbers keep the order they came in.
    return terms.sort((a, b) => a.sortNumber - b.sortNumber);
  }
}
