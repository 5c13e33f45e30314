/*
 * Checks whatIsAtStake row by row: the flags of a row are laid over an all-false base, and the
 * last column is the question expected, or undefined where the guest is not asked.
 */
import { whatIsAtStake } from './reset-warning';

const nothing = {
  hasUnpaidItems: false,
  hasGroupItems: false,
  hasLines: false,
  isSame: false,
  isAtTable: false,
};

it.each([
  ['nothing', {}, undefined],
  ['nothing at a table', { isAtTable: true }, undefined],
  ['a basket', { hasLines: true }, 'basket'],
  ['the same order', { hasLines: true, isSame: true }, undefined],
  ['the same table', { hasLines: true, isSame: true, isAtTable: true }, 'table'],
  ['the group’s basket', { hasGroupItems: true, isAtTable: true }, 'table'],
  ['an open bill', { hasUnpaidItems: true, hasLines: true }, 'table'],
] as const)('asks about %s', (_, change, stake) => {
  expect(whatIsAtStake({ ...nothing, ...change })).toBe(stake);
});
