/*
 * Turns the records of start pages and advertisements into read-only view models with a ready
 * picture path. Both path helpers take a date of 0 as "no picture", and each `has_` flag is
 * derived from the path itself, so flag and path cannot disagree.
 */
import { ContentType, ImageOrientation } from '../../../core/enumerations';
import { ImageStamp, photoPath } from '../../../core/pictures/image-path';
import type { SOTAdvertisementDataModel, SOTStartpageDataModel } from '../../../store/models/sot';

/** Empty without a picture. */
export function mediaPath(type: ContentType, file: string, ymd: number, hms: number): string {
  // The stamp is part of the path, so a changed picture gets a new one: file `7_media_x` ends in
  // `/ymd/hms`. With `ymd` 0 the time is ignored.
  return ymd > 0 ? `${type}/${file}/${ymd}/${hms}` : '';
}

/** Empty without a picture. */
export function photoPathIfAny(type: ContentType, id: number, stamp: ImageStamp): string {
  return stamp.last_image_update_at_ymd > 0 ? photoPath(type, id, stamp) : '';
}

export class SOTStartpageViewModel {
  readonly sort_no: number;
  readonly media_is_video: boolean;
  readonly media_path: string;
  readonly has_media: boolean;

  constructor(readonly model: SOTStartpageDataModel) {
    this.sort_no = model.sort_no;
    this.media_is_video = model.media_is_video;
    // The file name carries the id and the orientation, so id 7 starts with `7_media_`.
    this.media_path = mediaPath(
      ContentType.SOTStartpage,
      `${model.id}_media_${ImageOrientation.Portrait}`,
      model.last_media_update_at_ymd,
      model.last_media_update_at_hms,
    );
    this.has_media = !!this.media_path;
  }
}

export class SOTAdvertisementViewModel {
  readonly item_group_id: number;
  readonly image_path: string;
  readonly has_image: boolean;

  constructor(readonly model: SOTAdvertisementDataModel) {
    this.item_group_id = model.item_group_id;
    this.image_path = photoPathIfAny(ContentType.SOTAdvertisement, model.id, model);
    this.has_image = !!this.image_path;
  }
}
