/** What the backend appends to the start address after a sign-in at another provider. */
export class ExternLoginData {
  provider?: string;
  access_token?: string;
  refresh_token?: string;
  registered?: string;
  issued_utc?: string;
  expires_utc?: string;
  user_name?: string;

  /** Base64 of "name=value" pairs joined by "&"; other pieces and other texts give nothing. */
  constructor(text: string) {
    for (const piece of decode(text).split('&')) {
      const parts = piece.split('=');
      const member = members.find((name) => name === parts[0]);
      if (member && parts.length === 2) {
        this[member] = parts[1];
      }
    }
  }

  static IsThirdPartyProvider(name: string | undefined): boolean {
    return name === 'Google' || name === 'Facebook' || name === 'Twitter';
  }

  get IsOkay(): boolean {
    return (
      ExternLoginData.IsThirdPartyProvider(this.provider) && members.every((name) => this[name])
    );
  }
}

const members = [
  'provider',
  'access_token',
  'refresh_token',
  'registered',
  'issued_utc',
  'expires_utc',
  'user_name',
] as const;

function decode(text: string): string {
  try {
    // An address turns "+" into a blank.
    return atob(text.replaceAll(' ', '+'));
  } catch {
    return '';
  }
}
