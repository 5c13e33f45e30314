import { Provider } from '@angular/core';

/** What only this product brings. */
export const productParts: { providers: Provider[] } = { providers: [] };
