import { inject } from '@angular/core';
import { SOTService } from '../../service/sot.service';

/** Takes what the former screen has handed over, which may be nothing. */
export function injectProductHandOver() {
  const sot = inject(SOTService);
  let hasLeft = false;
  return {
    callback: () => {},
    ...sot.GetAndClearProductComponentBuffer(),
    /** Runs the first way out that the guest takes and no other, and none after the order's end. */
    leave: sot.whileThisOrder((way: () => unknown) => {
      if (!hasLeft) {
        hasLeft = true;
        way();
      }
    }),
    /** For a screen that was given nothing it can show. Without an order it leads to the start. */
    giveUp(screen: string, product: unknown): void {
      console.debug(`${screen}: the product handed over is of an unrecognised type`, product);
      void sot.GoToMenu();
    },
  };
}
