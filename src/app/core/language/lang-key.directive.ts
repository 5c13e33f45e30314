import { computed, Directive, inject, input } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import { cleanMarkup } from '../markup/clean-markup';
import { CoreLanguageService } from './core-language.service';

/** Writes the text of a key into its element: `<h1 langkey="phGlobal_Total"></h1>`. */
@Directive({ selector: '[langkey]', host: { '[innerHTML]': 'text()' } })
export class LangKeyDirective {
  private readonly language = inject(CoreLanguageService);
  private readonly sanitizer = inject(DomSanitizer);

  readonly key = input.required<string>({ alias: 'langkey' });

  protected readonly text = computed(() =>
    this.sanitizer.bypassSecurityTrustHtml(cleanMarkup(this.language.value(this.key()))),
  );
}
