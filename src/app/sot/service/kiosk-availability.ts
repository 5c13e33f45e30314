/*
 * Keeps two versions of a location's stock: the latest one read from the store, and the one that
 * all answers are given from. A change in the store replaces only the pending version, and
 * UseNewAvailability() publishes it, so the answers hold still between two calls. follow() does
 * the first load and then asks the server again every 60 seconds. The count query applies the
 * reserve, and the other queries build on it or on the blacklist.
 */
import { DestroyRef, inject, Service, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { interval } from 'rxjs';
import { ContentType } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import { readStock, Stock } from '../../menu/catalogue/stock';
import { injectStore } from '../../store/inject-store';
import { KioskTerminal } from './kiosk-terminal';

const refreshInterval = 60_000;
const plenty: Stock = { counts: new Map(), blacklist: new Set() };

/** What the location has left. It never changes in the middle of an order. */
@Service()
export class KioskAvailability {
  private readonly log = inject(CoreLogService);
  private readonly terminal = inject(KioskTerminal);
  private readonly destroyRef = inject(DestroyRef);
  private readonly store = injectStore(ContentType.ArticleAvailabililty);

  private pending = plenty;
  private readonly current = signal(plenty);

  /** Starts following the stock. Until then, everything counts as available. */
  async follow(enoughSince: number): Promise<void> {
    // A failed first refresh rejects here, before anything is subscribed, so a second call does
    // not double the subscriptions.
    await this.store.RefreshObjectsFromServer(enoughSince);
    this.store.ObserveChanges.pipe(takeUntilDestroyed(this.destroyRef)).subscribe(
      () => void this.onArticleAvailbilityUpdate(),
    );
    await this.onArticleAvailbilityUpdate();
    this.UseNewAvailability();
    interval(refreshInterval)
      .pipe(takeUntilDestroyed(this.destroyRef))
      // Offline the refresh fails at once; it is repeated at the next interval.
      .subscribe(() => void this.store.RefreshObjectsFromServer().catch(() => undefined));
  }

  UseNewAvailability(): void {
    this.current.set(this.pending);
  }

  /** What may still be sold; -1: not counted. */
  AvailabilityGetProductCount(productId: number): number {
    const count = this.current().counts.get(productId);
    // With a reserve of 2, a count of 5 gives 3 and a count of 1 gives 0, not -1, which would read
    // as not counted.
    const reserve = this.terminal.settings().model.min_product_availability ?? 0;
    // The backend too says -1 for plenty.
    return count === undefined || Number.isNaN(count) || count === -1
      ? -1
      : Math.max(count - reserve, 0);
  }

  AvailabilityIsProductInStock(productId: number): boolean {
    // Products that are not counted, at -1, pass as in stock.
    return this.AvailabilityGetProductCount(productId) !== 0;
  }

  AvailabilityIsProductBlacklisted(productId: number): boolean {
    return this.current().blacklist.has(productId);
  }

  AvailabilityIsProductAvailable(productId: number): boolean {
    return (
      this.AvailabilityIsProductInStock(productId) &&
      !this.AvailabilityIsProductBlacklisted(productId)
    );
  }

  private async onArticleAvailbilityUpdate(): Promise<void> {
    const tag = 'SOTService.onArticleAvailbilityUpdate';
    try {
      const [record] = await this.store.GetObjectsByFilter(
        ({ location }) => location === this.terminal.location,
      );
      const reject = () => this.log.error(tag, 'aaIDs and aaCounts should be the same length');
      // Without a record for the location nothing is limited. When the read throws, the former
      // pending stock stays.
      this.pending = record ? readStock(record, reject) : plenty;
    } catch (error) {
      this.log.error(tag, '_articleAvailabilityObsServ.GetObjectsByFilter()', error);
    }
  }
}
