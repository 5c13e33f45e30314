import { inject, Service, signal, computed } from '@angular/core';
import {
  ActivatedRouteSnapshot,
  ActivationEnd,
  NavigationCancel,
  NavigationEnd,
  NavigationError,
  NavigationStart,
  PRIMARY_OUTLET,
  Router,
  RoutesRecognized,
} from '@angular/router';
import { Location } from '@angular/common';
import { BehaviorSubject, firstValueFrom } from 'rxjs';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { PopStateDirection } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import { CoreUtils } from '../../core/utilities/core-utils';
import { ViewTypeService } from '../../core/views/view-type.service';
import type { NavigationTitleViewModel } from '../../store/models/navigation';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
import { UserHelperService } from '../../store/user/user-helper.service';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import { FrameData, HandOver } from './route-data';
import { productFeatures } from '../../core/product-features';

const nextStartAfter = 5000;

/** A navigation through the history carries the id of the entry it returns to. */
function restoredId(event: NavigationStart): number | undefined {
  return event.navigationTrigger === 'popstate' ? event.restoredState?.navigationId : undefined;
}

/** Splits before decoding, so that an encoded "&" stays inside its value. */
export function readQuery(query: string): Record<string, string> {
  const decode = (text = '') => {
    try {
      return decodeURIComponent(text);
    } catch {
      return text;
    }
  };
  const pairs = query.replace(/^\?/, '').split('&').filter(Boolean);
  return Object.fromEntries(
    pairs.map((pair) => {
      const [name, value] = pair.split('=');
      return [decode(name), decode(value)];
    }),
  );
}

/**
 * Follows the router: applies what the shown route says about the frame, hands data from one
 * screen to the next, and knows how a navigation came about. Created with the app, before the
 * first navigation.
 */
@Service()
export class RouterHelperService {
  private readonly router = inject(Router);
  private readonly location = inject(Location);
  private readonly log = inject(CoreLogService);
  private readonly snackBar = inject(SnackBarService);
  private readonly view = inject(ViewTypeService);
  private readonly helper = inject(ObjObsInjectHelper);
  private readonly userHelper = inject(UserHelperService);
  private readonly environment = inject(CoreCOMService).environment;
  private readonly isMobile = this.environment.client.isMobile;

  private pendingData: Partial<HandOver> | null = null;
  private readonly handedOver = signal<Partial<HandOver>>({});
  private readonly titles = signal<ReadonlyMap<string, NavigationTitleViewModel>>(new Map());
  private readonly shownData = signal<FrameData>({});
  private readonly shownModule = signal('');
  private readonly footerHidden = signal(false);
  private readonly cookieBannerShown = signal(false);
  private readonly popState = new BehaviorSubject(false);

  /** The latest one that ended in an error. */
  failedNavigation?: NavigationError;
  private cameFromHistory = false;
  private hasTriedHome = false;
  private direction = PopStateDirection.Imprative;
  private lastRestoredId: number | undefined;
  private readonly intervals: number[] = [];
  private initialQuery = this.isMobile ? undefined : readQuery(window.location.search);

  /** True hides the main navigation's footer. */
  readonly MainFooterObserver = this.footerHidden.asReadonly();
  readonly ShowCookiebannerObserver = this.cookieBannerShown.asReadonly();
  /** After each navigation: whether it came from the browser's history. */
  readonly LocationPopStateObserver = this.popState.asObservable();
  /** The navigation entry to highlight; none while the shown route names none. */
  readonly HighLightNavigationObservable = computed(() => this.shownData().highlightContentType);
  readonly LastChildRouteDataObservable = this.shownData.asReadonly();
  /** The title of the shown screen; it follows later changes of the menu entries. */
  readonly pageTitle = computed(() => this.titles().get(this.shownModule()));

  constructor() {
    this.router.events.subscribe((event) => {
      if (event instanceof NavigationError) {
        this.failedNavigation = event;
      }
      if (event instanceof NavigationStart) {
        this.onStart(event);
      } else if (event instanceof RoutesRecognized) {
        void this.leaveRegistrationData(event);
      } else if (event instanceof ActivationEnd) {
        this.keepInitialQuery();
      } else if (event instanceof NavigationEnd) {
        this.onEnd();
      } else if (event instanceof NavigationError && event.url === '/') {
        void this.afterFailure();
      } else if (event instanceof NavigationCancel || event instanceof NavigationError) {
        this.afterRefusal(event.url);
      }
    });
    if (!this.isMobile) {
      this.location.subscribe(() => {
        this.initialQuery = history.state?.iqp ?? this.initialQuery;
      });
    }
  }

  get PopStateDirection(): PopStateDirection {
    return this.direction;
  }

  /** Screens read what they were handed when they initialise, not in their constructor. */
  getRouteTargetData<Key extends keyof HandOver>(key: Key): HandOver[Key] | undefined {
    return this.handedOver()[key];
  }

  setRouteTargetDataByKey<Key extends keyof HandOver>(key: Key, value: HandOver[Key]): void {
    this.pendingData = { ...this.pendingData, [key]: value };
  }

  navigateBackSimple(): void {
    const route = this.shownRoute();
    if (!route) {
      this.log.error('RouterHelperService.navigateBackSimple', 'getRouterData return null');
    } else if (route.data['simpleBackRoute']) {
      void this.router.navigateByUrl(route.data['simpleBackRoute']);
    } else {
      this.navigateBackOr('/');
    }
  }

  /** One step back. A page that was opened directly gives way to the screen that leads to it. */
  navigateBackOr(formerScreen: string): void {
    // Browsers without this property also count other sites' pages.
    if (window.navigation?.canGoBack ?? history.length > 1) {
      this.location.back();
    } else {
      void this.router.navigateByUrl(formerScreen, { replaceUrl: true });
    }
  }

  /** The timer stops when the next navigation ends. */
  AddInterval(id: number): void {
    this.intervals.push(id);
  }

  hideFooter(): void {
    this.footerHidden.set(true);
  }

  showFooter(): void {
    this.footerHidden.set(false);
  }

  hideCookiebanner(): void {
    this.cookieBannerShown.set(false);
  }

  showCookiebanner(): void {
    this.cookieBannerShown.set(true);
  }

  /**
   * The titles by module name, which is a route's first path segment unless it names another. A
   * module that is no longer offered keeps its title.
   */
  setPageTitles(titles: ReadonlyMap<string, NavigationTitleViewModel>): void {
    this.titles.update((former) => new Map([...former, ...titles]));
  }

  /** The query the app was started with; none on phones. */
  getInitialQueryParameters(): Record<string, string> | undefined {
    return this.initialQuery;
  }

  private shownRoute(): ActivatedRouteSnapshot | undefined {
    const { root } = this.router.routerState.snapshot;
    let route = root;
    while (route.firstChild) {
      route = route.firstChild;
    }
    return route !== root && route.outlet === PRIMARY_OUTLET ? route : undefined;
  }

  private onStart(event: NavigationStart): void {
    const restored = restoredId(event);
    if (restored === undefined) {
      this.direction = PopStateDirection.Imprative;
    } else if (this.lastRestoredId === undefined) {
      this.direction = PopStateDirection.Backward;
    } else if (this.lastRestoredId < restored) {
      this.direction =
        this.direction === PopStateDirection.Backward
          ? PopStateDirection.Forward
          : PopStateDirection.Backward;
    }
    this.lastRestoredId = restored;
    this.cameFromHistory = event.navigationTrigger !== 'imperative';
    if (productFeatures().kiosk && event.url === '/') {
      // A step back would find the start, which leads nowhere a second time.
      void this.router.navigateByUrl('/sot', { replaceUrl: true });
    }
  }

  private onEnd(): void {
    this.popState.next(this.cameFromHistory);
    this.cameFromHistory = false;
    const route = this.shownRoute();
    if (!route) {
      this.log.error('RouterHelperService.constructor', 'getRouterData return null');
      return;
    }
    const { routeConfig } = route;
    const data: FrameData = route.data;
    this.footerHidden.set(!!data.hideFooter);
    this.cookieBannerShown.set(data.showCookiebanner !== false);
    this.handedOver.set(this.pendingData ?? {});
    this.pendingData = null;
    this.intervals.splice(0).forEach((id) => clearInterval(id));
    this.shownModule.set(data.moduleNameReference ?? (routeConfig?.path?.split('/')[0] || 'home'));
    this.shownData.set(data);
  }

  /** An old link or a guest who is signed out must not end on an empty page. */
  private afterRefusal(address: string): void {
    setTimeout(() => {
      if (this.shownRoute() || this.router.currentNavigation() || address === '/') {
        return;
      }
      // While a fixed basket locks the shop, home leads back to the basket that was refused.
      const isLocked = !this.view.navigationEnabled;
      const wayOut = isLocked && this.hasTriedHome ? '/fixedBasketError/0' : '/';
      this.hasTriedHome = true;
      // The router believes that it is already at this address.
      void this.router.navigateByUrl(wayOut, { onSameUrlNavigation: 'reload', replaceUrl: true });
    });
  }

  /** Some of the home screen's own files did not arrive: the next start may find them. */
  private async afterFailure(): Promise<void> {
    const { networkInformation, events } = this.environment;
    await (networkInformation.isOnline
      ? CoreUtils.wait(nextStartAfter)
      : firstValueFrom(events.online));
    if (!this.shownRoute()) {
      window.location.reload();
    }
  }

  /** Signs out a guest who leaves the registration data step, if the account is not complete. */
  private async leaveRegistrationData(event: RoutesRecognized): Promise<void> {
    if (this.router.url !== '/registrationdata' || event.url !== '/loginactivation') {
      return;
    }
    void this.router.navigateByUrl('/');
    // Any page can open these two addresses, also for somebody who registered long ago.
    const isComplete = await this.userHelper.IsRegistrationConfirmed().catch(() => true);
    if (isComplete) {
      return;
    }
    const { Auth } = this.helper.quendoServer;
    Auth.SignOut()
      .catch(() => this.snackBar.showFailure())
      .then(() => Auth.SignInAnonymousOrNobodyIfNeed())
      .catch(() => undefined);
  }

  private keepInitialQuery(): void {
    if (this.initialQuery && !history.state?.iqp) {
      history.replaceState({ ...history.state, iqp: this.initialQuery }, '');
    }
  }
}
