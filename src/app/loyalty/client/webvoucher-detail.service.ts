/*
 * Passes balance and card data from `WebVoucherService` and the customer record on to the screens,
 * and logs failures under its own method names. It keeps no data itself; whether a balance is
 * fetched or comes from the device is decided in `WebVoucherService`.
 */
import { inject, Service } from '@angular/core';
import { CoreLogService } from '../../core/log/core-log.service';
import { logFailure } from '../../core/log/log-failure';
import type { UserInfo } from '../../server/user-info';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
import type { UserWebvoucherViewModel, WebVoucherBalanceViewModel } from './web-voucher';
import { WebVoucherService } from './web-voucher.service';

/** What the voucher and bonus screens show of the customer's card. */
@Service()
export class WebvoucherDetailService {
  private readonly log = inject(CoreLogService);
  private readonly helper = inject(ObjObsInjectHelper);
  private readonly webVoucher = inject(WebVoucherService);

  GetWebvoucherBalanceViewModel(): Promise<WebVoucherBalanceViewModel | undefined> {
    return logFailure(
      this.log,
      'WebvoucherDetailService.GetWebvoucherBalanceViewModel',
      'GetWebVoucherBalanceViewModel',
      this.webVoucher.GetWebVoucherBalanceViewModel(),
    );
  }

  /**
   * Reads just the device, even when online, so the result may be older than the current balance.
   */
  GetWebVoucherBalanceViewModelFromStorage(): Promise<WebVoucherBalanceViewModel | undefined> {
    return logFailure(
      this.log,
      'WebvoucherDetailService.GetWebVoucherBalanceViewModelFromStorage',
      'GetWebVoucherBalanceViewModelFromStorage',
      this.webVoucher.GetWebVoucherBalanceViewModelFromStorage(),
    );
  }

  /**
   * `force` is handed on unchanged to the lookup of the customer record.
   */
  async GetWebvoucherQRCode(force = false): Promise<UserWebvoucherViewModel | null> {
    const record = await logFailure(
      this.log,
      'WebvoucherDetailService.GetWebvoucherQRCode',
      'quendoServer.User.GetUserInfo()',
      this.helper.quendoServer.User.GetUserInfo(force),
    );
    return this.mapToUserWebvoucherViewModel(record);
  }

  /**
   * Null means that there is no record at all. A record without a card gives empty strings, which
   * `qrContentOf` turns into an empty code.
   */
  mapToUserWebvoucherViewModel(record: UserInfo | undefined): UserWebvoucherViewModel | null {
    return record
      ? {
          webvoucherQRCode: record.card_qr_code_url ?? '',
          webvoucherNumber: record.card_number ?? '',
        }
      : null;
  }
}
