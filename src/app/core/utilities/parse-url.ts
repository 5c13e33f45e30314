/** Undefined for a text that is no address. `URL.canParse` is missing before iOS 17. */
export function parseUrl(address: string, base?: string): URL | undefined {
  try {
    return new URL(address, base);
  } catch {
    return undefined;
  }
}
