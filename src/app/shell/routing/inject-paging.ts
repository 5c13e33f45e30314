import {
  afterRenderEffect,
  computed,
  inject,
  linkedSignal,
  Signal,
  afterNextRender,
  DestroyRef,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { PagedList } from '../../core/views/paging';
import { ViewType, ViewTypeService } from '../../core/views/view-type.service';
import { ScrollHelper } from './scroll-helper';

export interface PagingOptions {
  /** Items of a page: 4 in the small view and 200 in the wide one, unless given. */
  pageSize?: () => number;
  /** The list starts afresh whenever this changes, as with a search text. */
  restartsWith?: () => unknown;
  /** Where one screen shows several lists in turn, each keeps its length. */
  tab?: () => number;
}

export interface Paging<T> {
  readonly shown: Signal<readonly T[]>;
  /** Takes as many pages as the item with this index needs. */
  reach(index: number): void;
}

const firstPages = 2;

/** Shows a long list page by page: more comes near its end, and until it fills the screen. */
export function injectPaging<T>(items: () => T[], options: PagingOptions = {}): Paging<T> {
  const scrollHelper = inject(ScrollHelper);
  const view = inject(ViewTypeService);
  const {
    pageSize = () => (view.viewType === ViewType.Small ? 4 : 200),
    restartsWith = () => undefined,
    tab = () => 0,
  } = options;

  const pagesByTab = linkedSignal({
    source: computed(restartsWith),
    computation: (): Readonly<Record<number, number>> => ({}),
  });
  const pages = () => pagesByTab()[tab()] ?? firstPages;
  const take = (count: number) => pagesByTab.update((all) => ({ ...all, [tab()]: count }));
  const shown = computed(() => new PagedList(items(), pageSize()).initLoad(pages()));

  const continueList = () => {
    const isThereMore = shown().length < items().length;
    const page = isThereMore && scrollHelper.getScrollElement();
    const { returnsTo } = scrollHelper;
    const isWanted =
      page && (returnsTo || page.scrollTop > 0 || page.scrollHeight <= page.clientHeight);
    if (isWanted && scrollHelper.isNearEnd()) {
      // A guest who comes back does not wait for one page after the other.
      take(returnsTo ? pages() * 2 : pages() + 1);
    }
  };
  scrollHelper.InfiniteScrollObserver().pipe(takeUntilDestroyed()).subscribe(continueList);
  afterRenderEffect(continueList);
  // The page layer takes its new height only some time after the window has.
  const resizes = new ResizeObserver(continueList);
  afterNextRender(() => resizes.observe(scrollHelper.getScrollElement() ?? document.body));
  inject(DestroyRef).onDestroy(() => resizes.disconnect());

  return { shown, reach: (index) => take(Math.max(pages(), Math.ceil((index + 1) / pageSize()))) };
}
