import type { NamedContentType } from '../core/content-storage-names';
import type { ContentType } from '../core/enumerations';
import { DataModelBase, ModelClass, SyncListResponseBase } from './data-model-base';

/** A request that sends changes made on this device; the reply lists records as a refresh does. */
export interface ContentUpload {
  /** Path below "api/". */
  endpoint: string;
  body: object;
}

/** All that the stores know of one content type. */
export interface ContentRow<T extends DataModelBase = DataModelBase> {
  /** `core/content-storage-names.ts` has the name of its store; without one this does not compile. */
  type: NamedContentType;
  /** Path below "api/"; empty for records that are only on this device. */
  endpoint: string;
  /** The reply's member that holds the records. */
  list: string;
  model: ModelClass<T>;
  /** The records belong to the signed-in customer, and go when the customer signs out. */
  isPersonal?: boolean;
  /** Requests name the location, or the location and product range, whose store it is. */
  isKeyed?: boolean;
  /** No screen shows the records, so the guest is not told when they are missing. */
  isUnseen?: boolean;
  /** Refreshed by the complete synchronisation, too, and not only when it is read. */
  synced?: 'always' | 'unless reduced';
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

/** In the order in which they were added. */
export function contentRows(): ContentRow[] {
  return [...rows.values()];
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
