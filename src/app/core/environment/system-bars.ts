/*
 * Sends orders to the phone's status bar and navigation bar. Each public operation hands its name
 * and a callback to the `tell` of its class, which fetches the device service, runs the callback,
 * and logs and rethrows what goes wrong. Callers therefore have to catch. One build setting, the
 * text style, decides both the status bar's style and whether the navigation bar is light.
 */
import { AppEnvironmentConfig } from '../../../settings/app-environment-config';
import { StatusBarTextStyle } from '../enumerations';
import type { CoreLogService } from '../log/core-log.service';
import { deviceService, type DeviceNavigationBar, type DeviceStatusBar } from './device-bridge';

/** Every operation ends at once and does not wait for the device. */
export class StatusBarDevice {
  constructor(private readonly log: CoreLogService) {}

  /** Whether the page extends under the bar. */
  overlaysWebView(overlay: boolean): Promise<void> {
    return this.tell('overlaysWebView', (bar) => bar.overlaysWebView(overlay));
  }

  styleDefault(): Promise<void> {
    return this.tell('styleDefault', (bar) => bar.styleDefault());
  }

  styleLightContent(): Promise<void> {
    return this.tell('styleLightContent', (bar) => bar.styleLightContent());
  }

  styleBlackTranslucent(): Promise<void> {
    return this.tell('styleBlackTranslucent', (bar) => bar.styleBlackTranslucent());
  }

  styleBlackOpaque(): Promise<void> {
    return this.tell('styleBlackOpaque', (bar) => bar.styleBlackOpaque());
  }

  /** The style of the build settings. */
  setStatusBarTextstyle(): Promise<void> {
    // Each setting leads to the method of the same name, so its failures are logged under that
    // name and not under `setStatusBarTextstyle`.
    switch (AppEnvironmentConfig.StatusBarTextStyle) {
      case StatusBarTextStyle.styleDefault:
        return this.styleDefault();
      case StatusBarTextStyle.styleLightContent:
        return this.styleLightContent();
      case StatusBarTextStyle.styleBlackTranslucent:
        return this.styleBlackTranslucent();
      case StatusBarTextStyle.styleBlackOpaque:
        return this.styleBlackOpaque();
      default:
        // An unknown setting is logged but does not fail: the bar gets the default style.
        this.log.error('StatusBarDevice', 'setStatusBarTextstyle', 'No StatusBarTextStyle found!');
        return this.styleDefault();
    }
  }

  backgroundColorByName(name: string): Promise<void> {
    return this.tell('backgroundColorByName', (bar) => bar.backgroundColorByName(name));
  }

  backgroundColorByHexString(colour: string): Promise<void> {
    return this.tell('backgroundColorByHexString', (bar) => bar.backgroundColorByHexString(colour));
  }

  hide(): Promise<void> {
    return this.tell('hide', (bar) => bar.hide());
  }

  show(): Promise<void> {
    return this.tell('show', (bar) => bar.show());
  }

  /**
   * Being async, it turns an error thrown by the bridge into a rejected promise. `order` returns
   * nothing to wait for, so the promise resolves once the order is given, and a later failure on
   * the device does not show here.
   */
  private async tell(operation: string, order: (bar: DeviceStatusBar) => void): Promise<void> {
    try {
      // Fetching the service lies inside the `try` too, so a failure there is logged with the
      // operation's name.
      order(deviceService('statusBar'));
    } catch (error) {
      this.log.error('StatusBarDevice', `${operation}()`, error);
      throw error;
    }
  }
}

/** Only Android has this bar. */
export class NavigationBarDevice {
  constructor(private readonly log: CoreLogService) {}

  /** Whether the bar is light, with dark content. */
  setLightNavigationBar(): boolean {
    // `styleDefault` means dark text, which needs a light bar: it gives true, and
    // `styleLightContent`, for example, gives false.
    return AppEnvironmentConfig.StatusBarTextStyle === StatusBarTextStyle.styleDefault;
  }

  backgroundColorByName(name: string): Promise<void> {
    // The light flag goes along with each colour, so that the bar's buttons are set together with
    // their background.
    return this.tell('backgroundColorByName', (bar) =>
      bar.backgroundColorByName(name, this.setLightNavigationBar()),
    );
  }

  backgroundColorByHexString(colour: string): Promise<void> {
    return this.tell('backgroundColorByHexString', (bar) =>
      bar.backgroundColorByHexString(colour, this.setLightNavigationBar()),
    );
  }

  hide(): Promise<void> {
    return this.tell('hide', (bar) => bar.hide());
  }

  show(): Promise<void> {
    return this.tell('show', (bar) => bar.show());
  }

  /**
   * Works like the `tell` of `StatusBarDevice`, but for the navigation bar's service and with this
   * class's name in the log.
   */
  private async tell(operation: string, order: (bar: DeviceNavigationBar) => void): Promise<void> {
    try {
      order(deviceService('navigationBar'));
    } catch (error) {
      this.log.error('NavigationBarDevice', `${operation}()`, error);
      throw error;
    }
  }
}
