import { ContentType } from '../../core/enumerations';
import { CoreUtils } from '../../core/utilities/core-utils';
import { ContentRow, listResponse } from '../content-table';
import { DataModelBase } from '../data-model-base';

/** What the guest said about one piece of content. */
abstract class OpinionDataModel extends DataModelBase {
  content_type!: ContentType;
  content_id!: number;

  get DM_Key(): string {
    return opinionKey(this.content_type, this.content_id);
  }
}

/** The key of a like or a rating in its store. */
export function opinionKey(type: ContentType, id: number): string {
  return `${type}|${id}`;
}

export class LikeDataModel extends OpinionDataModel {
  /** The like was taken back. */
  deleted!: boolean;
  create_at_ymd!: number;
  create_at_hms!: number;

  get change_at(): Date {
    return CoreUtils.GetMomentFromInt(this.create_at_ymd, this.create_at_hms);
  }

  /**
   * A heart that was tapped offline changes `deleted` alone. While the backend still sends the like
   * with the same time, that tap is not yet known there.
   */
  override outlasts({ deleted, create_at_ymd, create_at_hms }: LikeDataModel): boolean {
    return (
      this.DM_iPE !== 0 &&
      this.deleted !== deleted &&
      this.create_at_ymd === create_at_ymd &&
      this.create_at_hms === create_at_hms
    );
  }
}

export class RatingDataModel extends OpinionDataModel {
  /** 0 to 100. */
  rating!: number;
  message!: string;
  made_offline?: boolean;

  override outlasts({ rating, message }: RatingDataModel): boolean {
    const differs = this.rating !== rating || this.message !== (message ?? '');
    return this.DM_iPE !== 0 && !!this.made_offline && differs;
  }
}

/** Sent alone when the guest taps, and in lists when the device was offline. */
export interface LikeSyncItem {
  content_type: ContentType;
  content_id: number;
  like: boolean;
}

const likeRow: ContentRow<LikeDataModel> = {
  type: ContentType.Like,
  endpoint: 'like/GetNewLikes',
  list: 'likes',
  model: LikeDataModel,
  isPersonal: true,
  synced: 'unless reduced',
  uploads: (changed) => [
    {
      endpoint: 'like/SyncLikes',
      body: {
        likes: changed.map(({ content_type, content_id, deleted }): LikeSyncItem => ({
          content_type,
          content_id,
          like: !deleted,
        })),
      },
    },
  ],
};

const ratingRow: ContentRow<RatingDataModel> = {
  type: ContentType.Rating,
  endpoint: 'rating/GetNewRatings',
  list: 'ratings',
  model: RatingDataModel,
  isPersonal: true,
  synced: 'unless reduced',
  // The backend takes ratings only one by one.
  uploads: (changed) =>
    changed.map(({ content_type, content_id, message, rating }) => ({
      endpoint: 'rating/SetRating',
      body: { content_type, content_id, message, rating },
    })),
};

export const likeRatingRows: ContentRow[] = [likeRow, ratingRow];

/** Also what the backend answers to a like or rating that it was sent. */
export const LikeSyncListResponse = listResponse(likeRow);
export const RatingSyncListResponse = listResponse(ratingRow);
