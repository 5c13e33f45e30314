/*
 * Maps content types to paths, names and icons, and turns stored navigation entries into view
 * models for the menus. The table is fixed in code, while the store decides which modules are
 * released and how they are labelled. Entries are filtered by release and, for the main
 * navigation, also by what the product supports. A failed list read is logged and passed on to the
 * caller, whereas a failed title lookup gives null.
 */
import { inject, Service } from '@angular/core';
import { ContentType } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import {
  NavigationDataModel,
  NavigationTitleViewModel,
  NavigationViewModel,
  UserProfileNavigationViewModel,
} from '../../store/models/navigation';
import { injectStore } from '../../store/inject-store';
import { productFeatures } from '../../core/product-features';

interface Module {
  path: string;
  name: string;
  icon: string;
}

/**
 * `NavigationHelper` builds on these paths: it appends "detail" for locations and events, so
 * '/location' becomes '/locationdetail', and compares the news and coupon paths with the router's
 * address. A changed path has to fit the routes and both of these uses.
 */
const modules: Partial<Record<ContentType, Module>> = {
  [ContentType.Home_Slider]: { path: '/', name: 'home', icon: 'tessaro-start' },
  [ContentType.Location]: { path: '/location', name: 'location', icon: 'tessaro-standort' },
  [ContentType.News]: { path: '/news', name: 'news', icon: 'tessaro-news' },
  [ContentType.Event]: { path: '/event', name: 'event', icon: 'tessaro-events' },
  [ContentType.Coupon]: { path: '/coupon', name: 'coupon', icon: 'tessaro-coupon' },
  [ContentType.Reservation]: { path: '/reservation', name: 'reservation', icon: 'reservation' },
  [ContentType.WebVoucher]: {
    path: '/webvoucherdetail',
    name: 'webvoucherdetail',
    icon: 'tessaro-gutschein',
  },
  [ContentType.Bonussystem]: { path: '/bonusaction', name: 'bonusaction', icon: 'tessaro-bonus' },
  [ContentType.Menu]: { path: '/menugroup', name: 'menugroup', icon: 'tessaro-menu' },
  [ContentType.Item_Group]: { path: '/menugroup', name: 'none', icon: 'none' },
  [ContentType.Impressum]: {
    path: '/termcondition',
    name: 'termcondition',
    icon: 'tessaro-impressum',
  },
  [ContentType.ExternalLink]: { path: '/', name: 'externallink', icon: 'tessaro-extern' },
};
/**
 * Answers for types missing from the table: `Term` has no entry, so its path is '/' and its icon
 * 'none'.
 */
const noModule: Module = { path: '/', name: 'none', icon: 'none' };
/** A module without a screen of its own would be a dead entry. */
const withoutScreen = [ContentType.Reservation];

/**
 * The types a menu product accepts. The list includes -1, which `NavigationHelper` treats as
 * nothing to open.
 */
const menuContent = [
  -1,
  ContentType.Home_Slider,
  ContentType.Home_PrioTile,
  ContentType.Home_Tile,
  ContentType.ExternalLink,
  ContentType.Menu,
  ContentType.Item_Group,
  ContentType.Impressum,
  ContentType.Term,
];

/**
 * A plain function, so that `NavigationHelper` can use it without injecting the service.
 */
export function getPathForContentType(type: ContentType): string {
  return (modules[type] ?? noModule).path;
}

/** The app's modules as the company switches them on. */
@Service()
export class NavigationService {
  private readonly log = inject(CoreLogService);
  private readonly store = injectStore(ContentType.Navigation);

  readonly ObserveChanges = this.store.ObserveChanges;

  async GetActiveNavigation(): Promise<NavigationViewModel[]> {
    // An entry has to pass all three tests: released by the company, supported by the product and
    // backed by a screen.
    const entries = await this.read(
      'GetActiveNavigation',
      ({ release, content_type }) =>
        release &&
        this.isContenttypeSupported(content_type) &&
        !withoutScreen.includes(content_type),
    );
    // Ascending by `sort_nr`; entries with equal numbers keep the order in which the store gave
    // them.
    return entries
      .sort((a, b) => a.sort_nr - b.sort_nr)
      .map((entry) =>
        Object.assign(new NavigationViewModel(), {
          contentType: entry.content_type,
          label_de: entry.label_de,
          label_en: entry.label_en,
          navigationKey: getPathForContentType(entry.content_type),
          svgName: this.GetSvgNameForContentType(entry.content_type),
        }),
      );
  }

  GetRouteNavigationTitleViewModel(
    entry: NavigationViewModel | null,
  ): NavigationTitleViewModel | null {
    // A null entry comes back as null.
    return (
      entry &&
      Object.assign(new NavigationTitleViewModel(), {
        labelDE: entry.label_de,
        labelEN: entry.label_en,
      })
    );
  }

  /** Also of a module that is not released. */
  async GetRouteNavigationTitleViewModelForContentType(
    type: ContentType,
  ): Promise<NavigationTitleViewModel | null> {
    const tag = 'MainnavService.GetRouteNavigationTitleViewModelForContentType';
    try {
      // The content type itself serves as the key here, and `release` is not looked at.
      const entry = await this.store.GetObject(type);
      // A missing entry and a failed read both give null; only the log tells them apart.
      if (!entry) {
        this.log.error(tag, 'No Navigation found');
        return null;
      }
      return Object.assign(new NavigationTitleViewModel(), {
        labelDE: entry.label_de,
        labelEN: entry.label_en,
      });
    } catch (error) {
      this.log.error(tag, '_navigationObsServ.GetObject', error);
      return null;
    }
  }

  /**
   * Gives null instead of an empty list when neither module is released, so callers test for null
   * and not for length. A failed read rejects.
   */
  async UserProfileNavigation(): Promise<UserProfileNavigationViewModel[] | null> {
    const entries = await this.read(
      'UserProfileNavigation',
      ({ release, content_type }) =>
        release && [ContentType.WebVoucher, ContentType.Bonussystem].includes(content_type),
    );
    return entries.length
      ? entries.map((entry) =>
          Object.assign(new UserProfileNavigationViewModel(), {
            labelDE: entry.label_de,
            labelEN: entry.label_en,
            contentType: entry.content_type,
          }),
        )
      : null;
  }

  /**
   * Returns the module's name, not its address: `Home_Slider` gives 'home' here and '/' from
   * `getPathForContentType`.
   */
  GetNavigationPathForContentType(type: ContentType): string {
    return (modules[type] ?? noModule).name;
  }

  GetSvgNameForContentType(type: ContentType): string {
    return (modules[type] ?? noModule).icon;
  }

  /**
   * Asks only whether the company has released the module; whether the product supports it is a
   * separate question, answered by `isContenttypeSupported`.
   */
  isContenttypeActive(type: ContentType): Promise<boolean> {
    return this.store.ContainsByFilter(
      ({ release, content_type }) => release && content_type === type,
    );
  }

  /**
   * With 'menuAndLocations', `Location` is supported and `News` is not; with 'menu' neither is.
   * Any other value of `content` lets all types through, even those without an entry in the table.
   */
  isContenttypeSupported(type: ContentType | -1): boolean {
    switch (productFeatures().content) {
      case 'menu':
        return menuContent.includes(type);
      case 'menuAndLocations':
        return menuContent.includes(type) || type === ContentType.Location;
      default:
        return true;
    }
  }

  private async read(
    operation: string,
    filter: (entry: NavigationDataModel) => boolean,
  ): Promise<NavigationDataModel[]> {
    try {
      // The `await` is needed: without it a rejected promise would leave the method past the
      // `catch` and go unlogged.
      return await this.store.GetObjectsByFilter(filter);
    } catch (error) {
      this.log.error('MainnavService.' + operation, 'GetObjectsByFilter', error);
      // Thrown again so that a failed read is not mistaken for a company without modules.
      throw error;
    }
  }
}
