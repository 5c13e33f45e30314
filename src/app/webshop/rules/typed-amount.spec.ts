/*
 * Covers grouping against decimals: "2.50" stays 2.5 in German because only a dot before exactly
 * three digits groups.
 */
import { typedAmount } from './typed-amount';

it.each([
  ['2', 'de', 2],
  ['2,5', 'de', 2.5],
  ['2.50', 'de', 2.5],
  ['1.234,50', 'de', 1234.5],
  ['1,234.50', 'en', 1234.5],
  ['', 'de', 0],
  ['-3', 'de', 0],
  [',', 'de', undefined],
  ['1e3', 'en', undefined],
])('reads "%s" in %s as %s', (text, locale, amount) => {
  expect(typedAmount(text, locale)).toBe(amount);
});
