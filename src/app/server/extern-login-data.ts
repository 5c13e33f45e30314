/** What the backend appends to the start address after a sign-in at another provider. */
export class ExternLoginData {
  provider?: string;
  access_token?: string;
  refresh_token?: string;
  registered?: string;
  issued_utc?: string;
  expires_utc?: string;
  user_name?: string;

  constructor(_text: string) {}

  static IsThirdPartyProvider(name: string | undefined): boolean {
    return name === 'Google' || name === 'Facebook' || name === 'Twitter';
  }

  get IsOkay(): boolean {
    return false;
  }
}
