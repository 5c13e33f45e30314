/*
 * Runs sample replies through the readers for the whole view, the last point action and the points
 * just collected. Records are parted by |, fields by § and lists within a field by ~.
 */
import { collectedPointsOf, lastPointActionOf, readBonusPoints } from './bonus-points';

/**
 * The points field holds the present and the previous count: 12~10 means 2 gained.
 */
const lunch = (points: string) =>
  `Lunch§7§${points}§20270131§Soup~Dessert§11~12§0~0§10~15§19000101~20270101§0§Enjoy`;

// The end day 19000101 is read as having none.
it('reads actions and their benefits', () => {
  const view = readBonusPoints({ version: 1, bonuspoints: `1§A17|${lunch('12~10')}` });
  expect(view).toMatchObject({ hasData: true, using: true, lastPointAction: 'A17', errorCode: 0 });
  expect(view.actions).toMatchObject([
    {
      id: 7,
      points: 12,
      end_day: new Date(2027, 0, 31),
      text_for_receipt: 'Enjoy',
      benefits: [
        { label_de: 'Soup', product_id: 11, points: 10, has_end_day: false },
        { label_de: 'Dessert', product_id: 12, points: 15, has_end_day: true },
      ],
    },
  ]);
});

// An unreadable reply gives 99, while the backend's own code is kept. Collected is null for a
// failed reply, but empty when nothing was gained.
it.each([
  ['points gained', 1, `1§A17|${lunch('12~10')}`, 0, 'A17', [{ label_de: 'Lunch', points: 2 }]],
  ['nothing gained', 1, `1§A17|${lunch('12~12')}`, 0, 'A17', []],
  ['no points before', 1, `1§A17|${lunch('12')}`, 0, 'A17', []],
  ['not taking part', 1, `0§A1|${lunch('12~10')}`, 0, 'A1', []],
  ["the backend's error", 1, '52§Wrong card', 52, '', null],
  ['another version', 2, '1§A17', 99, '', null],
  ['an empty text', 1, '', 99, '', null],
  ['a record cut short', 1, '1§A17|Lunch§7', 99, 'A17', null],
])('%s', (_, version, bonuspoints, errorCode, lastAction, collected) => {
  const reply = { version, bonuspoints };
  expect(readBonusPoints(reply)).toMatchObject({ errorCode, hasData: errorCode === 0 });
  expect(lastPointActionOf(reply)).toBe(lastAction);
  expect(collectedPointsOf(version, bonuspoints)).toEqual(collected);
});
