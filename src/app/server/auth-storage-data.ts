import { AppEnvironmentConfig } from '../../settings/app-environment-config';
import { ExternLoginData } from './extern-login-data';

/** A sign-in as it is held and stored. */
export class AuthStorageData {
  nobody = false;
  anonymous = false;
  /** Always false; stored records have it. */
  registerd = false;
  expiresUtcUnix = -1;
  bearerToken = '';
  refreshToken = '';
  /** Who issued the sign-in: this platform or an external provider. */
  provider = '';
  userName = '';

  /** Complete and from a known issuer. Says nothing about the expiry. */
  get IsOkay(): boolean {
    const { ClientID } = AppEnvironmentConfig.QuendoServer;
    return (
      (this.provider === ClientID || ExternLoginData.IsThirdPartyProvider(this.provider)) &&
      !!this.bearerToken &&
      !!this.refreshToken &&
      !!this.userName &&
      this.expiresUtcUnix !== -1
    );
  }

  get isActive(): boolean {
    return this.bearerToken !== '' && this.expiresUtcUnix > Date.now();
  }

  /** Also true for a customer whose tokens have expired. */
  get isOfCustomer(): boolean {
    return this.bearerToken !== '' && !this.nobody && !this.anonymous;
  }
}
