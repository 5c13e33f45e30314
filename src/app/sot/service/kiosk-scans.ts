import { inject, Service } from '@angular/core';
import { Subject } from 'rxjs';
import { CoreLogService } from '../../core/log/core-log.service';
import { announce, receivedTag } from './bridge/announce';
import { CommunicationState, CommunicationStatus } from './bridge/communication-state';
import { readCard, readCoupon, readPager } from './bridge/frames';
import { InactivityWatch } from './inactivity-watch';
import { KioskLink } from './kiosk-link';
import { KioskOrder } from './kiosk-order';

const scans = {
  card: {
    state: CommunicationStatus.wait_scan_card,
    frame: '$11:card',
    tag: 'SOTService.SOTConnectionSendScanCard',
    prefix: 'msg:card_info > ',
  },
  pager: {
    state: CommunicationStatus.wait_scan_pager,
    frame: '$13:pager',
    tag: 'SOTService.SOTConnectionSendScanPager',
    prefix: 'msg:pager > ',
  },
  coupon: {
    state: CommunicationStatus.wait_scan_coupon,
    frame: '$15:raw_scan',
    tag: 'SOTService.SOTConnectionSendScanCoupon',
    prefix: 'msg:coupon > ',
  },
};

export type ScanKind = keyof typeof scans;

/** Operation cards, pagers and coupons, as the bridge's scanner reads them. */
@Service()
export class KioskScans {
  private readonly log = inject(CoreLogService);
  private readonly state = inject(CommunicationState);
  private readonly link = inject(KioskLink);
  private readonly order = inject(KioskOrder);
  private readonly watch = inject(InactivityWatch);

  private readonly cards = new Subject<boolean>();
  private readonly pagers = new Subject<boolean>();
  private readonly coupons = new Subject<string | undefined>();
  readonly evScanCardDone = this.cards.asObservable();
  readonly evScanPagerDone = this.pagers.asObservable();
  readonly evScanCouponDone = this.coupons.asObservable();

  /** A scan that was requested while the request could not be sent. */
  private wish?: ScanKind;
  /** The step of the pending scan that a printer error has blocked. */
  private missed?: 'result' | 'cancel';

  /** A scan that cannot begin now begins as soon as the link is idle. */
  request(kind: ScanKind): void {
    const { state, frame, tag } = scans[kind];
    if (!this.state.expect(CommunicationStatus.free, tag)) {
      this.wish = this.pending === kind && this.missed !== 'cancel' ? undefined : kind;
    } else if (this.link.send(tag, frame)) {
      this.wish = undefined;
      this.state.setComunicationStatus(state);
    } else {
      this.wish = kind;
    }
  }

  SOTConnectionSendCancelScanning(): void {
    this.wish = undefined;
    this.cancel();
  }

  /** For a page that is left: ends its own scan, if that is still pending, and no other. */
  StopScan(kind: ScanKind): void {
    if (this.wish === kind) {
      this.wish = undefined;
    }
    if (this.pending === kind) {
      this.cancel();
      this.sendWish();
    }
  }

  /** At the end of an order, and when its payment begins. */
  abort(): void {
    if (this.pending) {
      this.cancel();
    }
    this.wish = undefined;
  }

  /** The printer works again, or the link is open again to a bridge that may have forgotten. */
  resume(isNewLink: boolean): void {
    const { missed, pending } = this;
    this.missed = undefined;
    if (missed === 'cancel') {
      this.cancel();
    } else if (pending && (missed || isNewLink)) {
      this.link.send(scans[pending].tag, scans[pending].frame);
    }
    this.sendWish();
  }

  /** Whether the result of that kind is awaited. If so, the link is idle from here on. */
  accepts(kind: ScanKind): boolean {
    const { state, prefix } = scans[kind];
    this.watch.userActionDetected(true);
    if (this.state.expect(state, receivedTag, prefix)) {
      this.state.setComunicationStatus(CommunicationStatus.free);
      return true;
    }
    if (this.pending === kind) {
      this.missed ??= 'result';
    }
    return false;
  }

  _setCard(data: string): void {
    const tag = 'SOTService._setCard';
    const card = data === 'no_card' ? null : this.parsed(tag, readCard, data, null);
    this.order.card.set(card);
    announce(this.cards, !!card, this.log, tag, '_evScanCardDone');
    this.sendWish();
  }

  _setPager(data: string): void {
    const tag = 'SOTService._setPager';
    this.order.pagerNo = data === 'no_pager' ? 0 : this.parsed(tag, readPager, data, 0);
    announce(this.pagers, this.order.pagerNo !== 0, this.log, tag, '_evScanPagerDone');
    this.sendWish();
  }

  _scanCoupon(data: string): void {
    const tag = 'SOTService._scanCoupon';
    const code = data === 'no_coupon' ? '0' : this.parsed(tag, readCoupon, data, 'none');
    announce(this.coupons, code, this.log, tag, '_evScanCouponDone');
    this.sendWish();
  }

  private get pending(): ScanKind | undefined {
    return (Object.keys(scans) as ScanKind[]).find((kind) => scans[kind].state === this.state.base);
  }

  private cancel(): void {
    const tag = 'SOTService.SOTConnectionSendCancelScanning';
    if (this.state.refuses(tag)) {
      this.missed = 'cancel';
      return;
    }
    // A payment in progress keeps its state: in the free state the bridge's reset would be ignored.
    if (this.state.isScanning) {
      this.state.setComunicationStatus(CommunicationStatus.free);
    } else {
      this.log.error(
        tag,
        'comunication_status is not waiting for card, pager or coupon',
        this.state.value,
      );
    }
    this.link.send(tag, '$80:cancel');
  }

  private sendWish(): void {
    if (this.wish && this.state.hasComunicationStatus(CommunicationStatus.free)) {
      this.request(this.wish);
    }
  }

  private parsed<T>(tag: string, read: (data: string) => T, data: string, otherwise: T): T {
    try {
      return read(data);
    } catch (error) {
      this.log.error(tag, 'catch parse data', data, error);
      return otherwise;
    }
  }
}
