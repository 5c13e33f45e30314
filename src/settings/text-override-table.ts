import type { LocaleSet } from '../app/core/language/locale-set';

/** The company's own wording: an entry here replaces the built-in one of the same key. */
export const TextOverrideTable: LocaleSet = { de: {}, en: {} };
