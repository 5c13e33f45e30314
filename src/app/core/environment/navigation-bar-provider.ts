/*
 * Hands the colour that `barColour` computes to the navigation bar of the current environment, and
 * does nothing where the environment has none. A thrown or rejected call ends in the log, so the
 * start-up goes on.
 */
import { inject, Service } from '@angular/core';
import { CoreLogService } from '../log/core-log.service';
import { CoreCOMService } from './core-com.service';
import { barColour } from './status-bar-provider';

/** The start-up step for Android's navigation bar. It always completes. */
@Service()
export class NavigationBarProvider {
  private readonly coreCOMService = inject(CoreCOMService);
  private readonly log = inject(CoreLogService);

  async backgroundColorByHexString(): Promise<void> {
    try {
      await this.coreCOMService.environment.navigationBar?.backgroundColorByHexString(barColour());
    } catch (error) {
      this.log.error('StatusBarProvider', 'SetStausBarTextStyle', error);
    }
  }
}
