import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { CoreLogService } from '../../core/log/core-log.service';
import {
  SecureCheckData,
  SecureCheckDialogComponent,
} from '../../dialogs/generic/secure-check-dialog.component';
import {
  BottomSheetHelperService,
  SheetHeight,
} from '../../dialogs/sheet/bottom-sheet-helper.service';
import { ChangeType, HubRequestStatus } from '../../server/table-records';
import { WebshopService } from '../../webshop/order/webshop.service';
import { InHouseOrderService } from '../table/in-house-order.service';

const nothingToPay: SecureCheckData = {
  title: 'phInHouseService_NoOrderYet_Title',
  description: 'phInHouseService_NoOrderYet_Description',
  buttonTextAccept: 'phGlobal_Return',
  icon: 'tessaro-achtung.svg',
};

const itemsInBasket: SecureCheckData = {
  title: 'phInHouse_ItemsInBasket_Title',
  description: 'phInHouse_ItemsInBasket_Description',
  buttonTextAccept: 'phInHouse_Accept_Btn',
  buttonTextDeny: 'phInHouse_Cancel_Btn',
  icon: 'tessaro-achtung.svg',
};

/** What the pages of a table and of a group have in common. */
@Service()
export class TableActions {
  private readonly log = inject(CoreLogService);
  private readonly router = inject(Router);
  private readonly bottomSheet = inject(BottomSheetHelperService);
  private readonly webshop = inject(WebshopService);
  private readonly inHouseOrder = inject(InHouseOrderService);

  /** True for the first button, false for the second, undefined for the close button. */
  ask(data: SecureCheckData): Promise<boolean | undefined> {
    const options = { data, panelClass: SheetHeight.medium };
    return this.bottomSheet.ask(SecureCheckDialogComponent, options);
  }

  /** Asks the guest first whether to discard what has not been ordered yet. */
  async navigateToPayment(isPossible: boolean, whyNot = nothingToPay.description): Promise<void> {
    if (!isPossible) {
      await this.ask({ ...nothingToPay, description: whyNot });
      return;
    }
    if (this.webshop.getShippingCartItems().length > 0) {
      if (!(await this.ask(itemsInBasket))) {
        return;
      }
      void this.emptyBasket();
    }
    await this.router.navigateByUrl('/inHausePayment');
  }

  /** Lines that the table keeps come back: unseen, they would go out with the next order. */
  private async emptyBasket(): Promise<void> {
    const request = { change_type: ChangeType.Full, items: [], return_items: false };
    const change = this.inHouseOrder.ChangeBasket(request);
    this.webshop.clearItems();
    const reply = await change.catch((error) =>
      this.log.error('TableActions.navigateToPayment', 'ChangeBasket', error),
    );
    if (reply?.status !== HubRequestStatus.Okay) {
      await this.webshop.syncQDSServerBasketToLocal();
    }
  }
}
