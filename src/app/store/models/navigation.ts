import { ContentType } from '../../core/enumerations';
import { localised } from '../../core/language/current-locale';
import { ContentRow } from '../content-table';
import { StampedDataModel } from '../data-model-base';
import { LabelledViewModel } from './bases';

/** A module of the app, as the company switched it on. */
export class NavigationDataModel extends StampedDataModel {
  content_type!: ContentType;
  release!: boolean;
  sort_nr!: number;
  label_de!: string;
  label_en!: string;

  get DM_Key(): number {
    return this.content_type;
  }
}

/** An entry of the main navigation. */
export class NavigationViewModel extends LabelledViewModel {
  contentType!: ContentType;
  /** Address of the module's screen. */
  navigationKey!: string;
  svgName!: string;
}

/** A module's link on the profile screen. */
export class UserProfileNavigationViewModel {
  labelDE!: string;
  labelEN!: string;
  contentType!: ContentType;

  get label(): string {
    return localised(this.labelDE, this.labelEN);
  }
}

/** The title of a page. */
export class NavigationTitleViewModel {
  labelDE!: string;
  labelEN!: string;

  get label(): string {
    return localised(this.labelDE, this.labelEN);
  }
}

export const navigationRows: ContentRow[] = [
  {
    type: ContentType.Navigation,
    endpoint: 'navigation/GetNewNavigation',
    list: 'navigation',
    model: NavigationDataModel,
    synced: 'always',
  },
];
