import { Service } from '@angular/core';
import { ComEnvironment } from './com-environment';

/** Holds the one environment of the app. */
@Service()
export class CoreCOMService {
  private held?: ComEnvironment;

  get environment(): ComEnvironment {
    return (this.held ??= new ComEnvironment());
  }
}
