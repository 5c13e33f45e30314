import { Service } from '@angular/core';
import { AppEnvironmentConfig } from '../../../settings/app-environment-config';
import { AppIdentity } from '../../../settings/company';
import { ProductType } from '../../core/enumerations';

/** Whether this is the digital-menu edition, which has a title of its own. */
@Service()
export class PlavoService {
  readonly isActive = AppEnvironmentConfig.producttype === ProductType.plavo;

  constructor() {
    if (this.isActive) {
      AppIdentity.title = AppIdentity.plavoTitle || 'PLAVO';
    }
  }
}
