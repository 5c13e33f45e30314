/*
 * Checks whether a destination is served and which area sets its fee, including postal codes
 * without a town.
 */
import { findDeliveryArea, isInDeliveryArea } from './delivery-destination';

const area = (zip: string, city: string) => ({
  zip,
  city,
  minimum_order_value: 0,
  delivery_fee: 0,
});
/**
 * The area with an empty town serves its whole postal code, while Konstanz serves only itself.
 */
const areas = [area('78462', 'Konstanz'), area('D-10', ''), area('10115', 'Berlin')];

it.each([
  ['a town in other letters', '78462', 'KONSTANZ', areas, true],
  ['another town of that postal code', '78462', 'Litzelstetten', areas, false],
  ['a town of another postal code', '78462', 'Berlin', areas, false],
  ['a whole postal code', 'd-10', 'Anywhere', areas, true],
  ['an unknown postal code', '80331', 'München', areas, false],
  ['no town', 'D-10', '', areas, false],
  ['anywhere without areas', '80331', 'München', [], true],
])('delivers to %s', (_, zip, city, areas, isServed) => {
  expect(isInDeliveryArea(zip, city, areas)).toBe(isServed);
});

it.each([
  ['in the only town', [3], 3],
  ['in towns at one fee', [3, 3], 3],
  ['in towns at different fees', [3, 4], undefined],
  ['nowhere', [], undefined],
])('finds the fee for a postal code without a town: %s', (_, fees, expected) => {
  // Each added area has a town, so none stands for the whole postal code and only equal terms can
  // settle the fee.
  const towns = fees.map((fee, index) => ({ ...area('1', `T${index}`), delivery_fee: fee }));
  expect(findDeliveryArea([...areas, ...towns], '1', '')?.delivery_fee).toBe(expected);
});
