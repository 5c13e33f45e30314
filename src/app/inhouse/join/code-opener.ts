import { inject, Injectable } from '@angular/core';
import { WebShopMode } from '../../core/enumerations';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';
import { WebshopService } from '../../webshop/order/webshop.service';
import { InHouseOrderService } from '../table/in-house-order.service';

/** Opens a scanned or typed table code. Provided by the screen, together with its overlay. */
@Injectable()
export class CodeOpener {
  private readonly overlay = inject(OverlaySpinnerService);
  private readonly webshop = inject(WebshopService);
  private readonly inHouseOrder = inject(InHouseOrderService);
  private running?: Promise<void>;

  /** Asks first when a basket or a table would be lost. A second call meanwhile starts nothing. */
  open(code: string): Promise<void> {
    this.running ??= this.askAndOpen(code).finally(() => (this.running = undefined));
    return this.running;
  }

  private async askAndOpen(code: string): Promise<void> {
    const goesOn = await new Promise<boolean>((answer) => {
      void this.webshop.openWarningResetBasketDialogIfNeed(0, WebShopMode.OrderToTable, answer);
    });
    if (goesOn) {
      await this.overlay.during(this.inHouseOrder.tryOpenTableCode(code));
    }
  }
}
