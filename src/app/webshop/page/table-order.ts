import { inject, Injectable } from '@angular/core';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';

/** What the webshop page does at a table. */
@Injectable()
export class TableOrder {
  private readonly snackBar = inject(SnackBarService);

  readonly isInGroup = false;

  async startPayment(): Promise<void> {
    throw new Error('no table');
  }

  abortPayment(): void {}

  async _orderInhouse(): Promise<void> {
    this.snackBar.showFailure();
  }

  async _moveUserBasketToGroupBasketInhouse(): Promise<void> {
    this.snackBar.showFailure();
  }
}
