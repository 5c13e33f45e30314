export class GeoPosition {
  constructor(
    readonly success = false,
    readonly longitude = 0,
    readonly latitude = 0,
    readonly accuracy = 0,
  ) {}
}
