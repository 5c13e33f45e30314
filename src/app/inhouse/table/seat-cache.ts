/*
 * Stores the guest's seat on the device and reads it back. `CacheData` stamps the seat with the
 * time, and `LoadCachedData` rebuilds it and uses that stamp to decide whether it still counts. A
 * seat that no longer does is removed and reported as null, like a missing one.
 */
import { inject, Service } from '@angular/core';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { CoreLogService } from '../../core/log/core-log.service';
import { logFailure } from '../../core/log/log-failure';
import { CoreUtils } from '../../core/utilities/core-utils';
import { seatCacheKey } from '../../webshop/order/table-summary';
import { InHouseOrderData } from './seat';

const hive = 0;
const lifetime = 24 * 60 * 60_000;

/**
 * A seat stored at 10:00 counts until just before 10:00 the next day. A negative age, as after the
 * clock was set back, is refused too, and so is a seat without a token or location.
 */
function isUsable(seat: InHouseOrderData, now: Date): boolean {
  const age =
    now.getTime() - CoreUtils.GetMomentFromInt(seat.cachedAt_YMD, seat.cachedAt_HMS).getTime();
  return age >= 0 && age < lifetime && !!seat.userToken && !!seat.tableData?.location;
}

/** Keeps the seat on the device for a day after it was last taken or left. */
@Service()
export class SeatCache {
  private readonly log = inject(CoreLogService);
  private readonly environment = inject(CoreCOMService).environment;

  /**
   * Writes the stamp into the caller's own seat and stores a shallow copy. The caller does not
   * wait, and a failure is only logged.
   */
  CacheData(seat: InHouseOrderData): void {
    const now = new Date();
    seat.cachedAt_YMD = CoreUtils.GetYMDFromMoment(now);
    seat.cachedAt_HMS = CoreUtils.GetHMSFromMoment(now);
    this.environment.valueStorage
      .set(hive, seatCacheKey, { ...seat })
      .catch((error) => this.log.error('InHouseOrderService.CacheData', 'catch', error));
  }

  CleanupCacheData(): Promise<void> {
    return this.environment.valueStorage
      .remove(hive, seatCacheKey)
      .catch((error) => this.log.error('InHouseOrderService.CleanupCacheData', 'catch', error));
  }

  async LoadCachedData(): Promise<InHouseOrderData | null> {
    const stored = await logFailure(
      this.log,
      'InHouseOrderService.LoadCachedData',
      'valueStorage.get',
      this.environment.valueStorage.get<InHouseOrderData>(hive, seatCacheKey),
    );
    if (!stored) {
      return null;
    }
    // The stored copy is a plain object; a new instance supplies the defaults for fields it lacks.
    const seat = Object.assign(new InHouseOrderData(), stored);
    if (!isUsable(seat, new Date())) {
      // Awaited so that a late removal cannot delete a seat that the caller stores next.
      await this.CleanupCacheData();
      return null;
    }
    return seat;
  }
}
