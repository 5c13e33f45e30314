import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { WebShopMode } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import {
  WarningData,
  WarningDialogComponent,
} from '../../dialogs/generic/warning-dialog.component';
import {
  BottomSheetHelperService,
  SheetHeight,
  SheetRef,
} from '../../dialogs/sheet/bottom-sheet-helper.service';
import { RouterHelperService } from '../../shell/routing/router-helper.service';
import { WebshopService } from '../../webshop/order/webshop.service';
import { ReconnectDialogComponent } from './reconnect-dialog.component';
import { Seat } from './seat';

export const invalidCode: WarningData = {
  title: 'phInHouse_NoQRCode_Warning_Title',
  content: 'phInHouse_NoQRCode_Warning_Description',
  btnLabel: 'phInHouse_NoQRCode_Warning_Button_Text',
};

export const locationClosed: WarningData = {
  title: 'phGroupOrder_LocationClosed_Title',
  content: 'phGroupOrder_LocationClosed_SubText',
  btnLabel: 'phGlobal_Continue',
};

/** What the guest is told about table and connection. Loaded with the table: it is needed offline. */
@Service()
export class TableSheets {
  private readonly log = inject(CoreLogService);
  private readonly router = inject(Router);
  private readonly routerHelper = inject(RouterHelperService);
  private readonly bottomSheet = inject(BottomSheetHelperService);
  private readonly webshop = inject(WebshopService);
  private readonly seat = inject(Seat);
  private reconnectDialog?: SheetRef<unknown>;
  private lostConnectionDialog?: SheetRef<boolean>;
  private tableClosedDialog?: SheetRef<boolean>;
  /** Set during the warning of an unconfirmed order: what comes after it if the seat is gone. */
  private tellNext?: (goesOn?: boolean) => void;

  /** The answer is true for the button. */
  warn(data: WarningData, onClosed?: (answer?: boolean) => void): SheetRef<boolean> {
    const sheet = this.bottomSheet.open<unknown, WarningData, boolean>(WarningDialogComponent, {
      panelClass: SheetHeight.medium,
      data,
    });
    sheet.afterDismissed().subscribe(onClosed);
    return sheet;
  }

  OpenWarningNoLocation(): void {
    this.warn(invalidCode, (goesOn) => goesOn && this.goHome());
  }

  OpenWarningLocationClosed(): void {
    this.warn(locationClosed, (goesOn) => goesOn && this.goHome());
  }

  /** The sheet for a lost seat or a closed table would replace this one, so it comes after it. */
  warnOfUnconfirmedOrder(): void {
    const data = {
      title: 'phPayment_Unconfirmed_Title',
      content: 'phInHouse_Order_Unconfirmed_Text',
      btnLabel: 'phInHouse_Continue_Btn',
    };
    this.warn(data, (goesOn) => {
      const { tellNext } = this;
      this.tellNext = undefined;
      if (!this.seat.isHeld) {
        tellNext?.(goesOn);
      }
    });
    this.tellNext = (goesOn) => goesOn && this.OpenWarningLostConnection();
  }

  OpenWarningLostConnection(): void {
    if (this.tellNext) {
      return;
    }
    const data = {
      title: 'phInHouse_LostConnection_Title',
      content: 'phInHouse_LostConnection_Description',
      btnLabel: 'phInHouse_Continue_Btn',
    };
    this.lostConnectionDialog ??= this.warn(data, (goesOn) => {
      this.lostConnectionDialog = undefined;
      if (goesOn) {
        void this.openScanner();
      }
    });
  }

  CloseWarningLostConnection(): void {
    this.lostConnectionDialog?.dismiss(false);
  }

  OpenWarningTableClosed(isDue: () => boolean = () => true): void {
    if (!isDue()) {
      return;
    }
    if (this.tellNext) {
      // A step back that closes one sheet would also close another that opens at once.
      this.tellNext = () => setTimeout(() => this.OpenWarningTableClosed(isDue), 100);
      return;
    }
    const data = {
      title: 'phInHouse_TableClosed_Title',
      content: 'phInHouse_TableClosed_Description',
      btnLabel: 'phInHouse_Continue_Btn',
    };
    this.tableClosedDialog ??= this.warn(data, (goesOn) => {
      this.tableClosedDialog = undefined;
      if (goesOn) {
        void this.openScanner();
      } else if (!this.seat.isHeld) {
        this.goHome();
      }
    });
  }

  /** An open sheet is kept, so that it does not slide in twice for one lost connection. */
  openReconnectDialog(): void {
    if (this.reconnectDialog) {
      return;
    }
    const options = { autoFocus: false, disableClose: true };
    const sheet = this.bottomSheet.open(ReconnectDialogComponent, options);
    this.reconnectDialog = sheet;
    sheet.afterDismissed().subscribe(() => {
      if (this.reconnectDialog === sheet) {
        this.reconnectDialog = undefined;
      }
    });
  }

  closeReconnectDialog(): void {
    this.reconnectDialog?.dismiss();
    this.reconnectDialog = undefined;
  }

  private goHome(): void {
    void this.router.navigateByUrl('/');
  }

  /** The scanner opens only once a service is chosen, and leaving the table has undone that. */
  private async openScanner(): Promise<void> {
    try {
      await this.webshop.setServiceMode(WebShopMode.OrderToTable);
    } catch (error) {
      this.log.error('InHouseOrderService.openScanner', 'setServiceMode', error);
    }
    this.routerHelper.setRouteTargetDataByKey('isGroupOrder', !!this.seat.data().groupCode);
    await this.router.navigateByUrl('/qrcodescanner');
  }
}
