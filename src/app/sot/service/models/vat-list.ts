/**
 * Sums gross amounts and the tax they contain by rate. `addVat` and `merge` both end in `add`,
 * which finds the entry by its exact percentage.
 */
export interface SOTVatEntry {
  percentage: number;
  /** Gross. */
  amount: number;
  /** What of the amount is tax. */
  vat: number;
}

/** One entry for each rate, the highest first. */
export class SOTVatList {
  readonly vats: SOTVatEntry[] = [];

  addVat(percentage: number, amount: number): void {
    // Takes the tax out of a gross amount: 119 at 19 percent gives 119 * 19 / 119 = 19.
    this.add({ percentage, amount, vat: (amount * percentage) / (100 + percentage) });
  }

  merge(other: SOTVatList): this {
    other.vats.forEach((entry) => this.add(entry));
    return this;
  }

  private add({ percentage, amount, vat }: SOTVatEntry): void {
    const entry = this.vats.find((known) => known.percentage === percentage);
    if (entry) {
      entry.amount += amount;
      entry.vat += vat;
    } else {
      // A new object, so that a merged list shares no entry with its source.
      this.vats.push({ percentage, amount, vat });
      this.vats.sort((a, b) => b.percentage - a.percentage);
    }
  }
}
