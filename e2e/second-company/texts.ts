/**
 * Replaces single texts by language; German gets one, English none.
 */
export const TextOverrideTable: Record<'de' | 'en', Record<string, string>> = {
  de: { phGlobal_Continue: 'Avanti' },
  en: {},
};
