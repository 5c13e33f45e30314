/*
 * Applies the build's text style and the page's bar colour to the phone's status bar. Each step
 * catches and logs its errors, so start-up goes on; without a status bar, `?.` skips the calls.
 */
import { inject, Service } from '@angular/core';
import { CoreLogService } from '../log/core-log.service';
import { ClientType } from './client-info';
import { CoreCOMService } from './core-com.service';

/** The colour that the app's styles give the system's bars. */
export function barColour(): string {
  // A custom property comes back as text and may carry the spaces of its declaration, so it is
  // trimmed; an undefined one gives an empty string.
  const styles = getComputedStyle(document.documentElement);
  return styles.getPropertyValue('--statusbar-background-color').trim();
}

/** Start-up steps for the phone's status bar. They always complete. */
@Service()
export class StatusBarProvider {
  private readonly coreCOMService = inject(CoreCOMService);
  private readonly log = inject(CoreLogService);

  async SetStausBarTextStyle(): Promise<void> {
    try {
      await this.coreCOMService.environment.statusBar?.setStatusBarTextstyle();
    } catch (error) {
      this.log.error('StatusBarProvider', 'SetStausBarTextStyle', error);
    }
  }

  async SetStausBarBackgroundStyle(): Promise<void> {
    const { client, statusBar } = this.coreCOMService.environment;
    try {
      // The page must stop lying under the bar before the bar can show a colour of its own.
      if (client.type === ClientType.ios) {
        await statusBar?.overlaysWebView(false);
      }
      await statusBar?.backgroundColorByHexString(barColour());
    } catch (error) {
      this.log.error('StatusBarProvider', 'SetStausBarBackgroundStyle', error);
    }
  }
}
