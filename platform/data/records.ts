import { stampMembers, stampOf } from '../stamps.ts';

/** What everybody gets to see. */
export const published = { release: true, public: true, deleted: false };

/** All demo pictures are of one age; it stands in their addresses. */
export const pictured = stampMembers('last_image_update_at', { ymd: 20250301, hms: 93000 });

/** The demo company is alive whenever it is started: its dates lie around today. */
export function daysFromNow(days: number): number {
  const day = new Date();
  day.setDate(day.getDate() + days);
  return stampOf(day).ymd;
}
