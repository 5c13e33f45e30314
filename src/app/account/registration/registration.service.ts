import { inject, Service } from '@angular/core';
import { LoginResult } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import type { ConfirmedTerm as SetTermConfirmedModel } from '../../server/quendo-server-auth';
import type { TermConfirmationViewModel } from '../../store/models/terms';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
import { UserHelperService } from '../../store/user/user-helper.service';
import type { RegistrationUserViewModel } from './share-data.service';

const tag = 'RegistrationService.LoginUser';
/** The backend's code for an account whose address is not confirmed. */
const notActivated = 104;

/** Creates an account, and signs a customer in. */
@Service()
export class RegistrationService {
  private readonly log = inject(CoreLogService);
  private readonly auth = inject(ObjObsInjectHelper).quendoServer.Auth;
  private readonly userHelper = inject(UserHelperService);

  /** False when the address is taken. */
  RegisterUser(
    { userName, password }: RegistrationUserViewModel,
    terms: TermConfirmationViewModel[],
  ): Promise<boolean> {
    const confirmed = this.mapToSetTermConfirmedModelList(terms);
    return this.auth.RegisterCustomer(userName, password, confirmed);
  }

  /** Ends the former sign-in. After a failed attempt the guest is signed in anonymously again. */
  async LoginUser(user: RegistrationUserViewModel): Promise<LoginResult> {
    try {
      return (await this.signIn(user)) ?? (await this.checkRegistration());
    } finally {
      await this.auth.SignInAnonymousOrNobodyIfNeed().catch(() => undefined);
    }
  }

  mapToSetTermConfirmedModel(term: TermConfirmationViewModel): SetTermConfirmedModel {
    return { id: term.id, version_ymd: term.versionYMD, version_hms: term.versionHMS };
  }

  mapToSetTermConfirmedModelList(terms: TermConfirmationViewModel[]): SetTermConfirmedModel[] {
    return terms.map((term) => this.mapToSetTermConfirmedModel(term));
  }

  /** The reason for a refusal; none when the customer is signed in. */
  private async signIn(user: RegistrationUserViewModel): Promise<LoginResult | undefined> {
    try {
      const isAccepted = await this.auth.SignInCustomer(user.userName, user.password);
      return isAccepted ? undefined : LoginResult.WrongUserOrPassword;
    } catch (error) {
      if (error === notActivated) {
        return LoginResult.NotVerified;
      }
      this.log.error(tag, '_objObsInjectHelper.quendoServer.Auth.SignInCustomer', error);
      throw error;
    }
  }

  private async checkRegistration(): Promise<LoginResult> {
    try {
      const isComplete = await this.userHelper.IsRegistrationConfirmed();
      return isComplete ? LoginResult.LogedIn : LoginResult.IncompleteRegistration;
    } catch (error) {
      this.log.error(tag, '_userHelperService.IsRegistrationConfirmed', error);
      // The guest is told that the sign-in failed, and so must not stay signed in.
      await this.auth.SignOut().catch(() => undefined);
      throw error;
    }
  }
}
