/*
 * Seeds a single settings record that lists four restaurants by id.
 */
import type { ContentSeed } from './index.ts';

export const reservationSettings: ContentSeed = {
  type: 1001,
  records: [{ id: 0, locations: [4711, 4712, 4716, 4720] }],
};
