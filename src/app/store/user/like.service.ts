/*
 * Stores and reads whether the guest likes a content item, identified by its type and id. A change
 * runs through the inherited save: online it is sent and the returned records are stored, while
 * offline, or when storing them fails, it is kept as a local change. The queries read the same
 * store that both paths write to, so they reflect either outcome.
 */
import { Service } from '@angular/core';
import { ContentType } from '../../core/enumerations';
import { LikeDataModel, LikeSyncItem, LikeSyncListResponse } from '../models/like-rating';
import { OpinionService } from './opinion-service';

/** The guest's favourites. */
@Service()
export class LikeService extends OpinionService<LikeDataModel> {
  constructor() {
    super('LikeService', ContentType.Like, LikeDataModel);
  }

  SetLike(like: boolean, type: ContentType, id: number): Promise<void> {
    // Both ways are passed as functions so that the request starts only when online. A rejected
    // request rejects SetLike too, without trying the fallback.
    return this.save(
      'SetLike',
      () => this.SendLikeToServer(like, type, id),
      () => this.FallbackSetLikeLocal(like, type, id),
    );
  }

  async SendLikeToServer(like: boolean, type: ContentType, id: number): Promise<LikeDataModel[]> {
    const item: LikeSyncItem = { content_type: type, content_id: id, like };
    const { models } = await this.helper.quendoServer.Api.RequestData(
      'LikeService.SendLikeToServer',
      LikeSyncListResponse,
      'like/SetLike',
      item,
      { scope: 'personal' },
    );
    return models ?? [];
  }

  /** Only on phones. */
  FallbackSetLikeLocal(like: boolean, type: ContentType, id: number): Promise<void> {
    // Taking a like back keeps its record and marks it deleted, so every query on the store here
    // has to test that flag.
    return this.keep('FallbackSetLikeLocal', type, id, { deleted: !like });
  }

  async HasLike(type: ContentType, id: number): Promise<boolean> {
    const record = await this.read('HasLike', type, id);
    return !!record && !record.deleted;
  }

  /** For lists: one read instead of one `HasLike` per row. */
  async GetContentIDForActiveLikes(type: ContentType): Promise<number[]> {
    const likes = await this.logged(
      'GetContentIDForActiveLikes',
      'GetObjectsByFilter',
      this.store.GetObjectsByFilter((like) => !like.deleted && like.content_type === type),
    );
    return likes.map(({ content_id }) => content_id);
  }

  /** Never rejects: for showing hearts, likes that cannot be read count as none. */
  async likedIds(type: ContentType): Promise<ReadonlySet<number>> {
    return new Set(await this.GetContentIDForActiveLikes(type).catch(() => []));
  }

  GetAllActiveLikes(): Promise<LikeDataModel[]> {
    return this.logged(
      'GetAllActiveLikes',
      'GetObjectsByFilter',
      this.store.GetObjectsByFilter((like) => !like.deleted),
    );
  }

  /** The liked ones, or all when none is liked. */
  filterByLike<T extends { like?: boolean }>(list: T[]): T[] {
    // When nothing is liked, the caller gets its own array back, not a copy.
    const liked = list.filter(({ like }) => like);
    return liked.length ? liked : list;
  }
}
