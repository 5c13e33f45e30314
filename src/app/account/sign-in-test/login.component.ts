/*
 * Offers a page of buttons, each of which tries one service by hand: sign-ins, the device token, a
 * token refresh, or a download into a file. The template draws its inputs and buttons from the two
 * lists fields and tests, and a click calls the entry's run, if it has one. Results go to the
 * device's notifications, and most failures go to the log or are dropped, so that no action
 * rejects because the server refused. The methods share no state and can be run in any order.
 */
import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { DomSanitizer } from '@angular/platform-browser';
import { RouterLink } from '@angular/router';
import { CoreCOMService } from '../../core/environment/core-com.service';
import type { FileEntry } from '../../core/files/entries';
import { EnvDir } from '../../core/files/env-dir';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { CoreLogService } from '../../core/log/core-log.service';
import { QRCode } from '../../core/qr-code/qr-code';
import { IosHelperService } from '../../core/views/ios-helper.service';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
import { CommunicationData } from '../../store/user/communication-data.service';
import { download } from './file-transfer';

/**
 * Serves twice: as the address to download and, by its last part, as the name of the stored file,
 * map-current-location.png.
 */
const testImage = 'assets/core/img/map-current-location.png';

/** For developers: tries the kinds of sign-in and some services of the device by hand. */
@Component({
  selector: 'login',
  imports: [RouterLink],
  template: `
    <main [class]="layoutClass()">
      <h1 class="visually-hidden">Login</h1>
      @for (field of fields; track field.id) {
        <input
          class="qd-input-text"
          [id]="field.id"
          [type]="field.type"
          [placeholder]="language.value(field.name)"
          [attr.aria-label]="language.value(field.name)"
          (blur)="setWebView()"
        />
      }
      @for (test of tests; track test.label) {
        <button type="button" class="qd-button" (click)="test.run?.()">{{ test.label }}</button>
      }
      <a routerLink="/">Back To Home</a>
      <div class="code" [innerHTML]="qrcodesvg"></div>
    </main>
  `,
  styles: `
    :host {
      display: block;
      height: 100dvh;
      overflow-y: auto;
      background: black;
      color: white;
    }
    main {
      display: grid;
      grid-template-columns: min(100%, 360px);
      justify-content: center;
      gap: var(--space-2);
      margin: 5%;
      padding: var(--space-4);
      border: 1px solid;
      text-align: center;
    }
    input {
      color: var(--brand-ink);
    }
    a {
      padding: var(--space-3);
      color: inherit;
    }
    .code {
      justify-self: center;
      width: 150px;
      padding: 15px;
      background: white;
    }
  `,
})
export class LoginComponent {
  private readonly environment = inject(CoreCOMService).environment;
  private readonly log = inject(CoreLogService);
  private readonly iosHelper = inject(IosHelperService);
  private readonly server = inject(ObjObsInjectHelper).quendoServer;

  protected readonly language = inject(CoreLanguageService);
  /**
   * Undefined until the first class arrives, and then main simply has none.
   */
  protected readonly layoutClass = toSignal(inject(CommunicationData).LayoutClass());
  /** In the form in which a kiosk reads coupon 143. */
  protected readonly qrcodesvg = inject(DomSanitizer).bypassSecurityTrustHtml(
    new QRCode('TSAR=143').svg_in_spinner(),
  );
  /**
   * The template binds no value to these inputs, so the tests below do not use what is typed.
   * Leaving a field only calls setWebView.
   */
  protected readonly fields = [
    { id: 'emailAdress', type: 'email', name: 'phLogin_PlaceholderEMail' },
    { id: 'passwort', type: 'password', name: 'phLogin_PlaceholderPassword' },
  ];
  /**
   * An entry without run still gets a button, but a click on it does nothing. The labels are shown
   * untranslated and also serve as the track key, so they must differ from each other.
   */
  protected readonly tests: { label: string; run?: () => Promise<void> }[] = [
    { label: 'StartSync' },
    { label: 'phLogin_LogIn' },
    { label: 'GetDeviceToken', run: () => this.GetDeviceToken() },
    { label: 'Login_Nobody', run: () => this.SignInNobody() },
    { label: 'Login_Anonymous', run: () => this.SignInAnonymous() },
    { label: 'Login_TestAuthFunction' },
    { label: 'phLogin_TestDownload', run: () => this.TestDownload() },
    { label: 'phLogin_Changedata' },
    { label: 'phLogin_Refresh', run: () => this.TestRefresh() },
    ...['Facebook', 'Google', 'Twitter'].map((provider) => ({
      label: `Über ${provider} anmelden`,
      run: () => this.ExternalLogin(provider),
    })),
  ];

  protected setWebView(): void {
    this.iosHelper.setWebviewAfterBlur();
  }

  /** The token is shown, never logged. */
  private async GetDeviceToken(): Promise<void> {
    try {
      const token = await this.server.Api.GetDeviceToken();
      // A missing token gives "success=" with nothing behind it instead of the word null or
      // undefined.
      this.notify('NobodyLogin success', `success=${token ?? ''}`);
    } catch (error) {
      this.log.error('LoginComponent.GetDeviceToken', '_quendoServer.Auth.SignInNobody', error);
    }
  }

  private SignInNobody(): Promise<void> {
    return this.signIn('SignInNobody', 'NobodyLogin success');
  }

  private SignInAnonymous(): Promise<void> {
    return this.signIn('SignInAnonymous', 'AnonymousLogin success');
  }

  private async TestRefresh(): Promise<void> {
    // Neither success nor failure is reported, so the button gives no visible sign of the outcome.
    await this.server.Auth.RefreshToken().catch(() => undefined);
  }

  private ExternalLogin(provider: string): Promise<void> {
    // A failed redirect is swallowed, and the page just stays as it is.
    return this.server.Auth.ExternLoginRedirect(provider).catch(() => undefined);
  }

  /**
   * Works in two stages with separate error handling: a file that cannot be created is only
   * notified, while a failed download or write is only logged.
   */
  private async TestDownload(): Promise<void> {
    const { fileSystem } = this.environment;
    let file: FileEntry;
    try {
      // The file comes before the download, so a device that cannot create it transfers nothing.
      // split returns at least one part, which is why the assertion holds.
      file = await fileSystem.createFile(EnvDir.data, 'test', testImage.split('/').at(-1)!);
    } catch {
      return this.notify('TestDownload fail', 'debug');
    }
    try {
      // The share is cut to whole percent, so 2 of 3 bytes show as 66% and 100% appears only when
      // everything has arrived. Where the length is unknown there is no progress at all. A status
      // other than 200 rejects and leads to the catch below, which leaves the created file in
      // place.
      const content = await download(testImage, (share) =>
        this.notify('TestDownload progress', `${Math.trunc(share * 100)}%`),
      );
      await fileSystem.writeToFileByEntry(file, content, false);
      // Reached only once the writing has finished, so the notice never announces a file that is
      // still being filled.
      this.notify('Successful download..', `download complete: ${file.toURL()}`);
    } catch (error) {
      this.log.error('LoginComponent.TestDownload', 'fileTransfer.download', error);
    }
  }

  /**
   * The kind is both the name of the method to call and part of the log texts. Its type limits the
   * call to the two sign-ins that need no credentials.
   */
  private async signIn(kind: 'SignInNobody' | 'SignInAnonymous', title: string): Promise<void> {
    try {
      // Called as a member of Auth, so the method keeps its this.
      const result = await this.server.Auth[kind]();
      this.log.debug(`LoginComponent.${kind}`, `${title}=${result}`);
      // The server's answer is shown as it is. A sign-in answered with false therefore reads
      // "success=false" under a title that says success, and only a rejection reaches the log.
      this.notify(title, `success=${result}`);
    } catch (error) {
      this.log.error(`LoginComponent.${kind}`, `_quendoServer.Auth.${kind}`, error);
    }
  }

  private notify(title: string, text: string): void {
    this.environment.notification.info(title, text, true);
  }
}
