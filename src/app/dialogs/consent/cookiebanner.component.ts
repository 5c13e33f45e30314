/*
 * Decides at start whether the consent banner appears, and carries out the answer. A stored
 * consent of the current version keeps it hidden and starts or removes the pixel according to the
 * stored choice; otherwise the banner is shown. The visitor then answers here through
 * acceptCookies() or in the detailed sheet, which reports back whether a decision was made. The
 * storage keys are shared with that sheet.
 */
import { CdkTrapFocus } from '@angular/cdk/a11y';
import { Component, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { AppIdentity } from '../../../settings/company';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { CoreLogService } from '../../core/log/core-log.service';
import { CommunicationData } from '../../store/user/communication-data.service';
import { BottomSheetHelperService } from '../sheet/bottom-sheet-helper.service';
import { consentKey, CookieConsentVersion, pixelConsentKey } from './cookie-consent';
import { MetaPixelService } from './meta-pixel.service';

/** Asks visitors in a browser for their consent; shows nothing to those who have given it. */
@Component({
  selector: 'cookiebanner',
  imports: [CdkTrapFocus, InlineSVGDirective, LangKeyDirective],
  templateUrl: './cookiebanner.component.html',
  styleUrl: './cookiebanner.component.scss',
})
export class CookiebannerComponent {
  private readonly log = inject(CoreLogService);
  private readonly valueStorage = inject(CoreCOMService).environment.valueStorage;
  private readonly bottomSheet = inject(BottomSheetHelperService);
  private readonly metaPixel = inject(MetaPixelService);
  protected readonly language = inject(CoreLanguageService);

  /**
   * False until the storage has answered, so that returning visitors do not see the banner flash
   * up.
   */
  protected readonly isCookieBanner = signal(false);
  protected readonly selectableCookies = AppIdentity.meta_pixel !== '';
  /**
   * With requireSync the signal has no undefined state, but toSignal throws if the stream does not
   * emit at once on subscribing.
   */
  protected readonly currentLocale = toSignal(inject(CommunicationData).LanguageChoice(), {
    requireSync: true,
  });

  constructor() {
    void this.start();
  }

  protected async acceptCookies(withPixel: boolean): Promise<void> {
    // When the storage is full, the decision holds for this visit only.
    await Promise.all([
      // An older yes must not start the pixel at the next visit.
      withPixel || this.valueStorage.remove(0, pixelConsentKey),
      this.valueStorage.set(0, consentKey, CookieConsentVersion),
    ]).catch((error) => {
      const text = 'valueStorage.set cookieConsent';
      this.log.error('CookiebannerComponent.acceptCookie', text, error);
    });
    // Reached even when saving failed, because the catch above has handled the error. The stored
    // yes is written only after the attempt to store the consent.
    if (withPixel) {
      this.valueStorage.set(0, pixelConsentKey, true).catch(() => undefined);
      this.metaPixel.load();
    }
    this.isCookieBanner.set(false);
  }

  protected async openCookieDialog(): Promise<void> {
    // Loaded on demand, so the sheet's code is not fetched for visitors who never open it.
    const { CookiePolicyComponent } = await import('./cookie-policy.component');
    // Only false means decided. Compared strictly, because an answer of undefined must leave the
    // banner up just as true does.
    if ((await this.bottomSheet.ask(CookiePolicyComponent)) === false) {
      this.isCookieBanner.set(false);
    }
  }

  protected async openLanguageDialog(): Promise<void> {
    const { LanguageDialogComponent } = await import('../generic/language-dialog.component');
    this.bottomSheet.open(LanguageDialogComponent);
  }

  /**
   * Leaves early only for a consent of the current version. With 1 stored and 1.1 current, both
   * keys are removed and the banner asks again.
   */
  private async start(): Promise<void> {
    try {
      const consent = await this.valueStorage.get(0, consentKey);
      if (consent === CookieConsentVersion) {
        // An unreadable choice counts as a no.
        const isAllowed = await this.valueStorage.get(0, pixelConsentKey).catch(() => false);
        if (isAllowed) {
          // True marks the yes as a stored one, which cannot override a withdrawal on this page.
          this.metaPixel.load(true);
        } else {
          // Also deletes a pixel cookie left over from before.
          this.metaPixel.remove();
        }
        return;
      }
      if (consent !== undefined) {
        this.valueStorage.remove(0, consentKey).catch(() => undefined);
        this.valueStorage.remove(0, pixelConsentKey).catch(() => undefined);
      }
    } catch (error) {
      // A failed read falls through to the banner: asking once more is preferred to assuming
      // consent.
      this.log.error('CookiebannerComponent.ngOnit', 'valueStorage.get cookieConsent', error);
    }
    this.isCookieBanner.set(true);
  }
}
