import { inject } from '@angular/core';
import { CoreLanguageService } from '../../core/language/core-language.service';

/** A text key, a plain text, or a function that gives the text each time the dialog is drawn. */
export type TextValue = string | (() => string);

/** What the generic dialogs show for a text value. Keys begin with "ph", unless any text may be one. */
export function dialogTexts({ anyKey = false } = {}): (value?: TextValue) => string {
  const language = inject(CoreLanguageService);
  return (value) => {
    if (typeof value === 'function') {
      return value();
    }
    return value && (anyKey || value.startsWith('ph')) ? language.value(value) : (value ?? '');
  };
}
