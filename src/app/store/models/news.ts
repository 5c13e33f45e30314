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
  momentDate!: Date;
  day!: string;
  month!: string;
  year!: string;
  /** The guest's own rating in stars. */
  rate!: number;
}

export const newsRows: ContentRow[] = [
  { type: ContentType.News, endpoint: 'news/GetNewNews', list: 'news', model: NewsDataModel },
];
