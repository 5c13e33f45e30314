import { Service } from '@angular/core';

/** The item groups that hold products at the chosen location. */
@Service()
export class ItemGroupMenuResolver {
  resolve(): Promise<null> {
    return Promise.resolve(null);
  }
}
