/*
 * Opens the sheets that the group's screens share, so that they look alike. `warn` shows a
 * ready-made text, waits for the sheet to close and may then navigate, while `ask` hands a
 * question to `TableActions` and returns its answer.
 */
import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import type { SecureCheckData } from '../../dialogs/generic/secure-check-dialog.component';
import {
  WarningData,
  WarningDialogComponent,
} from '../../dialogs/generic/warning-dialog.component';
import {
  BottomSheetHelperService,
  SheetHeight,
} from '../../dialogs/sheet/bottom-sheet-helper.service';
import { TableActions } from '../../inhouse/landing/table-actions';

/**
 * `GroupTable` shows this with '/menuservice' as the next route when its table closes.
 */
export const linkExpired: WarningData = {
  title: 'phGroupOrder_LinkExpired_Title',
  content: 'phGroupOrder_LinkExpired_SubText',
  btnLabel: 'phGroupOrder_LinkExpired_Btn',
};

export const userNameInUse: WarningData = {
  title: 'phGroupOrder_CreateGroup_UserName_Failed_Title',
  content: 'phGroupOrder_CreateGroup_Name_Failed_SubText',
  btnLabel: 'phGlobal_Return',
};

/** The warnings and questions of the group's screens. */
@Service()
export class GroupSheets {
  private readonly bottomSheet = inject(BottomSheetHelperService);
  private readonly actions = inject(TableActions);
  private readonly router = inject(Router);

  /** Its button leads to `next`; closed otherwise, it leaves the guest on the screen. */
  async warn(data: WarningData, next?: string): Promise<void> {
    const options = { panelClass: SheetHeight.medium, data };
    // The sheet is awaited even without `next`, so a caller of `warn` can rely on it being closed
    // afterwards. An undefined answer leads nowhere.
    if ((await this.bottomSheet.ask(WarningDialogComponent, options)) && next) {
      await this.router.navigateByUrl(next);
    }
  }

  /**
   * Undefined is a possible answer besides true and false, so go on only with true.
   */
  ask(question: Omit<SecureCheckData, 'icon'>): Promise<boolean | undefined> {
    // The icon stands after the spread, so it wins over one that slipped in with the question.
    return this.actions.ask({ ...question, icon: 'tessaro-achtung.svg' });
  }
}
