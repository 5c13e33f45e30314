/**
 * Holds coordinates together with the moment the object was made. Without arguments it is an
 * unsuccessful position at 0, 0, and the setters leave `takenAt` as it was.
 */
export class GeoPosition {
  /** In milliseconds, like `Date.now`. */
  readonly takenAt = Date.now();

  constructor(
    public success = false,
    public longitude = 0,
    public latitude = 0,
    public accuracy = 0,
  ) {}

  setSuccess(success: boolean): void {
    this.success = success;
  }

  setLongitude(longitude: number): void {
    this.longitude = longitude;
  }

  setLatitude(latitude: number): void {
    this.latitude = latitude;
  }

  setAccuracy(accuracy: number): void {
    this.accuracy = accuracy;
  }
}
