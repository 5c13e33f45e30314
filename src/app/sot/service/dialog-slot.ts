import { Service } from '@angular/core';
import type { SOTDialogRef } from './sot-dialog.service';

/** Allows only one dialog at a time in response to the guest's actions. */
@Service()
export class DialogSlot {
  private dialog?: SOTDialogRef;

  /**
   * Opens nothing while the slot is taken. The slot is free again before the answer is handed on;
   * a dialog that was dismissed has no answer.
   */
  open<Result>(
    open: () => SOTDialogRef<Result>,
    answered?: (result: Result | undefined) => unknown,
    dismissed?: () => void,
  ): boolean {
    if (this.dialog) {
      return false;
    }
    const dialog = (this.dialog = open());
    void dialog.closed.then((result) => {
      if (this.dialog === dialog) {
        this.dialog = undefined;
        answered?.(result);
      } else {
        dismissed?.();
      }
    });
    return true;
  }

  replace<Result>(
    open: () => SOTDialogRef<Result>,
    answered: (result: Result | undefined) => unknown,
  ): void {
    this.dismiss();
    this.open(open, answered);
  }

  dismiss(): void {
    this.dialog?.close('cancel');
    this.dialog = undefined;
  }
}
