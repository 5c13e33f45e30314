/*
 * Turns the one-line point string of a reply into typed objects and plain results. `split` cuts
 * the text into a head and its action records; `readBonusPoints` builds the whole view from them,
 * `lastPointActionOf` takes just the head text, and `collectedPointsOf` works out what was gained.
 * All three check the version before they split, so a string of another version is not cut up. No
 * state is kept between calls.
 */
import { CoreUtils } from '../../core/utilities/core-utils';

/** The only version of the point string that the app reads. */
export const BonusPointsVersion = 1;

/** The stored value that holds the last complete `BonusPointsReply`. */
export const BonusPointsKey = 'BonuspointsDataModel';

export enum BonusPointsErrorCode {
  None = 0,
  UnknownVersion = 50,
  WrongTTADate = 51,
  WrongCardnummber = 52,
  AccountNotFound = 54,
  ProductNotFound = 55,
  BonusactionNotFount = 56,
  MultiHeader = 60,
  NotActiveDB = 90,
  InternError = 99,
}

export interface BonusPointsReply {
  version?: number;
  /** Records joined by "|", fields by "§", list entries by "~". The first record is the head. */
  bonuspoints?: string;
}

abstract class EndingOnADay {
  end_day_ymd?: number;

  /**
   * An `end_day_ymd` that is missing counts as 0; a day not later than `CoreUtils.MinYMD` is
   * treated as no end day.
   */
  get has_end_day(): boolean {
    return (this.end_day_ymd ?? 0) > CoreUtils.MinYMD;
  }

  get end_day(): Date {
    return CoreUtils.GetMomentFromInt(this.end_day_ymd ?? 0);
  }
}

/** A number that the string does not hold is `undefined`, here and in the action. */
export class BonusPointsBenefit extends EndingOnADay {
  label_de = '';
  product_id?: number;
  loss_id?: number;
  /** What the benefit costs. */
  points?: number;
}

export class BonusPointsAction extends EndingOnADay {
  label_de = '';
  id?: number;
  points?: number;
  benefits: BonusPointsBenefit[] = [];
  hide_benefit_on_receipt = false;
  text_for_receipt?: string;
}

export class BonusPointsView {
  /** True only when the whole string was read. */
  hasData = false;
  using = false;
  lastPointAction?: string;
  actions: BonusPointsAction[] = [];
  /**
   * Typed as a number because `readBonusPoints` copies a head state above 1 unchecked, so it may
   * hold a value that the enum does not list.
   */
  errorCode: number = BonusPointsErrorCode.None;
  errorMessage?: string;
}

export interface CollectedPoints {
  label_de: string;
  points: number;
}

function numberOf(text = ''): number | undefined {
  const number = parseInt(text, 10);
  return Number.isNaN(number) ? undefined : number;
}

const numbersOf = (list: string) => list.split('~').map((entry) => numberOf(entry));

/**
 * The first record becomes the head, the others the actions: "1§A18|Lunch§7§21~7" gives state 1,
 * head text "A18" and one action of three fields. Empty text gives an undefined state and no
 * actions instead of an exception.
 */
function split(text: string) {
  const [[state, headText], ...actions] = text.split('|').map((record) => record.split('§'));
  return { state: numberOf(state), headText, actions };
}

function actionOf(fields: string[]): BonusPointsAction {
  // The caller must have checked for nine fields, as the lists below are split without a test. Of
  // the points list just the first entry is kept: "21~7" gives 21.
  const [label_de, id, points, endDay, labels, ...rest] = fields;
  // These four lists run parallel to the labels: entry n of each belongs to benefit n. A list
  // shorter than the labels leaves undefined values.
  const [productIds, lossIds, costs, endDays] = rest.slice(0, 4).map(numbersOf);
  return Object.assign(new BonusPointsAction(), {
    label_de,
    id: numberOf(id),
    points: numbersOf(points)[0],
    end_day_ymd: numberOf(endDay),
    benefits: labels.split('~').map((label, index) =>
      Object.assign(new BonusPointsBenefit(), {
        label_de: label,
        product_id: productIds[index],
        loss_id: lossIds[index],
        points: costs[index],
        end_day_ymd: endDays[index],
      }),
    ),
    hide_benefit_on_receipt: numberOf(fields[9]) === 1,
    text_for_receipt: fields[10],
  });
}

/** Never fails: what went wrong stands in the view. */
export function readBonusPoints(reply: BonusPointsReply | null | undefined): BonusPointsView {
  const view = new BonusPointsView();
  // Changes and returns the same view, so actions read before a bad record stay in it; callers
  // have to look at `hasData`.
  const failed = (errorMessage: string, errorCode: number = BonusPointsErrorCode.InternError) =>
    Object.assign(view, { errorCode, errorMessage });
  if (!reply?.bonuspoints || typeof reply.bonuspoints !== 'string') {
    return failed('No data for parsing');
  }
  if (reply.version !== BonusPointsVersion) {
    return failed('Data has wrong Version ' + reply.version);
  }
  const { state = 0, headText, actions } = split(reply.bonuspoints);
  // A state above 1 is an error code and the head text its message; 0 and 1 say whether points are
  // in use.
  if (state > 1) {
    return failed(headText, state);
  }
  view.using = state === 1;
  view.lastPointAction = headText;
  for (const fields of actions) {
    // Fields ten and eleven are optional: without them the benefit is not hidden and the receipt
    // text is undefined.
    if (fields.length < 9) {
      return failed('Parsing data error');
    }
    view.actions.push(actionOf(fields));
  }
  view.hasData = true;
  return view;
}

/**
 * `CustomerPoints.poll` sends this as the last action it knows. Unlike `readBonusPoints`, a head
 * without a readable state is not taken for 0 but gives an empty text.
 */
export function lastPointActionOf(reply: BonusPointsReply | null | undefined): string | undefined {
  if (typeof reply?.bonuspoints !== 'string' || reply.version !== BonusPointsVersion) {
    return '';
  }
  const { state, headText } = split(reply.bonuspoints);
  return state === 0 || state === 1 ? headText : '';
}

/** What the last point action has brought; `null` when the text cannot be read. */
export function collectedPointsOf(
  version: number,
  text: string | null | undefined,
): CollectedPoints[] | null {
  if (!text || version !== BonusPointsVersion) {
    return null;
  }
  const { state, actions } = split(text);
  if (state === 0) {
    return [];
  }
  if (state !== 1 || actions.some((fields) => fields.length < 3)) {
    return null;
  }
  return actions
    .map(([label_de, , list]) => {
      // "21~7" yields 14. A missing number becomes NaN, which fails the comparison below, so that
      // action is dropped like one with no gain.
      const [now = NaN, before = NaN] = numbersOf(list);
      return { label_de, points: now - before };
    })
    .filter(({ points }) => points > 0);
}
