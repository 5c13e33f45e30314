/*
 * Models news as the stored record, which turns its integer date into a `Date`, and as the view,
 * which splits a date into texts.
 */
import { ContentType } from '../../core/enumerations';
import { CoreUtils } from '../../core/utilities/core-utils';
import { ContentRow } from '../content-table';
import { ArticleDataModel, ArticleViewModel } from './bases';

export class NewsDataModel extends ArticleDataModel {
  get date(): Date {
    return CoreUtils.GetMomentFromInt(this.date_ymd);
  }
}

export class NewsViewModel extends ArticleViewModel {
  locations!: number[];
  /**
   * Must be set before `day`, `month` or `year` is read.
   */
  momentDate!: Date;
  /** The guest's own rating in stars. */
  rate!: number;

  /** "05." */
  get day(): string {
    return String(this.momentDate.getDate()).padStart(2, '0') + '.';
  }

  /** "08." */
  get month(): string {
    // `getMonth` counts from 0: August gives 7, plus 1 is 8, padded to "08.".
    return String(this.momentDate.getMonth() + 1).padStart(2, '0') + '.';
  }

  get year(): string {
    return String(this.momentDate.getFullYear());
  }
}

export const newsRows: ContentRow[] = [
  {
    type: ContentType.News,
    endpoint: 'news/GetNewNews',
    list: 'news',
    model: NewsDataModel,
    synced: 'always',
  },
];
