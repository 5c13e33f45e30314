/*
 * Stores the guest's rating with a message per content item and converts between ratings and
 * stars. Writing follows the inherited save, with a request when online and a local record
 * otherwise. Reading takes the record from the store and turns its rating into stars on the
 * default scale of five.
 */
import { Service } from '@angular/core';
import { ContentType } from '../../core/enumerations';
import { RatingDataModel, RatingSyncListResponse } from '../models/like-rating';
import { OpinionService } from './opinion-service';

const highestRating = 100;

/**
 * With 5 stars one star is worth 20 points. Zero is refused because dividing by it would give
 * Infinity.
 */
function pointsPerStar(maxStars: number): number {
  if (!maxStars) {
    throw new Error('max_stars is null');
  }
  return highestRating / maxStars;
}

/** The guest's ratings, 0 to 100, shown as stars. */
@Service()
export class RatingService extends OpinionService<RatingDataModel> {
  constructor() {
    super('RatingService', ContentType.Rating, RatingDataModel);
  }

  static RatingToStars(rating: number, maxStars = 5): number {
    // Only full stars count: 99 / 20 is 4.95 and gives 4, and 19 gives 0.
    return Math.floor(rating / pointsPerStar(maxStars));
  }

  static StarsToRating(stars: number, maxStars = 5): number {
    const points = pointsPerStar(maxStars);
    if (stars > maxStars) {
      console.warn(`stars > max_stars (${stars} > ${maxStars}) > fallback stars=max_stars`);
    }
    // More stars than the scale has are capped, not refused: 7 of 5 counts as 5 and gives 100,
    // while 3 gives 60.
    return Math.floor(Math.min(stars, maxStars) * points);
  }

  SetRating(message: string, rating: number, type: ContentType, id: number): Promise<void> {
    return this.save(
      'SetRating',
      () => this.SendRatingToServer(message, rating, type, id),
      () => this.FallbackSetRatingLocal(message, rating, type, id),
    );
  }

  async SendRatingToServer(
    message: string,
    rating: number,
    type: ContentType,
    id: number,
  ): Promise<RatingDataModel[]> {
    const { models } = await this.helper.quendoServer.Api.RequestData(
      'RatingService.SendRatingToServer',
      RatingSyncListResponse,
      'rating/SetRating',
      { content_type: type, content_id: id, message, rating },
      { scope: 'personal' },
    );
    return models ?? [];
  }

  /** Only on phones. */
  FallbackSetRatingLocal(
    message: string,
    rating: number,
    type: ContentType,
    id: number,
  ): Promise<void> {
    // Only this path sets made_offline; the request in SendRatingToServer does not carry it.
    return this.keep('FallbackSetRatingLocal', type, id, { message, rating, made_offline: true });
  }

  GetRating(type: ContentType, id: number): Promise<RatingDataModel | undefined> {
    return this.read('HasRating', type, id);
  }

  /** For lists: one read for all items. Ratings that cannot be read count as none. */
  async starsById(type: ContentType): Promise<ReadonlyMap<number, number>> {
    // Filtering by type comes first because the map is keyed by content id alone, and items of
    // different types can share an id.
    const read = this.store.GetObjectsByFilter(({ content_type }) => content_type === type);
    const records = await this.logged('starsById', 'GetObjectsByFilter', read).catch(() => []);
    return new Map(
      records.map(({ content_id, rating }) => [content_id, RatingService.RatingToStars(rating)]),
    );
  }

  async GetRatingStars(type: ContentType, id: number): Promise<number> {
    const record = await this.GetRating(type, id);
    // An item without a rating and one rated below 20 both give 0, so callers cannot tell them
    // apart here.
    return record ? RatingService.RatingToStars(record.rating) : 0;
  }
}
