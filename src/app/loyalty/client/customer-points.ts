import { inject, Service } from '@angular/core';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { CoreLogService } from '../../core/log/core-log.service';
import { UserHelperService } from '../../store/user/user-helper.service';
import {
  BonusPointsKey,
  BonusPointsReply,
  BonusPointsView,
  lastPointActionOf,
  readBonusPoints,
} from './bonus-points';
import { WebVoucherService } from './web-voucher.service';

/** The customer's bonus points: kept on the device, and brought up to date by asking for changes. */
@Service()
export class CustomerPoints {
  private readonly log = inject(CoreLogService);
  private readonly environment = inject(CoreCOMService).environment;
  private readonly userHelper = inject(UserHelperService);
  private readonly webVoucher = inject(WebVoucherService);

  /** `undefined` for a guest, and offline when nothing is kept. */
  async read(): Promise<BonusPointsView | undefined> {
    if (!this.userHelper.IsRegistered) {
      return undefined;
    }
    const kept = await this.kept();
    if (kept) {
      return readBonusPoints(kept);
    }
    return this.environment.networkInformation.isOnline ? this.fetch() : undefined;
  }

  async fetch(): Promise<BonusPointsView> {
    return this.keep(await this.webVoucher.GetBounspoints());
  }

  /**
   * The current points; `undefined` when unavailable. On "no change" the stored points are
   * returned, since a late reply to the previous screen may have updated them.
   */
  async poll(): Promise<BonusPointsView | undefined> {
    if (!this.userHelper.IsRegistered) {
      return undefined;
    }
    try {
      const kept = await this.kept();
      const reply = await this.webVoucher.GetNewBounspoints(lastPointActionOf(kept));
      if (reply?.bonuspoints) {
        return this.keep(reply);
      }
      return kept ? readBonusPoints(kept) : undefined;
    } catch (error) {
      this.log.error('BonusSystemService.bonusActionInterval', 'try catch', error);
      return undefined;
    }
  }

  private kept(): Promise<BonusPointsReply | null | undefined> {
    return this.environment.valueStorage.get(0, BonusPointsKey);
  }

  private keep(reply: BonusPointsReply | null): BonusPointsView {
    this.environment.valueStorage
      .set(0, BonusPointsKey, reply)
      .catch((error) => this.log.error('CustomerPoints.keep', 'valueStorage.set', error));
    return readBonusPoints(reply);
  }
}
