/*
 * Checks how marked keys are found in a text and turned into words.
 */
import {
  extractAdditivesAndAllergiesKeysFromText,
  getTranslationsFromAdditivesAndAllergiesKeys,
} from './additives-and-allergies';

// A key needs Z or A right after the star and at least one more character; a bracket or a star
// ends it.
it.each([
  ['*Z1 *Aa, *Aa', ['Z1', 'Aa', 'Aa']],
  ['Käse*Ag(frisch)*Z110', ['Ag', 'Z110']],
  ['* Aa *aa *A Aa', []],
  ['', []],
])('finds the marked keys of "%s"', (text, keys) => {
  expect(extractAdditivesAndAllergiesKeysFromText(text)).toEqual(keys);
});

it('tells what the keys mean, and never drops one', () => {
  // Z21 has no text and is logged as an error, which would clutter the output.
  vi.spyOn(console, 'error').mockReturnValue();
  expect(getTranslationsFromAdditivesAndAllergiesKeys(['Z13', 'Z21', 'Ad'], 'de')).toEqual([
    'Geschwärzt',
    'Z21',
    'Enthält Fisch oder daraus gewonnene Erzeugnisse',
  ]);
  expect(getTranslationsFromAdditivesAndAllergiesKeys(['Aae'], 'en')).toEqual([
    'Contains stabilizers',
  ]);
});
