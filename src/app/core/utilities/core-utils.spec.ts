/*
 * Checks CoreUtils through plain calls with fixed inputs: rounding, merging, copying, integer
 * dates, version texts and distances. Where a table of cases is given, one assertion runs for each
 * row. Expected dates are built from local calendar parts, as the code builds them, so the cases
 * do not depend on a time zone.
 */
import { CoreUtils } from './core-utils';

describe('CoreUtils', () => {
  it.each([
    [1.005, 1],
    [0.125, 0.13],
    [-0.125, -0.12],
    [-0.001, 0],
    [-0.004, 0],
    [12.345, 12.35],
    [NaN, NaN],
  ])('rounds %d to cents', (amount, rounded) => {
    // toBe tells 0 from minus zero and accepts NaN for NaN. For -0.001, Math.round gives minus
    // zero, which only the added 0 turns into 0.
    expect(CoreUtils.moneyRound(amount)).toBe(rounded);
  });

  it('merges nested objects member by member and lists as a whole', () => {
    const stored = { title: 'alt', place: { city: 'Konstanz', zip: '78462' }, tags: [1, 2, 3] };
    CoreUtils.DeepExtend(stored, { title: 'neu', place: { zip: '78464' }, tags: [4] });
    expect(stored).toEqual({ title: 'neu', place: { city: 'Konstanz', zip: '78464' }, tags: [4] });
  });

  it('leaves a nested object alone for null and refuses a number in its place', () => {
    const stored = { place: { city: 'Konstanz' } };
    CoreUtils.DeepExtend(stored, { place: null });
    expect(stored.place).toEqual({ city: 'Konstanz' });
    expect(() => CoreUtils.DeepExtend(stored, { place: 5 })).toThrow('extension is not an Object');
  });

  it('never lets a reply change the class of a record', () => {
    // JSON.parse makes "__proto__" an ordinary own member, so the merge meets it among the keys;
    // an object literal would set the prototype instead.
    const record = CoreUtils.DeepExtend({}, JSON.parse('{"__proto__": {"admin": true}, "id": 1}'));
    expect((record as { admin?: boolean }).admin).toBeUndefined();
    expect(record).toEqual({ id: 1 });
  });

  it('copies lists of objects with their classes', () => {
    class Item {
      price = 1;
    }
    const order = { items: [new Item()], at: new Date(2024, 1, 29) };
    const copy = CoreUtils.GetCopy(order);
    copy.items[0].price = 2;
    expect(copy.items[0]).toBeInstanceOf(Item);
    expect(order.items[0].price).toBe(1);
    expect(copy.at).toEqual(order.at);
  });

  // Too small values are raised to the minimum. February 2023 has 28 days, so its 30th becomes 2
  // March; month 13 with hour 25 becomes 1 o'clock on 2 January 2024.
  it.each([
    [0, -1, new Date(1900, 0, 1)],
    [20230926, 112802, new Date(2023, 8, 26, 11, 28, 2)],
    [20230230, 0, new Date(2023, 2, 2)],
    [20231301, 250000, new Date(2024, 0, 2, 1)],
  ])('reads the date %d %d', (ymd, hms, date) => {
    expect(CoreUtils.GetMomentFromInt(ymd, hms)).toEqual(date);
  });

  it.each([
    ['1.5.0915', 1.5],
    ['build 2.10', 2.1],
    ['.5', 5],
    ['abc', 10000],
  ])('reads the version %s', (text, version) => {
    expect(CoreUtils.GetNumberFromVersion(text, 10000)).toBe(version);
  });

  it('measures distances along the globe', () => {
    expect(CoreUtils.getDistanceBetweenPoints(0, 0, 0, 1)).toBeCloseTo(111.2263, 3);
    expect(CoreUtils.getDistanceBetweenPoints(52.52, 13.405, 48.137, 11.575)).toBeCloseTo(
      504.48,
      1,
    );
  });
});
