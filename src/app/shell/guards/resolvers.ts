/*
 * Fetches what a screen needs before the router opens it; the resolvers differ in what a failure
 * does to the navigation. Missing menu settings stop it with a message, while missing webshop
 * settings or terms text let it go on with null. A screen that got null for the terms text can
 * watch a signal, which is filled once a later read succeeds. Two further answers come from the
 * router's state alone, whose address is still that of the screen being left.
 */
import { inject, Service, signal } from '@angular/core';
import { Router } from '@angular/router';
import { catchError, EMPTY, first, from, merge, Observable, Subscription, switchMap } from 'rxjs';
import { ContentType } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import { fill } from '../../core/markup/fill';
import type { SettingRegistrationViewModel } from '../../store/models/settings';
import type { TermConfirmationViewModel } from '../../store/models/terms';
import type { WebshopSettings } from '../../store/models/webshop-settings';
import { SettingsService } from '../../store/settings.service';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import { TermService } from '../../dialogs/terms/term.service';
import { injectStore } from '../../store/inject-store';

export interface MenuSettingData {
  menuSettingLocationIds: number[];
  sortType: number;
}

export interface RegisterPrivacyData {
  settingsViewModel: SettingRegistrationViewModel;
  termConfirmationViewModels: TermConfirmationViewModel[];
}

@Service()
export class LocationFilterResolver {
  private readonly log = inject(CoreLogService);
  private readonly snackBar = inject(SnackBarService);
  private readonly store = injectStore(ContentType.MenuSettings);

  /** Without the settings the guest is told and stays where they are. */
  resolve(): Observable<MenuSettingData> {
    return from(this.read()).pipe(
      catchError((error) => {
        this.log.error('LocationFilterResolver.resolve', '_menuSettingObsServ.GetObject', error);
        this.snackBar.showFailure();
        // A resolver stream that completes without a value makes the router cancel the navigation.
        return EMPTY;
      }),
    );
  }

  private async read(): Promise<MenuSettingData> {
    const settings = await this.store.GetObject(0);
    if (!settings) {
      // Thrown so that an absent record takes the same path as a failed read: log entry, message,
      // no navigation.
      throw new Error('no menu settings');
    }
    return { menuSettingLocationIds: settings.locations, sortType: settings.sort_type };
  }
}

@Service()
export class WebshopSettingsResolver {
  private readonly log = inject(CoreLogService);
  private readonly store = injectStore(ContentType.WebshopSettings);

  async resolve(): Promise<WebshopSettings | null> {
    try {
      // Undefined becomes null, so the screen has a single value to test for.
      return (await this.store.GetObject(0)) ?? null;
    } catch (error) {
      const text = '_webshopSettingsObsServ.GetObject(WebshopSettingsDMKey)';
      this.log.error('WebshopSettingsResolver', text, error);
      return null;
    }
  }
}

/** The terms text of registration and checkout, with each term's placeholder as a link. */
@Service()
export class RegisterPrivacyDataResolver {
  private readonly log = inject(CoreLogService);
  private readonly settingsService = inject(SettingsService);
  private readonly termService = inject(TermService);
  private readonly late = signal<RegisterPrivacyData | null>(null);
  private following?: Subscription;

  /** For screens that opened without the text: it is read again when its records arrive. */
  readonly arrived = this.late.asReadonly();

  /**
   * Answers with null at once rather than holding up the navigation, and leaves a subscription
   * behind that fills the signal later.
   */
  async resolve(): Promise<RegisterPrivacyData | null> {
    const data = await this.read();
    if (!data) {
      const { settingsService, termService } = this;
      // What has come for an earlier screen may be out of date.
      this.late.set(null);
      // The subscription of an earlier screen would otherwise stay open beside the new one and
      // write to the same signal.
      this.following?.unsubscribe();
      // A change of settings or terms starts a new read and drops the answer of one still running.
      // Reads that give null are passed over, and the first with data ends the subscription.
      this.following = merge(settingsService.ObserveChanges, termService.TermObserveChanges)
        .pipe(
          switchMap(() => this.read()),
          first((later) => !!later),
        )
        .subscribe((later) => this.late.set(later));
    }
    return data;
  }

  /**
   * Does not reject: a failure is logged under the step that was reached and becomes null. A
   * placeholder without a matching term ends there too, because reading its id throws.
   */
  private async read(): Promise<RegisterPrivacyData | null> {
    const tag = 'RegisterPrivacyDataResolver.reolve';
    let step = '_settingsService.GetSettingRegistrationViewModel';
    try {
      const settings = await this.settingsService.GetSettingRegistrationViewModel();
      // A text with {12} and {7} gives these two strings, and the ids below become [12, 7] in the
      // same order, which the lookup by index relies on. A text without placeholders gives an
      // empty list instead of null.
      const placeholders = settings.register_term_text.match(/\{\d*\}/g) ?? [];
      step = '_termService.GetTermConfirmationViewModelByIds';
      const ids = placeholders.map((placeholder) => Number(placeholder.slice(1, -1)));
      const terms = await this.termService.GetTermConfirmationViewModelByIds(ids);
      placeholders.forEach((placeholder, index) => {
        const term = terms.find(({ id }) => id === ids[index])!;
        const link = (label: string) =>
          fill(`<a id="privacyLink-${term.id}" class="privacyLink">{label}</a>`, { label });
        // The replacement is a function so that a $ in the label is taken literally. One call
        // replaces one occurrence; a placeholder used twice is also twice in the list, so the
        // second pass reaches the second one.
        settings.register_term_text_de = settings.register_term_text_de.replace(placeholder, () =>
          link(term.label_de),
        );
        settings.register_term_text_en = settings.register_term_text_en.replace(placeholder, () =>
          link(term.label_en),
        );
      });
      return { settingsViewModel: settings, termConfirmationViewModels: terms };
    } catch (error) {
      this.log.error(tag, step, error);
      return null;
    }
  }
}

/** Whether the guest comes from the choice of service or place, and may go back through it. */
@Service()
export class BrowserHistoryResolver {
  private readonly router = inject(Router);

  resolve(): boolean {
    // After a step back, the screen that is left lies ahead in the history.
    const isStepBack = this.router.currentNavigation()?.trigger === 'popstate';
    // The address is compared as a whole: /menuservice counts, /menuservice?x=1 does not.
    return !isStepBack && ['/menuservice', '/menulocation'].includes(this.router.url);
  }
}

/** A list opened from the liked content shows only what the guest likes. */
@Service()
export class LikeFilterResolver {
  private readonly router = inject(Router);

  resolve(): boolean {
    return this.router.url === '/userlike';
  }
}
