/*
 * Passes a password change on to the backend and reduces the outcome to a plain boolean for the
 * calling screen. The call goes through `logFailure` together with the names to log it under, and
 * `!!` makes any empty answer count as a refusal.
 */
import { inject, Injectable } from '@angular/core';
import { CoreLogService } from '../../core/log/core-log.service';
import { logFailure } from '../../core/log/log-failure';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';

@Injectable()
export class ChangepasswordService {
  private readonly log = inject(CoreLogService);
  private readonly api = inject(ObjObsInjectHelper).quendoServer.Api;

  /** False when the backend refuses, as for a wrong old password. */
  async changePassword(oldPassword: string, newPassword: string): Promise<boolean> {
    return !!(await logFailure(
      this.log,
      'ChangepasswordService.changePassword()',
      '_circularInjectionHelper.quendoServer.Api.ChangePassword',
      this.api.ChangePassword(oldPassword, newPassword),
    ));
  }
}
