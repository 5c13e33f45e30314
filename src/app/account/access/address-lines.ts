import { AddressFieldId } from '../../core/enumerations';
import {
  AddressType,
  FurtherAddressChange,
  UserAddressViewModel,
} from '../../store/models/customer';
import type {
  CustomerInputFieldSetting,
  WebshopSettings,
} from '../../store/models/webshop-settings';

export type AddressLine = keyof typeof AddressFieldId;

/** A delivery address travels under other names than the billing address. */
const deliveryNames = {
  co: 'CusCo',
  address: 'Adress',
  addition: 'Addition',
  zip_code: 'Plz',
  city: 'City',
  country: 'Country',
} as const satisfies Record<AddressLine, keyof FurtherAddressChange>;

export const addressLines = Object.keys(deliveryNames) as AddressLine[];

/** Undefined for a field that is not an address line. */
export function addressLineOf({ field }: CustomerInputFieldSetting): AddressLine | undefined {
  return addressLines.find((line) => String(AddressFieldId[line]) === String(field));
}

/** What the settings say about the lines of an address. Throws when they cannot be read. */
export function addressSettings(settings?: WebshopSettings): CustomerInputFieldSetting[] {
  const entries: (CustomerInputFieldSetting | null)[] = JSON.parse(
    settings?.customer_input_fields ?? '',
  );
  return entries.filter((entry) => entry !== null).filter(addressLineOf);
}

/** The lines that the address holds, trimmed; one that it lacks is left out. */
export function trimmedLines(address: UserAddressViewModel): Partial<Record<AddressLine, string>> {
  return Object.fromEntries(
    addressLines
      .filter((line) => Object.hasOwn(address, line))
      .map((line) => [line, address[line]?.trim() ?? '']),
  );
}

export function furtherAddressChange(address: UserAddressViewModel) {
  const lines = Object.entries(trimmedLines(address)).map(
    ([line, text]) => [deliveryNames[line as AddressLine], text] as const,
  );
  return {
    AddresstypeID: AddressType.Delivery,
    ...Object.fromEntries(lines),
  } satisfies FurtherAddressChange;
}
