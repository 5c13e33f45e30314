/*
 * Reads and saves the billing address and works out which of its lines a form has to show. The
 * form fields come from the webshop settings, filtered to address lines and then merged to one
 * field per line. The address itself is read from and written to the customer record through the
 * shared User object. Calls to the store and the backend go through logFailure, which logs a
 * failure and still lets it reach the caller.
 */
import { inject, Service } from '@angular/core';
import { ContentType } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import { logFailure } from '../../core/log/log-failure';
import { injectStore } from '../../store/inject-store';
import type {
  CustomerInputFieldViewModel,
  UserAddressViewModel,
} from '../../store/models/customer';
import type { CustomerInputFieldSetting } from '../../store/models/webshop-settings';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
import { loadedRecord } from '../../store/user/loaded-record';
import { addressLineOf, addressLines, addressSettings, trimmedLines } from './address-lines';

/** The billing address: the one that is part of the customer record itself. */
@Service()
export class BillingInfoService {
  private readonly log = inject(CoreLogService);
  private readonly user = inject(ObjObsInjectHelper).quendoServer.User;
  private readonly settingsStore = injectStore(ContentType.WebshopSettings);

  readonly webshopSettingsDataModelObserveChanges = this.settingsStore.ObserveChanges;

  async getAddressInputFields(): Promise<CustomerInputFieldViewModel[]> {
    const entries = await logFailure(
      this.log,
      'BillingInfoService.getAddressInputFields',
      'customer_input_fields',
      this.settingsStore.GetObject(0).then(addressSettings),
    );
    return this.createCustomerInputFieldViewModel(entries);
  }

  /**
   * A line is required when any service requires it. Of two entries for a line, the first gives the
   * type, and the last says whether it is required.
   */
  createCustomerInputFieldViewModel(
    entries: CustomerInputFieldSetting[],
  ): CustomerInputFieldViewModel[] {
    // Keyed by line, so that duplicates merge. A Map keeps a key at its first position when it is
    // set again, so the fields follow the order in which the settings first name each line.
    const fields = new Map<string, CustomerInputFieldViewModel>();
    for (const entry of entries) {
      const fieldName = addressLineOf(entry);
      if (fieldName) {
        const { requiredDelivery, requiredInHouse, requiredPickUp, requiredWebvoucher } = entry;
        // The earlier fieldType is read before set replaces the field. With two entries for
        // country, the first of type A and required, the second of type B and not required, the
        // result has type A and isRequired false.
        fields.set(fieldName, {
          fieldName,
          isRequired: !!(
            requiredDelivery ||
            requiredInHouse ||
            requiredPickUp ||
            requiredWebvoucher
          ),
          fieldType: fields.get(fieldName)?.fieldType ?? entry.type,
        });
      }
    }
    return [...fields.values()];
  }

  async GetUserBillingInfo(): Promise<UserAddressViewModel> {
    const record = await logFailure(
      this.log,
      'BillingInfoService.GetUserBillingInfo',
      'User.GetUserInfo',
      loadedRecord(this.user, true),
    );
    // Every address line is present in the result, with '' for one that the record lacks, so a
    // form can bind to each of them.
    return Object.fromEntries(addressLines.map((line) => [line, record[line] ?? '']));
  }

  /**
   * Only the lines that the address object holds are sent, trimmed. A line that is present but
   * undefined goes out as '', which differs from leaving it out.
   */
  async saveCustomerMainAddressDataModel(address: UserAddressViewModel): Promise<void> {
    await logFailure(
      this.log,
      'BillingInfoService.saveCustomerMainAddressDataModel',
      'User.SetCustomerMainAddress',
      this.user.SetCustomerMainAddress(trimmedLines(address)),
    );
  }
}
