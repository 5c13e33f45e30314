/*
 * Warns in a bottom sheet before an account is removed, then sends the request and reports how it
 * went. After the backend has answered, the sheet closes in either case. A failure ends with a
 * message in the snack bar, while success opens a second sheet as confirmation and then leads to
 * the start page. `isDeleting` keeps the request from being sent twice.
 */
import { Component, inject } from '@angular/core';
import { MatBottomSheetRef } from '@angular/material/bottom-sheet';
import { Router } from '@angular/router';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import {
  ConfirmationData,
  ConfirmationModalDialogComponent,
} from '../../dialogs/generic/confirmation-modal-dialog.component';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import { BottomSheetHelperService } from '../../dialogs/sheet/bottom-sheet-helper.service';
import { SheetFrameComponent } from '../../dialogs/sheet/sheet-frame.component';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';
import { UserProfileService } from '../../store/user/user-profile.service';

const confirmation: ConfirmationData = {
  title: 'phDeleteAccountDialog_Confirm',
  description: 'phDeleteAccountDialog_Confirm_Text',
  buttonText: 'phOrderResult_ToTheHomescreen',
  icon: true,
};

/** Asks before the account is deleted, and deletes it. */
@Component({
  selector: 'app-deleteaccountdialog',
  imports: [LangKeyDirective, SheetFrameComponent],
  providers: [OverlaySpinnerService],
  template: `
    <qd-sheetframe icon="tessaro-achtung.svg">
      <h2 langkey="phUserProfileDetail_Delete_Account"></h2>
      <p langkey="phDeleteAccountDialog_Content"></p>
      <div class="qd-dialog-action">
        <button
          type="button"
          class="qd-button"
          langkey="phGlobal_Return"
          (click)="closeDialog()"
        ></button>
        <button
          type="button"
          class="qd-button second"
          langkey="phUserProfileDetail_Delete_Account"
          (click)="deleteAccount()"
        ></button>
      </div>
    </qd-sheetframe>
  `,
})
export class DeleteAccountDialogComponent {
  private readonly bottomSheetRef = inject(MatBottomSheetRef);
  private readonly bottomSheet = inject(BottomSheetHelperService);
  private readonly router = inject(Router);
  private readonly snackBar = inject(SnackBarService);
  private readonly overlay = inject(OverlaySpinnerService);
  private readonly userProfile = inject(UserProfileService);
  /**
   * Set once and not reset: each path after the request closes the sheet, so another attempt
   * starts with a new instance.
   */
  private isDeleting = false;

  protected closeDialog(): void {
    this.bottomSheetRef.dismiss();
  }

  /** Goes on when the sheet is closed meanwhile: the account may be gone by then. */
  protected async deleteAccount(): Promise<void> {
    // The sheet stays open while the request runs, so a second click can still arrive and has to
    // be dropped here.
    if (this.isDeleting) {
      return;
    }
    this.isDeleting = true;
    // A rejected request becomes false, so it takes the same path as a negative answer and the
    // sheet still gets closed below.
    const isDeleted = await this.overlay
      .during(this.userProfile.anonymizeCustomer())
      .catch(() => false);
    // Closes this sheet before the outcome is shown, so neither the failure message nor the
    // confirmation competes with it.
    this.closeDialog();
    if (!isDeleted) {
      this.snackBar.showFailure();
      return;
    }
    // Waits for the confirmation to be closed before leaving. Its answer is not looked at, because
    // the account is gone whichever way the guest closes it.
    await this.bottomSheet.ask(ConfirmationModalDialogComponent, { data: confirmation });
    await this.router.navigateByUrl('/');
  }
}
