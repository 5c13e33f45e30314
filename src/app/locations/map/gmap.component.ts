import { Component, inject, input, signal } from '@angular/core';
import { AppEnvironmentConfig } from '../../../settings/app-environment-config';
import { CoreLogService } from '../../core/log/core-log.service';
import { LocationViewModel } from '../data/location-view-models';
import { loadMapService } from './map-service';
import { PlainMapComponent } from './plain-map.component';
import { ServiceMapComponent } from './service-map.component';

/** Locations on a map, whichever there is; all need coordinates. */
@Component({
  selector: 'GMapComponent',
  imports: [PlainMapComponent, ServiceMapComponent],
  template: `
    @if (service() === 'ready') {
      @defer (on immediate) {
        <qd-servicemap [locationData]="locationData()" />
      }
    } @else if (service() === 'missing') {
      <qd-plainmap [locationData]="locationData()" />
    }
  `,
  styles: `
    :host {
      display: grid;
    }
  `,
})
export class GMapComponent {
  readonly locationData = input.required<LocationViewModel[]>();

  protected readonly service = signal<'loading' | 'ready' | 'missing'>('missing');

  constructor() {
    const log = inject(CoreLogService);
    if (AppEnvironmentConfig.GoogleAPIKey) {
      this.service.set('loading');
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
