/*
 * Reads a single order and the picture of its location from the stores and shapes both for the
 * screen. `follow` is the live path: it runs `GetOrderDetailViewModel` at once and again after
 * each change in the order store. The location is a separate, single read.
 */
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { ContentType, DateFormat } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import { logFailure } from '../../core/log/log-failure';
import { photoPath } from '../../core/pictures/image-path';
import { DateFormatHelper } from '../../core/utilities/date-format-helper';
import { injectStore } from '../../store/inject-store';
import {
  OrderDetailViewModel,
  OrderHistoryDataModel,
  OrderLocationViewModel,
} from '../../store/models/order-history';
import { followOrders } from './order-history';

@Injectable()
export class OrderDetailService {
  private readonly log = inject(CoreLogService);
  private readonly orders = injectStore(ContentType.OrderHistory);
  private readonly locations = injectStore(ContentType.Location);

  /** Null while the order is not there or cannot be read. */
  follow(id: number): Observable<OrderDetailViewModel | null> {
    // The rejection is turned into null inside the read, because an error reaching the stream
    // would end it and later changes would no longer arrive.
    return followOrders(this.orders, () =>
      this.GetOrderDetailViewModel(id).then(
        (order) => order ?? null,
        () => null,
      ),
    );
  }

  GetOrderDetailViewModel(id: number): Promise<OrderDetailViewModel | undefined> {
    return logFailure(
      this.log,
      'OrderDetailService. _orderHistoryObsServ.GetObject',
      '_orderHistoryObsServ.GetObject',
      this.orders.GetObject(id).then((order) => order && mapDataModelToDetailViewModel(order)),
    );
  }

  async GetOrderLocationViewModel(locationId: number): Promise<OrderLocationViewModel | undefined> {
    const location = await logFailure(
      this.log,
      'OrderDetailService._locationObsServ.GetObject',
      '_locationObsServ.GetObject',
      this.locations.GetObject(locationId),
    );
    // A location that is not found is passed on as undefined, without building a picture path.
    return (
      location && {
        locationId,
        location_image: photoPath(ContentType.Location, locationId, location),
      }
    );
  }
}

function mapDataModelToDetailViewModel(order: OrderHistoryDataModel): OrderDetailViewModel {
  // The formatted `order_at` must come last to win over the date in `order`. Copying into a new
  // object leaves the stored order with its original date.
  return Object.assign(new OrderDetailViewModel(), order, {
    order_at: DateFormatHelper.MomentAsString(order.order_at, DateFormat.DDMMYYYY_HHMM),
  });
}
