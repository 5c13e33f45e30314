import { SortDirection } from '../enumerations';

export interface SortOption<T> {
  field: keyof T;
  direction: SortDirection;
}

export type Filter<T> = (item: T) => boolean;

/** Orders a list by several fields, the first one first. */
export class PagingHelper {
  createSortOption<T>(field: keyof T, direction: SortDirection): SortOption<T> {
    return { field, direction };
  }

  fieldSorter<T>(options: readonly SortOption<T>[]): (a: T, b: T) => number {
    return (a, b) => {
      for (const { field, direction } of options) {
        if (a[field] > b[field]) {
          return direction;
        }
        if (a[field] < b[field]) {
          return -direction;
        }
      }
      return 0;
    };
  }
}

/**
 * Hands out a long list page by page. Until a filter is applied it works on the given list itself,
 * so sorting reorders that one too.
 */
export class PagedList<T> {
  private paging_data: T[];
  private cur_page = 0;

  constructor(
    private readonly initialized_data: T[],
    private readonly page_size = 5,
    private sort_option: readonly SortOption<T>[] = [],
    private filter_function: readonly Filter<T>[] = [],
  ) {
    this.paging_data = initialized_data;
    this.reset(true, true);
  }

  get Data(): T[] {
    return this.paging_data;
  }

  get PageSize(): number {
    return this.page_size;
  }

  /** How many pages have been handed out. */
  get CurrentPage(): number {
    return this.cur_page;
  }

  getAllData(): T[] {
    return this.initialized_data;
  }

  /** Empty when nothing is left. */
  nextPage(): T[] {
    const start = this.cur_page * this.page_size;
    const page = this.paging_data.slice(start, start + this.page_size);
    if (page.length) {
      this.cur_page++;
    }
    return page;
  }

  /** The first pages at once, at least one. */
  initLoad(pages = 2): T[] {
    const items: T[] = [];
    let page: T[];
    do {
      page = this.nextPage();
      items.push(...page);
    } while (this.cur_page < pages && page.length === this.page_size);
    return items;
  }

  setSorting(options: readonly SortOption<T>[]): void {
    this.sort_option = options;
    this.reset(true, false);
  }

  /** Keeps the order of the given list; set the sorting afterwards where another one is wanted. */
  setFilter(filters: readonly Filter<T>[] = []): void {
    this.filter_function = filters;
    this.paging_data = this.initialized_data;
    this.reset(false, true);
  }

  /** None without options. */
  fieldSorter(options?: readonly SortOption<T>[]): ((a: T, b: T) => number) | undefined {
    return options?.length ? new PagingHelper().fieldSorter(options) : undefined;
  }

  private reset(sort: boolean, filter: boolean): void {
    if (filter) {
      for (const matches of this.filter_function) {
        this.paging_data = this.paging_data.filter(matches);
      }
    }
    const order = sort && this.fieldSorter(this.sort_option);
    if (order) {
      this.paging_data.sort(order);
    }
    this.cur_page = 0;
  }
}
