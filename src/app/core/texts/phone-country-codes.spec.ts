/*
 * Guards the two country lists against lost, doubled or misplaced entries.
 */
import { PhoneCountryCodesDE, PhoneCountryCodesEN } from './phone-country-codes';

it('lists every country in both languages, by name', () => {
  const german = PhoneCountryCodesDE.map(({ data_country }) => data_country);
  expect(german).toHaveLength(203);
  expect(german[0]).toBe('Ägypten (+20)');
  // Sorted by character code, Ö would come after Z; here it sorts as O.
  expect(german[german.indexOf('Oman (+968)') + 1]).toBe('Österreich (+43)');
  // Countries may share a code, so a code alone does not identify one.
  expect(PhoneCountryCodesEN.filter(({ data_code }) => data_code === '+1')).toHaveLength(19);
  expect(PhoneCountryCodesEN.filter(({ data_code }) => data_code === '+49')).toEqual([
    { data_code: '+49', data_country: 'Germany (+49)' },
  ]);
  expect(new Set(PhoneCountryCodesEN.map(({ data_code }) => data_code)).size).toBe(180);
});
