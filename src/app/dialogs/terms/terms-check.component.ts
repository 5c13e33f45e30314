/*
 * Shows a checkbox beside a sentence of markup and opens a term when a link in that sentence is
 * clicked or gets Enter. The links arrive as plain HTML and cannot carry Angular handlers, so the
 * host listens for their bubbling events and reads the term's id from the element that was hit.
 * `accepted` is a two-way model, which the box displays and updates.
 */
import { afterRenderEffect, Component, ElementRef, inject, input, model } from '@angular/core';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { MarkupPipe } from '../../core/markup/markup.pipe';
import { SnackBarService } from '../messages/snack-bar.service';
import { TermService } from './term.service';

/**
 * Shared by all instances, so that each gets its own element id for `aria-labelledby`:
 * `qd-terms-0`, then `qd-terms-1`.
 */
let nextId = 0;

/** The box that accepts the terms, and their sentence, whose links ("privacyLink-7") open a term. */
@Component({
  selector: 'qd-termscheck',
  imports: [MarkupPipe],
  host: { '(click)': 'onShowTermsClick($event)', '(keydown.enter)': 'onShowTermsClick($event)' },
  template: `
    <label>
      <input
        #box
        type="checkbox"
        [checked]="accepted()"
        [attr.aria-labelledby]="textId"
        [attr.aria-label]="language.value('phWebshop_AcceptTerms_Label')"
        (change)="accepted.set(box.checked)"
      />
    </label>
    <div [id]="textId" [innerHTML]="text() | markup"></div>
  `,
  styles: `
    :host {
      display: flex;
      align-items: start;
      font: var(--type-note);
    }
    label {
      display: grid;
      flex: none;
      place-items: center;
      width: var(--touch);
      height: var(--touch);
      margin-left: -10px;
      cursor: pointer;
    }
    div {
      padding: var(--space-3) 0 var(--space-3) 2px;
    }
    // The links are inserted as HTML, so the component's scoped styles do not reach them.
    div ::ng-deep .privacyLink {
      color: inherit;
      // Safari before 26.2 does not know the shorthand with a style.
      text-decoration-line: underline;
      text-decoration-style: dotted;
      text-underline-offset: 3px;
      cursor: pointer;
    }
  `,
})
export class TermsCheckComponent {
  private readonly terms = inject(TermService);
  private readonly snackBar = inject(SnackBarService);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /** Markup. */
  readonly text = input.required<string>();
  readonly accepted = model(false);

  protected readonly textId = `qd-terms-${nextId++}`;
  protected readonly language = inject(CoreLanguageService);

  constructor() {
    // A link without `href` cannot be reached by keyboard.
    afterRenderEffect(() => {
      // Read only to make the effect depend on it: a new sentence brings new links, which lack
      // these attributes.
      this.text();
      for (const link of this.element.querySelectorAll<HTMLElement>('.privacyLink')) {
        link.tabIndex = 0;
        link.setAttribute('role', 'link');
      }
    });
  }

  focus(): void {
    // The browser's own jump to the focused box is held back, so that the smooth scroll below is
    // the one the guest sees.
    this.element.querySelector('input')!.focus({ preventScroll: true });
    this.element.scrollIntoView({ block: 'center', behavior: 'smooth' });
  }

  protected onShowTermsClick(event: Event): void {
    // `privacyLink-7` gives `7`. The sentence's own id, such as `qd-terms-0`, has a second hyphen
    // and does not match, so clicks on plain text do nothing here.
    const [, id] = /^[^-]*-(\d+)$/.exec((event.target as Element).id) ?? [];
    if (id) {
      event.preventDefault();
      event.stopPropagation();
      this.terms.openTermModel(Number(id)).catch(() => this.snackBar.showFailure());
    }
  }
}
