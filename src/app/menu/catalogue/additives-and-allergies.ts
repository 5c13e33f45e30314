import texts from './additives-and-allergies.json';

const known: Record<string, Record<'de' | 'en', string> | undefined> = texts;

/** Marked keys such as "*Z1" and "*Ag", in their order. */
export function extractAdditivesAndAllergiesKeysFromText(text: string): string[] {
  return Array.from(text.matchAll(/\*([ZA]\w+)/g), ([, key]) => key);
}

/** A key without a text stands for itself. */
export function getTranslationsFromAdditivesAndAllergiesKeys(
  keys: readonly string[],
  locale: 'de' | 'en',
): string[] {
  return keys.map((key) => {
    const text = known[key]?.[locale];
    if (text === undefined) {
      console.error(
        `getTranslationsFromAdditivesAndAllergiesKeys: Couldn't find Translation for key: ${key}`,
      );
    }
    return text ?? key;
  });
}
