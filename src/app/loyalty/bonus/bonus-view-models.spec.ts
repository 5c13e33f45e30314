/*
 * Checks the rules of the bonus view models with tables: the percentage of a benefit, the days on
 * which an action is listed, and the location filter.
 */
import { BonusactionBenefitDataModel, BonusactionDataModel } from '../../store/models/bonus';
import {
  bonusActionLocationFilterFunction,
  isListed,
  mapToBonusBenefitViewModel,
} from './bonus-view-models';

// 2 of 3 points are 66.67 percent, rounded down to 66. More than 100 is not cut off, and a cost of
// 0 counts as covered.
it.each([
  [20, 7, 35],
  [3, 2, 66],
  [50, 100, 200],
  [0, 0, 100],
])('a benefit of %i points, with %i collected, stands at %i percent', (cost, points, percent) => {
  const benefit = Object.assign(new BonusactionBenefitDataModel(), { points: cost });
  expect(mapToBonusBenefitViewModel(benefit, points).benefitpercantage).toBe(percent);
});

// Judged at noon on 10 June 2026. The total end day counts from its start, so an action ending
// that day is already gone.
it.each([
  ['begins today', { start_at_ymd: 20260610 }, true],
  ['begins tomorrow', { start_at_ymd: 20260611 }, false],
  [
    'has ended, but is still to be redeemed',
    { end_at_ymd: 20260601, total_end_at_ymd: 20260611 },
    true,
  ],
  ['ends for good today', { total_end_at_ymd: 20260610 }, false],
  ['is withdrawn', { deleted: true }, false],
  ['has no list of locations', { locations: undefined }, false],
])('an action that %s', (_, values, listed) => {
  const action = Object.assign(
    new BonusactionDataModel(),
    { locations: [], start_at_ymd: 20260101 },
    values,
  );
  expect(isListed(action, new Date(2026, 5, 10, 12))).toBe(listed);
});

// One matching id is enough: in the last row 1 is excluded, but 3 passes.
it.each([
  [true, [2, 3], true],
  [true, [3], false],
  [false, [1, 2], false],
  [false, [1, 3], true],
])('locations 1 and 2 take part: %s, filter %s', (loatonParticipated, ids, passes) => {
  expect(bonusActionLocationFilterFunction({ locations: [1, 2], loatonParticipated }, ids)).toBe(
    passes,
  );
});
