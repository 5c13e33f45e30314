import texts from './additives-and-allergies.json';

const byLocale: Partial<Record<'de' | 'en', Map<string, string>>> = {};

/** Marked keys such as "*Z1" and "*Ag", in their order. */
export function extractAdditivesAndAllergiesKeysFromText(text: string): string[] {
  return Array.from(text.matchAll(/\*([ZA]\w+)/g), ([, key]) => key);
}

/** Every key with its text. */
export function getAdditivesAndAllergies(locale: 'de' | 'en'): ReadonlyMap<string, string> {
  return (byLocale[locale] ??= new Map(
    Object.entries(texts).map(([key, text]) => [key, text[locale]]),
  ));
}

/** A key without a text stands for itself. */
export function getTranslationsFromAdditivesAndAllergiesKeys(
  keys: readonly string[],
  locale: 'de' | 'en',
): string[] {
  return keys.map((key) => {
    const text = getAdditivesAndAllergies(locale).get(key);
    if (text === undefined) {
      console.error(
        `getTranslationsFromAdditivesAndAllergiesKeys: Couldn't find Translation for key: ${key}`,
      );
    }
    return text ?? key;
  });
}
