/*
 * Builds the environment at the first read and returns the same one afterwards, so its event
 * streams and document listeners are set up just once.
 */
import { inject, Injector, Service } from '@angular/core';
import { CoreLogService } from '../log/core-log.service';
import { ComEnvironment } from './com-environment';

/** Holds the one environment of the app. */
@Service()
export class CoreCOMService {
  private readonly log = inject(CoreLogService);
  private readonly injector = inject(Injector);
  private held?: ComEnvironment;

  get environment(): ComEnvironment {
    return (this.held ??= new ComEnvironment(this.log, this.injector));
  }
}
