import { computed, inject } from '@angular/core';
import type { Observable } from 'rxjs';
import { ContentType } from '../../core/enumerations';
import { injectPaging } from '../../shell/routing/inject-paging';
import { keptSignal } from '../../shell/routing/kept-signal';
import { injectResolvedData } from '../../shell/routing/route-data';
import { LikeService } from '../../store/user/like.service';
import { injectLikes } from '../opinions/inject-likes';
import { injectContent } from './inject-content';
import { injectScrollTarget } from './inject-scroll-target';

interface Located {
  id: number;
  like: boolean;
  locations: number[];
}

export interface LocatedListSource<T> {
  type: ContentType;
  log: [tag: string, step: string];
  load(): Promise<T[]>;
  changes: Observable<unknown>;
  /** The latest date comes first. */
  dateOf(item: T): number;
  /** Until the guest chooses, the list is narrowed to the liked locations. */
  beginsWithLiked?: boolean;
  /** Whether an item passes the filter; by default when it names one of the locations. */
  concerns?(item: T, ids: readonly number[]): boolean;
}

/** The part of a located list that its page needs. */
export type LocatedList = Pick<
  ReturnType<typeof injectLocatedList>,
  'isEmpty' | 'locationFilterIds' | 'chooseLocations'
>;

const namesAny = ({ locations }: Located, ids: readonly number[]) =>
  locations.some((location) => ids.includes(location));

/** A list of content with hearts, in pages of four, that the guest can narrow to some locations. */
export function injectLocatedList<T extends Located>(source: LocatedListSource<T>) {
  const { concerns = namesAny, dateOf } = source;
  const likeService = inject(LikeService);
  const route = injectResolvedData();
  const likes = injectLikes(source.type);
  const chosen = keptSignal<number[] | null>('locations', null);

  const loaded = injectContent({
    log: source.log,
    reloadOn: [source.changes],
    load: async () => {
      const [all, preset] = await Promise.all([
        source.load(),
        source.beginsWithLiked ? likeService.likedIds(ContentType.Location) : [],
      ]);
      const items = route().hasLikeFilter ? likeService.filterByLike(all) : all;
      return { items: items.sort((a, b) => dateOf(b) - dateOf(a)), preset: [...preset] };
    },
  });
  const locationFilterIds = computed(() => chosen() ?? loaded()?.preset ?? []);
  const items = computed(() => {
    const ids = locationFilterIds();
    const all = loaded() === undefined ? undefined : (loaded()?.items ?? []);
    return ids.length ? all?.filter((item) => concerns(item, ids)) : all;
  });
  const paging = injectPaging(() => items() ?? [], { pageSize: () => 4, restartsWith: chosen });
  injectScrollTarget(source.log[0], items, paging);

  return {
    /** A new object after each load. */
    loaded,
    shown: paging.shown,
    isEmpty: computed(() => items()?.length === 0),
    isLiked: (item: T) => likes()?.has(item.id) ?? item.like,
    locationFilterIds,
    chooseLocations: (ids: number[]) => chosen.set(ids),
  };
}
