import { inject, InjectionToken, Service } from '@angular/core';
import { NavigationStart, Router } from '@angular/router';
import { filter, race, Subject, Subscription, take, timer } from 'rxjs';
import { ContentType } from '../../core/enumerations';
import { openOutside } from '../../core/environment/outside-links';
import { CoreLogService } from '../../core/log/core-log.service';
import { whenOnline } from '../../core/utilities/next-connection';
import { TermService } from '../../dialogs/terms/term.service';
import { ObjectObserver } from '../../store/object-observer';
import { getPathForContentType } from './navigation.service';
import { RouterHelperService } from './router-helper.service';
import { injectStores } from '../../store/inject-store';

/** The stores that hold content which can be opened by its id. */
const storeOf: Partial<Record<ContentType, ContentType>> = {
  [ContentType.Location]: ContentType.Location,
  [ContentType.News]: ContentType.News,
  [ContentType.Event]: ContentType.Event,
  [ContentType.Coupon]: ContentType.Coupon,
  [ContentType.Item_Group]: ContentType.Item_Group,
  [ContentType.Bonussystem]: ContentType.Bonusaction,
  [ContentType.Term]: ContentType.Term,
};

/** The menu builds on the shell, so the product hands this in, loaded on first use. */
export const ITEM_GROUP_OPENER = new InjectionToken<
  () => Promise<{ open(location: number | null, itemGroupId: number): Promise<void> }>
>('ItemGroupOpener');

/** Opens the screen of a piece of content. */
@Service()
export class NavigationHelper {
  private readonly log = inject(CoreLogService);
  private readonly router = inject(Router);
  private readonly routerHelper = inject(RouterHelperService);
  private readonly termService = inject(TermService);
  private readonly itemGroupOpener = inject(ITEM_GROUP_OPENER, { optional: true });
  private readonly stores = injectStores();
  private readonly scrollTargets = new Subject<number>();
  private waiting?: Subscription;

  /** Items to scroll to in the list that is already open; the router skips a repeated address. */
  readonly ObserveScrollTargets = this.scrollTargets.asObservable();
  readonly getPathForContentType = getPathForContentType;

  navigateToContent(type: ContentType | -1, id?: number, address?: string): void {
    if (type < 0) {
      return;
    }
    const path = getPathForContentType(type as ContentType);
    const open = (...commands: unknown[]) => void this.router.navigate(commands);
    if (!id || id < 0) {
      open(path);
      return;
    }
    switch (type) {
      case ContentType.Location:
      case ContentType.Event:
        open(path + 'detail', id);
        break;
      case ContentType.Bonussystem:
        open('/bonusactiondetail', id);
        break;
      case ContentType.News:
      case ContentType.Coupon:
        if (this.router.url === path) {
          this.scrollTargets.next(id);
        } else {
          this.routerHelper.setRouteTargetDataByKey('targetScrollId', id);
          open(path);
        }
        break;
      case ContentType.Term:
        void this.termService.openTermModel(id);
        break;
      case ContentType.ExternalLink:
        if (address) {
          openOutside(address);
        }
        break;
      default:
        open(path);
    }
  }

  /**
   * Content named by a push message may not have arrived yet: then it opens when it does, unless
   * the guest has moved on. The time limit is in milliseconds, none when negative.
   */
  async tryNavigateToContent(type: ContentType, id?: number, timeout = -1): Promise<void> {
    if (!id) {
      this.navigateToContent(type);
      return;
    }
    const store = this.store(type);
    if (!store) {
      this.log.error('NavigationHelper.doesContentExist', 'Unknown ContentType', type);
      return;
    }
    this.waiting?.unsubscribe();
    const moved = this.router.events.pipe(filter((event) => event instanceof NavigationStart));
    const waiting = (this.waiting = new Subscription());
    const end = timeout < 0 ? moved : race(moved, timer(timeout));
    waiting.add(end.pipe(take(1)).subscribe(() => waiting.unsubscribe()));
    const look = async () => {
      if (!waiting.closed && (await store.Contains(id)) && !waiting.closed) {
        waiting.unsubscribe();
        this.navigateToContent(type, id);
      }
    };
    waiting.add(store.ObserveChanges.subscribe(() => void look()));
    await look();
    await whenOnline();
    if (!waiting.closed) {
      // The next synchronisation may be an hour away. A failed request is logged where it is made.
      store.RefreshObjectsFromServer().catch(() => undefined);
    }
  }

  /** At the location that suits best, or else the guest is asked. No screen calls it yet. */
  async navigateToItemGroup(location: number | null, itemGroupId: number): Promise<void> {
    const opener = await this.itemGroupOpener?.();
    await opener?.open(location, itemGroupId);
  }

  private store(type: ContentType): ObjectObserver | undefined {
    const stored = storeOf[type];
    return stored === undefined ? undefined : this.stores(stored);
  }
}
