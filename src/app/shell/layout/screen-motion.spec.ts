/*
 * Checks which motion is chosen for pairs of animation keys, with undefined for a route that has
 * none.
 */
import { screenMotion } from './screen-motion';

// No motion at all, as between equal keys, is undefined and differs from 'fade'.
it.each([
  ['a list to its detail', 'newsIn', 'newsOut', 'from-left'],
  ['a detail back to its list', 'newsOut', 'newsIn', 'from-right'],
  ['the detail of another list', 'newsIn', 'eventOut', 'fade'],
  ['a part of the profile back to it', 'userOut', 'userIn', 'from-right'],
  ['anywhere to the profile', undefined, 'userIn', 'from-left'],
  ['anywhere to the service calls', 'newsIn', 'servicecallIn', 'from-left'],
  ['one part of the profile to another', 'userOut', 'userOut', undefined],
  ['two plain screens', undefined, undefined, 'fade'],
])('%s', (_, from, to, motion) => {
  expect(screenMotion(from, to)).toBe(motion);
});
