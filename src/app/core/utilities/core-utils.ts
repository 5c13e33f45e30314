import { currentLocale } from '../language/current-locale';

type Members = Record<string, unknown>;

/** Merging this member of a backend reply would change the target's prototype. */
const forbiddenMember = '__proto__';

function isObject(value: unknown): value is Members {
  return typeof value === 'object' && value !== null;
}

/** Whether the target's class computes this member and offers no way to set it. */
function isReadOnly(target: Members, name: string): boolean {
  for (let owner: object | null = target; owner; owner = Object.getPrototypeOf(owner)) {
    const property = Object.getOwnPropertyDescriptor(owner, name);
    if (property) {
      return !('value' in property) && !property.set;
    }
  }
  return false;
}

function copyValue(value: unknown): unknown {
  if (!isObject(value)) {
    return value;
  }
  if (Array.isArray(value)) {
    return value.map(copyValue);
  }
  if (value instanceof Date) {
    return new Date(value);
  }
  // Spreading first and giving the class afterwards is several times faster than member by member.
  const copy = { ...value };
  if (Object.hasOwn(copy, forbiddenMember)) {
    delete copy[forbiddenMember];
  }
  for (const name in copy) {
    if (isObject(copy[name])) {
      copy[name] = copyValue(copy[name]);
    }
  }
  const prototype = Object.getPrototypeOf(value) as object | null;
  return prototype === Object.prototype ? copy : Object.setPrototypeOf(copy, prototype);
}

const grouped = new Map<string, Intl.NumberFormat>();

function amountFormat(useGrouping: boolean): Intl.NumberFormat {
  const language = currentLocale() === 'de' ? 'de-DE' : 'en-GB';
  const key = language + useGrouping;
  let format = grouped.get(key);
  if (!format) {
    format = new Intl.NumberFormat(language, {
      minimumFractionDigits: 2,
      maximumFractionDigits: 2,
      useGrouping,
    });
    grouped.set(key, format);
  }
  return format;
}

export class CoreUtils {
  static readonly MinYMD = 19000101;
  static readonly MinHMS = 0;
  static readonly MaxWidth = 4096;
  static readonly MaxHeight = 2160;

  static IsNull(value: unknown): value is null | undefined {
    return value === null || value === undefined;
  }

  /** Also true for 0, false and an empty list. */
  static IsNullOrEmpty(value: unknown): boolean {
    return (
      value === null ||
      value === undefined ||
      value === '' ||
      value === 0 ||
      value === false ||
      (Array.isArray(value) && value.length === 0)
    );
  }

  static IsNullOrWhiteSpace(text: string | null | undefined): boolean {
    return !text?.trim();
  }

  /** Out-of-range parts roll over as calendar arithmetic does. */
  static GetMomentFromInt(ymd: number, hms = -1): Date {
    return dateFromIntegers(Math.max(ymd, CoreUtils.MinYMD), Math.max(hms, CoreUtils.MinHMS));
  }

  static GetYMDFromMoment(date: Date): number {
    return date.getFullYear() * 10000 + (date.getMonth() + 1) * 100 + date.getDate();
  }

  static GetHMSFromMoment(date: Date): number {
    return date.getHours() * 10000 + date.getMinutes() * 100 + date.getSeconds();
  }

  /** The calendar day as YYYYMMDD, to compare days. */
  static GetDateFromMomentString(date: Date | string): string {
    return String(CoreUtils.GetYMDFromMoment(new Date(date))).padStart(8, '0');
  }

  static GetExtend<T extends object>(target: T, source: unknown): T {
    return CoreUtils.DeepExtend(target, source);
  }

  /**
   * Merges the source into the target: nested objects member by member, lists as a whole. What the
   * source lacks keeps the target's value.
   */
  static DeepExtend<T extends object>(target: T, source: unknown): T {
    if (source === null || source === undefined) {
      return target;
    }
    if (!isObject(target)) {
      throw new Error('obj is not an Object');
    }
    if (!isObject(source)) {
      throw new Error('extension is not an Object');
    }
    const members = target as Members;
    for (const name of Object.keys(source)) {
      const value = source[name];
      if (value === undefined || name === forbiddenMember) {
        continue;
      }
      const present = Object.hasOwn(members, name) ? members[name] : undefined;
      if (isObject(present) && !Array.isArray(present) && !(present instanceof Date)) {
        CoreUtils.DeepExtend(present, value);
      } else if (present !== undefined || !isReadOnly(members, name)) {
        members[name] = copyValue(value);
      }
    }
    return target;
  }

  /** A deep copy of the same class. */
  static GetCopy<T>(value: T): T {
    return (value ? copyValue(value) : null) as T;
  }

  static EnumName(enumeration: object, value: unknown): string | undefined {
    return enumMembers(enumeration).find(([, member]) => member === value)?.[0];
  }

  static GetListFromEnum(enumeration: object): { key: string; value: number }[] {
    return enumMembers(enumeration)
      .filter((entry): entry is [string, number] => typeof entry[1] === 'number')
      .map(([key, value]) => ({ key, value }));
  }

  static GetGenderListFromEnum(enumeration: object): { key: string; value: number }[] {
    return CoreUtils.GetListFromEnum(enumeration).map(({ key, value }) => ({
      key: 'phGender_' + key,
      value,
    }));
  }

  /** The first run of digits with at most one decimal point: "1.5.0915" gives 1.5. */
  static GetNumberFromVersion(text: string, fallback: number): number {
    const digits = /\d+(\.\d+)?/.exec(text);
    return digits ? Number(digits[0]) : fallback;
  }

  static async asyncForEach<T>(
    list: readonly T[],
    operation: (item: T, index: number, list: readonly T[]) => Promise<unknown>,
  ): Promise<void> {
    for (const [index, item] of list.entries()) {
      await operation(item, index, list);
    }
  }

  static async asyncFilter<T>(
    list: readonly T[],
    operation: (item: T, index: number, list: readonly T[]) => Promise<boolean>,
  ): Promise<T[]> {
    const kept = await Promise.all(list.map(operation));
    return list.filter((_, index) => kept[index]);
  }

  static asyncMap<T, R>(
    list: readonly T[],
    operation: (item: T, index: number, list: readonly T[]) => Promise<R>,
  ): Promise<R[]> {
    return Promise.all(list.map(operation));
  }

  static wait(milliseconds: number): Promise<void> {
    return new Promise((resolve) => setTimeout(resolve, milliseconds));
  }

  static shuffle<T>(list: T[]): T[] {
    for (let last = list.length - 1; last > 0; last--) {
      const other = Math.floor(Math.random() * (last + 1));
      [list[last], list[other]] = [list[other], list[last]];
    }
    return list;
  }

  /**
   * To cents, halves upwards; the product is a double, so 1.005 gives 1.00. Never minus zero. An
   * amount that is not a number stays none: as 0 it would be a price.
   */
  static moneyRound(amount: number): number {
    return Math.round(amount * 100) / 100 + 0;
  }

  static centsToCurrency(cents: number): number {
    return CoreUtils.moneyRound(cents / 100);
  }

  static pricePerUnit(price: number, units: number): number {
    return units === 0 ? 0 : CoreUtils.moneyRound(price / units);
  }

  /**
   * "1.234,50 €" in German, "1,234.50 €" in English. The blank never breaks. Empty for an amount that
   * is not a number.
   */
  static currencyFormatter(
    amount: number,
    currency = '',
    showCurrency = true,
    useGrouping = true,
  ): string {
    const rounded = CoreUtils.moneyRound(amount);
    if (!Number.isFinite(rounded)) {
      return '';
    }
    const text = amountFormat(useGrouping).format(rounded);
    return showCurrency ? `${text}\u00a0${currency || '€'}` : text;
  }

  static isBitInBitfieldSet(bitfield: number, bit: number): boolean {
    return Math.floor(bitfield / 2 ** bit) % 2 === 1;
  }

  static NullToEmptyString<T>(value: T | null | undefined): T | '' {
    return value ?? '';
  }

  static includesReadonlyArrayThisElement(list: readonly unknown[], item: unknown): boolean {
    return list.includes(item);
  }

  static padLeft(value: number | string, width: number): string {
    return String(value).padStart(width, '0');
  }

  /** Month from 0 to 11. */
  static isValidateDate(year: number, month: number, day: number): boolean {
    if (10000 * year + 100 * (month + 1) + day < CoreUtils.MinYMD) {
      return false;
    }
    const date = new Date(year, month, day);
    return date.getFullYear() === year && date.getMonth() === month && date.getDate() === day;
  }

  /** In kilometres, along a sphere. */
  static getDistanceBetweenPoints(
    latitude1: number,
    longitude1: number,
    latitude2: number,
    longitude2: number,
  ): number {
    const radians = Math.PI / 180;
    const a =
      Math.sin(((latitude2 - latitude1) * radians) / 2) ** 2 +
      Math.cos(latitude1 * radians) *
        Math.cos(latitude2 * radians) *
        Math.sin(((longitude2 - longitude1) * radians) / 2) ** 2;
    return 2 * Math.atan2(Math.sqrt(a), Math.sqrt(1 - a)) * 6372.797;
  }

  /** Twice in a row, since the backend escapes some texts twice. Markup stays text. */
  static decodeHTMLEntities(text: string): string {
    const area = document.createElement('textarea');
    area.innerHTML = text;
    area.innerHTML = area.value;
    return area.value;
  }

  static GetViewInnerWidth(): number {
    return typeof window === 'undefined'
      ? CoreUtils.MaxWidth
      : window.innerWidth * window.devicePixelRatio;
  }

  static GetViewInnerHeight(): number {
    return typeof window === 'undefined'
      ? CoreUtils.MaxHeight
      : window.innerHeight * window.devicePixelRatio;
  }

  /** Width of the main content column in page pixels. */
  static GetAPPLogicalWidth(): number {
    return document.getElementById('maincontent')?.clientWidth ?? CoreUtils.MaxWidth;
  }

  static GetPhysicalScreenWidth(): number {
    return typeof window === 'undefined'
      ? CoreUtils.MaxWidth
      : window.screen.width * window.devicePixelRatio;
  }

  static GetPhysicalScreenHeight(): number {
    return typeof window === 'undefined'
      ? CoreUtils.MaxHeight
      : window.screen.height * window.devicePixelRatio;
  }
}

export function dateFromIntegers(ymd: number, hms: number): Date {
  return new Date(
    Math.trunc(ymd / 10000) % 10000,
    (Math.trunc(ymd / 100) % 100) - 1,
    ymd % 100,
    Math.trunc(hms / 10000) % 100,
    Math.trunc(hms / 100) % 100,
    hms % 100,
  );
}

/** Name and value of each member; a numeric enumeration also lists its values as names. */
function enumMembers(enumeration: object): [string, unknown][] {
  return Object.entries(enumeration).filter(([name]) => Number.isNaN(Number(name)));
}
