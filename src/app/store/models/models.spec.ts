/*
 * Checks what the models derive from raw fields: classes for the records of a reply, dates, labels
 * in the current language, flags, keys and picture paths. Most tests fill a fresh instance with
 * just the fields that matter and read one getter.
 */
import { switchLocale } from '../../core/language/current-locale';
import { CoreUtils } from '../../core/utilities/core-utils';
import { ContentType, ProductType } from '../../core/enumerations';
import { ContentTypeHelper } from '../content-types';
import { contentRow, listResponse } from '../content-table';
import { DataModelBase } from '../data-model-base';
import {
  EventDataModel,
  HomeTileViewModel,
  LikeDataModel,
  NewsViewModel,
  OrderDetailViewModel,
  OrderHistoryDataModel,
  ServiceCallDataModel,
} from '.';

/**
 * `Partial<T>` lets a test name only the fields that its getter reads, while the result still has
 * the getters of the class.
 */
function filled<T extends DataModelBase>(model: new () => T, fields: Partial<T>): T {
  return CoreUtils.GetExtend(new model(), fields);
}

// The language outlives a test, so it is reset here, even after a failed expectation.
afterEach(() => switchLocale('de'));

it('turns the records of a reply into their own class, wherever the reply lists them', () => {
  const reply = CoreUtils.GetExtend(new (listResponse(contentRow(ContentType.OrderHistory)!))(), {
    request_at_ymd: 20240115,
    request_at_hms: 101500,
    orders: [{ id: 7, order_at_ymd: 20240114, order_at_hms: 183000 }],
  });
  // Has to run before the records are used: the order above is a plain object without an
  // `order_at` getter. The reply lists it under `orders`, the name in its content row, yet it is
  // read from `models`.
  reply.DeserializeType();
  const [order] = reply.models as OrderHistoryDataModel[];
  expect(order).toBeInstanceOf(OrderHistoryDataModel);
  expect(order.order_at).toEqual(new Date(2024, 0, 14, 18, 30));
});

/**
 * Taken from the content types themselves, so a newly synced type is tested without a change here.
 */
const synced = ContentTypeHelper.autoSyncAllowedContentTypes(ProductType.app, false);

it.each(synced)(
  'content type %i has records without defaults to write over stored values',
  (type) => {
    const { model } = contentRow(type)!;
    // JSON leaves out undefined fields and getters of the class, so only values set on creation
    // remain. A default such as `tip = 0` in a model would show up and fail.
    expect(JSON.parse(JSON.stringify(new model()))).toEqual({ DM_iPE: 1 });
  },
);

it.each([
  ['all day', {}, '2024-05-01 00:00:00', '2024-05-01 23:59:59'],
  ['one evening', { date_hms: 193000 }, '2024-05-01 19:30:00', '2024-05-01 23:59:59'],
  [
    'a weekend',
    { date_hms: 120000, end_date_ymd: 20240503, end_date_hms: 20000 },
    '2024-05-01 12:00:00',
    '2024-05-03 02:00:00',
  ],
])('dates of an event, %s', (_, given, start, end) => {
  // Here -1 stands for a part that was not given. Without an end the event lasts until 23:59:59 of
  // its first day; an end of 20000 on the 3rd means 02:00 that night.
  const open = { date_ymd: 20240501, date_hms: -1, end_date_ymd: -1, end_date_hms: -1 };
  const event = filled(EventDataModel, { ...open, ...given });
  expect([event.date, event.end_date]).toEqual([new Date(start), new Date(end)]);
});

it.each([
  ['de', 'Kürbissuppe', 'Pumpkin soup', 'Kürbissuppe'],
  ['de', '', 'Pumpkin soup', ''],
  ['en', 'Kürbissuppe', 'Pumpkin soup', 'Pumpkin soup'],
  ['en', 'Kürbissuppe', '', 'Kürbissuppe'],
  ['en', 'Kürbissuppe', undefined, 'Kürbissuppe'],
])('label in %s of "%s" and "%s"', (locale, label_de, label_en, label) => {
  switchLocale(locale);
  const news = Object.assign(new NewsViewModel(), { label_de, label_en });
  expect(news.label).toBe(label);
});

it.each([
  ['de', 'Sommerkarte', '', true],
  ['en', 'Sommerkarte', '', false],
  ['en', '', 'Summer menu', true],
  ['de', '', 'Summer menu', false],
])('tile in %s labelled "%s" and "%s"', (locale, label_de, label_en, shown) => {
  switchLocale(locale);
  const tile = Object.assign(new HomeTileViewModel(), { use_label: true, label_de, label_en });
  expect(tile.show_label).toBe(shown);
  // Changes the same tile, so it has to come after the first expectation.
  expect(Object.assign(tile, { use_label: false }).show_label).toBe(false);
});

it.each([
  ['A1B2', true],
  ['', false],
  [undefined, false],
])('receipt code %s', (ravelo_code, present) => {
  // `toBe` asks for a real boolean; a getter that returned the code itself would fail.
  expect(Object.assign(new OrderDetailViewModel(), { ravelo_code }).isRavelo).toBe(present);
});

it('keys likes by content and points to pictures by their version', () => {
  expect(filled(LikeDataModel, { content_type: 4, content_id: 26 }).DM_Key).toBe('4|26');
  const call = { id: 3, last_image_update_at_ymd: 20240110, last_image_update_at_hms: 93000 };
  // The path carries the date and time of the last picture update, so a new picture gets a new
  // path. The time is a number: 09:30:00 appears as 93000.
  expect(filled(ServiceCallDataModel, call).image_photo).toBe('23/3_photo_102/20240110/93000');
});
