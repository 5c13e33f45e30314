import { Service } from '@angular/core';
import type { UserWebvoucherBalance } from '../../store/models/order-data';

/** The signed-in customer's web voucher. */
@Service()
export class WebVoucherService {
  GetWebVoucherBalanceViewModel(): Promise<UserWebvoucherBalance | null> {
    return Promise.resolve(null);
  }
}
