/*
 * Offers the lists for day, time and delivery country and loads the location of the basket. It
 * keeps no choice of its own: a tap goes to `BasketTimes` or `WebshopService`, and the `selected`
 * marks are read back from there. An effect settles on a country when the list of countries
 * changes, so one is chosen and saved before the guest taps anything.
 */
import { Component, computed, effect, inject, resource, untracked } from '@angular/core';
import { WebShopMode } from '../../core/enumerations';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { localisedUnlessBlank } from '../../core/language/current-locale';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { ItemListComponent, SelectItem } from '../../core/widgets/item-list.component';
import { LocationService } from '../../locations/data/location.service';
import type { DeliveryCountry } from '../../store/models/webshop-settings';
import { WebshopService } from '../order/webshop.service';
import { BasketTimes } from './basket-times';
import { BasketService } from './basket.service';

/** Where and when: the location, the table, the day and time, the country that goods are sent to. */
@Component({
  selector: 'qd-basketheader',
  imports: [ItemListComponent, LangKeyDirective],
  templateUrl: './basket-header.component.html',
  styleUrl: './basket-header.component.scss',
})
export class BasketHeaderComponent {
  private readonly language = inject(CoreLanguageService);
  private readonly locations = inject(LocationService);
  protected readonly webshop = inject(WebshopService);
  protected readonly basket = inject(BasketService);
  protected readonly times = inject(BasketTimes);

  /**
   * A resource does not load while its params are undefined, so null has to be turned into that.
   */
  private readonly locationId = computed(() => this.webshop.locationID ?? undefined);
  /** The service logs a failure; the order still knows the location's name. */
  protected readonly basketLocation = resource({
    params: this.locationId,
    // With null in place of the error, the resource ends as resolved and not in its error state.
    loader: ({ params: id }) =>
      this.locations.GetWebshopLocationViewModelByID(id).catch(() => null),
  });

  protected readonly choices = computed(() => {
    const isDelivery = this.webshop.getServiceMode() === WebShopMode.Delivery;
    const hasTimes = this.basket.hasTimeSelection();
    // A list without entries is dropped together with its label. Without a time selection but with
    // two countries, just the country list remains.
    return [
      {
        key: isDelivery ? 'phWebshop_Liefertag_Label' : 'phWebshop_Abholtag_Label',
        items: hasTimes ? this.days() : [],
      },
      {
        key: isDelivery
          ? 'phWebshop_Lieferzeit_NextDay_Label'
          : 'phWebshop_Abholzeit_NextDay_Label',
        items: hasTimes ? this.slots() : [],
      },
      { key: 'phWebshop_PleaseChooseDeliveryCountry', items: this.countries() },
    ]
      .filter(({ items }) => items.length)
      .map(({ key, items }) => ({ key, items, name: this.language.value(key) }));
  });

  private readonly deliveryCountries = computed(() => this.webshop.getDeliveryCountries());

  constructor() {
    effect(() => {
      const countries = this.deliveryCountries();
      // Only the list of countries may start this again. If the current country were tracked,
      // selecting one here could run the effect once more.
      untracked(() => {
        const named = (name?: string) => countries.find(({ country_de }) => country_de === name);
        // The present choice wins if the list still has it, then 'Deutschland', then the first
        // entry. With Österreich and Schweiz and nothing chosen, it is Österreich.
        const country =
          named(this.webshop.DestinationCountry?.country_de) ??
          named('Deutschland') ??
          countries.at(0);
        // An empty list yields undefined, and the former choice stays untouched.
        if (country) {
          this.selectDeliveryCountry(country);
        }
      });
    });
  }

  private days(): SelectItem[] {
    // `key` is the text to show; `value` is compared and handed on.
    return this.times.locationOpenDays().map(({ key, value }) => ({
      label: key,
      selected: value === this.times.selecectedOpenDay(),
      select: () => void this.times.setRequestOrderDay(value),
    }));
  }

  private slots(): SelectItem[] {
    // Compared by identity: a slot is marked only if `chosen` returns the very object of this
    // list, not an equal one.
    return this.times.serviceOpenTimeViewModels().map((time) => ({
      label: time.display,
      selected: time === this.times.chosen(),
      select: () => this.times.setRequestServiceTime(time),
    }));
  }

  private countries(): SelectItem[] {
    // The label follows the language, but the match uses the German name and so holds in each
    // language.
    return this.deliveryCountries().map((country) => ({
      label: localisedUnlessBlank(country.country_de, country.country_en),
      selected: country.country_de === this.webshop.DestinationCountry?.country_de,
      select: () => this.selectDeliveryCountry(country),
    }));
  }

  /**
   * Used by the effect and by taps, so a preselected country is saved just like a chosen one.
   */
  private selectDeliveryCountry(country: DeliveryCountry): void {
    this.webshop.selectDeliveryCountry(country);
    void this.webshop.saveToStorage();
  }
}
