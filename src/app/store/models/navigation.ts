import { ContentType } from '../../core/enumerations';
import { localised } from '../../core/language/current-locale';
import { ContentRow } from '../content-table';
import { StampedDataModel } from '../data-model-base';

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
  },
];
