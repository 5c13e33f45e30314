/** Dates and times travel as whole numbers, 20240115 and 93000. */
export interface Stamp {
  ymd: number;
  hms: number;
}

export function stampOf(moment: Date): Stamp {
  return {
    ymd: moment.getFullYear() * 10000 + (moment.getMonth() + 1) * 100 + moment.getDate(),
    hms: moment.getHours() * 10000 + moment.getMinutes() * 100 + moment.getSeconds(),
  };
}

export function isAtOrAfter(stamp: Stamp, since: Stamp): boolean {
  return stamp.ymd > since.ymd || (stamp.ymd === since.ymd && stamp.hms >= since.hms);
}

/** The pair of members in which records carry a moment: `change_at_ymd`, `change_at_hms`. */
export function stampMembers<Name extends string>(
  name: Name,
  { ymd, hms }: Stamp,
): Record<`${Name}_ymd` | `${Name}_hms`, number> {
  return { [`${name}_ymd`]: ymd, [`${name}_hms`]: hms } as Record<
    `${Name}_ymd` | `${Name}_hms`,
    number
  >;
}
