import { ContentType } from '../../core/enumerations';
import { CoreUtils } from '../../core/utilities/core-utils';
import { ContentRow } from '../content-table';
import { ArticleDataModel, ArticleViewModel, LabelledViewModel } from './bases';

/** In the dates, -1 stands for "not given". */
export class EventDataModel extends ArticleDataModel {
  date_hms!: number;
  end_date_ymd!: number;
  end_date_hms!: number;

  get has_date_hms(): boolean {
    return this.date_hms > -1;
  }

  get has_end_date_ymd(): boolean {
    return this.end_date_ymd > -1;
  }

  get has_end_date_hms(): boolean {
    return this.end_date_hms > -1;
  }

  get date(): Date {
    return CoreUtils.GetMomentFromInt(this.date_ymd, this.has_date_hms ? this.date_hms : 0);
  }

  /** Without an end the event lasts until the end of its day. */
  get end_date(): Date {
    return CoreUtils.GetMomentFromInt(
      this.has_end_date_ymd ? this.end_date_ymd : this.date_ymd,
      this.has_end_date_hms ? this.end_date_hms : 23_59_59,
    );
  }
}

/** The end is empty when the event has none. */
export class EventViewModel extends ArticleViewModel {
  momentStartDate!: Date;
  startDayMonth!: string;
  startYear!: string;
  endDate!: string;
  endDayMonth!: string;
  endYear!: string;
  isExpired!: boolean;
}

export class EventLocationViewModel extends LabelledViewModel {
  tes_cus_nr!: number;
}

/** Empty texts stand for times that are not given. */
export class EventDetailViewModel extends ArticleViewModel {
  momentStartDate!: Date;
  startDate!: string;
  startTime!: string;
  endDate!: string;
  endTime!: string;
  /** The guest's own rating in stars. */
  rate!: number;
  locations!: EventLocationViewModel[];
}

export const eventRows: ContentRow[] = [
  {
    type: ContentType.Event,
    endpoint: 'event/GetNewEvents',
    list: 'events',
    model: EventDataModel,
    synced: 'always',
  },
];
