import { LocaleSet, TranslationMap } from '../language/locale-set';

interface Text {
  de: string;
  /** Missing where only German has the text. */
  en?: string;
}

/** Both languages side by side; a group holds further texts. */
export type TextFile = Record<string, Text | Record<string, Text>>;

const isText = (entry: TextFile[string]): entry is Text => typeof entry.de === 'string';

function textsIn(locale: keyof Text, file: TextFile): TranslationMap {
  const texts: TranslationMap = {};
  for (const [key, entry] of Object.entries(file)) {
    const text = isText(entry) ? entry[locale] : textsIn(locale, entry);
    if (text !== undefined) {
      texts[key] = text;
    }
  }
  return texts;
}

export function tablesOf(file: TextFile): LocaleSet {
  return { de: textsIn('de', file), en: textsIn('en', file) };
}
