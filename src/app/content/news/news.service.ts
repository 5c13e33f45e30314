/*
 * Turns stored news records into view models for the list and the detail screen. Both take the
 * same path: the store is filtered by visibility and perhaps an id, then each record is joined
 * with the guest's likes and stars. NewsDetailService adds no state, it merely unwraps the single
 * result.
 */
import { inject, Service } from '@angular/core';
import { ContentType } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import { logFailure } from '../../core/log/log-failure';
import { injectStore } from '../../store/inject-store';
import { NewsDataModel, NewsViewModel } from '../../store/models/news';
import { LikeService } from '../../store/user/like.service';
import { RatingService } from '../../store/user/rating.service';
import { UserHelperService } from '../../store/user/user-helper.service';
import { articleOf, isVisibleTo, withLineBreaks } from '../lists/articles';

@Service()
export class NewsService {
  private readonly log = inject(CoreLogService);
  private readonly likeService = inject(LikeService);
  private readonly ratingService = inject(RatingService);
  private readonly userHelper = inject(UserHelperService);
  private readonly store = injectStore(ContentType.News);

  readonly ObserveChanges = this.store.ObserveChanges;

  /** All that the guest may see, or the one with this id. */
  async GetNewsViewModel(id?: number): Promise<NewsViewModel[]> {
    const isVisible = isVisibleTo(this.userHelper.IsTestUser);
    // The test is against undefined, not for a falsy value, so an id of 0 looks for record 0
    // instead of returning everything.
    const records = this.store.GetObjectsByFilter(
      (record) => (id === undefined || record.id === id) && isVisible(record),
    );
    return this.mapDataModelListToViewModelList(
      await logFailure(this.log, 'NewsService.GetNewsViewModel', 'GetObjectsByFilter', records),
    );
  }

  async mapDataModelListToViewModelList(records: NewsDataModel[]): Promise<NewsViewModel[]> {
    // Read once for the whole list rather than per record. If either read fails, the call fails.
    const [liked, stars] = await Promise.all([
      this.likeService.likedIds(ContentType.News),
      this.ratingService.starsById(ContentType.News),
    ]);
    // Later sources win in Object.assign, so the texts with line breaks replace fields of the same
    // name from articleOf. A record without stars gets rate 0.
    return records.map((record) =>
      Object.assign(new NewsViewModel(), articleOf(ContentType.News, record, liked), {
        text_de: withLineBreaks(record.text_de),
        text_en: withLineBreaks(record.text_en),
        locations: record.locations,
        momentDate: record.date,
        rate: stars.get(record.id) ?? 0,
      }),
    );
  }
}

@Service()
export class NewsDetailService {
  private readonly news = inject(NewsService);

  readonly ObserveChanges = this.news.ObserveChanges;

  /**
   * No match gives an empty array, whose first element is undefined.
   */
  async GetNewsViewModel(id: number): Promise<NewsViewModel | undefined> {
    return (await this.news.GetNewsViewModel(id))[0];
  }
}
