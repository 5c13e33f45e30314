const mainColumn = () => document.getElementById('maincontent');
const routeLayer = () => document.querySelector<HTMLElement>('.routeMainLayer');

/** The share of the layer's width, in percent, that the narrower column leaves free, else 0. */
function freeShare(): number {
  const width = routeLayer()?.offsetWidth ?? 0;
  const taken = mainColumn()?.offsetWidth ?? width;
  return taken < width ? Math.round((100 * (width - taken)) / width) : 0;
}

/** Where the main column lies, for styles. None uses it yet. Without free space nothing changes. */
export function publishFreeShare(): void {
  const share = freeShare();
  if (share) {
    document.documentElement.style.setProperty('--lpercent', `${share}%`);
    document.documentElement.style.setProperty('--rpercent', `${100 - share}%`);
  }
}

/** Everything that would cover a camera picture behind the page. */
const backgrounds = () => [
  mainColumn(),
  routeLayer(),
  // No page has these two yet.
  document.querySelector('.mat-drawer-container'),
  document.querySelector('.mat-drawer-content'),
];

export function hidePageBackgrounds(): void {
  if (!document.documentElement.style.getPropertyValue('--lpercent')) {
    publishFreeShare();
  }
  backgrounds().forEach((element) => element?.classList.add('hide-background'));
  // No style uses this class yet.
  routeLayer()?.classList.toggle('gradient-background', freeShare() > 0);
}

export function restorePageBackgrounds(): void {
  backgrounds().forEach((element) => element?.classList.remove('hide-background'));
  routeLayer()?.classList.remove('gradient-background');
}
