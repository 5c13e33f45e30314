/*
 * Picks content types out of the row table by the flags of their rows. The bare import of
 * `./models` has to stay: it runs before the constant below, which reads the table just once, at
 * load, whereas the synchronisation list is read anew at each call.
 */
import { ContentType, ProductType } from '../core/enumerations';
import { ContentRow, contentRows } from './content-table';
import './models';

export { GetContentStorageName } from '../core/content-storage-names';

const typesOf = (isMeant: (row: ContentRow) => boolean | undefined): ContentType[] =>
  contentRows()
    .filter(isMeant)
    .map(({ type }) => type);

/** These stores belong to the signed-in customer. */
export const UserBoundContentTypes: readonly ContentType[] = typesOf((row) => row.isPersonal);

export class ContentTypeHelper {
  /** What the complete synchronisation refreshes. */
  static autoSyncAllowedContentTypes(productType: ProductType, reduce: boolean): ContentType[] {
    // With `reduce` set, only 'always' passes; without it 'unless reduced' passes too. Rows
    // without `synced` never do.
    const types = typesOf(({ synced }) => synced === 'always' || (!!synced && !reduce));
    // The kiosk refreshes the content of its location itself.
    return productType === ProductType.sot
      ? types.filter((type) => type === ContentType.ArticleAvailabililty)
      : types;
  }

  static deleteLocalStoragedDataAllowedContentTypes(productType: ProductType): ContentType[] {
    // The copy keeps callers from changing the shared list.
    return productType === ProductType.sot ? [] : [...UserBoundContentTypes];
  }
}
