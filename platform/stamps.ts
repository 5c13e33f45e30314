/** Dates and times travel as whole numbers, 20240115 and 93000. */
export function stampOf(moment: Date): { ymd: number; hms: number } {
  return {
    ymd: moment.getFullYear() * 10000 + (moment.getMonth() + 1) * 100 + moment.getDate(),
    hms: moment.getHours() * 10000 + moment.getMinutes() * 100 + moment.getSeconds(),
  };
}
