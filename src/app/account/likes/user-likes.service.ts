import { inject, Injectable } from '@angular/core';
import { ContentType } from '../../core/enumerations';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { CoreLogService } from '../../core/log/core-log.service';
import { logFailure } from '../../core/log/log-failure';
import type { UserLikeContentViewModel } from '../../store/models/customer';
import { LikeService } from '../../store/user/like.service';

@Injectable()
export class UserLikesService {
  private readonly log = inject(CoreLogService);
  private readonly language = inject(CoreLanguageService);
  private readonly likeService = inject(LikeService);

  /** One entry for each kind of content, in the order of its first like. */
  async GetAllLikes(): Promise<UserLikeContentViewModel[]> {
    const likes = await logFailure(
      this.log,
      'UserLikesService.GetAllLikes',
      '_likeService.GetAllActiveLikes',
      this.likeService.GetAllActiveLikes(),
    );
    const types = likes.map(({ content_type }) => content_type);
    const { language } = this;
    return [...new Set(types)].map((contentType) => ({
      contentType,
      contentkey: ContentType[contentType] as keyof typeof ContentType,
      count: types.filter((type) => type === contentType).length,
      get contentName() {
        const key = `phUserLike_ContentType.${ContentType[contentType]}`;
        const name = language.value(key);
        return name === key ? undefined : name;
      },
    }));
  }
}
