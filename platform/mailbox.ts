/*
 * Keeps mails in memory instead of sending them, and ties each mailed link to its receiver through
 * a random key that is stored before the mail is listed.
 */
import { randomToken } from './sign-ins.ts';

export interface Mail {
  to: string;
  subject: string;
  text: string;
  link: string;
}

/** Mails that guests would get. They are read at /mail/. */
export class Mailbox {
  readonly mails: Mail[] = [];
  private readonly keys = new Map<string, string>();

  sendConfirmation(to: string, home: string): void {
    this.send({
      to,
      subject: 'Bitte bestätige Deine Adresse',
      text: 'Schön, dass Du dabei bist! Ein Klick noch, dann kann es losgehen.',
      link: `${home}mail/confirm?key=${this.newKey(to)}`,
    });
  }

  sendNewPassword(to: string, home: string): void {
    this.send({
      to,
      subject: 'Dein neues Passwort',
      text: 'Hier wählst Du ein neues Passwort. Warst Du das nicht? Dann lösch diese Mail einfach.',
      link: `${home}mail/password?key=${this.newKey(to)}`,
    });
  }

  /** The address that the link with this key was mailed to. */
  receiverOf(key: string): string | undefined {
    // Reading doesn't use up the key, so both opening the password form and submitting it find the
    // receiver.
    return this.keys.get(key);
  }

  private send(mail: Mail): void {
    // Newest first, the order in which the inbox page shows them.
    this.mails.unshift(mail);
    // Resolving "/mail/" against the link keeps just its origin.
    console.log(`A mail for ${mail.to} is at ${new URL('/mail/', mail.link)}`);
  }

  private newKey(to: string): string {
    const key = randomToken();
    this.keys.set(key, to);
    return key;
  }
}
