/** Each measurement gives the milliseconds it took. */
export interface Parts {
  /** First sync of a location's products into its store. */
  syncProducts(location: number, range: string): Promise<number>;
  /** The same reply, parsed and stored once. */
  parseAndStore(location: number, range: string): Promise<number>;
}

declare global {
  interface Window {
    parts: Parts;
  }
}
