/*
 * Offers a guest in Safari to open the table in the app, unless the banner was closed before. The
 * constructor asks the value storage for that mark and raises the signal only after the answer, so
 * the banner does not flash up for someone who has closed it. Opening follows the app link and
 * starts a timer that moves on to the store.
 */
import { Component, inject, signal } from '@angular/core';
import { AppEnvironmentConfig } from '../../../settings/app-environment-config';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { CoreLogService } from '../../core/log/core-log.service';
import { WebshopService } from '../../webshop/order/webshop.service';
import { appLinkOf } from '../table/table-entry';

/**
 * The constructor reads this key and removeBanner writes it, so both have to change together.
 */
const closedKey = 'bannerBeenClosed';
/** Milliseconds after which a device without the app is taken to the store. */
const storeDelay = 2000;

/** Safari does not hand a table link to the installed app by itself, so the guest is offered it. */
@Component({
  selector: 'qd-appbanner',
  imports: [InlineSVGDirective, LangKeyDirective],
  template: `
    @if (showIOSAppBanner()) {
      <div>
        <button
          type="button"
          class="qd-icon-button"
          [attr.aria-label]="language.value('phGlobal_Close')"
          (click)="removeBanner()"
        >
          <span inlineSVG="close.svg"></span>
        </button>
        <img src="assets/custom/image/AppLogo.png" alt="" />
        <p langkey="phConfirmationModialDialog_OpenLinkInAPP"></p>
        <button
          type="button"
          class="qd-button quiet"
          langkey="phConfirmationModialDialog_Open"
          (click)="openApp()"
        ></button>
      </div>
    }
  `,
  styles: `
    :host {
      position: sticky;
      bottom: 0;
    }
    div {
      display: grid;
      grid-template-columns: auto auto 1fr auto;
      align-items: center;
      gap: var(--space-2);
      padding: var(--space-1) var(--space-2);
      background: var(--app-card);
      box-shadow: var(--depth-bar);
      font: var(--type-note);
    }
    img {
      width: 72px;
      height: 36px;
      padding: var(--space-1);
      border-radius: var(--corner-small);
      background: var(--brand-frame);
      object-fit: contain;
    }
  `,
})
export class AppBannerComponent {
  private readonly log = inject(CoreLogService);
  private readonly environment = inject(CoreCOMService).environment;
  private readonly webshop = inject(WebshopService);
  private readonly storeLink = AppEnvironmentConfig.storeURL.AppleStore;
  protected readonly language = inject(CoreLanguageService);
  protected readonly showIOSAppBanner = signal(false);

  constructor() {
    const { client, valueStorage } = this.environment;
    // Without a store link there would be nowhere to send a guest who lacks the app, so the banner
    // stays hidden. A failed read counts as not closed and shows it.
    if (this.storeLink && (client.isBrowserMobileSafari || client.isBrowserSafari)) {
      // The storage logs its failures.
      void valueStorage
        .get(0, closedKey)
        .catch(() => false)
        .then((isClosed) => this.showIOSAppBanner.set(!isClosed));
    }
  }

  protected removeBanner(): void {
    // Hidden at once, without waiting for the storage. If the write fails, the banner is merely
    // offered again when the component is next created.
    this.showIOSAppBanner.set(false);
    this.environment.valueStorage.set(0, closedKey, true).catch(() => undefined);
  }

  protected openApp(): void {
    try {
      // With '_self' the link is followed in this tab and no second one is left behind.
      window.open(appLinkOf(this.webshop.qrCode), '_self');
      // Started after the link, to give the app 2 seconds to take over. Using replace drops this
      // page from the history, so a step back from the store does not land on it.
      setTimeout(() => location.replace(this.storeLink), storeDelay);
    } catch (error) {
      this.log.error('InHauseServiceSelectorComponent.openApp', 'catch', error);
    }
  }
}
