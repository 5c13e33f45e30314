import { ContentType } from '../core/enumerations';
import { DataModelBase, ModelClass, SyncListResponseBase } from './data-model-base';

/** A request that sends changes made on this device; the reply lists records as a refresh does. */
export interface ContentUpload {
  /** Path below "api/". */
  endpoint: string;
  body: object;
}

/** How one content type is fetched and kept. */
export interface ContentRow<T extends DataModelBase = DataModelBase> {
  type: ContentType;
  /** Path below "api/". */
  endpoint: string;
  /** The reply's member that holds the records. */
  list: string;
  model: ModelClass<T>;
  /** Without it, changes made on this device stay here. */
  uploads?(changed: T[]): ContentUpload[];
}

const rows = new Map<ContentType, ContentRow>();

/** Each area brings the rows of its own records. */
export function addContentRows(added: readonly ContentRow[]): void {
  for (const row of added) {
    rows.set(row.type, row);
  }
}

export function contentRow(type: ContentType): ContentRow | undefined {
  return rows.get(type);
}

/** The class of a reply that lists records, for the request layer to fill. */
export function listResponse<T extends DataModelBase>({
  list,
  model,
}: Pick<ContentRow<T>, 'list' | 'model'>): new () => SyncListResponseBase<T> {
  return class extends SyncListResponseBase<T> {
    get models(): T[] | undefined {
      return (this as unknown as Record<string, T[] | undefined>)[list];
    }

    DeserializeType(): void {
      this._DeserializeType(model);
    }
  };
}
