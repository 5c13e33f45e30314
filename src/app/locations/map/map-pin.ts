/** Where the guest is, as an entry among a map's locations. */
export interface CurrentPosition {
  isCurrentLocation: true;
  latitude: number;
  longitude: number;
}

/** The address of a restaurant's pin in the company's colour. The maps service takes only pictures. */
export function mapPin(): string {
  const colour = getComputedStyle(document.documentElement).getPropertyValue('--brand-strong');
  const drawing = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 60 96">
    <path d="M30 94C22 72 2 54 2 30a28 28 0 0 1 56 0c0 24-20 42-28 64Z" fill="${colour}" stroke="#fff" stroke-width="3"/>
    <path d="M17 16v8a6 6 0 0 0 12 0v-8m-6 0v30m19 0V16c-5 3-7 10-7 18h7" fill="none" stroke="#fff" stroke-width="3" stroke-linecap="round" stroke-linejoin="round"/>
  </svg>`;
  return 'data:image/svg+xml,' + encodeURIComponent(drawing);
}

/** The address of the pin for the guest's own position. */
export function positionPin(): string {
  const colour = getComputedStyle(document.documentElement).getPropertyValue('--brand-ink');
  const drawing = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 60 96">
    <circle cx="30" cy="76" r="16" fill="${colour}" stroke="#fff" stroke-width="6"/>
  </svg>`;
  return 'data:image/svg+xml,' + encodeURIComponent(drawing);
}
