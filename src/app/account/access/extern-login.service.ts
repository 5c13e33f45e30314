import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { CoreLogService } from '../../core/log/core-log.service';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import { ExternLoginData } from '../../server/extern-login-data';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
import { UserHelperService } from '../../store/user/user-helper.service';

const tag = 'MainLayoutComponent.CheckExternalLoginParamsAndRedirect';

/** Finishes a sign-in at another provider. */
@Service()
export class ExternLoginService {
  private readonly router = inject(Router);
  private readonly log = inject(CoreLogService);
  private readonly snackBar = inject(SnackBarService);
  private readonly userHelper = inject(UserHelperService);
  private readonly auth = inject(ObjObsInjectHelper).quendoServer.Auth;

  /** A customer whose name the provider has not given is asked for it first. */
  async finish(result: string, target: string): Promise<void> {
    const isRegistered = await this.signIn(new ExternLoginData(result));
    if (isRegistered === undefined) {
      return this.snackBar.showFailure();
    }
    try {
      if (!(await this.router.navigateByUrl(isRegistered ? target : '/registrationdata'))) {
        this.log.error(tag, 'navigate to rout unsuccessed', target);
      }
    } catch (error) {
      this.log.error(tag, '_router.navigate', target, error);
    }
  }

  /** Whether the registration is complete; undefined when nobody was signed in. */
  private async signIn(data: ExternLoginData): Promise<boolean | undefined> {
    const { access_token, refresh_token, ...loggable } = data;
    if (!data.IsOkay) {
      this.log.error(tag, 'extern_login_data was not complete:', loggable);
      return undefined;
    }
    try {
      if (await this.auth.ExternLoginCallback(data)) {
        return await this.confirmRegistration();
      }
      this.log.error(tag, 'External login not works');
    } catch (error) {
      this.log.error(tag, '_quendoServer.Auth.ExternLoginCallback', loggable, error);
    }
    return undefined;
  }

  private async confirmRegistration(): Promise<boolean> {
    try {
      return await this.userHelper.IsRegistrationConfirmed();
    } catch (error) {
      // The guest is told that the sign-in failed, and so must not stay signed in.
      await this.auth.SignInAnonymousOrNobody();
      throw error;
    }
  }
}
