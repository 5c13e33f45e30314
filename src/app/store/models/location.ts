import { ContentType } from '../../core/enumerations';
import { ContentRow } from '../content-table';
import { StampedDataModel } from '../data-model-base';

export class LocationDataModel extends StampedDataModel {
  tes_cus_nr!: number;
  last_image_update_at_ymd!: number;
  last_image_update_at_hms!: number;

  get DM_Key(): number {
    return this.tes_cus_nr;
  }
}

export const locationRows: ContentRow[] = [
  {
    type: ContentType.Location,
    endpoint: 'location/GetNewLocations2',
    list: 'locations',
    model: LocationDataModel,
  },
];
