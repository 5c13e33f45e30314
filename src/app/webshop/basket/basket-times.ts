import { computed, effect, inject, Injectable, Signal, signal, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { scan } from 'rxjs';
import { WebShopMode } from '../../core/enumerations';
import { currentLocale } from '../../core/language/current-locale';
import { CoreLogService } from '../../core/log/core-log.service';
import { definitionOf } from '../../store/models/ordertype-definitions';
import { RestorePoint } from '../order/restore-point';
import { ServiceTimes } from '../order/service-times';
import { WebshopService } from '../order/webshop.service';
import type { OpenDayViewModel } from '../rules/open-day-view-model';
import type { ServiceTimeViewModel } from '../rules/service-times';

/** The choice of day and time on one basket screen. The chosen time itself belongs to the order. */
@Injectable()
export class BasketTimes {
  private readonly log = inject(CoreLogService);
  private readonly webshop = inject(WebshopService);
  private readonly times = inject(ServiceTimes);
  private readonly restorePoint = inject(RestorePoint);
  private readonly location = computed(() => this.webshop.locationID);
  /** Another tab may have chosen another time. */
  private readonly takeOvers = toSignal(
    this.webshop.orderTakenOver.pipe(scan((count) => count + 1, 0)),
  );
  private readonly isEmpty = computed(() => !this.webshop.getShippingCartItems().length);
  private newestLoad = 0;

  readonly status = signal<'loading' | 'ready' | 'failed'>('loading');
  readonly locationOpenDays = signal<readonly OpenDayViewModel[]>([]);
  readonly selecectedOpenDay = signal('');
  readonly serviceOpenTimeViewModels = computed(() => this.webshop.getLocationPickupTime() ?? []);
  readonly chosen = computed(() => this.findChosen(this.serviceOpenTimeViewModels()));

  /** Offers current times whenever the basket is shown. Behind a later step it chooses none. */
  follow(isShown: Signal<boolean>): void {
    effect(() => {
      // The texts of the times follow the language.
      currentLocale();
      this.takeOvers();
      // A new order begins without a time, and may begin while the basket is shown.
      this.isEmpty();
      const hasTimes = !!definitionOf(this.webshop.getServiceMode())?.serviceHours;
      if (isShown() && hasTimes && this.location() !== null) {
        void untracked(() => this.reload());
      }
    });
  }

  /** Days and times as they are offered now. What the guest has chosen stays while it is offered. */
  reload(): Promise<void> {
    return this.load(async () => {
      const isAtTable = this.webshop.getServiceMode() === WebShopMode.OrderToTable;
      const days = (!isAtTable && (await this.times.getOpenDays())) || [];
      this.locationOpenDays.set(days);
      return ((await this.times.findChosenDay(days)) ?? days.at(0))?.value ?? '';
    });
  }

  setRequestOrderDay(day: string): Promise<void> {
    return this.load(async () => day, true);
  }

  setRequestServiceTime(time: ServiceTimeViewModel): void {
    this.times.choose(time);
  }

  private async load(findDay: () => Promise<string>, isAsked = false): Promise<void> {
    const load = ++this.newestLoad;
    this.status.set('loading');
    try {
      const day = await findDay();
      if (load !== this.newestLoad) {
        return;
      }
      this.selecectedOpenDay.set(day);
      const offered = await this.times.getTimes(day);
      if (load === this.newestLoad) {
        const choose = () => this.times.choose(this.findChosen(offered) ?? offered[0]);
        if (isAsked) {
          choose();
        } else {
          this.restorePoint.withoutSaving(choose);
        }
        this.status.set('ready');
      }
    } catch (error) {
      const tag = 'BasketComponent.initialShippingCartData';
      this.log.error(tag, '_webShopService.getOpenDays()', error);
      if (load === this.newestLoad) {
        this.status.set('failed');
      }
    }
  }

  private findChosen(offered: readonly ServiceTimeViewModel[]): ServiceTimeViewModel | undefined {
    const { orderASAP, serviceOrderTime } = this.webshop;
    return offered.find(
      ({ asap, value }) => asap === orderASAP && Date.parse(value) === serviceOrderTime?.getTime(),
    );
  }
}
