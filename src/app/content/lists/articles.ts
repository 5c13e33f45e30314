import { filter, Observable } from 'rxjs';
import type { ContentType } from '../../core/enumerations';
import { photoPath } from '../../core/pictures/image-path';
import type { ArticleDataModel } from '../../store/models/bases';

/** Test users also see what is released but not yet public. */
export function isVisibleTo(isTestUser: boolean) {
  return (record: ArticleDataModel) =>
    !record.deleted && record.release && (record.public || isTestUser);
}

/** For news and bonus actions. The texts of events and coupons break their lines by markup. */
export function withLineBreaks(text = ''): string {
  return text.replace(/\r?\n/g, '<br>');
}

/** What the screens show of every news item, event and coupon. */
export function articleOf(type: ContentType, record: ArticleDataModel, liked: ReadonlySet<number>) {
  const { id, label_de, label_en, text_de, text_en } = record;
  return {
    id,
    label_de,
    label_en,
    text_de,
    text_en,
    image_photo: photoPath(type, id, record),
    like: liked.has(id),
  };
}

/** The changes of the rating store that concern a content type. */
export function changesOf(type: ContentType, changes: Observable<readonly (string | number)[]>) {
  return changes.pipe(filter((keys) => keys.some((key) => String(key).startsWith(`${type}|`))));
}
