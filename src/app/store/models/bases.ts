import { localised } from '../../core/language/current-locale';
import { ImageStamp } from '../../core/pictures/image-path';
import { CoreUtils } from '../../core/utilities/core-utils';
import { StampedDataModel } from '../data-model-base';

/** A record known by its own number. */
export abstract class NumberedDataModel extends StampedDataModel {
  id!: number;

  get DM_Key(): number {
    return this.id;
  }
}

/** A numbered record with a picture on the image server. */
export abstract class PicturedDataModel extends NumberedDataModel implements ImageStamp {
  last_image_update_at_ymd!: number;
  last_image_update_at_hms!: number;

  get last_image_update_at(): Date {
    return CoreUtils.GetMomentFromInt(this.last_image_update_at_ymd, this.last_image_update_at_hms);
  }
}

/** Base of the records that guests read, such as news and events, for some locations. */
export abstract class ArticleDataModel extends PicturedDataModel {
  release!: boolean;
  /** Shown to every guest, not only to test users. */
  public!: boolean;
  deleted!: boolean;
  date_ymd!: number;
  label_de!: string;
  label_en!: string;
  text_de!: string;
  text_en!: string;
  /** Customer numbers. */
  locations!: number[];

  override FillGaps(): void {
    this.locations ??= [];
  }
}

/** What screens show under a label in the guest's language. */
export abstract class LabelledViewModel {
  label_de!: string;
  label_en!: string;

  get label(): string {
    return localised(this.label_de, this.label_en);
  }
}

/** What screens show of a news item or an event. */
export abstract class ArticleViewModel extends LabelledViewModel {
  id!: number;
  text_de!: string;
  text_en!: string;
  image_photo!: string;
  like!: boolean;

  get text(): string {
    return localised(this.text_de, this.text_en);
  }
}
