import { computed, Service, signal } from '@angular/core';
import { filter, firstValueFrom, Subject } from 'rxjs';

/** Where the device keeps the seat. */
export const seatCacheKey = 'inHouseOrder';

/** What badges and landing pages show of the guest's table; a fresh one stands for no seat. */
export class TableUiData {
  /** As the scanned code has it. */
  table_no = '';
  place_no = 0;
  user_nickname = '';
  group_name = '';
  group_code = '';
  customer_count = 0;
  open_amount = 0;
  /** In currency units. */
  open_price = 0;

  get isGroup(): boolean {
    return !!this.group_code;
  }
}

/** All that the frame knows of the table. Most guests have no seat and never load the rest. */
@Service()
export class TableSummary {
  private readonly summary = signal(new TableUiData());
  private readonly changes = new Subject<TableUiData>();
  private arrivals: Promise<unknown> = Promise.resolve();

  readonly current = this.summary.asReadonly();
  readonly changed = this.changes.asObservable();
  readonly hasSeat = computed(() => this.summary().place_no > 0);

  publish(values: Partial<TableUiData>): void {
    const summary = Object.assign(new TableUiData(), values);
    if (JSON.stringify(summary) !== JSON.stringify(this.summary())) {
      this.summary.set(summary);
      this.changes.next(summary);
    }
  }

  /** Announces work that may seat the guest, such as the return to the table after a reload. */
  expect<Result>(arrival: Promise<Result>): Promise<Result> {
    this.arrivals = Promise.allSettled([this.arrivals, arrival]);
    return arrival;
  }

  /** Whether the guest has a seat, once that is decided. */
  async whenSeated(): Promise<boolean> {
    if (!this.hasSeat()) {
      await Promise.race([this.arrivals, firstValueFrom(this.changed.pipe(filter(this.hasSeat)))]);
    }
    return this.hasSeat();
  }
}
