import { Provider } from '@angular/core';
import { SnackBarService } from '../app/dialogs/messages/snack-bar.service';
import { BottomSheetHelperService } from '../app/dialogs/sheet/bottom-sheet-helper.service';

type Spy = (...args: never[]) => unknown;

/** Every message, however it is asked for, ends in the given function. */
export function provideSnackBar(ShowMessage: Spy): Provider {
  const { showFailure, showBasketChange } = SnackBarService.prototype;
  return { provide: SnackBarService, useValue: { ShowMessage, showFailure, showBasketChange } };
}

/** Every sheet, however it is asked for, is opened by the given function. */
export function provideSheets(open: Spy): Provider {
  const { ask } = BottomSheetHelperService.prototype;
  return { provide: BottomSheetHelperService, useValue: { open, ask, whenClosed: async () => {} } };
}
