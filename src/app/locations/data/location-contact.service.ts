import { inject, Service } from '@angular/core';
import { AppEnvironmentConfig } from '../../../settings/app-environment-config';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { openOutside } from '../../core/environment/outside-links';
import { CoreLogService } from '../../core/log/core-log.service';
import { addressOf, LocationDetailViewModel, LocationViewModel } from './location-view-models';
import { LocationService } from './location.service';

/** Milliseconds after which the guest's last position is too old to use. */
const positionLifetime = 60_000;

type Location = LocationViewModel | LocationDetailViewModel;

/** In "+49 (0)7531 …" the zero is dialled only without the country's code. */
export function phoneAddress(phone_no: string): string {
  return 'tel:' + phone_no.replace(/(\d\s*)\(0\)/, '$1').replace(/[^+\d]/g, '');
}

/** The ways to a location that lead out of the app. */
@Service()
export class LocationContactService {
  private readonly log = inject(CoreLogService);
  private readonly environment = inject(CoreCOMService).environment;
  private readonly locations = inject(LocationService);

  onPhoneCallAction({ phone_no }: Location): void {
    const tag = 'LocationContactService.onPhoneCallAction';
    if (this.environment.client.isMobile) {
      this.environment.phoneCall.dial(
        phone_no,
        (code) => this.log.error(tag, 'dial', code),
        () => this.log.info(tag, 'dial', 'done'),
      );
    } else {
      location.href = phoneAddress(phone_no);
    }
  }

  openEMailApp({ mail }: Location): void {
    location.href = 'mailto:' + mail;
  }

  /** On the restaurant's own page; where it has none, by phone or mail. */
  openReservation(location: Location): void {
    const homepage = location.model.homepage?.trim();
    if (homepage) {
      openOutside(/^https?:/i.test(homepage) ? homepage : 'https://' + homepage);
    } else if (location.phone_no) {
      this.onPhoneCallAction(location);
    } else if (location.mail) {
      this.openEMailApp(location);
    }
  }

  /** The route and the place itself; on a phone without location services only the route. */
  async showWay(location: LocationDetailViewModel): Promise<void> {
    const { client, Diagnostic } = this.environment;
    if (!client.isMobile) {
      // A browser may allow only one new window for each tap.
      this.onDirectionRequest(location);
      this.openMapMarker(location);
      return;
    }
    if (await Diagnostic?.isLocationEnabled().catch(() => false)) {
      this.openMapMarker(location);
    }
    this.onDirectionRequest(location);
  }

  /** Browsers open windows only within the tap, so the way starts where the guest was last seen. */
  onDirectionRequest({ latitude, longitude }: Location): void {
    const from = this.locations.lastPosition;
    const isThere = from && Date.now() - from.takenAt < positionLifetime;
    const start = isThere ? `saddr=${from.latitude},${from.longitude}` : '';
    openOutside(`${AppEnvironmentConfig.RouteServiceURI}?${start}&daddr=${latitude},${longitude}`);
  }

  /** By its address, or by its bare position where it has none. */
  openMapMarker(location: LocationDetailViewModel): void {
    const { street, latitude, longitude, label } = location;
    const maps = AppEnvironmentConfig.RouteServiceURI;
    if (street) {
      openOutside(`${maps}/search/?api=1&query=${encodeURIComponent(addressOf(location))}`);
    } else if (latitude !== 0 || longitude !== 0) {
      openOutside(`${maps}?q=${latitude},${longitude}(${encodeURIComponent(label)})`);
    }
  }
}
