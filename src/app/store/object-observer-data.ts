/** Says whose store it is: a location's, or a location's product range. */
export abstract class ObjectObserverData {
  abstract readonly intern_data: { tes_cus_nr: number; sortiment?: string };
  abstract GetKey(): string;
}

export class ProductObserverData extends ObjectObserverData {
  readonly intern_data: { tes_cus_nr: number; sortiment: string };

  constructor(location: number, sortiment: string) {
    super();
    // Upper case makes 'a' and 'A' the same range, in the key as well as in `intern_data`.
    this.intern_data = { tes_cus_nr: location, sortiment: sortiment.toUpperCase() };
  }

  /**
   * Location 4711 with range 'a' gives `4711_A`, so each range of a location has a key of its own.
   */
  GetKey(): string {
    return `${this.intern_data.tes_cus_nr}_${this.intern_data.sortiment}`;
  }
}

export class LocationObserverData extends ObjectObserverData {
  readonly intern_data: { tes_cus_nr: number };

  constructor(location: number) {
    super();
    this.intern_data = { tes_cus_nr: location };
  }

  GetKey(): string {
    // The location's number alone, such as `4711`, without the underscore of a product key.
    return String(this.intern_data.tes_cus_nr);
  }
}
