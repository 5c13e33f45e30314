/*
 * Runs the customer step of an order in up to two stages: the billing data first, then, for
 * registered customers of an order type that is sent to an address, the choice of the delivery
 * address. Billing input is written to the order at once, while a new delivery address stays in a
 * local signal until it is submitted. Each submit passes through `obstacle` before anything is
 * confirmed. The step ends with `onContinue`, and it starts over when the login status changes or
 * the order is taken over.
 */
import { Component, computed, inject, output, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { merge } from 'rxjs';
import { SignInButtonsComponent } from '../../account/access/sign-in-buttons.component';
import { InputFieldType, WebShopMode } from '../../core/enumerations';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { CoreLogService } from '../../core/log/core-log.service';
import { escapeMarkup, fillPlain } from '../../core/markup/fill';
import { DialogErrorNotice } from '../../dialogs/messages/dialog-error-notice';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import {
  BottomSheetHelperService,
  SheetHeight,
} from '../../dialogs/sheet/bottom-sheet-helper.service';
import { ScrollHelper } from '../../shell/routing/scroll-helper';
import type { DeliveryAddressViewModel } from '../../store/models/order-data';
import { definitionOf } from '../../store/models/ordertype-definitions';
import { OrderCustomer } from '../order/order-customer';
import { WebshopService } from '../order/webshop.service';
import { CustomerFieldsComponent } from './customer-fields.component';
import {
  addressLabel,
  birthDateOf,
  invalidFields,
  noBirthDate,
  placeOf,
  readBirthDate,
} from './customer-form';
import { InvalidDeliveryAddressComponent } from './invalid-delivery-address.component';

/** The choices beside the account's further addresses, which go by their ids. */
const mainAddress = '0';
/**
 * Stands for the address being typed. No entry of the address list is built with this id here, so
 * looking it up finds nothing and the typed address is used.
 */
const newAddress = '-1';

/** Who orders and, for a customer with an account, to which of their addresses. */
@Component({
  selector: 'qd-customerData',
  imports: [CustomerFieldsComponent, InlineSVGDirective, LangKeyDirective, SignInButtonsComponent],
  templateUrl: './customer-data.component.html',
  styleUrl: './customer-data.component.scss',
})
export class CustomerDataComponent {
  private readonly bottomSheet = inject(BottomSheetHelperService);
  private readonly customer = inject(OrderCustomer);
  private readonly errorNotice = inject(DialogErrorNotice);
  private readonly language = inject(CoreLanguageService);
  private readonly log = inject(CoreLogService);
  private readonly scroll = inject(ScrollHelper);
  private readonly snackBar = inject(SnackBarService);
  private readonly webshop = inject(WebshopService);
  private readonly shownFields = viewChild(CustomerFieldsComponent);

  /** True when the order goes to another address than the bill. */
  readonly onContinue = output<boolean>();

  private readonly serviceId = computed(() => this.webshop.getServiceMode());
  protected readonly isAtTable = computed(() => this.serviceId() === WebShopMode.OrderToTable);
  protected readonly isRegistered = computed(() => this.webshop.loginState);
  protected readonly record = computed(() => this.webshop.webshopOrderDataViewModel ?? {});
  /**
   * Kept apart from the record, because half-typed parts such as a day without a year have no
   * YYYYMMDD value.
   */
  protected readonly birthDate = signal(noBirthDate);
  private readonly isBilling = signal(true);

  /**
   * A registered customer is not asked for the email. The other fields pass only when their type
   * is known to `InputFieldType`.
   */
  protected readonly billingFields = computed(() =>
    (this.webshop.customerInputFieldViewModels ?? []).filter(({ fieldName, fieldType }) =>
      fieldName === 'email' ? !this.isRegistered() : fieldType in InputFieldType,
    ),
  );
  /** These fields are locked, because location and fee were chosen for their values. */
  protected readonly destinationFields = computed(() => {
    if (this.serviceId() === WebShopMode.Delivery) {
      // The city is locked only if the destination names one; with just a zip code the guest still
      // types the city.
      return this.webshop.DestinationCity ? ['zip_code', 'city'] : ['zip_code'];
    }
    return this.customer.destinationAddress().country ? ['country'] : [];
  });

  protected readonly newAddress = newAddress;
  protected readonly delivaryAddressId = signal(mainAddress);
  protected readonly panelOpenState = computed(() => this.delivaryAddressId() === newAddress);
  protected readonly addressFields = computed(() => this.webshop.getAddressInputFields());
  /**
   * Holds only what was typed, without the values of the destination, so that these can change
   * underneath it.
   */
  private readonly typedAddress = signal<DeliveryAddressViewModel>({});
  /**
   * Lays the typed values over the destination, except for the locked fields. With the destination
   * at 10115, a typed zip code of 20095 is dropped and 10115 stays, while a typed street is kept.
   */
  protected readonly newDeliveryAddressViewModel = computed<DeliveryAddressViewModel>(() => {
    const typed = Object.entries(this.typedAddress()).filter(
      ([name]) => !this.destinationFields().includes(name),
    );
    return { ...this.customer.destinationAddress(), ...Object.fromEntries(typed) };
  });
  protected readonly deliveryAddressList = computed(() => this.createFurtherAddressList());

  /** The invalid fields of the form that is shown. */
  protected readonly invalid = computed(() => {
    if (this.isBilling()) {
      return invalidFields(this.billingFields(), this.record(), this.birthDate());
    }
    // A stored address is picked and not typed, so there is nothing to check until the form for a
    // new one is open.
    return this.panelOpenState()
      ? invalidFields(this.addressFields(), this.newDeliveryAddressViewModel())
      : [];
  });
  /** Why the guest cannot go on; "" when nothing stands in the way. */
  protected readonly obstacle = computed(() => {
    // A new address needs fields to type it in. Without them the guest gets the reason that no
    // address is at the destination, instead of an empty form that would pass as valid.
    if (!this.isBilling() && this.panelOpenState() && !this.addressFields().length) {
      return this.notAtDestinationText();
    }
    const fields = this.invalid()
      .map((name) => this.language.value('phOrderDataInputs_' + name))
      .join(', ');
    // An empty list of names short-circuits to "", which `submit` takes as free to go on.
    return fields && fillPlain(this.language.value('phOrderData_Incomplete'), { fields });
  });

  constructor() {
    this._initializeCustomerData();
    const { webshop } = this;
    // Another tab may have changed the address of the order.
    merge(
      webshop.webshopOrderDataViewModelChangedAfterUserLoginStatusChangedObserver,
      webshop.orderTakenOver,
    )
      .pipe(takeUntilDestroyed())
      .subscribe(() => this._initializeCustomerData());
  }

  /** False while the delivery address is chosen. */
  get showBillingInfo(): boolean {
    return this.isBilling();
  }

  toggleBillingInfo(showBillingInfo: boolean): void {
    this.isBilling.set(showBillingInfo);
  }

  /**
   * Goes straight into the order, so what was typed there outlives a restart of the step.
   */
  protected edit(change: Record<string, string>): void {
    this.webshop.setOrderDataViewModel({ ...this.record(), ...change });
  }

  protected editAddress(change: Record<string, string>): void {
    this.typedAddress.update((address) => ({ ...address, ...change }));
  }

  protected onDelivaryAddressChange(id: string): void {
    this.delivaryAddressId.set(id);
  }

  /**
   * The default is prevented because the browser would otherwise send the form and load a page. An
   * obstacle ends the attempt and marks the fields, if a form is on screen; otherwise the current
   * stage decides what is confirmed.
   */
  protected submit(event: Event): void {
    event.preventDefault();
    if (this.obstacle()) {
      this.shownFields()?.showInvalid();
    } else if (this.isBilling()) {
      void this.onConfirmOrderData();
    } else {
      this.setDeliveryAddress();
    }
  }

  private _initializeCustomerData(): void {
    // An address with an id is a stored one and is chosen from the list, so the form for a new one
    // starts empty. Without an id, its values go back into that form.
    const { id, ...typed } = this.webshop.getDelivaryAddress();
    this.typedAddress.set(id ? {} : typed);
    this.birthDate.set(birthDateOf(this.record().bday_ymd));
    this.isBilling.set(true);
  }

  /**
   * Saves the billing data and then takes one of three ways: order types without an address load
   * the settings and finish, registered customers move on to the address stage, and guests finish
   * if the location delivers to their address.
   */
  private async onConfirmOrderData(): Promise<void> {
    const asksDate = this.billingFields().some((field) => field.fieldType === InputFieldType.date);
    const bday_ymd = asksDate ? readBirthDate(this.birthDate()) : undefined;
    // The form check looks only at which parts are filled and at the length of the year, so
    // 31.02.2000 gets as far as here. The inputs are emptied and the step stays where it is.
    if (bday_ymd === null) {
      this.birthDate.set(noBirthDate);
      return;
    }
    // Spreading `undefined` adds nothing, so the record is left as it was when no date was read;
    // 04.06.1993 adds 19930604.
    const record = { ...this.record(), ...(bday_ymd && { bday_ymd }) };
    this.webshop.setOrderDataViewModel(record);
    if (this.isRegistered()) {
      // The unfiltered list, which can include the email that `billingFields` hides from
      // registered customers.
      const fields = this.webshop.customerInputFieldViewModels ?? [];
      this.webshop.setCustomerMainAddressDataModel(record, fields);
    }
    if (!definitionOf(this.serviceId())?.isSentToAddress) {
      await this.continueWithSettings();
    } else if (this.isRegistered()) {
      // Preselects before the stage is switched, so the list opens with a usable choice.
      this.onDelivaryAddressChange(this.findChosenAddress());
      this.toggleBillingInfo(false);
      this.scroll.ScrollElementToTop(0);
    } else if (this.checkDeliveryArea(record)) {
      this.onContinue.emit(false);
    }
  }

  /**
   * Continues only once the settings have loaded. A failure is logged and shown, and the guest
   * stays on the step and can try again.
   */
  private async continueWithSettings(): Promise<void> {
    try {
      await this.webshop.getWebshopSettingsDataModel();
      this.onContinue.emit(false);
    } catch (error) {
      const tag = 'CustomerDataComponent.onConfirmOrderData';
      this.log.error(tag, 'getWebshopSettingsDataModel', error);
      this.snackBar.showFailure();
    }
  }

  /**
   * Puts the main address first, under the id "0", whatever id the record has, followed by the
   * further ones. Addresses away from the destination stay in the list but are disabled.
   */
  private createFurtherAddressList() {
    const { furtherAddresses, ...main } = this.record();
    return [{ ...main, id: mainAddress }, ...(furtherAddresses ?? [])].map((address) => ({
      address,
      key: addressLabel(address),
      value: address.id!,
      disabled: !this.webshop.isDeliveryAddressDestinationAdress(...placeOf(address)),
    }));
  }

  /** The order's own address, else the first that is at the destination. */
  private findChosenAddress(): string {
    const { id } = this.webshop.getDelivaryAddress();
    const offered = this.deliveryAddressList().filter(({ disabled }) => !disabled);
    const known = offered.find(({ value }) => value === id) ?? offered.at(0);
    // An id of "" marks a typed address and keeps the form for a new one open, even if stored ones
    // would fit. An order without any id takes the first enabled entry, and with none enabled the
    // result is "-1".
    return id === '' || !known ? newAddress : known.value;
  }

  private setDeliveryAddress(): void {
    const choice = this.delivaryAddressId();
    const address =
      this.deliveryAddressList().find(({ value }) => value === choice)?.address ??
      this.newDeliveryAddressViewModel();
    // The delivery area comes before the destination, so an address failing both opens the sheet
    // and not the notice.
    if (!this.checkDeliveryArea(address)) {
      return;
    }
    if (!this.webshop.isDeliveryAddressDestinationAdress(...placeOf(address))) {
      // The text contains zip code and city as plain values, and is escaped because the notice
      // takes markup.
      const description = () => escapeMarkup(this.notAtDestinationText());
      this.errorNotice.show('phDeliverAdressNotDestination_Title', description);
      return;
    }
    // The main address is the billing address, so the order needs no delivery address of its own,
    // and the parent is told false.
    if (choice === mainAddress) {
      this.customer.forgetDeliveryAddress();
    } else {
      this.webshop.setDeliveryAddress(address);
    }
    this.onContinue.emit(choice !== mainAddress);
  }

  /** Tells the guest when the location does not deliver there. */
  private checkDeliveryArea(address: DeliveryAddressViewModel): boolean {
    const isValid = this.webshop.isDeliveryAddressValid(...placeOf(address));
    if (!isValid) {
      this.bottomSheet.open(InvalidDeliveryAddressComponent, { panelClass: SheetHeight.full });
    }
    return isValid;
  }

  private notAtDestinationText(): string {
    const { DestinationZipCode: zip, DestinationCity: city } = this.webshop;
    const key = city
      ? 'phDeliverAdressNotDestination_ZipAndCity_Text'
      : 'phDeliverAdressNotDestination_Zip_Text';
    return fillPlain(this.language.value(key), { zip, city });
  }
}
