/*
 * Shows the declaration and the cookie table in a bottom sheet and carries out the visitor's
 * decision. On creation two independent reads start: the stored pixel choice goes into
 * cookieChecked, and the web shop settings decide which groups of rows go into tableDataSource.
 * Ticking the box changes only the signal; nothing is saved until one of the accept methods runs.
 * These store the consent version first, then the pixel choice, then start or remove the pixel,
 * and end with a dismissal or a page reload.
 */
import { Component, inject, signal } from '@angular/core';
import { MatBottomSheetRef } from '@angular/material/bottom-sheet';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { CoreLogService } from '../../core/log/core-log.service';
import { consentKey, CookieConsentVersion, pixelConsentKey } from './cookie-consent';
import {
  adyenCookies,
  CookieDeclarationRow,
  declaration,
  pixelCookieName,
  pixelCookies,
  walleeCookies,
} from './cookie-declaration';
import { CookiePolicyService } from './cookie-policy.service';
import { MetaPixelService } from './meta-pixel.service';
import { SheetFrameComponent } from '../sheet/sheet-frame.component';
import { TermLinksComponent } from '../terms/term-links.component';

/**
 * Which data and cookies there are, and the visitor's choice about the optional one. Answers false
 * once the visitor has decided, true when it was only read.
 */
@Component({
  selector: 'cookie-policy',
  imports: [InlineSVGDirective, LangKeyDirective, SheetFrameComponent, TermLinksComponent],
  providers: [CookiePolicyService],
  templateUrl: './cookie-policy.component.html',
  styleUrl: './cookie-policy.component.scss',
})
export class CookiePolicyComponent {
  private readonly log = inject(CoreLogService);
  private readonly valueStorage = inject(CoreCOMService).environment.valueStorage;
  private readonly cookiePolicy = inject(CookiePolicyService);
  private readonly metaPixel = inject(MetaPixelService);
  private readonly bottomSheetRef = inject<MatBottomSheetRef<unknown, boolean>>(MatBottomSheetRef);
  protected readonly language = inject(CoreLanguageService);

  /**
   * Known at once, without a promise, unlike the two payment providers. It needs cookiePolicy, so
   * it has to stay below that field.
   */
  protected readonly hasMeta = this.cookiePolicy.IsMetaActive();
  protected readonly displayedColumns = ['cookieName', 'service', 'active'];
  /**
   * The const assertion keeps the literal names, so that each can index a CookieDeclarationRow
   * with type checking.
   */
  protected readonly shortDetails = [
    'URL',
    'company',
    'technology',
    'validity',
    'country',
  ] as const;
  /**
   * Filled while the constructor runs, because getTableData() sets it before its first await; the
   * table rows follow later.
   */
  protected readonly cookieDeclaration = signal('');
  protected readonly tableDataSource = signal<CookieDeclarationRow[]>([]);
  /**
   * Holds the row object itself, so at most one row is open at a time.
   */
  protected readonly expandedElement = signal<CookieDeclarationRow | null>(null);
  /**
   * Starts unticked, and stays so when nothing is stored or the read fails.
   */
  protected readonly cookieChecked = signal(false);

  constructor() {
    this.valueStorage.get(0, pixelConsentKey).then(
      (isAllowed) => this.cookieChecked.set(!!isAllowed),
      () => undefined,
    );
    void this.getTableData(this.language.getCurrentLanguage()).then((rows) =>
      this.tableDataSource.set(rows),
    );
  }

  /**
   * Lists the items in fixed order without the missing ones: the row for _ga has content1 to
   * content4 and yields four strings. An empty string would stay in, as only undefined is filtered
   * out.
   */
  protected collected({ dataCollect }: CookieDeclarationRow): string[] {
    const { content1, content2, content3, content4, content5 } = dataCollect;
    return [content1, content2, content3, content4, content5].filter((item) => item !== undefined);
  }

  protected toggle(row: CookieDeclarationRow): void {
    this.expandedElement.update((expanded) => (expanded === row ? null : row));
  }

  /**
   * Ignores check boxes with another id, since the pixel's cookie is the only one with a choice.
   */
  protected handleCheckmarkChange({ id, checked }: HTMLInputElement): void {
    if (id === pixelCookieName) {
      this.cookieChecked.set(checked);
    }
  }

  /**
   * Allows the pixel whatever the check box says. The result of storeConsent() is not needed here,
   * because a yes takes effect even if it could not be saved.
   */
  protected async acceptAllCookies(): Promise<void> {
    await this.storeConsent('CookiePolicyComponent.acceptCookie');
    this.allowPixel();
  }

  /** When the storage is full, the decision holds for this visit only. */
  protected async acceptOptionallCookies(): Promise<void> {
    const isStored = await this.storeConsent('CookiePolicyComponent.acceptOptionallCookies');
    if (this.cookieChecked()) {
      this.allowPixel();
      return;
    }
    // allSettled never rejects, so the pixel is removed below even when this write fails; the
    // status is checked afterwards.
    const [withdrawal] = await Promise.allSettled([
      this.valueStorage.set(0, pixelConsentKey, false),
    ]);
    this.metaPixel.remove();
    if (isStored && withdrawal.status === 'fulfilled') {
      // Gets rid of a pixel script that has already run. After the reload the banner finds the
      // current version and a stored no, so it does not ask again.
      location.reload();
    } else {
      // No reload: with the decision unsaved, it would ask again or start the pixel against the
      // visitor's will.
      this.bottomSheetRef.dismiss(false);
    }
  }

  /**
   * The answer true tells CookiebannerComponent that nothing was decided, so the banner stays.
   */
  protected closeBottomSheet(): void {
    this.bottomSheetRef.dismiss(true);
  }

  /**
   * Every language but 'de' gets the English texts. With only wallee active and a pixel
   * configured, the table has 7 + 1 = 8 rows.
   */
  private async getTableData(language: string): Promise<CookieDeclarationRow[]> {
    const text = (german: string, english: string) => (language === 'de' ? german : english);
    this.cookieDeclaration.set(declaration(text));
    const [hasAdyen, hasWallee] = await Promise.all([
      this.isActive('hasAdyen', this.cookiePolicy.IsAdyenActive()),
      this.isActive('hasWallee', this.cookiePolicy.IsWalleeActive()),
    ]);
    return [
      ...(hasAdyen ? adyenCookies(text) : []),
      ...(hasWallee ? walleeCookies(text) : []),
      ...(this.hasMeta ? pixelCookies(text) : []),
    ];
  }

  /**
   * Turns a failed read into “not active” and logs it under the given name, so that one failing
   * group does not keep the others from the table.
   */
  private isActive(name: string, group: Promise<boolean>): Promise<boolean> {
    return group.catch((error) => {
      this.log.error('CookiePolicyComponent.getTableData', `${name} (catch)`, error);
      return false;
    });
  }

  /**
   * Reports a failed write as false instead of rejecting, which lets callers go on and still carry
   * out the decision.
   */
  private async storeConsent(tag: string): Promise<boolean> {
    try {
      await this.valueStorage.set(0, consentKey, CookieConsentVersion);
      return true;
    } catch (error) {
      this.log.error(tag, 'valueStorage.set cookieConsent', error);
      return false;
    }
  }

  /**
   * Calls load() without an argument, which counts as a new yes and lifts an earlier withdrawal on
   * this page.
   */
  private allowPixel(): void {
    this.valueStorage.set(0, pixelConsentKey, true).catch(() => undefined);
    this.metaPixel.load();
    this.bottomSheetRef.dismiss(false);
  }
}
