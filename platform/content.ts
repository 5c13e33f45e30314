import type { ContentSeed } from './data/index.ts';
import { isAtOrAfter, stampMembers, stampOf, type Stamp } from './stamps.ts';

type StoreType = ContentSeed['type'];
type ContentRecord = ContentSeed['records'][number];

/** Content types that depart from the usual members: `id` as key, `change_at` as stamp. */
const keyMembers: Partial<Record<StoreType, string[]>> = {
  4: ['tes_cus_nr'],
  15: ['content_type'],
  1002: ['content_type', 'content_id'],
  1003: ['content_type', 'content_id'],
  1016: ['key'],
  fixed_basket: ['token'],
  payment: ['order_id'],
};
const stampNames: Partial<Record<StoreType, string>> = {
  1002: 'create_at',
  1004: 'create_at',
  1009: 'changed_at',
};

/** What the company and its guests have on record: one list per content type and key. */
export class ContentStore {
  private readonly lists = new Map<string, Map<string, ContentRecord>>();
  private readonly replaced = new Map<string, Map<string, ContentRecord>>();

  /** Adds records or replaces those of the same id. Without a stamp they count as changed now. */
  put({ type, key, records }: ContentSeed): ContentRecord[] {
    const list = this.list(type, key);
    const now = stampMembers(stampNames[type] ?? 'change_at', stampOf(new Date()));
    return records.map((record) => {
      const stamped = { ...now, ...record };
      const members = keyMembers[type] ?? ['id'];
      list.set(members.map((member) => record[member]).join('/'), stamped);
      return stamped;
    });
  }

  /** Replaces the whole list with these records. */
  replace(seed: ContentSeed): void {
    const name = nameOf(seed.type, seed.key);
    this.replaced.set(
      name,
      new Map([...(this.replaced.get(name) ?? []), ...this.list(seed.type, seed.key)]),
    );
    this.lists.delete(name);
    this.put(seed);
  }

  /** Records that a later `replace` has left out. */
  gone(type: StoreType, key?: string): ContentRecord[] {
    const present = this.list(type, key);
    const replaced = this.replaced.get(nameOf(type, key)) ?? new Map<string, ContentRecord>();
    return [...replaced].filter(([id]) => !present.has(id)).map(([, record]) => record);
  }

  all(type: StoreType, key?: string): ContentRecord[] {
    return [...this.list(type, key).values()];
  }

  changes(type: StoreType, key: string | undefined, since: Stamp): ContentRecord[] {
    const name = stampNames[type] ?? 'change_at';
    return this.all(type, key).filter((record) =>
      isAtOrAfter(
        { ymd: record[`${name}_ymd`] as number, hms: record[`${name}_hms`] as number },
        since,
      ),
    );
  }

  private list(type: StoreType, key?: string): Map<string, ContentRecord> {
    const name = nameOf(type, key);
    let list = this.lists.get(name);
    if (!list) {
      this.lists.set(name, (list = new Map()));
    }
    return list;
  }
}

function nameOf(type: StoreType, key = ''): string {
  return `${type}/${key}`;
}
