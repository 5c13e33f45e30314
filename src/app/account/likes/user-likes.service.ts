/*
 * Condenses the single likes of the guest into one entry for each content type, with its count and
 * its name. The likes come from `LikeService`, while the names are looked up in the texts of the
 * current language.
 */
import { inject, Injectable } from '@angular/core';
import { ContentType } from '../../core/enumerations';
import { currentLocale } from '../../core/language/current-locale';
import { InternationalisationService } from '../../core/language/internationalisation.service';
import { CoreLogService } from '../../core/log/core-log.service';
import { logFailure } from '../../core/log/log-failure';
import type { UserLikeContentViewModel } from '../../store/models/customer';
import { LikeService } from '../../store/user/like.service';

@Injectable()
export class UserLikesService {
  private readonly log = inject(CoreLogService);
  private readonly texts = inject(InternationalisationService);
  private readonly likeService = inject(LikeService);

  /** One entry for each content type, ordered by the type's first like. */
  async GetAllLikes(): Promise<UserLikeContentViewModel[]> {
    const likes = await logFailure(
      this.log,
      'UserLikesService.GetAllLikes',
      '_likeService.GetAllActiveLikes',
      this.likeService.GetAllActiveLikes(),
    );
    const types = likes.map(({ content_type }) => content_type);
    const { texts } = this;
    // A `Set` keeps the order of first insertion: likes of the types 3, 5, 3 give an entry for 3
    // with count 2, then one for 5 with count 1.
    return [...new Set(types)].map((contentType) => ({
      contentType,
      contentkey: ContentType[contentType] as keyof typeof ContentType,
      count: types.filter((type) => type === contentType).length,
      // A getter, so the name follows the locale at each read; copying the entry by spreading
      // would freeze it.
      get contentName() {
        const names = texts.getLocaleValue(currentLocale(), 'phUserLike_ContentType');
        return (names as Record<string, string | undefined>)[ContentType[contentType]];
      },
    }));
  }
}
