import { inject, Service } from '@angular/core';
import { CoreLogService } from '../../core/log/core-log.service';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import {
  BottomSheetHelperService,
  SheetHeight,
} from '../../dialogs/sheet/bottom-sheet-helper.service';
import { RootOverlay } from '../../shell/page/root-overlay';
import { OrderSettings } from '../../webshop/order/order-settings';
import { ReadyNotices } from './ready-notices';
import { Seat } from './seat';
import { TableReads } from './table-reads';
import { customerOf, usesReadyNotices } from './table-views';

/** Only an answer, the SMS sheet's cross or a step back to another page ends the question. */
const insistent = { autoFocus: false, disableClose: true, closeOnNavigation: true };

/** Before the first order of a seat: how is the guest to hear that it is ready? */
@Service()
export class NoticeQuestion {
  private readonly log = inject(CoreLogService);
  private readonly bottomSheet = inject(BottomSheetHelperService);
  private readonly snackBar = inject(SnackBarService);
  private readonly overlay = inject(RootOverlay);
  private readonly settings = inject(OrderSettings);
  private readonly notices = inject(ReadyNotices);
  private readonly reads = inject(TableReads);
  private readonly seat = inject(Seat);

  /** Whether the order may go on. Never rejects: on a failure the guest is told. */
  async askForNotification(): Promise<boolean> {
    try {
      const settings = await this.settings.getWebshopSettings();
      const { location } = this.seat.data().tableData;
      if (!usesReadyNotices(settings, location) || (await this.isRegistered())) {
        return true;
      }
      return (
        (await this.announcePush()) &&
        ((await this.overlay.during(this.notices.setNotification('Push'))) ||
          (await this.askForSMSNotificationUntimPass()))
      );
    } catch (error) {
      this.log.error('BasketComponent.askForNotification', 'catch', error);
      this.snackBar.showFailure();
      return false;
    }
  }

  private async isRegistered(): Promise<boolean> {
    const customer = customerOf(await this.reads.GetTable(), this.seat.data().userToken);
    if (!customer) {
      throw new Error('the table does not know the guest');
    }
    return !!customer.notification_typ;
  }

  /** False when the guest has stepped back. */
  private async announcePush(): Promise<boolean> {
    const agrees = await this.bottomSheet.ask<never, true>(
      import('./notifications-dialog.component').then((file) => file.NotificationsDialogComponent),
      { ...insistent, panelClass: SheetHeight.medium },
    );
    return !!agrees;
  }

  /** Asks again after a refused number; the cross ends the question. */
  private async askForSMSNotificationUntimPass(): Promise<boolean> {
    while (!(await this.isRegistered())) {
      const number = await this.bottomSheet.ask<never, string>(
        import('./notificate-via-sms-dialog.component').then(
          (file) => file.NotificateViaSMSDialogComponent,
        ),
        insistent,
      );
      if (!number) {
        return false;
      }
      if (await this.overlay.during(this.notices.setNotification('SMS', number))) {
        break;
      }
      this.snackBar.showFailure();
    }
    return true;
  }
}
