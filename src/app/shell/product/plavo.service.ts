import { Service } from '@angular/core';
import { AppIdentity } from '../../../settings/company';
import { productFeatures } from '../../core/product-features';

/** Whether this is the digital-menu edition, which has a title of its own. */
@Service()
export class PlavoService {
  readonly isActive = productFeatures().menuEdition;

  constructor() {
    if (this.isActive) {
      AppIdentity.title = AppIdentity.plavoTitle || 'PLAVO';
    }
  }
}
