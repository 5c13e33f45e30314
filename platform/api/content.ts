/*
 * Answers the app's requests for content that has changed since it last asked. A handler checks
 * the body, turns its two `changes_since` numbers into a stamp, and asks
 * `platform.content.changes` for the records of one type, which go out beside the time of the
 * request. Three builders cover the plain lists and differ in the key: none, the location's
 * number, or the signed-in caller's own key. The menu endpoints are written out because they
 * compare several lookups before they reply.
 */
import { filled, integer, listOf, record, type Check } from '../check.ts';
import { stampMembers, stampOf, type Stamp } from '../stamps.ts';
import { endpoint, type Endpoint, type Endpoints } from './endpoint.ts';

/**
 * Other endpoint files spread or pick these checks too, so a renamed member changes what their
 * requests must carry.
 */
export const since = { changes_since_ymd: integer, changes_since_hms: integer };
const ofLocation = { ...since, tes_cus_nr: integer };

/**
 * Taken from the keys alone, so `sinceOf` accepts a body whichever check produced the numbers,
 * `integer` or `integerOfForm`.
 */
type Since = Record<keyof typeof since, number>;

const sinceOf = (body: Since): Stamp => ({
  ymd: body.changes_since_ymd,
  hms: body.changes_since_hms,
});

/** Every reply carries its time, which the app sends as `changes_since` in its next request. */
export const requestAt = () => stampMembers('request_at', stampOf(new Date()));

/** One list of records for everybody. */
const shared = (type: number, list: string): Endpoint =>
  endpoint(record(since), (body, { platform }) => ({
    ...requestAt(),
    [list]: platform.content.changes(type, undefined, sinceOf(body)),
  }));

/** One list for each location. */
const perLocation = (type: number, list: string): Endpoint =>
  endpoint(record(ofLocation), (body, { platform }) => ({
    ...requestAt(),
    [list]: platform.content.changes(type, String(body.tes_cus_nr), sinceOf(body)),
  }));

/** Accepts a number or its text: the app also checks its token by asking for likes with a form. */
const integerOfForm: Check<number> = (value, at) =>
  integer(/^\d+$/.test(String(value)) ? Number(value) : value, at);
/**
 * Has the same members as `since`, so the checked body still fits `sinceOf`. The text '0930'
 * becomes 930; text with anything but digits, such as '-1', reaches `integer` unchanged.
 */
const sinceOfForm = { changes_since_ymd: integerOfForm, changes_since_hms: integerOfForm };

/** One list for each guest. */
const personal = (type: number, list: string): Endpoint =>
  endpoint(record(sinceOfForm), (body, caller) => ({
    ...requestAt(),
    [list]: caller.platform.content.changes(type, caller.owner(), sinceOf(body)),
  }));

/**
 * The number is the record type in the content store and must be the one the records are put
 * under: 1002 and 1003 are written in guest.ts, with the same `caller.owner()` as key. List names
 * such as `settings` may repeat, since a reply holds one list.
 */
export const contentEndpoints: Endpoints = {
  'news/GetNewNews': shared(0, 'news'),
  'coupon/GetNewCoupons': shared(1, 'coupons'),
  'event/GetNewEvents': shared(2, 'events'),
  'location/GetNewLocations2': shared(4, 'locations'),
  'impressum/GetNewImpressum': shared(9, 'impressum'),
  'term/GetNewTerms': shared(10, 'terms'),
  'homecontent/GetNewHomeSliders': shared(11, 'home_sliders'),
  'homecontent/GetNewHomePrioTiles': shared(12, 'home_prio_tiles'),
  'homecontent/GetNewHomeTiles': shared(13, 'home_tiles'),
  'settings/GetNewSettings': shared(14, 'settings'),
  'navigation/GetNewNavigation': shared(15, 'navigation'),
  'menu/GetNewItemGroups': shared(16, 'item_groups'),
  'webshop/GetNewServiceCalls': shared(23, 'service_calls'),
  'recipelinking/GetNewRecipeLinkings': shared(28, 'recipe_linkings'),
  'menu/GetNewMenuSettings2': shared(1000, 'settings'),
  'reservation/GetNewReservationSettings': shared(1001, 'settings'),
  'bonussystem/GetNewBonusactions': shared(1007, 'bonusactions'),
  'bonussystem/GetNewBonusactionBenefits': shared(1008, 'benefits'),
  'blackwhitelist/GetNewBlackWhiteListDevices': shared(1010, 'devices'),
  'bonussystem/GetNewBonusactionSettings': shared(1011, 'settings'),
  'externalLinksSettings/GetNewExternalLinksSettings': shared(1012, 'external_links_settings'),
  'webshop/GetNewWebshopSettings2': shared(1013, 'settings'),
  'webshop/GetNewArticleAvailabilities': shared(1014, 'article_availability'),
  'webshop/GetNewArticleTags': shared(1019, 'article_tags'),

  'sot/GetNewStartpages': perLocation(902, 'startpages'),
  'sot/GetNewAdvertisement': perLocation(903, 'advertisements'),
  'sot/GetNewItemGroups': perLocation(904, 'item_groups'),
  'sot/GetNewLanguages': perLocation(1015, 'languages'),
  'sot/GetNewStyle': perLocation(1016, 'styles'),
  'sot/GetNewSettings': perLocation(1017, 'settings'),
  'sot/GetNewRecommendationRules': perLocation(1018, 'rules'),

  'like/GetNewLikes': personal(1002, 'likes'),
  'rating/GetNewRatings': personal(1003, 'ratings'),
  'webshop/GetOrderHistory': personal(1009, 'orders'),

  'menu/GetNewProducts4': endpoint(
    record({ ...ofLocation, sortiment: filled }),
    (body, { platform }) => {
      // Products are kept by location and range: 4711 and 'a' give '4711_a'. The bridge's
      // `lineTotal` builds the same key, so both have to change together.
      const key = `${body.tes_cus_nr}_${body.sortiment}`;
      // A number that has come back under another id is still in the range.
      const inRange = new Set(platform.content.all(17, key).map(({ product_id }) => product_id));
      // `changes` depends on the stamp, but `gone` gets none, so the second list names what has
      // left the range whatever the app already knows. If number 12 is gone under one id and
      // present under another, `inRange` keeps it off that list.
      return {
        ...requestAt(),
        products: platform.content.changes(17, key, sinceOf(body)),
        productsNotInSortiment: platform.content
          .gone(17, key)
          .map(({ product_id }) => product_id)
          .filter((number) => !inRange.has(number)),
      };
    },
  ),
  'menu/GetNewProductDetails3': endpoint(
    record({ ...since, id: integer }),
    // A product may be without details.
    ({ id, ...body }, { platform }) => {
      // With `id` taken out, `body` is just the stamp's two members. The search covers changed
      // details only, so null also means that the details exist but have not changed since.
      const changed = platform.content.changes('product_details', undefined, sinceOf(body));
      return {
        ...requestAt(),
        product_details: changed.find((details) => details['id'] === id) ?? null,
      };
    },
  ),
  'menu/GetAllNewProductDetails3': endpoint(
    record({ ...ofLocation, sortiments: listOf(filled) }),
    (body, { platform }) => {
      // Each range has its own key, so the products of all the requested ranges are gathered
      // first. They are read whole, not by stamp: details can change while their product does not.
      const products = body.sortiments.flatMap((range) =>
        platform.content.all(17, `${body.tes_cus_nr}_${range}`),
      );
      // Details carry the `id` of their product, not its `product_id`. The set also absorbs a
      // product that is in two ranges.
      const ids = new Set(products.map(({ id }) => id));
      return {
        ...requestAt(),
        product_details: platform.content
          .changes('product_details', undefined, sinceOf(body))
          .filter(({ id }) => ids.has(id)),
      };
    },
  ),
};
