import { Observable, Subject } from 'rxjs';
import type { CoreLogService } from '../log/core-log.service';
import { within } from '../utilities/time-limit';
import { GeoPosition } from './geo-position';

/** How long the browser may ask the guest for permission. */
const longestQuestion = 30_000;

/** Not known where the browser cannot tell, which counts as no. */
async function isPermitted(): Promise<boolean> {
  try {
    return (await navigator.permissions.query({ name: 'geolocation' })).state === 'granted';
  } catch {
    return false;
  }
}

function positionOf({ coords }: GeolocationPosition): GeoPosition {
  return new GeoPosition(true, coords.longitude, coords.latitude, coords.accuracy);
}

export class Geolocation {
  constructor(private readonly log: CoreLogService) {}

  /**
   * The browser's time limit holds for finding the position. It does not run while the browser asks
   * for permission, so that wait has a limit of its own.
   */
  async currentPosition(
    enableHighAccuracy: boolean,
    timeout: number,
    maximumAge: number,
  ): Promise<GeoPosition> {
    const limit = (await isPermitted()) ? timeout : longestQuestion;
    const position = new Promise<GeoPosition>((resolve, reject) =>
      navigator.geolocation.getCurrentPosition(
        (position) => resolve(positionOf(position)),
        ({ message }) => reject(new Error(message)),
        { enableHighAccuracy, timeout, maximumAge },
      ),
    );
    return within(limit, position, new Error('No position in time'));
  }

  /** Every fix from now on; no stream where the watch cannot be started. */
  watchPosition(
    enableHighAccuracy = false,
    timeout = Infinity,
    maximumAge = 0,
  ): Observable<GeoPosition> | undefined {
    const tag = 'Geolocation.watchPosition';
    const positions = new Subject<GeoPosition>();
    try {
      navigator.geolocation.watchPosition(
        (position) => positions.next(positionOf(position)),
        (error) => {
          this.log.error(tag, 'Fehler beim Überwachen der Position', error);
          positions.error(error);
        },
        { enableHighAccuracy, timeout, maximumAge },
      );
      return positions;
    } catch (error) {
      this.log.error(tag, 'Koordinaten konnten nicht überwacht werden', error);
      return undefined;
    }
  }
}
