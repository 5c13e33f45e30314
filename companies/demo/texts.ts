/** The company's own wording: an entry here replaces the built-in one of the same key. */
export const TextOverrideTable: Record<'de' | 'en', Record<string, string>> = { de: {}, en: {} };
