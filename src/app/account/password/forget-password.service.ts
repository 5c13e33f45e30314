/*
 * Asks the backend for the reset mail and turns a falsy answer into an error, so callers have one
 * kind of failure to handle.
 */
import { inject, Injectable } from '@angular/core';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';

@Injectable()
export class ForgetPasswordService {
  private readonly api = inject(ObjObsInjectHelper).quendoServer.Api;

  async SendForgetPasswordRequest(userName: string): Promise<void> {
    if (!(await this.api.ForgotPassword(userName))) {
      throw new Error('mail not sent');
    }
  }
}
