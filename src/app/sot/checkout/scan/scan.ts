import { DestroyRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Observable } from 'rxjs';
import { ScanKind } from '../../service/kiosk-scans';
import { SOTService } from '../../service/sot.service';

/** The scan that a page waits for: asked for when the page opens, and stopped when it is left. */
export function injectScan<Result>(
  kind: ScanKind,
  results: Observable<Result>,
  take: (result: Result) => void,
) {
  const sot = inject(SOTService);
  const page = inject(DestroyRef);
  const request = {
    card: sot.SOTConnectionSendScanCard,
    pager: sot.SOTConnectionSendScanPager,
    coupon: sot.SOTConnectionSendScanCoupon,
  }[kind];
  let isWaiting = false;

  const ask = sot.whileThisOrder(() => {
    if (!page.destroyed) {
      isWaiting = true;
      request();
    }
  });
  const cancel = () => {
    isWaiting = false;
    sot.SOTConnectionSendCancelScanning();
  };

  results.pipe(takeUntilDestroyed()).subscribe(
    sot.whileThisOrder((result: Result) => {
      isWaiting = false;
      take(result);
    }),
  );
  page.onDestroy(() => sot.StopScan(kind));
  ask();

  return {
    ask,
    cancel,
    /** Asks again once the notice is closed, or at once if it cannot open. */
    askAfter(openNotice: (then: () => void) => boolean): void {
      if (!openNotice(ask)) {
        ask();
      }
    },
    /** Lets the guest type instead, unless they do so already or the page is leading on. */
    giveWayTo: sot.whileThisOrder((typing: () => void) => {
      if (isWaiting) {
        cancel();
        typing();
      }
    }),
  };
}
