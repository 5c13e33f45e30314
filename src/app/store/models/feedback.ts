/*
 * Holds the shape of a feedback request, the record for its receipt and the list response built on
 * that record; unlike its neighbours it declares no content row.
 */
import { CoreUtils } from '../../core/utilities/core-utils';
import { listResponse } from '../content-table';
import { DataModelBase } from '../data-model-base';

export interface FeedbackRequest {
  message: string;
  rating: number;
}

/** The backend's receipt. Nothing of it is kept on the device. */
export class FeedbackDataModel extends DataModelBase {
  id!: number;
  create_at_ymd!: number;
  create_at_hms!: number;

  get DM_Key(): number {
    return this.id;
  }

  /**
   * Built anew from the two numbers at each read.
   */
  get create_at(): Date {
    return CoreUtils.GetMomentFromInt(this.create_at_ymd, this.create_at_hms);
  }
}

export const FeedbackListResponse = listResponse({ list: 'feedback', model: FeedbackDataModel });
