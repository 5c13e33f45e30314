/*
 * Holds the rules of the customer form as functions without state: reading and showing birth
 * dates, limits of length, validity of fields and the text of an address. Whether a date exists is
 * tested only by `readBirthDate`, so a form can be free of invalid fields and still have its date
 * refused.
 */
import { FormControl } from '@angular/forms';
import { CustomerFieldMaxLength, InputFieldType } from '../../core/enumerations';
import { CoreUtils } from '../../core/utilities/core-utils';
import { EmailValidator } from '../../core/widgets/validators';
import type { DeliveryAddressViewModel } from '../../store/models/order-data';
import type { CustomerInputFieldViewModel } from '../rules/customer-input-fields';

/** A birth date as it is typed. */
export interface BirthDate {
  day: string;
  month: string;
  year: string;
}

export const noBirthDate: BirthDate = { day: '', month: '', year: '' };

/**
 * Cuts the number apart: 19930604 gives 1993, 06 and 04. Both 0 and `undefined` mean no date.
 */
export function birthDateOf(ymd: number | undefined): BirthDate {
  if (!ymd) {
    return noBirthDate;
  }
  const [year, month, day] = [
    Math.floor(ymd / 10000) % 10000,
    Math.floor(ymd / 100) % 100,
    ymd % 100,
  ].map((part) => CoreUtils.padLeft(part, 2));
  return { day, month, year };
}

/** YYYYMMDD; `undefined` when nothing is typed, `null` for an invalid date. */
export function readBirthDate(date: BirthDate): number | null | undefined {
  if (!date.day && !date.month && !date.year) {
    return undefined;
  }
  const [year, month, day] = [date.year, date.month, date.day].map(Number);
  // The check counts months from 0, the stored number from 1. An empty part has become 0 here.
  return CoreUtils.isValidateDate(year, month - 1, day) ? year * 10000 + month * 100 + day : null;
}

export function maxLengthOf(fieldName: string): number | undefined {
  return CustomerFieldMaxLength[fieldName as keyof typeof CustomerFieldMaxLength];
}

/**
 * A missing or null value reads as "", never as "undefined".
 */
export function textOf(record: object, fieldName: string): string {
  return String((record as Record<string, unknown>)[fieldName] ?? '');
}

export function isTooLong(record: object, fieldName: string): boolean {
  // Counts the text untrimmed; a field without a limit is never too long.
  return textOf(record, fieldName).length > (maxLengthOf(fieldName) ?? Infinity);
}

/** The fields that keep a form from being sent. */
export function invalidFields(
  fields: readonly CustomerInputFieldViewModel[],
  record: object,
  { day, month, year } = noBirthDate,
): string[] {
  const isValid = ({ fieldName, fieldType, isRequired }: CustomerInputFieldViewModel) => {
    if (fieldType === InputFieldType.date) {
      // An optional date may lack its year altogether, but a year once begun needs four digits.
      return isRequired ? !!day && !!month && year.length === 4 : [0, 4].includes(year.length);
    }
    const text = textOf(record, fieldName).trim();
    if (!text) {
      return !isRequired;
    }
    // The validator returns its errors, so a result means that the address is malformed.
    const isNoMail = fieldName === 'email' && new EmailValidator().validate(new FormControl(text));
    return !isNoMail && !isTooLong(record, fieldName);
  };
  return fields.filter((field) => !isValid(field)).map(({ fieldName }) => fieldName);
}

type Address = Pick<DeliveryAddressViewModel, 'address' | 'zip_code' | 'city'>;

/**
 * Zip code first, the order in which callers spread it into the checks of the webshop.
 */
export function placeOf({ zip_code, city }: Address): [zipCode: string, city: string] {
  return [zip_code?.trim() ?? '', city?.trim() ?? ''];
}

/**
 * Gives "Weg 1, 10115 Berlin".
 */
export function addressLabel(address: Address): string {
  return `${address.address ?? ''}, ${placeOf(address).join(' ')}`;
}
