import { Provider } from '@angular/core';

/** What only the phone app brings. Each product's build puts its own file in this one's place. */
export const productParts: { providers: Provider[] } = { providers: [] };
