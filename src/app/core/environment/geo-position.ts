export class GeoPosition {
  /** In milliseconds, like `Date.now`. */
  readonly takenAt = Date.now();

  constructor(
    readonly success = false,
    readonly longitude = 0,
    readonly latitude = 0,
    readonly accuracy = 0,
  ) {}
}
