import { GetContentStorageName } from '../content-storage-names';
import { ContentType, ImageOrientation } from '../enumerations';
import { CoreUtils } from '../utilities/core-utils';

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

export function readImagePath(path: string) {
  const [type, file, ymd, hms] = path.split('/');
  return {
    type,
    file,
    version: `${Number(ymd)}_${Number(hms)}`,
    changedAt: CoreUtils.GetMomentFromInt(Number(ymd), Number(hms)),
    /** Where phones keep a copy. Types without a store have a folder of their own, too. */
    folder: `images/${GetContentStorageName(Number(type)) ?? type}`,
  };
}
