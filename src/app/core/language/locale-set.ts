/** A text, or a group of texts reached by dotted keys. */
export type TranslationEntry = string | { [name: string]: TranslationEntry };

export type TranslationMap = Record<string, TranslationEntry>;

/** Locale id to texts. */
export type LocaleSet = Record<string, TranslationMap>;
