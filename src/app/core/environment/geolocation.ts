import { within } from '../utilities/time-limit';
import { GeoPosition } from './geo-position';

export class Geolocation {
  /** The limit holds also while the browser still asks for permission, when its own does not run. */
  currentPosition(
    enableHighAccuracy: boolean,
    timeout: number,
    maximumAge: number,
  ): Promise<GeoPosition> {
    const position = new Promise<GeoPosition>((resolve, reject) =>
      navigator.geolocation.getCurrentPosition(
        ({ coords }) =>
          resolve(new GeoPosition(true, coords.longitude, coords.latitude, coords.accuracy)),
        ({ message }) => reject(new Error(message)),
        { enableHighAccuracy, timeout, maximumAge },
      ),
    );
    return within(timeout, position, new Error('No position in time'));
  }
}
