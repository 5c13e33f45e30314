/**
 * Splits a time into digits by taking whole units off a shrinking rest, so the units must run from
 * the longest to the shortest.
 */
const unitLengths = new Map([
  ['days', 86_400_000],
  ['hours', 3_600_000],
  ['minutes', 60_000],
  ['seconds', 1000],
]);

/** The digits of each unit for a time in milliseconds. The last unit is rounded up. */
export function countdownDigits(remaining: number, units: readonly string[]): string[] {
  const used = new Set<string>();
  // A time already past reads as zero.
  let rest = Math.max(remaining, 0);
  return units.map((unit, index) => {
    const name = unit.toLowerCase();
    const length = unitLengths.get(name);
    if (used.has(name)) {
      throw new Error('Cannot repeat unit: ' + unit);
    }
    if (!length) {
      throw new Error(
        `Unit: ${unit} is not supported. Please use following units: days, hours, minutes, seconds`,
      );
    }
    used.add(name);
    // Rounding up keeps the last unit above zero until the time is up: 3.5 minutes read 04.
    const value = (index === units.length - 1 ? Math.ceil : Math.floor)(rest / length);
    rest -= value * length;
    return String(value).padStart(name === 'days' ? 3 : 2, '0');
  });
}
