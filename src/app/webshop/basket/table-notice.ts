import { inject, Injectable } from '@angular/core';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import { injectLazy } from '../../core/utilities/inject-lazy';

/** Asks a guest at a table how to be told that the order is ready. */
@Injectable()
export class TableNotice {
  private readonly snackBar = inject(SnackBarService);
  private readonly table = injectLazy(() =>
    import('../../inhouse/table/in-house-order.service').then((file) => file.InHouseOrderService),
  );

  /** False cancels the order that the guest has begun. */
  async askForNotification(): Promise<boolean> {
    try {
      return await (await this.table()).askForNotification();
    } catch {
      this.snackBar.showFailure();
      return false;
    }
  }
}
