import { Component, computed, input, output } from '@angular/core';
import { RouterLink } from '@angular/router';
import { ServiceMode } from '../../core/enumerations';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { CoreImageDirective } from '../../core/pictures/core-image.directive';
import { definitionOf } from '../../store/models/ordertype-definitions';
import {
  addressOf,
  LocationViewModel,
  distanceText,
  WebshopLocationViewModel,
} from '../data/location-view-models';

const { Delivery, OrderToTable, TakeAway, Viewing } = ServiceMode;
/** Those that a card names, in its order. */
const services = [Viewing, OrderToTable, TakeAway, Delivery].map((mode) => ({
  mode,
  sign: definitionOf(mode)!.iconFilename,
  name: ServiceMode[mode],
}));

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
