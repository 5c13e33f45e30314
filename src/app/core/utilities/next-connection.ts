/** What could not be loaded is worth another try with the next connection. */
export function withNextConnection(tryAgain: () => void): void {
  window.addEventListener('online', tryAgain, { once: true });
}
