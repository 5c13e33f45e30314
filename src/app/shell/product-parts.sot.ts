import { Provider } from '@angular/core';
import { addContentRows } from '../store/content-table';
import { sotRows } from '../store/models/sot';

addContentRows(sotRows);

/** What only this product brings. */
export const productParts: { providers: Provider[] } = { providers: [] };
