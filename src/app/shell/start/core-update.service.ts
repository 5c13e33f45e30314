/*
 * Compares the running version with the one the backend names and logs a difference that is marked
 * force or notify. Online, the server's answer is judged and kept in the value storage; offline,
 * or when the request fails, the last stored answer is judged instead. Only an answer from the
 * server counts as a check, so a fallback leaves the time of the last check as it was.
 */
import { inject, Service } from '@angular/core';
import { AppSettings } from '../../../settings/app-settings';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { CoreLogService } from '../../core/log/core-log.service';
import type { VersionInfo } from '../../server/quendo-server-api';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';

const versionKey = 'versionData';

/** Asks, on phones, which app version is current. */
@Service()
export class CoreUpdateService {
  private readonly log = inject(CoreLogService);
  private readonly helper = inject(ObjObsInjectHelper);
  private readonly environment = inject(CoreCOMService).environment;

  private last_version_check?: number;
  private is_redirected = false;

  get has_checked(): boolean {
    return this.last_version_check !== undefined;
  }

  async check(force = false): Promise<void> {
    // force skips only the interval: a browser, or a service that has met a required version,
    // still returns here.
    if (this.is_redirected || !this.environment.client.isMobile || (!force && !this.isDue())) {
      return;
    }
    if (!this.environment.networkInformation.isOnline) {
      return this.checkStoragedVersion();
    }
    try {
      const answer = await this.getNewVersionFromServer();
      // A failing write is caught on its own, so the fresh answer is still judged and the check
      // still counts.
      await this.environment.valueStorage.set(0, versionKey, answer).catch((error) => {
        this.log.error('CoreUpdateService.check', 'valueStorage.set', error, answer);
      });
      this.checkVersion(answer);
      this.last_version_check = Date.now();
    } catch (error) {
      this.log.error('CoreUpdateService.check', 'getting new version', error);
      await this.checkStoragedVersion();
    }
  }

  getNewVersionFromServer(): Promise<VersionInfo> {
    return this.helper.quendoServer.Api.GetNewVersion();
  }

  async checkStoragedVersion(): Promise<void> {
    try {
      const stored = await this.environment.valueStorage.get<VersionInfo>(0, versionKey);
      if (stored) {
        this.checkVersion(stored);
      }
    } catch (error) {
      this.log.error('CoreUpdateService.checkStoragedVersion', 'valueStorage.get', error);
    }
  }

  checkVersion(answer: VersionInfo): void {
    if (answer.version === AppSettings.version) {
      return;
    }
    const tag = 'CoreUpdateService.checkVersion';
    if (answer.force) {
      // A stored answer can set this too, so an offline start may already end further checks for
      // the life of this service.
      this.is_redirected = true;
      const text = 'TODO current version is obsolet and new must load, needs a redirect';
      this.log.error(tag, text, AppSettings.version, answer);
    } else if (answer.notify) {
      const text = 'TODO existst a new version, needs a notification';
      this.log.error(tag, text, AppSettings.version, answer);
    }
  }

  /**
   * Due at once until a check has succeeded. With an interval of 720 minutes, 719 are too few and
   * 720 enough; with automatic off, only force asks again after the first success.
   */
  private isDue(): boolean {
    const { automatic, interval } = AppSettings.update;
    return (
      this.last_version_check === undefined ||
      (automatic && Date.now() - this.last_version_check >= interval * 60_000)
    );
  }
}
