import { Component, computed, input, output } from '@angular/core';
import { RouterLink } from '@angular/router';
import { ServiceMode } from '../../core/enumerations';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { CoreImageDirective } from '../../core/pictures/core-image.directive';
import {
  addressOf,
  LocationViewModel,
  distanceText,
  WebshopLocationViewModel,
} from '../data/location-view-models';

const services = [
  { mode: ServiceMode.Viewing, sign: 'tessaro-menu.svg', name: 'Viewing' },
  { mode: ServiceMode.OrderToTable, sign: 'tessaro-tisch.svg', name: 'OrderToTable' },
  { mode: ServiceMode.TakeAway, sign: 'tessaro-abholen.svg', name: 'TakeAway' },
  { mode: ServiceMode.Delivery, sign: 'tessaro-liefern.svg', name: 'Delivery' },
];

/**
 * A location in a list. It leads to a page where it is given a link, else a tap anywhere chooses it.
 * The heart goes inside: `<qd-locationcard><qd-favoritebutton /></qd-locationcard>`.
 */
@Component({
  selector: 'qd-locationcard',
  imports: [CoreImageDirective, InlineSVGDirective, LangKeyDirective, RouterLink],
  templateUrl: './location-card.component.html',
  styleUrl: './location-card.component.scss',
})
export class LocationCardComponent {
  readonly location = input.required<LocationViewModel | WebshopLocationViewModel>();
  readonly link = input<unknown[]>();
  /** Text key of what the hours are for. */
  readonly hoursTitle = input('phGlobal_OpenTime');
  readonly hours = input<string>();
  /** In kilometres. */
  readonly distance = input<number>();
  readonly chosen = output<void>();

  protected readonly address = computed(() => addressOf(this.location().model));
  protected readonly services = computed(() =>
    services.filter(({ mode }) => this.location().model.offersService(mode)),
  );
  protected readonly distanceText = computed(() => distanceText(this.distance()));
}
