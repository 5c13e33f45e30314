/** Each measurement gives the milliseconds it took. */
export interface Parts {
  /** First sync of a location's products into its store. */
  syncProducts(location: number, range: string): Promise<number>;
  /** The same reply, parsed and stored once. */
  parseAndStore(location: number, range: string): Promise<number>;
  /** One tap on a product until the order is kept, with so many other lines in the basket. */
  addToBasket(location: number, lines: number): Promise<number>;
}

declare global {
  interface Window {
    parts: Parts;
  }
}
