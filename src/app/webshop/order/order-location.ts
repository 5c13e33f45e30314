/*
 * Keeps a map of currency symbols by location and reads single members of the chosen location's
 * record on demand. The symbol is computed from that map and the order's place, so a change to
 * either updates it. It stays undefined until follow() has run and a read has brought locations.
 */
import { computed, inject, Service, signal } from '@angular/core';
import { startWith, switchMap } from 'rxjs';
import { ContentType } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import { OrderState } from './order-state';
import { injectStore } from '../../store/inject-store';

/** What an order asks of its location's record. */
@Service()
export class OrderLocation {
  private readonly log = inject(CoreLogService);
  private readonly state = inject(OrderState);
  private readonly store = injectStore(ContentType.Location);
  /** By location, in the store's order. */
  private readonly currencySymbols = signal<ReadonlyMap<number, string>>(new Map());

  /** Before a location is chosen, the first one's. */
  readonly currencySymbol = computed(() => {
    const symbols = this.currencySymbols();
    const [first] = symbols.values();
    // A null or unknown location ID finds no entry and falls back to the first symbol; with an
    // empty map that is undefined.
    return symbols.get(this.state.place().locationID!) ?? first;
  });

  follow(): void {
    // The first read starts at once, and a later change discards the result of one still running.
    this.store.ObserveChanges.pipe(
      startWith(undefined),
      switchMap(() => this.readCurrencySymbols()),
    ).subscribe((symbols) => this.currencySymbols.set(symbols));
  }

  /** "" without a location. */
  async read(member: 'phone_no' | 'street' | 'currencySymbol'): Promise<string> {
    const { locationID } = this.state.place();
    if (locationID === null) {
      return '';
    }
    const record = await this.store.GetObject(locationID);
    if (!record) {
      throw new Error(`no location ${locationID}`);
    }
    return record[member] ?? '';
  }

  private async readCurrencySymbols(): Promise<ReadonlyMap<number, string>> {
    const tag = 'WebshopService.constructor';
    const step = '_locationObsServ.GetAllObjects';
    try {
      const locations = await this.store.GetAllObjects();
      if (!locations.length) {
        this.log.error(tag, step, 'No Location to determine currency from');
      }
      return new Map(locations.map((location) => [location.tes_cus_nr, location.currencySymbol]));
    } catch (error) {
      this.log.error(tag, step, error);
      // Keeps the symbols known so far; an error passed on would end the subscription in follow().
      return this.currencySymbols();
    }
  }
}
