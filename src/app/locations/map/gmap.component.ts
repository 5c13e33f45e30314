/*
 * Chooses between two maps for the same entries. The constructor requests the maps script when a
 * key is configured, and the service signal then decides which child the template builds. Both
 * children get the same three inputs, with the mixed entries already split into locations and
 * positions of the guest.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { AppEnvironmentConfig } from '../../../settings/app-environment-config';
import { CoreLogService } from '../../core/log/core-log.service';
import { LocationViewModel } from '../data/location-view-models';
import type { CurrentPosition } from './map-pin';
import { loadMapService } from './map-service';
import { PlainMapComponent } from './plain-map.component';
import { ServiceMapComponent } from './service-map.component';

/** Shows locations on the maps service's map or on the plain one. All need coordinates. */
@Component({
  selector: 'GMapComponent',
  imports: [PlainMapComponent, ServiceMapComponent],
  host: { '[class]': 'className()' },
  template: `
    @if (service() === 'ready') {
      @defer (on immediate) {
        <qd-servicemap
          [locationData]="locations()"
          [positions]="positions()"
          [fitBounds]="fitBounds()"
        />
      }
    } @else if (service() === 'missing') {
      <qd-plainmap
        [locationData]="locations()"
        [positions]="positions()"
        [fitBounds]="fitBounds()"
      />
    }
  `,
  styles: `
    :host {
      display: grid;
    }
  `,
})
export class GMapComponent {
  readonly locationData = input.required<(LocationViewModel | CurrentPosition)[]>();
  /** Without it the view stays where it is when the entries change. */
  readonly fitBounds = input(true);
  readonly className = input('');

  /**
   * The presence of the property tells the two kinds of entry apart, whatever its value; the type
   * guard narrows the list for the children.
   */
  protected readonly locations = computed(() =>
    this.locationData().filter(
      (entry): entry is LocationViewModel => !('isCurrentLocation' in entry),
    ),
  );
  protected readonly positions = computed(() =>
    this.locationData().filter((entry) => 'isCurrentLocation' in entry),
  );

  /**
   * Starts as missing, so without a key the plain map shows at once. While loading, neither branch
   * of the template matches and nothing is drawn.
   */
  protected readonly service = signal<'loading' | 'ready' | 'missing'>('missing');

  constructor() {
    const log = inject(CoreLogService);
    if (AppEnvironmentConfig.GoogleAPIKey) {
      this.service.set('loading');
      // Ready must wait for this promise, because the service map creates google.maps objects
      // while it is being constructed. A failure is logged and ends at the plain map.
      loadMapService().then(
        () => this.service.set('ready'),
        (error) => {
          log.error('GMapComponent', 'loadMapService', error);
          this.service.set('missing');
        },
      );
    }
  }
}
