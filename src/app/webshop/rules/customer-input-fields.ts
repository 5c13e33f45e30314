/*
 * Turns the shop's field settings into the inputs that a form shows, in the order of the settings.
 * Customer and address fields share one conversion and differ in the enumeration that names them.
 */
import { AddressFieldId, CustomerFieldId } from '../../core/enumerations';
import type { CustomerInputFieldViewModel } from '../../store/models/customer';
import type { CustomerInputFieldSetting } from '../../store/models/webshop-settings';

export type { CustomerInputFieldViewModel };

type Settings = readonly CustomerInputFieldSetting[] | null | undefined;

/** Fields that the app does not know are left out. */
function fieldsNamedBy(names: typeof CustomerFieldId | typeof AddressFieldId, settings: Settings) {
  // Missing settings give an empty list. An unknown number finds no name in the enumeration, and
  // the last filter drops it.
  return (settings ?? [])
    .filter(({ used }) => used)
    .map(({ field, required, type }) => ({
      fieldName: names[Number(field)],
      isRequired: !!required,
      fieldType: type,
    }))
    .filter(({ fieldName }) => fieldName);
}

/** A known customer is not asked for what the account says anyway. */
export function customerInputFields(
  settings: Settings,
  isKnown: boolean,
): CustomerInputFieldViewModel[] {
  // These are left out even where the settings require them.
  const known: string[] = isKnown ? ['fname', 'email'] : [];
  return fieldsNamedBy(CustomerFieldId, settings).filter(
    ({ fieldName }) => !known.includes(fieldName),
  );
}

export function addressInputFields(settings: Settings): CustomerInputFieldViewModel[] {
  return fieldsNamedBy(AddressFieldId, settings);
}
