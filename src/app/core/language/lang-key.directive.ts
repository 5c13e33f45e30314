import { computed, Directive, inject, input } from '@angular/core';
import { CoreLanguageService } from './core-language.service';

/** Writes the text of a key into its element: `<h1 langkey="phGlobal_Total"></h1>`. */
@Directive({ selector: '[langkey]', host: { '[innerHTML]': 'text()' } })
export class LangKeyDirective {
  private readonly language = inject(CoreLanguageService);

  readonly key = input.required<string>({ alias: 'langkey' });

  /** Emphasis and line breaks are all the markup there is: the binding's own cleaning keeps them. */
  protected readonly text = computed(() => this.language.value(this.key()));
}
