/*
 * Shows the shared address form for the customer's main address. It keeps no address itself: the
 * form calls the functions of `source`, and each passes straight on to `BillingInfoService`.
 */
import { Component, inject } from '@angular/core';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';
import { SubheaderComponent } from '../../shell/page/subheader.component';
import { BillingInfoService } from '../access/billing-info.service';
import { AddressFormComponent, AddressSource } from './address-form.component';

/**
 * The spinner service provided here is also the one that the form inside injects, so both share
 * one instance.
 */
@Component({
  selector: 'qd-billinginfo',
  imports: [AddressFormComponent, LangKeyDirective, SubheaderComponent],
  providers: [OverlaySpinnerService],
  template: `
    <qd-subheader class="above-card" [hasContent]="true">
      <h1 langkey="phUserProfileAddress_MainAddress_Title"></h1>
    </qd-subheader>
    <qd-addressform class="page" [source]="source" />
  `,
  styleUrl: '../parts/_screen.scss',
})
export class BillingInfoComponent {
  private readonly billingInfo = inject(BillingInfoService);

  /**
   * Reads `billingInfo` while the fields are initialised, so it has to stay below it.
   */
  protected readonly source: AddressSource = {
    settingsChanges: this.billingInfo.webshopSettingsDataModelObserveChanges,
    fields: () => this.billingInfo.getAddressInputFields(),
    load: () => this.billingInfo.GetUserBillingInfo(),
    save: (address) => this.billingInfo.saveCustomerMainAddressDataModel(address),
  };
}
