import { stampMembers, stampOf } from '../stamps.ts';

/** The flags of a record that every guest may see. */
export const published = { release: true, public: true, deleted: false };

/** All demo pictures are of one age; it stands in their addresses. */
export const pictured = stampMembers('last_image_update_at', { ymd: 20250301, hms: 93000 });

/** The demo company is alive whenever it is started: its dates lie around today. */
export function daysFromNow(days: number): number {
  const day = new Date();
  day.setDate(day.getDate() + days);
  return stampOf(day).ymd;
}

/** What news, events and coupons have in common. */
export interface Article {
  de: [title: string, text: string];
  en: [title: string, text: string];
  /** A picture description (see `pictures`). */
  picture: string;
  /** For the guests of one restaurant only. */
  restaurant?: number;
  /** Only test users see it. */
  draft?: boolean;
}

export function articleRecord({ de, en, restaurant, draft }: Article, restaurants: number[]) {
  return {
    ...published,
    public: !draft,
    label_de: de[0],
    label_en: en[0],
    text_de: de[1],
    text_en: en[1],
    locations: restaurant === undefined ? restaurants : [restaurant],
    ...pictured,
  };
}
