import { ContentType } from '../../core/enumerations';
import { currentLocale } from '../../core/language/current-locale';
import { ContentRow } from '../content-table';
import { LabelledViewModel, PicturedDataModel } from './bases';

/** A slide or tile of the home screen, leading to some content. */
export abstract class HomeContentDataModel extends PicturedDataModel {
  sort_nr!: number;
  release!: boolean;
  /** Shown to every guest, not only to test users. */
  public!: boolean;
  use_label!: boolean;
  /** The label is the linked content's own. */
  use_content_label!: boolean;
  /** The picture is the linked content's own. */
  use_content_image!: boolean;
  label_de!: string;
  label_en!: string;
  /** -1: leads nowhere. */
  content_type!: ContentType | -1;
  content_id!: number;
  /** For an outside link: "1|" asks for the legal notice, then comes the address. */
  content_extra!: string;
}

export class HomeSliderDataModel extends HomeContentDataModel {}
export class HomePrioTileDataModel extends HomeContentDataModel {}
export class HomeTileDataModel extends HomeContentDataModel {}

export abstract class HomeContentViewModel extends LabelledViewModel {
  sort_nr!: number;
  use_label!: boolean;
  contentType!: ContentType | -1;
  contentId!: number;
  content_extra!: string;
  imagePhoto!: string;

  /** A picture without words in the guest's language stays without words. */
  get show_label(): boolean {
    return this.use_label && !!(currentLocale() === 'de' ? this.label_de : this.label_en);
  }
}

export class HomeSliderViewModel extends HomeContentViewModel {}
export class HomePriorityTileViewModel extends HomeContentViewModel {}
export class HomeTileViewModel extends HomeContentViewModel {}

export const homeRows: ContentRow[] = [
  {
    type: ContentType.Home_Slider,
    endpoint: 'homecontent/GetNewHomeSliders',
    list: 'home_sliders',
    model: HomeSliderDataModel,
    synced: 'always',
  },
  {
    type: ContentType.Home_Tile,
    endpoint: 'homecontent/GetNewHomeTiles',
    list: 'home_tiles',
    model: HomeTileDataModel,
    synced: 'always',
  },
  {
    type: ContentType.Home_PrioTile,
    endpoint: 'homecontent/GetNewHomePrioTiles',
    list: 'home_prio_tiles',
    model: HomePrioTileDataModel,
    synced: 'always',
  },
];
