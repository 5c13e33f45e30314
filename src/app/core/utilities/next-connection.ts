/** What could not be loaded is worth another try with the next connection. */
export function withNextConnection(tryAgain: () => void): void {
  window.addEventListener('online', tryAgain, { once: true });
}

/** For what is fetched ahead, and can wait. */
export function whenOnline(): Promise<void> {
  return new Promise((resolve) => (navigator.onLine ? resolve() : withNextConnection(resolve)));
}
