/*
 * Shows the billing address and the further delivery addresses of a customer as tiles that lead to
 * the screens for editing them. The tab loads and changes nothing itself: the parent passes the
 * customer in, and each click ends in a router call. A delivery address is identified by its id in
 * the route, and the button for a new one uses the same method without an id.
 */
import { Component, computed, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import { DeliveryAddressChoice } from '../../core/enumerations';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import type { UserDetailInfoViewModel } from '../../store/models/customer';
import { AccountTileComponent } from '../parts/account-tile.component';

@Component({
  selector: 'qd-addressestab',
  imports: [AccountTileComponent, LangKeyDirective],
  template: `
    <h2 langkey="phUserProfileDetail_Billing_Address"></h2>
    <div class="tiles">
      <button
        accountTile
        icon="tessaro-adressen.svg"
        [heading]="billingLine()"
        (click)="navigateToEditBillingInfoAddress()"
      >
        {{ setAddressData(customer().zip_code, customer().city) }}
      </button>
    </div>
    <h2 langkey="phUserProfileDetail_Delivery_Address"></h2>
    <div class="tiles">
      @for (address of customer().furtherAddress; track address.id) {
        <button
          accountTile
          icon="tessaro-liefern.svg"
          [heading]="setAddressData(address.co, address.address)"
          (click)="navigateToEditAddress(address.id)"
        >
          {{ setAddressData(address.zip_code, address.city) }}
        </button>
      }
    </div>
    <button
      type="button"
      class="qd-button"
      langkey="phUserProfileDetail_Botton_Label_NewAddress"
      (click)="navigateToEditAddress()"
    ></button>
  `,
  styles: `
    @use '../parts/screen';

    h2 {
      margin: var(--space-6) var(--space-1) var(--space-3);
      font: var(--type-price);

      &:first-child {
        margin-top: var(--space-2);
      }
    }
    .qd-button {
      min-width: 100%;
      margin-top: var(--space-4);

      @media (min-width: 785px) {
        min-width: 280px;
      }
    }
  `,
})
export class AddressesTabComponent {
  private readonly router = inject(Router);
  private readonly language = inject(CoreLanguageService);

  /**
   * Reading a required input before it is bound throws an error, so the parent creates this tab
   * only once it has a customer.
   */
  readonly customer = input.required<UserDetailInfoViewModel>();

  /** An empty card says what it is for. */
  protected readonly billingLine = computed(
    () =>
      `${this.customer().co} ${this.customer().address}`.trim() ||
      this.language.value('phOrderDataInputs_address'),
  );

  /**
   * Leaves out empty parts, so no stray comma appears: '8001' and 'Zürich' give "8001, Zürich",
   * while an empty first part and 'Seeweg 2' give just "Seeweg 2".
   */
  protected setAddressData(...parts: string[]): string {
    return parts.filter(Boolean).join(', ');
  }

  protected navigateToEditBillingInfoAddress(): void {
    void this.router.navigateByUrl('/billinginfo');
  }

  /** Without a token, a new address. */
  protected navigateToEditAddress(token?: string): void {
    const { OldDeliveryAddress, NewDeliveryAddress } = DeliveryAddressChoice;
    // The kind of address comes first and the id only follows for an existing one. With the id '7'
    // the route has three segments, `/useraddress`, the old-address value and 7; without an id it
    // has two.
    const which = token ? [OldDeliveryAddress, token] : [NewDeliveryAddress];
    void this.router.navigate(['/useraddress', ...which]);
  }
}
