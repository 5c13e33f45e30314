/*
 * Loads the navigation entries into one signal, from which the bar, the wide header and the drawer
 * are computed as slices. The constructor starts the first loads and subscribes to the events that
 * repeat them, so changed entries or settings appear while the app is running. The drawer's state
 * is shared by the back button, the menus and the layout, and choosing an entry closes it. When a
 * load fails the guest is told, and what was loaded before stays in place.
 */
import { Location, NgComponentOutlet, NgTemplateOutlet } from '@angular/common';
import { Component, computed, effect, inject, linkedSignal, signal, Type } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { distinctUntilChanged, filter, fromEvent, map, merge } from 'rxjs';
import { AppEnvironmentConfig } from '../../../settings/app-environment-config';
import { AppSettings } from '../../../settings/app-settings';
import { ContentType } from '../../core/enumerations';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { currentLocale } from '../../core/language/current-locale';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { CoreLogService } from '../../core/log/core-log.service';
import { ButtonLabelFitDirective } from '../../core/views/button-label-fit.directive';
import { ViewType, ViewTypeService } from '../../core/views/view-type.service';
import { ExternalLinksSettingsService } from '../../dialogs/terms/external-links-settings.service';
import type { NavigationViewModel } from '../../store/models/navigation';
import { SettingsService } from '../../store/settings.service';
import { FeatureServices } from '../start/feature-services';
import { NavigationService } from '../routing/navigation.service';
import { PlavoService } from '../product/plavo.service';
import { RouterHelperService } from '../routing/router-helper.service';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import { FrameSheets } from './frame-sheets.service';
import { HeaderToolsComponent } from './header-tools.component';
import { OfflineBarComponent } from './offline-bar.component';
import { SideDrawerComponent } from './side-drawer.component';
import { WideFooterComponent } from './wide-footer.component';

/** So many entries stand in the bottom bar, beside "More". */
const barLength = 4;
/** Scrolled further than this, the wide header casts a shadow. */
const stickyFrom = 250;

/**
 * The frame around every screen: header, menus, the guest's tools, the drawer of small screens, the
 * footer of wide ones, and the offline bar. The shown screen stands between its tags.
 */
@Component({
  selector: 'main-nav',
  imports: [
    ButtonLabelFitDirective,
    HeaderToolsComponent,
    InlineSVGDirective,
    LangKeyDirective,
    NgComponentOutlet,
    NgTemplateOutlet,
    OfflineBarComponent,
    SideDrawerComponent,
    WideFooterComponent,
  ],
  templateUrl: './main-nav.component.html',
  styleUrl: './main-nav.component.scss',
})
export class MainNavComponent {
  private readonly router = inject(Router);
  private readonly location = inject(Location);
  private readonly log = inject(CoreLogService);
  private readonly snackBar = inject(SnackBarService);
  private readonly features = inject(FeatureServices);
  private readonly navigationService = inject(NavigationService);
  private readonly externalLinks = inject(ExternalLinksSettingsService);
  private readonly settingsService = inject(SettingsService);
  private readonly routerHelper = inject(RouterHelperService);
  private readonly viewTypeService = inject(ViewTypeService);
  private readonly environment = inject(CoreCOMService).environment;
  protected readonly language = inject(CoreLanguageService);
  protected readonly sheets = inject(FrameSheets);

  protected readonly isMobile = this.environment.client.isMobile;
  protected readonly isPlavo = inject(PlavoService).isActive;
  protected readonly version = 'v' + AppSettings.version;

  protected readonly isSmallView = computed(() => this.viewTypeService.viewType === ViewType.Small);
  protected readonly useNavigation = computed(() => this.viewTypeService.navigationEnabled);
  /**
   * The router has no current navigation while idle, so this holds from the start of a navigation
   * until it ends or is cancelled.
   */
  protected readonly isOpening = computed(() => this.router.currentNavigation() !== null);
  protected readonly hideFooter = this.routerHelper.MainFooterObserver;
  protected readonly showCookiebanner = this.routerHelper.ShowCookiebannerObserver;
  protected readonly currentLocale = currentLocale;
  protected readonly canSelectLanguage = signal(false);
  /**
   * Scrolling fires often, but a new value comes when the limit is crossed: 250 is still false,
   * 251 is true. The initial value is measured too, as the page may already be scrolled.
   */
  protected readonly isScrolled = toSignal(
    fromEvent(window, 'scroll', { passive: true }).pipe(
      map(() => window.scrollY > stickyFrom),
      distinctUntilChanged(),
    ),
    { initialValue: window.scrollY > stickyFrom },
  );

  // Both components are loaded after the first screen.
  protected readonly cookiebanner = signal<Type<unknown> | null>(null);
  protected readonly debugEntries = signal<Type<unknown> | null>(null);

  private readonly entries = signal<NavigationViewModel[]>([]);
  /** The last entry stands apart in the drawer and is missing from the wide header. */
  protected readonly headerMenu = computed(() => this.entries().slice(0, -1));
  /**
   * Of seven entries, six are in the header menu and the first four of those in the bar; the
   * drawer takes the other three. Of three entries, the bar holds two and the drawer one.
   */
  protected readonly mainMenu = computed(() => this.headerMenu().slice(0, barLength));
  /**
   * Starts at the bar's real length and not at barLength; otherwise a short list would lose its
   * last entry, which the bar leaves out.
   */
  protected readonly drawerMenu = computed(() => this.entries().slice(this.mainMenu().length));
  /**
   * True from five entries on, because the last one is not counted for the bar.
   */
  protected readonly fullFooterMenu = computed(() => this.mainMenu().length === barLength);

  private readonly highlighted = this.routerHelper.HighLightNavigationObservable;
  /**
   * More lights up for a screen whose entry is in the drawer. The last entry is left out of this,
   * and other clients than mobile ones do not use it.
   */
  protected readonly isMoreHighlighted = computed(
    () =>
      this.isMobile &&
      this.drawerMenu()
        .slice(0, -1)
        .some((entry) => this.isHighlighted(entry)),
  );

  /** Any other screen and any other layout begin with the drawer closed. */
  protected readonly isDrawerOpen = linkedSignal({
    // Both values are read so that they are tracked; the computation ignores them and gives false
    // whenever one changes. Between such changes the drawer can be set freely.
    source: () => [this.isSmallView(), this.routerHelper.LastChildRouteDataObservable()],
    computation: () => false,
  });

  constructor() {
    // Keeps the document's language attribute in step with the chosen locale, for screen readers
    // and hyphenation.
    effect(() => (document.documentElement.lang = currentLocale()));
    // An open drawer uses up the step back; the history moves when the drawer is closed.
    this.environment.events.navigationBack
      .pipe(takeUntilDestroyed())
      .subscribe(() => (this.isDrawerOpen() ? this.isDrawerOpen.set(false) : this.location.back()));
    // As long as there are no entries, the end of a navigation tries again. Once some have
    // arrived, a change reported by the navigation service is what reloads them.
    merge(
      this.navigationService.ObserveChanges,
      // Entries that did not arrive come with the next screen.
      this.router.events.pipe(
        filter((event) => event instanceof NavigationEnd && !this.entries().length),
      ),
    )
      .pipe(takeUntilDestroyed())
      .subscribe(() => void this.loadEntries());
    // The subscriptions above report later events, so the first load has to be started here.
    void this.loadEntries();
    this.settingsService.ObserveChanges.pipe(takeUntilDestroyed()).subscribe(
      () => void this.loadLanguageSetting(),
    );
    void this.loadLanguageSetting();
    // Mobile clients do not load the banner's code, and the signal stays null there.
    if (!this.isMobile) {
      void import('../../dialogs/consent/cookiebanner.component').then((file) =>
        this.cookiebanner.set(file.CookiebannerComponent),
      );
    }
    // The import stands inside the condition, so a production build does not fetch the developers'
    // entries.
    if (!AppEnvironmentConfig.production) {
      void import('./debug-entries.component').then((file) =>
        this.debugEntries.set(file.DebugEntriesComponent),
      );
    }
  }

  protected isHighlighted({ contentType }: NavigationViewModel): boolean {
    return contentType === this.highlighted();
  }

  protected navigateToHomePage(): void {
    this.isDrawerOpen.set(false);
    void this.router.navigateByUrl('/');
  }

  protected openLanguageDialog(): void {
    this.isDrawerOpen.set(false);
    void this.sheets.openLanguageDialog();
  }

  /**
   * External links are handled by their own service, locations may skip their list, and other
   * entries carry their address with them.
   */
  protected async navigateToModule(entry: NavigationViewModel): Promise<void> {
    if (entry.contentType === ContentType.ExternalLink) {
      // Caught here so that the drawer closes after a failure as well. It stays open until the
      // call has finished, unlike for the entries below.
      await this.externalLinks.RouteToExternalLinks().catch((error) => {
        this.log.error('MainNavComponent.navigateToModule', 'RouteToExternalLinks (catch)', error);
      });
      this.isDrawerOpen.set(false);
      return;
    }
    // Closed before the navigation, so the guest does not look at the drawer while the screen
    // loads.
    this.isDrawerOpen.set(false);
    if (entry.contentType === ContentType.Location) {
      await this.openLocations();
    } else {
      await this.router.navigateByUrl(entry.navigationKey);
    }
  }

  /** A company with a single restaurant needs no list. */
  private async openLocations(): Promise<void> {
    const locations = await this.features.locations();
    let single;
    try {
      single = await locations.GetSingleLocationData();
    } catch (error) {
      const text = '_locationService.GetSingleLocationData';
      this.log.error('MainNavComponent.navigateToModule', text, error);
      this.showFailure();
      return;
    }
    // With a single restaurant its number becomes part of the address of the detail screen;
    // without one the list opens.
    await this.router.navigate(single ? ['/locationdetail', single.tes_cus_nr] : ['/location']);
  }

  private async loadEntries(): Promise<void> {
    try {
      const entries = await this.navigationService.GetActiveNavigation();
      // Set after the wait, so a failed reload leaves the earlier entries standing.
      this.entries.set(entries);
      // The titles are keyed by the path of the screen. If two entries have the same path, the
      // later one decides the title.
      this.routerHelper.setPageTitles(
        new Map(
          entries.map((entry) => [
            this.navigationService.GetNavigationPathForContentType(entry.contentType),
            this.navigationService.GetRouteNavigationTitleViewModel(entry)!,
          ]),
        ),
      );
    } catch {
      this.showFailure();
    }
  }

  /**
   * Runs at the start and again at each change of the settings. After a failure the language
   * choice keeps its last state, which is off at first.
   */
  private async loadLanguageSetting(): Promise<void> {
    try {
      const { language } = await this.settingsService.GetSettingsMainNavDataViewModel();
      this.canSelectLanguage.set(language === '');
    } catch {
      this.showFailure();
    }
  }

  private showFailure(): void {
    this.snackBar.showFailure();
  }
}
