/*
 * Works out when an order may be ready, and takes the guest's choice into the order. Opening hours
 * come from the location for the service mode in the order state; cycle and lead time come from
 * the state itself. getTimes returns its list and also writes it to the state, where choose later
 * puts the chosen time. askForNewTime runs the whole round: it builds the times, asks in a sheet
 * and hands the answer to choose. Mode and location have to be in the state before a location is
 * read.
 */
import { inject, Service } from '@angular/core';
import { WebShopMode } from '../../core/enumerations';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { fillPlain } from '../../core/markup/fill';
import {
  BottomSheetHelperService,
  SheetHeight,
} from '../../dialogs/sheet/bottom-sheet-helper.service';
import { LocationService } from '../../locations/data/location.service';
import type { LocationDataModel } from '../../store/models/location';
import { definitionOf } from '../../store/models/ordertype-definitions';
import type { OpenDayViewModel } from '../rules/open-day-view-model';
import {
  dateText,
  isInTime,
  isSoon,
  openDaysOf,
  ServiceTimeViewModel,
  slotsOf,
  tableSlotsOf,
} from '../rules/service-times';
import type { NewOrderTimeData } from '../sheets/set-new-order-time-dialog.component';
import { OrderSettings } from './order-settings';
import { OrderState } from './order-state';

/** When the order may be ready. What needs the location rejects when that cannot be read. */
@Service()
export class ServiceTimes {
  private readonly language = inject(CoreLanguageService);
  private readonly bottomSheet = inject(BottomSheetHelperService);
  private readonly locations = inject(LocationService);
  private readonly settings = inject(OrderSettings);
  private readonly state = inject(OrderState);
  /**
   * Number of the latest getTimes call. A slower, earlier call finds a higher number here when it
   * ends and leaves the state alone.
   */
  private newestBuild = 0;

  /** Null where guests order only for today. */
  async getOpenDays(): Promise<OpenDayViewModel[] | null> {
    const { order_day_limit } = await this.settings.getWebshopSettings();
    // A limit of 0 or none gives null, and the location is not read for it.
    return order_day_limit
      ? openDaysOf(await this.readLocation(), this.mode, new Date(), order_day_limit)
      : null;
  }

  /** The times of the service day that a date text falls on; without one, of the current day. */
  async getTimes(dayText = ''): Promise<ServiceTimeViewModel[]> {
    // Counted before the first await, so that calls are numbered in the order they were made and
    // not in the order they finish.
    const build = ++this.newestBuild;
    const [location, settings] = await Promise.all([
      this.readLocation(),
      this.settings.getWebshopSettings(),
    ]);
    const { mode } = this;
    const now = new Date();
    const day = dayText ? new Date(dayText) : now;
    // Days are compared as business days of the location. A time shortly after midnight may still
    // belong to the day before, which a comparison of calendar dates would miss.
    const ymd = location.businessDay(day, mode);
    const isToday = ymd === location.businessDay(now, mode);
    const hours = location.GetOpenTimes(day, mode);
    const { serviceCycletime, serviceLeadTime } = this.state.place();
    // At a table the slots come from the hours and the current time alone, and are shown under a
    // fixed label; cycle and lead time count only for the other modes.
    const times =
      mode === WebShopMode.OrderToTable
        ? tableSlotsOf(hours, now).map((slot) => this.named(slot, 'phWebshop_InHause_Time'))
        : slotsOf(hours, serviceCycletime, serviceLeadTime, now);

    const { serviceHours, timeSources } = definitionOf(mode) ?? {};
    const offersAsap = !!timeSources && settings[timeSources.asap];
    // The end is exclusive: with hours from 11:00 to 14:00, 14:00 sharp counts as closed.
    const isOpenNow = isToday && hours.some(({ start, end }) => start <= now && now < end);
    if (times.length && offersAsap && isOpenNow) {
      // A copy of the first slot goes in front, so the slot itself can still be picked by its
      // time.
      times.unshift(this.asSoonAsPossible(times[0], now));
    } else if (!times.length && serviceHours) {
      // The empty value marks a message instead of a time: choose turns it into null, and
      // askForNewTime filters it out.
      times.push({ display: this.language.value(serviceHours.noTimeLeft), value: '', asap: false });
    }

    // An outdated call still returns its list to its caller; it just doesn't overwrite the newer
    // one in the state.
    if (build === this.newestBuild) {
      const openDay = location.GetOpenDayForYMD(ymd, mode);
      this.state.changePlace({
        openTimeService: openDay.open ? openDay.times : [],
        serviceOpenTimeViewModels: times,
      });
    }
    return times;
  }

  /** The offered day that the chosen time lies on; past midnight that is the day before. */
  async findChosenDay(days: readonly OpenDayViewModel[]): Promise<OpenDayViewModel | undefined> {
    const chosen = this.state.place().serviceOrderTime;
    if (!chosen) {
      return undefined;
    }
    const location = await this.readLocation();
    const dayOf = (date: Date) => location.businessDay(date, this.mode);
    return days.find(({ value }) => dayOf(new Date(value)) === dayOf(chosen));
  }

  choose({ value, asap }: ServiceTimeViewModel): void {
    this.state.orderASAP.set(asap);
    this.state.changePlace({ serviceOrderTime: value ? new Date(value) : null });
  }

  /** Whether an order for this time may still be sent. */
  async canMake(time: Date | null): Promise<boolean> {
    // Modes without a time selection pass before the location is read. In the others a missing
    // time gives false.
    if (!definitionOf(this.mode)?.hasTimeSelection) {
      return true;
    }
    const location = await this.readLocation();
    const { serviceLeadTime } = this.state.place();
    return (
      !!time && isInTime(time, location.GetOpenTimes(time, this.mode), serviceLeadTime, new Date())
    );
  }

  /**
   * Offers the times of the current day, or else those left on the day of the time that has passed.
   * Takes the guest's answer into the order. Null or nothing leaves the order as it was.
   */
  async askForNewTime(passed: Date | null): Promise<ServiceTimeViewModel | null | undefined> {
    const timesOf = async (day?: string) => (await this.getTimes(day)).filter(({ value }) => value);
    let times = await timesOf();
    // The second attempt is made only if the current day has nothing left. Both go through
    // getTimes, so the state then holds the list that was built last.
    if (!times.length && passed) {
      times = await timesOf(dateText(passed));
    }
    const time = await this.bottomSheet.ask<NewOrderTimeData, ServiceTimeViewModel | null>(
      import('../sheets/set-new-order-time-dialog.component').then(
        (file) => file.SetNewOrderTimeDialogComponent,
      ),
      { panelClass: SheetHeight.full, data: { times } },
    );
    if (time) {
      this.choose(time);
    }
    return time;
  }

  /**
   * The mode must have been chosen before; the assertion doesn't check it.
   */
  private get mode(): WebShopMode {
    return this.state.serviceMode()!;
  }

  private named(time: ServiceTimeViewModel, key: string): ServiceTimeViewModel {
    return { ...time, display: this.language.value(key) };
  }

  private asSoonAsPossible(first: ServiceTimeViewModel, now: Date): ServiceTimeViewModel {
    // Where the first slot is not soon, the text has to name its time, or the guest would expect
    // the order earlier.
    const namesTime = !isSoon(first, now);
    const key = namesTime ? 'phWebshop_AsSoonAsPossible_From' : 'phWebshop_AsSoonAsPossible';
    const display = fillPlain(this.language.value(key), { time: first.display });
    return { ...first, display, asap: true, namesTime };
  }

  private async readLocation(): Promise<LocationDataModel> {
    const { locationID } = this.state.place();
    return (await this.locations.GetWebshopLocationInfoViewModel(this.mode, locationID!)).model;
  }
}
