import { withLineBreaks } from '../../content/lists/articles';
import { ContentType } from '../../core/enumerations';
import { localised } from '../../core/language/current-locale';
import { photoPath } from '../../core/pictures/image-path';
import type { BonusLocationViewModel } from '../../locations/data/location-view-models';
import type { BonusactionBenefitDataModel, BonusactionDataModel } from '../../store/models/bonus';
import type { BonusPointsView } from '../client/bonus-points';

/** From this share of its cost on, a benefit can be redeemed. */
export const fullpercent = 100;

export interface BonusBenefitViewModel {
  label_de: string;
  cost: number;
  /** How far the customer's points cover the cost; may exceed 100. */
  benefitpercantage: number;
  image_photo: string;
}

/** What list and detail show of an action. Titles exist in German only. */
abstract class ShownAction {
  readonly id: number;
  readonly labelDE: string;
  readonly descriptionDE: string;
  readonly descriptionEN: string;
  readonly image_photo: string;
  readonly benefits: BonusBenefitViewModel[];

  constructor(
    action: BonusactionDataModel,
    benefits: readonly BonusactionBenefitDataModel[],
    readonly points: number,
    readonly like: boolean,
  ) {
    this.id = action.id;
    this.labelDE = action.label_de;
    this.descriptionDE = withLineBreaks(action.description_de);
    this.descriptionEN = withLineBreaks(action.description_en);
    this.image_photo = photoPath(ContentType.Bonussystem, action.id, action);
    this.benefits = benefits.map((benefit) => mapToBonusBenefitViewModel(benefit, points));
  }

  get description(): string {
    return localised(this.descriptionDE, this.descriptionEN);
  }
}

export class BonusActionViewModel extends ShownAction {
  /** True: `locations` take part. False: all but these do. */
  loatonParticipated = false;
  locations: number[] = [];
  startDateYMD = 0;
}

export class BonusActionDetailViewModel extends ShownAction {
  /** Date texts; the end is empty when the action has none. */
  startDateYMD = '';
  endDateYMD = '';
  hasEnd = false;
  rate = 0;
  locations: BonusLocationViewModel[] = [];
  /** When the points were read; empty when there are none to be had. */
  storageDate = '';
  readonly showBenefitText = false;
  readonly benefitText = 'BenefitSample';
}

export function mapToBonusBenefitViewModel(
  benefit: BonusactionBenefitDataModel,
  points: number,
): BonusBenefitViewModel {
  const { id, label_de, points: cost } = benefit;
  return {
    label_de,
    cost,
    benefitpercantage: cost > 0 ? Math.floor((fullpercent * points) / cost) : fullpercent,
    image_photo: photoPath(ContentType.Bonussystem_BenefitImage, id, benefit),
  };
}

export function pointsIn(view: BonusPointsView | undefined, actionId: number): number {
  return (view?.hasData && view.actions.find(({ id }) => id === actionId)?.points) || 0;
}

/** From the start of its first day until the start of its total end day. */
export function isListed(action: BonusactionDataModel, now: Date): boolean {
  return (
    !action.deleted &&
    !!action.locations &&
    action.start_at <= now &&
    (!action.has_total_end_at || action.total_end_at >= now)
  );
}

/** Whether at least one of the locations takes part. */
export function bonusActionLocationFilterFunction(
  { locations, loatonParticipated }: Pick<BonusActionViewModel, 'locations' | 'loatonParticipated'>,
  ids: readonly number[],
): boolean {
  return ids.some((id) => locations.includes(id) === loatonParticipated);
}
