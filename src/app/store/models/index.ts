import { addContentRows, ContentRow } from '../content-table';

/** One file per area; each brings its rows. */
const contentRows: readonly ContentRow[][] = [];

contentRows.forEach(addContentRows);
