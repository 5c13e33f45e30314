/*
 * Wraps the shared address form for one delivery address, which is either new or already stored.
 * The route decides which, and `addressId` holds the result: the title, the delete button, the
 * loading and what follows a save all depend on it. The form asks for its data through `source`,
 * and `getAddressData` can turn the screen into one for a new address when the stored one no
 * longer exists. Deleting bypasses the form and ends by leaving the screen.
 */
import { Component, inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { DeliveryAddressChoice } from '../../core/enumerations';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import {
  AnnounceData,
  AnnounceDialogComponent,
  DialogButton,
} from '../../dialogs/generic/announce-dialog.component';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import {
  BottomSheetHelperService,
  SheetHeight,
} from '../../dialogs/sheet/bottom-sheet-helper.service';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';
import { SubheaderComponent } from '../../shell/page/subheader.component';
import { RouterHelperService } from '../../shell/routing/router-helper.service';
import type { UserAddressViewModel } from '../../store/models/customer';
import { UserAddressService } from '../access/user-address.service';
import { ScreenAction } from '../../shell/page/screen-action';
import { AddressFormComponent, AddressSource } from './address-form.component';

/**
 * The first button is the one that deletes: `deleteAddress` compares the answer with
 * `FirstButton`, so swapping the two labels would reverse the meaning of the question.
 */
const deleteQuestion: AnnounceData = {
  title: 'phUserProfileAddress_Announce_Dialog_Title',
  content: 'phUserProfileAddress_Announce_Dialog_Content',
  firstBtnLabel: 'phUserProfileAddress_Announce_Dialog_FirestBtn_Label',
  secondBtnLabel: 'phUserProfileAddress_Announce_Dialog_SecondBtn_Label',
  isSecondSafe: true,
};

/** Adds, changes or deletes a delivery address. */
@Component({
  selector: 'qd-user-address',
  imports: [AddressFormComponent, LangKeyDirective, SubheaderComponent],
  providers: [OverlaySpinnerService],
  template: `
    <qd-subheader class="above-card" [hasContent]="true">
      <h1
        [langkey]="
          addressId()
            ? 'phUserProfileAddress_DeliVeryAddress_Title'
            : 'phUserProfileAddress_NewDeliveryAddress_Title'
        "
      ></h1>
    </qd-subheader>
    <qd-addressform class="page" [source]="source" (saved)="leaveIfNew()">
      @if (addressId(); as token) {
        <button
          type="button"
          class="qd-button second"
          langkey="phUserProfileAddress_Delete_Address_Button"
          [disabled]="!isLoaded()"
          (click)="deleteAddress(token)"
        ></button>
      }
    </qd-addressform>
  `,
  styles: `
    @use '../parts/screen';

    button {
      margin-top: var(--space-1);

      &:disabled {
        opacity: 0.4;
      }
    }
  `,
})
export class UserAddressComponent {
  private readonly routerHelper = inject(RouterHelperService);
  private readonly snackBar = inject(SnackBarService);
  private readonly bottomSheet = inject(BottomSheetHelperService);
  private readonly addresses = inject(UserAddressService);
  /**
   * A snapshot, read once when the component is created; later changes of the route parameters are
   * not followed.
   */
  private readonly parameters = inject(ActivatedRoute).snapshot.paramMap;
  private readonly action = new ScreenAction();

  /** Null for a new address. */
  protected readonly addressId = signal(
    Number(this.parameters.get('addresType')) === DeliveryAddressChoice.OldDeliveryAddress
      ? this.parameters.get('addressId')
      : null,
  );
  /**
   * Keeps the delete button disabled until the request for the address has been answered. If that
   * request fails, it stays false.
   */
  protected readonly isLoaded = signal(false);
  protected readonly source: AddressSource = {
    settingsChanges: this.addresses.webshopSettingsDataModelObserveChanges,
    fields: () => this.addresses.getAddressInputFields(),
    load: () => this.getAddressData(),
    save: (address) => this.addresses.saveCustomerDeliveryAddressDataModel(address),
  };

  /**
   * After a change to an existing address the guest stays on the form. An address entered in place
   * of one that was gone counts as new here, because its id has been cleared.
   */
  protected leaveIfNew(): void {
    if (!this.addressId()) {
      this.leave();
    }
  }

  protected async deleteAddress(token: string): Promise<void> {
    const answer = await this.bottomSheet.ask<AnnounceData, DialogButton>(AnnounceDialogComponent, {
      data: deleteQuestion,
      panelClass: SheetHeight.full,
    });
    // Any other answer leaves the address as it is.
    if (answer === DialogButton.FirstButton) {
      await this.action.run(
        () => this.addresses.RemoveDeliveryAddress(token),
        () => {
          this.action.showSuccess();
          this.leave();
        },
      );
    }
  }

  /** In place of an address that is gone, the guest can enter a new one. */
  private async getAddressData(): Promise<UserAddressViewModel> {
    const token = this.addressId();
    // The form takes the empty object as a loaded address, so saving is possible without a request
    // having been made.
    if (!token) {
      return {};
    }
    const address = await this.addresses.GetUserDeliveryAddressByToken(token);
    this.isLoaded.set(true);
    if (!address) {
      // Clearing the id changes the title and removes the delete button at once. It also makes
      // later reloads take the path for a new address, so the missing one is not requested again.
      this.addressId.set(null);
      this.snackBar.showFailure();
    }
    // Without the old address beneath them, the lines the guest types are all that a save will
    // contain.
    return address ?? {};
  }

  private leave(): void {
    this.routerHelper.navigateBackOr('/userprofiledetail/2');
  }
}
