import { computed, inject, linkedSignal, Signal } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { exhaustMap, filter, interval, Subject, switchMap, take } from 'rxjs';
import { AppEnvironmentConfig } from '../../../settings/app-environment-config';
import { ScreenAction } from '../../shell/page/screen-action';
import { injectContent } from '../../content/lists/inject-content';
import { UserHelperService } from '../../store/user/user-helper.service';
import type { BonusPointsView } from '../client/bonus-points';
import { CustomerPoints } from '../client/customer-points';
import type { UserWebvoucherViewModel } from '../client/web-voucher';
import { WebvoucherDetailService } from '../client/webvoucher-detail.service';
import { LoyaltyAccess } from '../parts/loyalty-access';
import { VoucherSheets } from '../voucher/voucher-sheets';
import { pointsIn } from './bonus-view-models';

/**
 * The points of an action as they grow, from the screen's first load until it is left. A tick is
 * skipped while the one before is unanswered.
 */
export function injectLivePoints(loaded: Signal<unknown>) {
  const customerPoints = inject(CustomerPoints);
  const polled = linkedSignal({
    source: loaded,
    computation: (): BonusPointsView | undefined => undefined,
  });
  toObservable(loaded)
    .pipe(
      filter(Boolean),
      take(1),
      switchMap(() => interval(AppEnvironmentConfig.BonusActionInterval)),
      exhaustMap(() => customerPoints.poll()),
      filter(Boolean),
      takeUntilDestroyed(),
    )
    .subscribe((view) => polled.set(view));
  return ({ id, points }: { id: number; points: number }) =>
    polled() ? pointsIn(polled(), id) : points;
}

/** The customer's voucher, with which points are collected and redeemed. */
export function injectBonusVoucher(screen: string) {
  const action = new ScreenAction();
  const access = inject(LoyaltyAccess);
  const sheets = inject(VoucherSheets);
  const userHelper = inject(UserHelperService);
  const voucherDetail = inject(WebvoucherDetailService);
  const removed = new Subject<void>();
  const loaded = linkedSignal(
    injectContent({
      log: [screen + '.getWebvoucherViewModel', 'webvoucherDetailService.GetWebvoucherQRCode'],
      load: async () => (userHelper.IsRegistered ? voucherDetail.GetWebvoucherQRCode() : null),
      reloadOn: [],
    }),
  );
  const voucher = computed(() => (loaded()?.webvoucherQRCode ? loaded() : null));

  /** The record may not have come, or the voucher was attached elsewhere since. */
  const askAccount = async () => {
    const card = await voucherDetail.GetWebvoucherQRCode(true);
    if (!card) {
      throw new Error('no customer record');
    }
    loaded.set(card);
  };

  /** Only who is known to have no voucher is led to where one is made. */
  const withVoucher = (use: (held: UserWebvoucherViewModel) => unknown) => {
    const goOn = () => {
      const held = voucher();
      return held ? use(held) : access.leadToVoucher();
    };
    void (voucher() || !userHelper.IsRegistered ? goOn() : action.run(askAccount, goOn));
  };

  return {
    voucher,
    /** The voucher's points have gone with it. */
    removed: removed.asObservable(),
    withVoucher,
    openQRCodeDialog: () =>
      withVoucher(async (held) => {
        if (await sheets.openQRCodeDialog(held)) {
          loaded.set(null);
          removed.next();
        }
      }),
  };
}
