import openingTimes from './opening-times.json';
import { tablesOf } from './text-file';

/** Weekday names and the patterns of opening hours in one language. */
export type OpeningTimeTextTable = Record<string, string>;

/** Read directly at the current locale. */
export const OpeningTimeTexts = tablesOf(openingTimes) as Record<'de' | 'en', OpeningTimeTextTable>;
