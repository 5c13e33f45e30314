/*
 * Builds the view models for the bonus list and the detail page from stored actions and benefits,
 * the customer's points, likes and ratings. Both services inherit readAround, which fetches the
 * surroundings of all actions at once and returns a lookup by action id. The result of that lookup
 * is spread into the view model's constructor, and the remaining fields are assigned afterwards.
 * Points or locations that cannot be read leave gaps but do not stop the load.
 */
import { inject, Service } from '@angular/core';
import { ContentType } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import { logFailure } from '../../core/log/log-failure';
import { DateFormatHelper } from '../../core/utilities/date-format-helper';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import { LocationService } from '../../locations/data/location.service';
import { injectStore } from '../../store/inject-store';
import { LikeService } from '../../store/user/like.service';
import { RatingService } from '../../store/user/rating.service';
import { CustomerPoints } from '../client/customer-points';
import {
  BonusActionDetailViewModel,
  BonusActionViewModel,
  isListed,
  pointsIn,
} from './bonus-view-models';

/** The actions with their benefits, and what the customer has collected and likes. */
abstract class BonusActions {
  protected readonly log = inject(CoreLogService);
  /**
   * The records are stored under Bonusaction, whereas likes, ratings and photos of the same
   * actions are filed under Bonussystem.
   */
  protected readonly actions = injectStore(ContentType.Bonusaction);
  private readonly benefits = injectStore(ContentType.BonusactionBenefit);
  private readonly likeService = inject(LikeService);
  private readonly customerPoints = inject(CustomerPoints);
  private readonly snackBar = inject(SnackBarService);

  /**
   * Both streams read the stores injected above, so they have to stay below them.
   */
  readonly ObserveChanges = this.actions.ObserveChanges;
  readonly BenefitObserveChanges = this.benefits.ObserveChanges;

  /**
   * Reads benefits, points and likes once for all actions. Missing points come with a later poll.
   */
  protected async readAround(tag: string) {
    // The three reads run side by side. The points read catches its own failure, as a rejection
    // would make Promise.all reject the whole load.
    const [benefits, liked, view] = await Promise.all([
      logFailure(
        this.log,
        tag,
        'GetObjectsByFilter',
        this.benefits.GetObjectsByFilter(() => true),
      ),
      this.likeService.likedIds(ContentType.Bonussystem),
      this.customerPoints.read().catch((error) => {
        this.log.error(tag, 'GetBounspoints try catch', error);
        this.snackBar.showFailure();
        // With no view, pointsIn yields 0 for each action, and hasPoints is false.
        return undefined;
      }),
    ]);
    // A reply without data is logged but does not stop the load; its points count as 0.
    if (view && !view.hasData) {
      this.log.error(
        tag,
        `GetBounspoints errorCode: ${view.errorCode} errorMessage`,
        view.errorMessage,
      );
    }
    // The order is that of the constructor parameters after the action: benefits, points, like.
    // Without the const assertion this would be a plain array, which cannot be spread into them.
    const of = (id: number) =>
      [
        benefits.filter(({ bonusaction_id }) => bonusaction_id === id),
        pointsIn(view, id),
        liked.has(id),
      ] as const;
    return { of, hasPoints: !!view };
  }
}

@Service()
export class BonusSystemService extends BonusActions {
  async GetBonusActionViewModel(): Promise<BonusActionViewModel[]> {
    // Taken once, so that all actions are judged by the same moment.
    const now = new Date();
    // Not awaited here, so that the store is read while readAround runs.
    const listed = this.actions.GetObjectsByFilter((action) => isListed(action, now));
    const [actions, around] = await Promise.all([
      logFailure(
        this.log,
        'BonusSystemService.GetBonusActionViewModel',
        'GetObjectsByFilter',
        listed,
      ),
      this.readAround('BonusSystemService.mapBonusactionToBonusactionViewModel'),
    ]);
    // Assigning after construction matters: the class fields set their defaults during
    // construction and would overwrite earlier values.
    return actions.map((action) =>
      Object.assign(new BonusActionViewModel(action, ...around.of(action.id)), {
        loatonParticipated: action.locations_participation,
        locations: action.locations ?? [],
        startDateYMD: action.start_at_ymd,
      }),
    );
  }
}

@Service()
export class BonusSystemDetailService extends BonusActions {
  private readonly locationService = inject(LocationService);
  private readonly ratingService = inject(RatingService);

  /** Also an action that has ended or is withdrawn. */
  async GetBonusActionDetailViewModel(id: number): Promise<BonusActionDetailViewModel | undefined> {
    const action = await logFailure(
      this.log,
      'BonusSystemDetailService.GetBonusActionDetailViewModel',
      'GetObject',
      this.actions.GetObject(id),
    );
    // Leaves before benefits, points, ratings or locations are read.
    if (!action) {
      return undefined;
    }
    const { locations: named = [], locations_participation, has_end_at } = action;
    // The flag decides what the named ids mean. With [1, 2] they are the locations taking part if
    // it is true, and the ones left out if it is false. An undefined list is treated as empty.
    const takingPart = locations_participation
      ? this.locationService.GetBunosActionLocation(named)
      : this.locationService.GetBlackListBunosActionLocation(named);
    const [around, stars, locations] = await Promise.all([
      this.readAround('BonusSystemDetailService.mapBonusactionToBonusActionDetailViewModel'),
      this.ratingService.starsById(ContentType.Bonussystem),
      // The failure is logged; the action is shown without its locations.
      takingPart.catch(() => []),
    ]);
    const text = DateFormatHelper.MomentDateTimeFormatter;
    // An action without a rating gets 0, and one without an end gets an empty end text.
    return Object.assign(new BonusActionDetailViewModel(action, ...around.of(id)), {
      startDateYMD: text(action.start_at, true, false),
      endDateYMD: has_end_at ? text(action.end_at, true, false) : '',
      hasEnd: has_end_at,
      rate: stars.get(id) ?? 0,
      locations,
      storageDate: around.hasPoints ? text(new Date(), true, true) : '',
    });
  }
}
