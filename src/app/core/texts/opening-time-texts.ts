import openingTimes from './opening-times.json';
import { tablesOf } from './text-file';

/** Weekday names and the patterns of opening hours, read directly at the current locale. */
export const OpeningTimeTexts = tablesOf(openingTimes);
