import { LocaleSet } from '../language/locale-set';

/** A kiosk gets its texts from its location. */
export const DefaultTextTable: LocaleSet = {};
