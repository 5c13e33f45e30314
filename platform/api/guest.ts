/*
 * Stores what guests send in, namely likes, ratings and feedback, and answers two small questions
 * about the app's version and the nearest restaurant. Likes and ratings go into the content store
 * under the caller's own key, from where the personal lists in content.ts read them back. Feedback
 * is stored without a key.
 */
import {
  between,
  filled,
  integer,
  listOf,
  optional,
  record,
  Refusal,
  text,
  yesOrNo,
  type Check,
} from '../check.ts';
import type { Platform } from '../platform.ts';
import { requestAt, since } from './content.ts';
import { endpoint, type Caller, type Endpoints } from './endpoint.ts';

const like = { content_type: integer, content_id: integer, like: yesOrNo };
interface Like {
  content_type: number;
  content_id: number;
  like: boolean;
}

/**
 * Serves one like as well as a whole list. Without a sign-in `caller.owner()` throws a 401 before
 * anything is stored.
 */
function keepLikes(likes: Like[], caller: Caller) {
  // A like taken back is stored as a deleted record: content 7 with `like` false becomes content 7
  // with `deleted` true.
  const records = likes.map(({ like, ...content }) => ({ ...content, deleted: !like }));
  const kept = caller.platform.content.put({ type: 1002, key: caller.owner(), records });
  return { ...requestAt(), likes: kept };
}

/**
 * Turns '48.1,11.5' into [48.1, 11.5]. A part that is no number, a missing longitude or a third
 * part is refused.
 */
const position: Check<[number, number]> = (value, at) => {
  const [latitude, longitude, ...rest] = filled(value, at).split(',').map(Number);
  if (!Number.isFinite(latitude) || !Number.isFinite(longitude) || rest.length) {
    throw new Refusal(400, `${at} should be a latitude, a comma and a longitude`);
  }
  return [latitude, longitude];
};

/** Postal code of the nearest restaurant; none when the guest is too far from all of them. */
function zipAt([latitude, longitude]: [number, number], { content }: Platform): string {
  // Treats the surroundings as flat, which is enough for short distances. A degree of longitude
  // shrinks with the cosine of the latitude: at 60° the factor is 0.5, so one degree counts as
  // 55.5 km.
  const kilometresPerDegree = 111;
  const width = Math.cos((latitude * Math.PI) / 180);
  const [nearest] = content
    .all(4)
    .map(({ zip, latitude: y, longitude: x }) => ({
      zip: String(zip),
      distance:
        Math.hypot(Number(y) - latitude, (Number(x) - longitude) * width) * kilometresPerDegree,
    }))
    .sort((one, other) => one.distance - other.distance);
  // Without any locations `nearest` is undefined, the comparison is false and the reply is empty.
  // Exactly 20 km is already too far.
  return nearest?.distance < 20 ? nearest.zip : '';
}

/** What a guest likes, thinks and asks for. */
export const guestEndpoints: Endpoints = {
  'like/SetLike': endpoint(record(like), (body, caller) => keepLikes([body], caller)),
  'like/SyncLikes': endpoint(
    record({
      changes_since_ymd: optional(since.changes_since_ymd),
      changes_since_hms: optional(since.changes_since_hms),
      likes: listOf(record(like)),
    }),
    ({ likes }, caller) => keepLikes(likes, caller),
  ),
  'rating/SetRating': endpoint(
    record({
      content_type: integer,
      content_id: integer,
      message: optional(text),
      rating: between(0, 100),
    }),
    ({ message = '', ...rating }, caller) => ({
      ...requestAt(),
      ratings: caller.platform.content.put({
        type: 1003,
        key: caller.owner(),
        records: [{ ...rating, message }],
      }),
    }),
  ),
  'feedback/AddFeedback': endpoint(
    record({ message: optional(text), rating: between(1, 5) }),
    (_, { platform: { content } }) => ({
      ...requestAt(),
      feedback: content.put({ type: 1004, records: [{ id: content.all(1004).length + 1 }] }),
    }),
  ),
  'version/GetNewVersion': endpoint(record({ version: filled, platform: text }), ({ version }) => ({
    version,
    force: false,
    notify: false,
  })),
  'location/GetZipFromGeolocation': endpoint(
    record({ latlng: position }),
    ({ latlng }, { platform }) => ({ zip: zipAt(latlng, platform) }),
  ),
};
