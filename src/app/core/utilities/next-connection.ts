/** Calls `tryAgain` when the device next comes online. */
export function withNextConnection(tryAgain: () => void): void {
  window.addEventListener('online', tryAgain, { once: true });
}

/** Resolves once the device is online. For prefetching, which can wait. */
export function whenOnline(): Promise<void> {
  return new Promise((resolve) => (navigator.onLine ? resolve() : withNextConnection(resolve)));
}
