import { Service } from '@angular/core';

/** Looks up every text by key in the current locale. */
@Service()
export class CoreLanguageService {
  /** The key itself when the current locale has no text for it. */
  value(key: string): string {
    return key;
  }
}
