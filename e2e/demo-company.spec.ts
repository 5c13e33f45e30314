/*
 * Checks that the demo data refers to nothing that is lacking, and that the image server answers
 * as expected. The seeds are built once when the module loads and are only read after that, so the
 * tests may run in any order. The tests on data work in memory, without a browser page; the others
 * send requests and look at status, type and content. Offending entries are mostly collected and
 * compared with an empty list, so that a failure names them.
 */
import { demoCompany } from '../platform/data/index.ts';
import { kioskMedia } from '../platform/data/kiosk.ts';
import { pictures } from '../platform/data/pictures.ts';
import { grounds, motifs } from '../platform/motifs.ts';
import { expect, test } from './fixtures/test.ts';

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- records of every kind
type AnyRecord = Record<string, any>;

const seeds = demoCompany('http://localhost:8000/');
/**
 * The key has to match exactly: without one, only seeds that have no key are found. An unknown
 * type or key gives an empty list, not an error.
 */
const records = (type: string | number, key?: string): AnyRecord[] =>
  seeds.filter((seed) => seed.type === type && seed.key === key).flatMap((seed) => seed.records);

/** Bonus actions and their benefits have picture types of their own. */
const pictureTypes: Record<string, number> = { 1007: 6, 1008: 21 };

test('everything with a picture has one that can be drawn', () => {
  // The words are separated by spaces: first the ground, then the dishes joined by +, then up to
  // three trimmings. So "g a+b c" means ground g, dishes a and b, trimming c. Object.hasOwn keeps
  // inherited names such as toString from counting as motifs.
  const known = (words: string) => {
    const [ground, dishes, ...trimmings] = words.split(' ');
    return (
      Object.hasOwn(grounds, ground) &&
      trimmings.length <= 3 &&
      [...dishes.split('+'), ...trimmings].every((motif) => Object.hasOwn(motifs, motif))
    );
  };
  // A record counts as having a picture when last_image_update_at_hms is above 0. Its id is
  // product_id, else tes_cus_nr, else id. Kiosk media are enough by themselves; otherwise the
  // words of the picture must be known, looked up under the picture type, which is 6 for records
  // of type 1007.
  const missing = seeds.flatMap(({ type, records }) =>
    (records as AnyRecord[])
      .filter((record) => record['last_image_update_at_hms'] > 0)
      .map((record) => record['product_id'] ?? record['tes_cus_nr'] ?? record['id'])
      .filter((id) => !kioskMedia[Number(type)]?.[id])
      .filter((id) => !known(pictures[pictureTypes[type] ?? Number(type)]?.[id] ?? ''))
      .map((id) => `${type}/${id}`),
  );
  // The same product can stand in several menus, so the set reports it once.
  expect([...new Set(missing)]).toEqual([]);
});

test('every way to order has products where it is offered, with prices for every level', () => {
  const [settings] = records(1013);
  // Each name completes a flag of the restaurant: order type 2 is offered where service_delivery
  // is set. An order type without an entry here finds no restaurant and fails the length check
  // below.
  const services: Record<number, string> = {
    0: 'browse',
    1: 'pickup',
    2: 'delivery',
    3: 'inhouse',
    6: 'retail',
    7: 'ticket',
    8: 'webvoucher',
  };
  const details = new Map(records('product_details').map((entry) => [entry['id'], entry]));
  // Two prices with pe 1 and 2 give "1,2". Only the levels and their order are compared, not the
  // amounts.
  const levelsOf = ({ prices }: AnyRecord) => prices.map(({ pe }: AnyRecord) => pe).join();
  const isPriced = (product: AnyRecord) =>
    details
      .get(product['id'])!
      ['extras'].every((extra: AnyRecord) => levelsOf(extra) === levelsOf(product));

  for (const { id, sortiment } of settings['ordertypes']) {
    const places = records(4).filter((place) => place[`service_${services[id]}`]);
    const menus = places.map((place) => records(17, `${place['tes_cus_nr']}_${sortiment}`));
    // The two checks after this one would pass on an empty list, so at least one restaurant has to
    // offer the order type.
    expect(menus.length, services[id]).toBeGreaterThan(0);
    expect(menus.filter((menu) => menu.length === 0)).toEqual([]);
    expect(menus.flat().filter((product) => !isPriced(product))).toEqual([]);
  }
});

test('what products and recommendations refer to is there', () => {
  const [settings] = records(1013);
  // Menus are stored under keys such as 4711_A, which records would need to be given, so the seeds
  // are searched by type alone.
  const products = seeds.flatMap(({ type, records }) =>
    type === 17 ? records : [],
  ) as AnyRecord[];
  const idsOf = (entries: AnyRecord[]) => new Set(entries.map(({ id }) => id));
  const tags = idsOf(records(1019));
  // A product may have time set 0 although the settings need not list it.
  const timeSets = idsOf([{ id: 0 }, ...settings['time_sets']]);
  // Recommendations name products by product_id, not by id.
  const numbers = new Set(products.map((product) => product['product_id']));
  const recommended = settings['recommendation_rules'].flatMap(
    (rule: AnyRecord) => rule.product_ids,
  );
  expect(products.flatMap(({ tag_ids }) => tag_ids).filter((id) => !tags.has(id))).toEqual([]);
  expect(products.filter(({ time_set }) => !timeSets.has(time_set))).toEqual([]);
  expect(recommended.filter((number: number) => !numbers.has(number))).toEqual([]);
});

test('the image server draws what it is asked for and refuses the rest', async ({
  platformAddress,
  request,
}) => {
  const image = (query: string) => request.get(`${platformAddress}ImageHandler.ashx?${query}`);
  // Each entry completes the type parameter and goes on with the file, giving
  // type=17&file=101_photo_102.
  for (const file of ['17&file=101_photo_102', '4&file=4711_map_102', '900&file=4711_logo_101']) {
    const reply = await image(`type=${file}&width=390.5&v=20250301_93000`);
    expect(reply.headers()['content-type']).toBe('image/webp');
    // A WebP file carries the letters WEBP in bytes 8 to 11, so the content is checked and not
    // only its header.
    expect((await reply.body()).subarray(8, 12).toString()).toBe('WEBP');
  }
  // A picture that does not exist gives 404, while a malformed request gives 400: a width of 0, or
  // a time written 093000 instead of 93000.
  expect((await image('type=17&file=1_photo_102&width=390&v=20250301_93000')).status()).toBe(404);
  expect((await image('type=17&file=101_photo_102&width=0&v=20250301_93000')).status()).toBe(400);
  expect((await image('type=17&file=101_photo_102&width=390&v=20250301_093000')).status()).toBe(
    400,
  );
});

test('the kiosks have their start pages and banners, and a product behind every extra', async ({
  request,
}) => {
  const details = new Map(records('product_details').map((entry) => [entry['id'], entry]));
  for (const location of ['4711', '4712']) {
    for (const [type, kind] of [
      [902, 'media_101'],
      [903, 'photo_102'],
    ] as const) {
      for (const { id, media_is_video } of records(type, location)) {
        const query = `type=${type}&file=${id}_${kind}&width=1080&v=20250301_93000`;
        const reply = await request.get(`ImageHandler.ashx?${query}`);
        expect(reply.headers()['content-type']).toBe(media_is_video ? 'video/webm' : 'image/webp');
      }
    }
    for (const range of ['A', 'B']) {
      const products = records(17, `${location}_${range}`);
      // The numbers come from one range of one location, so an extra in range A is not satisfied
      // by a product that only B has.
      const numbers = new Set(products.map((product) => product['product_id']));
      const named = [
        ...products
          .flatMap(({ id }) => details.get(id)!['extras'])
          .map((extra) => extra.product_id),
        ...records(1018, location).flatMap((rule) => rule['product_ids']),
      ];
      expect(named.filter((number) => !numbers.has(number))).toEqual([]);
    }
  }
});
