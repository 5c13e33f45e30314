import { Directive, effect, ElementRef, inject, input, SecurityContext } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import { CoreLanguageService } from './core-language.service';

/** Writes the text of a key into its element: `<h1 langkey="phGlobal_Total"></h1>`. */
@Directive({ selector: '[langkey]' })
export class LangKeyDirective {
  readonly key = input.required<string>({ alias: 'langkey' });

  constructor() {
    const element = inject<ElementRef<Element>>(ElementRef).nativeElement;
    const language = inject(CoreLanguageService);
    const sanitizer = inject(DomSanitizer);
    effect(() => {
      const text = language.value(this.key());
      // Cleaning parses a whole document, and few texts have emphasis or line breaks.
      if (/[<&]/.test(text)) {
        element.innerHTML = sanitizer.sanitize(SecurityContext.HTML, text) ?? '';
      } else {
        element.textContent = text;
      }
    });
  }
}
