import { localisedUnlessBlank } from '../../core/language/current-locale';

/** A day on which the order may be ready. */
export class OpenDayViewModel {
  constructor(
    /** Weekday and date: "Freitag, 18.12.2026". */
    readonly keyDE: string,
    /** "Friday, 12/18/2026" */
    readonly keyEN: string,
    /** A date text. */
    readonly value: string,
  ) {}

  get key(): string {
    return localisedUnlessBlank(this.keyDE, this.keyEN);
  }
}
