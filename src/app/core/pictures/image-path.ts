import { ContentType, ImageOrientation } from '../enumerations';

/** Says which version of an item's picture is meant. */
export interface ImageStamp {
  last_image_update_at_ymd: number;
  last_image_update_at_hms: number;
}

/** The path under which the picture element finds an item's photo. */
export function photoPath(type: ContentType, id: number | string, stamp: ImageStamp): string {
  const { last_image_update_at_ymd: ymd, last_image_update_at_hms: hms } = stamp;
  return `${type}/${id}_photo_${ImageOrientation.Landscape}/${ymd}/${hms}`;
}
