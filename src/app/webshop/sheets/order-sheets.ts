/*
 * Opens the sheets that an order may need and hands back the guest's answer as a promise. Each
 * method picks a dialog, its height and its texts, and passes them to the shared helper; the
 * two-button questions go through one private method. The dialog components are imported on
 * demand, and only their data types are imported above, so their code is loaded when a sheet is
 * first asked for.
 */
import { inject, Service } from '@angular/core';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { fillPlain } from '../../core/markup/fill';
import {
  BottomSheetHelperService,
  SheetHeight,
} from '../../dialogs/sheet/bottom-sheet-helper.service';
import type { SecureCheckData } from '../../dialogs/generic/secure-check-dialog.component';
import type { WarningData } from '../../dialogs/generic/warning-dialog.component';
import type { AgeConfirmData } from './age-confirm-dialog.component';
import type { ResetBasketWarningData } from './reset-basket-warning-dialog.component';

/** The notices and questions around an order. A sheet closed without an answer gives `undefined`. */
@Service()
export class OrderSheets {
  private readonly bottomSheet = inject(BottomSheetHelperService);
  private readonly language = inject(CoreLanguageService);

  /**
   * The title is the caller's and the content stays empty, so the title has to carry the whole
   * message.
   */
  openVacationWarning(title: string): Promise<true | undefined> {
    return this.bottomSheet.ask<WarningData, true>(
      import('../../dialogs/generic/warning-dialog.component').then(
        (file) => file.WarningDialogComponent,
      ),
      {
        panelClass: SheetHeight.full,
        data: { title, content: '', btnLabel: 'phWebshopVacationWarning_Button' },
      },
    );
  }

  /** Of an order, or of a link, that the company no longer serves. True: the guest chooses again. */
  openNotOffered(): Promise<true | undefined> {
    return this.bottomSheet.ask<WarningData, true>(
      import('../../dialogs/generic/warning-dialog.component').then(
        (file) => file.WarningDialogComponent,
      ),
      {
        panelClass: SheetHeight.medium,
        data: {
          title: 'phWebshop_NotOffered_Title',
          content: 'phWebshop_NotOffered_Content',
          btnLabel: 'ph_menuLocation_Announce_Dialog_SecondBtn_Label',
        },
      },
    );
  }

  /**
   * There is no text for a deny button here, as this is a notice rather than a choice.
   */
  openDiscountCannotBeUsed(): Promise<boolean | undefined> {
    return this.askSecurely({
      title: 'phInHouse_Discount_Title',
      description: 'phInHouse_Discount_Info',
      buttonTextAccept: 'phGlobal_Continue',
      icon: 'tessaro-coupon.svg',
    });
  }

  /** Whether the guest leaves the table. */
  async confirmLeavingTable(): Promise<boolean> {
    // The accept button means staying, so the answer is the reverse of what the method returns.
    const stays = await this.askSecurely({
      title: 'phInHauseService_Leave_Table_Dialog_Title',
      description: 'phInHauseService_Leave_Table_Content',
      buttonTextAccept: 'phGlobal_Return',
      buttonTextDeny: 'phInHauseService_Leave_Table_Dialog_Button',
      icon: 'tessaro-achtung.svg',
    });
    // Compared with false on purpose: closing the sheet gives undefined, and negating that would
    // take the guest away from the table. Only the deny button leaves: true and undefined both
    // give false, false gives true.
    return stays === false;
  }

  /** Whether a member of a group orders at once, and not with the others. */
  confirmOrderingAlone(): Promise<boolean | undefined> {
    return this.askSecurely({
      title: 'phGroupOrder_OrderNowDialog_Title',
      description: 'phGroupOrder_OrderNowDialog_Content',
      buttonTextAccept: 'phGroupOrder_OrderNowDialog_AcceptButton',
      buttonTextDeny: 'phGroupOrder_OrderNowDialog_DenyButton',
      icon: 'tessaro-achtung.svg',
    });
  }

  /** Whether the guest gives up the basket. */
  confirmNewOrder(locationName: string): Promise<boolean | undefined> {
    // The location's name is passed on as data, so the sheet needs no lookup of its own.
    return this.bottomSheet.ask<ResetBasketWarningData, boolean>(
      import('./reset-basket-warning-dialog.component').then(
        (file) => file.ResetBasketWarningDialogComponent,
      ),
      { panelClass: SheetHeight.full, data: { locationName } },
    );
  }

  /**
   * Callers have to treat undefined as not confirmed, since a closed sheet says nothing about the
   * age.
   */
  confirmAge(age: number): Promise<boolean | undefined> {
    return this.bottomSheet.ask<AgeConfirmData, boolean>(
      import('./age-confirm-dialog.component').then((file) => file.AgeConfirmDialogComponent),
      {
        panelClass: SheetHeight.full,
        data: {
          title: fillPlain(this.language.value('phAgeDialog_Title'), { age }),
          description: 'phAgeDialog_Note',
          buttonTextAccept: 'phAgeDialog_Confirm_Btn',
          buttonTextDeny: 'phAgeDialog_Deny_Btn',
          icon: 'tessaro-user-single.svg',
          notice: 'phAgeDialog_Notice',
        },
      },
    );
  }

  /**
   * True stands for the accept button and false for the deny button, whatever their labels say, so
   * each caller decides which action is the accepting one.
   */
  private askSecurely(data: SecureCheckData): Promise<boolean | undefined> {
    return this.bottomSheet.ask(
      import('../../dialogs/generic/secure-check-dialog.component').then(
        (file) => file.SecureCheckDialogComponent,
      ),
      { panelClass: SheetHeight.medium, data },
    );
  }
}
