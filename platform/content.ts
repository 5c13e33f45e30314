import type { ContentSeed } from './data/index.ts';
import { stampOf } from './stamps.ts';

type StoreType = ContentSeed['type'];
type ContentRecord = ContentSeed['records'][number];

/** Most records are known by `id`; these by other members. */
const keyMembers: Partial<Record<StoreType, string[]>> = {
  4: ['tes_cus_nr'],
  15: ['content_type'],
  1002: ['content_type', 'content_id'],
  1003: ['content_type', 'content_id'],
  1016: ['key'],
};

/** The company's content: one list of records per content type and key, asked for by change date. */
export class ContentStore {
  private readonly lists = new Map<string, Map<string, ContentRecord>>();

  /** Records without a stamp of their own count as changed at `now`. */
  put({ type, key, records }: ContentSeed, now = new Date()): void {
    const list = this.list(type, key);
    const { ymd, hms } = stampOf(now);
    for (const record of records) {
      list.set(recordKey(type, record), { change_at_ymd: ymd, change_at_hms: hms, ...record });
    }
  }

  clear(type: StoreType, key?: string): void {
    this.list(type, key).clear();
  }

  all(type: StoreType, key?: string): ContentRecord[] {
    return [...this.list(type, key).values()];
  }

  /** What changed at or after the given second. */
  changes(type: StoreType, key: string | undefined, ymd: number, hms: number): ContentRecord[] {
    return this.all(type, key).filter((record) => {
      const changedAt = record['change_at_ymd'] as number;
      return changedAt > ymd || (changedAt === ymd && (record['change_at_hms'] as number) >= hms);
    });
  }

  private list(type: StoreType, key = ''): Map<string, ContentRecord> {
    const name = `${type}/${key}`;
    let list = this.lists.get(name);
    if (!list) {
      this.lists.set(name, (list = new Map()));
    }
    return list;
  }
}

function recordKey(type: StoreType, record: ContentRecord): string {
  return (keyMembers[type] ?? ['id']).map((member) => record[member]).join('/');
}
