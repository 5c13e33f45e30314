/*
 * Describes the record of a service call and the row that ties it to its endpoint and reply list.
 * Texts come in German and English, and the getters choose between them on each read, so the
 * record itself stores no choice.
 */
import { ContentType } from '../../core/enumerations';
import { localised } from '../../core/language/current-locale';
import { photoPath } from '../../core/pictures/image-path';
import { ContentRow } from '../content-table';
import { PicturedDataModel } from './bases';

/** A call that a guest can send to the staff from a table. */
export class ServiceCallDataModel extends PicturedDataModel {
  label_de!: string;
  label_en!: string;
  description_de!: string;
  description_en!: string;
  /** What the point of sale receives. */
  pos_message!: string;
  url!: string;
  enabled!: boolean;
  deleted!: boolean;
  sort_number!: number;

  get label(): string {
    return localised(this.label_de, this.label_en);
  }

  get description(): string {
    return localised(this.description_de, this.description_en);
  }

  /**
   * The record goes along as a whole, next to its content type and id.
   */
  get image_photo(): string {
    return photoPath(ContentType.Inhouse_ServiceCalls, this.id, this);
  }
}

export const serviceCallRows: ContentRow[] = [
  {
    type: ContentType.Inhouse_ServiceCalls,
    endpoint: 'webshop/GetNewServiceCalls',
    list: 'service_calls',
    model: ServiceCallDataModel,
    synced: 'always',
  },
];
