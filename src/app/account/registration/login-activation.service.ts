/*
 * Checks an activation by signing the customer in, and requests another mail, turning refusals
 * into errors.
 */
import { inject, Service } from '@angular/core';
import { LoginResult } from '../../core/enumerations';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
import { RegistrationService } from './registration.service';
import type { RegistrationUserViewModel } from './share-data.service';

@Service()
export class LoginActivationService {
  private readonly api = inject(ObjObsInjectHelper).quendoServer.Api;
  private readonly registration = inject(RegistrationService);

  /** True when the address is confirmed; the customer is then signed in. */
  async CheckUserActivation(user: RegistrationUserViewModel): Promise<boolean> {
    const result = await this.registration.LoginUser(user);
    // Thrown and not answered as false, because the caller takes false to mean an unconfirmed
    // address.
    if (result === LoginResult.WrongUserOrPassword) {
      throw new Error('credentials refused');
    }
    // Every remaining result except NotVerified counts as confirmed.
    return result !== LoginResult.NotVerified;
  }

  async ResendActivationRequest(userName: string): Promise<void> {
    // A falsy answer becomes an error, so callers need only handle rejection.
    if (!(await this.api.RetryVeryfication(userName))) {
      throw new Error('mail not sent');
    }
  }
}
