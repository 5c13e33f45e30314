import { parseUrl } from '../utilities/parse-url';

const allowed = ['http:', 'https:', 'mailto:', 'tel:'];

/**
 * Opens an address outside the app: on phones in the device's browser, else in a new window that
 * cannot reach back. Addresses come from records, so only these kinds open. False when the browser
 * held the window back.
 */
export function openOutside(address: string): boolean {
  const url = parseUrl(address, document.baseURI);
  if (!url || !allowed.includes(url.protocol)) {
    return true;
  }
  const isPhone = !!window.deviceBridge?.device;
  // A browser would take "_system" for a name, and use the window that it opened last once more.
  const opened = window.open(url.href, isPhone ? '_system' : '_blank');
  if (opened) {
    opened.opener = null;
  }
  // A phone hands the address to its own browser and gives no window.
  return opened !== null || isPhone;
}

export function isWebAddress(address: string): boolean {
  return /^https?:/i.test(address) && !!parseUrl(address);
}

/** Opens a page in place of the app: the one that it was opened from, or a payment's. */
export function leaveFor(address: string): void {
  if (isWebAddress(address)) {
    location.assign(address);
  }
}
