/*
 * Turns the stored user record and the stored orders into plain view models, and writes the
 * personal part of the record back. Reads of the record go through loadedRecord, orders come from
 * the order history store, and both end in a mapping method that copies named fields only.
 * followOrderHistory builds on GetOrderHistory, so the same exclusions hold for a single read and
 * for a followed list.
 */
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { ContentType } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import { logFailure } from '../../core/log/log-failure';
import type { UserInfo } from '../../server/user-info';
import { injectStore } from '../../store/inject-store';
import type { UserDetailInfoViewModel } from '../../store/models/customer';
import type { OrderHistoryDataModel } from '../../store/models/order-history';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
import { loadedRecord } from '../../store/user/loaded-record';
import { followOrders, OrderHistoryViewModel } from '../orders/order-history';

export type PersonalData = Pick<UserDetailInfoViewModel, 'fname' | 'name' | 'gender'> & {
  bday_ymd?: number | null;
};

/**
 * Copies the named members and puts an empty string where one is null or undefined: fname null and
 * name 'Meier' give { fname: '', name: 'Meier' }. NoInfer lets the listed names alone decide
 * Member, so the record is checked against them.
 */
function texts<Member extends string>(
  record: Partial<Record<NoInfer<Member>, string | null>>,
  ...members: Member[]
): Record<Member, string> {
  const entries = members.map((member) => [member, record[member] ?? '']);
  return Object.fromEntries(entries);
}

const lines = ['co', 'address', 'addition', 'city', 'country'] as const;

@Injectable()
export class UserProfileDetailService {
  private readonly log = inject(CoreLogService);
  private readonly user = inject(ObjObsInjectHelper).quendoServer.User;
  private readonly orders = injectStore(ContentType.OrderHistory);

  /** As the backend has it now, or else as the device last read it. */
  async GetUserDetailInfoViewModel(): Promise<UserDetailInfoViewModel> {
    const tag = 'UserProfileDetailService.GetUserDetailInfoViewModel';
    // A failed first read leads to a second one without the flag. If that rejects too, the caller
    // gets the error.
    const record = await logFailure(
      this.log,
      tag,
      'GetUserInfo',
      loadedRecord(this.user, true),
    ).catch(() => loadedRecord(this.user));
    return this.mapToUserDetailInfoViewModel(record);
  }

  mapToUserDetailInfoViewModel(record: UserInfo): UserDetailInfoViewModel {
    const { bday_ymd, gender, email, further_addresses } = record;
    // Without further addresses the last spread adds nothing, so furtherAddress is absent and not
    // an empty array.
    return {
      ...texts(record, 'fname', 'name', 'telephone1', 'telephone_mobile', 'zip_code', ...lines),
      bday_ymd,
      gender,
      email,
      ...(further_addresses?.length && {
        furtherAddress: further_addresses.map((address) => ({
          ...texts(address, ...lines),
          id: address.token,
          zip_code: address.zip ?? '',
        })),
      }),
    };
  }

  async saveUserInfo({ fname, name, gender, bday_ymd }: PersonalData): Promise<void> {
    // A birthday of null or undefined is sent as 0.
    const saving = this.user.SaveUserInfo({ fname, name, gender, bday_ymd: bday_ymd || 0 });
    await logFailure(this.log, 'UserProfileDetailService.saveUserInfo', 'SaveUserInfo', saving);
  }

  /** In the store's order. */
  async GetOrderHistory(
    filter: (order: OrderHistoryDataModel) => boolean = () => true,
  ): Promise<OrderHistoryViewModel[]> {
    // Deleted orders and those with status 0 drop out before the given filter runs, so a caller
    // can narrow the list but not bring them back.
    return this.mapDataModelListToViewModelList(
      await this.orders.GetObjectsByFilter(
        (order) => !order.deleted && order.status !== 0 && filter(order),
      ),
    );
  }

  /** Null when the orders cannot be read. */
  followOrderHistory(): Observable<OrderHistoryViewModel[] | null> {
    // The catch sits inside the reading function, so followOrders receives a failed read as a
    // value and not as a rejection.
    return followOrders(this.orders, () => this.GetOrderHistory().catch(() => null));
  }

  mapDataModelListToViewModelList(orders: OrderHistoryDataModel[]): OrderHistoryViewModel[] {
    return orders.map(
      ({ id, order_at, order_at_ymd, order_type, loc_label_de, payment_amount, currency }) => ({
        id,
        order_at,
        order_at_ymd,
        order_type,
        loc_label_de,
        payment_amount,
        currency,
      }),
    );
  }
}
