/*
 * Reads, saves and removes the customer's delivery addresses and works out which lines their form
 * shows. Addresses are looked up by token in the customer record and translated between the
 * record's names and those of the view model. Changes take a common path: wait for the request,
 * then reload the record so that later reads see the result. Failures are logged under the name of
 * the operation on the way to the caller.
 */
import { inject, Service } from '@angular/core';
import { ContentType } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import { logFailure } from '../../core/log/log-failure';
import type { CustomerFurtherAddress } from '../../server/user-info';
import { injectStore } from '../../store/inject-store';
import type {
  CustomerInputFieldViewModel,
  UserAddressViewModel,
} from '../../store/models/customer';
import type { CustomerInputFieldSetting } from '../../store/models/webshop-settings';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
import { loadedRecord } from '../../store/user/loaded-record';
import { addressLineOf, addressSettings, furtherAddressChange } from './address-lines';

/** The customer's delivery addresses. */
@Service()
export class UserAddressService {
  private readonly log = inject(CoreLogService);
  private readonly user = inject(ObjObsInjectHelper).quendoServer.User;
  private readonly settingsStore = injectStore(ContentType.WebshopSettings);

  readonly webshopSettingsDataModelObserveChanges = this.settingsStore.ObserveChanges;

  async getAddressInputFields(): Promise<CustomerInputFieldViewModel[]> {
    const entries = this.settingsStore.GetObject(0).then(addressSettings);
    return this.createAddressInputFields(
      await this.logged('getAddressInputFields', 'customer_input_fields', entries),
    );
  }

  createAddressInputFields(entries: CustomerInputFieldSetting[]): CustomerInputFieldViewModel[] {
    // Returning an empty list drops an entry, so fields that are not address lines and lines not
    // used for delivery vanish in one pass. The order of the settings is kept.
    return entries.flatMap((entry) => {
      const fieldName = addressLineOf(entry);
      // Only the delivery flags count here. An entry with usedDelivery and requiredPickUp gives a
      // field that is shown but not required, whereas the billing address would require it.
      return fieldName && entry.usedDelivery
        ? { fieldName, isRequired: !!entry.requiredDelivery, fieldType: entry.type }
        : [];
    });
  }

  /** Null when the customer has no such address. */
  async GetUserDeliveryAddressByToken(token: string): Promise<UserAddressViewModel | null> {
    const operation = 'GetUserDeliveryAddressByToken';
    // Two outcomes are kept apart: a record that cannot be read rejects, while a readable record
    // without this token gives undefined and ends as null below.
    const found = await this.logged(operation, 'User.GetUserInfo', this.findAddress(token));
    if (!found) {
      this.log.error('UserAddressService.' + operation, 'no delivery address found');
      return null;
    }
    return this.mapUserInfoToDeliveryAddressViewModel(found);
  }

  /** An address without an id is added. */
  saveCustomerDeliveryAddressDataModel(address: UserAddressViewModel): Promise<void> {
    // The id travels as a separate argument, because furtherAddressChange takes over the address
    // lines only.
    return this.change(
      'saveCustomerDeliveryAddressDataModel',
      this.user.SetCustomerFurtherAddressDataModel(address.id ?? '', furtherAddressChange(address)),
    );
  }

  RemoveDeliveryAddress(token: string): Promise<void> {
    return this.change(
      'RemoveDeliveryAddress',
      this.user.RemoveCustomerFurtherAddressDataModel(token),
    );
  }

  mapUserInfoToDeliveryAddressViewModel(entry: CustomerFurtherAddress): UserAddressViewModel {
    const { token, co, address, addition, zip, city, country } = entry;
    // The record says token and zip where the view model says id and zip_code. The id must carry
    // the token, since saving passes it back to name the address to change.
    return { id: token, co, address, addition, zip_code: zip, city, country };
  }

  private async findAddress(token: string): Promise<CustomerFurtherAddress | undefined> {
    const { further_addresses } = await loadedRecord(this.user, true);
    // A missing list is an error rather than an empty one; otherwise an incomplete record would
    // look like a customer without this address.
    if (!further_addresses) {
      throw new Error('no list of addresses');
    }
    return further_addresses.find((entry) => entry.token === token);
  }

  /** A change that the backend accepted counts as done, even if reloading the record fails. */
  private async change(operation: string, request: Promise<unknown>): Promise<void> {
    // The order matters: a rejected request leaves the method here, so the record is reloaded only
    // after a change that succeeded.
    await this.logged(operation, 'request', request);
    // The catch sits behind the logging, so a failed reload is still logged although the caller
    // never sees it. Passing it on would invite the customer to repeat a change that has already
    // been made.
    await this.logged(operation, 'User.GetUserInfo', this.user.GetUserInfo(true)).catch(
      () => undefined,
    );
  }

  private logged<T>(operation: string, step: string, work: Promise<T>): Promise<T> {
    return logFailure(this.log, 'UserAddressService.' + operation, step, work);
  }
}
