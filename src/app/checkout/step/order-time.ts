import { inject, Injectable } from '@angular/core';
import { ServiceTimes } from '../../webshop/order/service-times';
import { WebshopService } from '../../webshop/order/webshop.service';
import { handoverOf, wantedTimeOf } from '../../webshop/rules/purchase-order';
import { OrderSubmission } from './order-submission';

/** The time that the order under payment is wanted for. It is checked right before the order is sent. */
@Injectable()
export class OrderTime {
  private readonly times = inject(ServiceTimes);
  private readonly webshop = inject(WebshopService);
  private readonly submission = inject(OrderSubmission);

  isOffered(): Promise<boolean> {
    return this.times.canMake(this.wanted);
  }

  /** Asks for a new time until it is one that the kitchen can keep, or the guest gives up. */
  async confirm(): Promise<boolean> {
    if (!this.submission.order()) {
      // Another tab has changed the basket, or has paid it.
      return false;
    }
    if (await this.isOffered()) {
      return true;
    }
    if (!(await this.times.askForNewTime(this.wanted))) {
      return false;
    }
    this.submission.change(handoverOf(this.webshop.serviceOrderTime, this.webshop.orderASAP));
    return this.confirm();
  }

  private get wanted(): Date | null {
    const order = this.submission.order();
    return order ? wantedTimeOf(order) : null;
  }
}
