import { ActivatedRouteSnapshot, ViewTransitionInfo } from '@angular/router';

/** How one screen follows another: from the side, or faded in once the former one has faded out. */
export type ScreenMotion = 'from-right' | 'from-left' | 'fade';

/** Areas in which list and detail slide sideways into each other. */
const areas = ['location', 'coupon', 'event', 'news', 'bonus', 'user'];

/** By the animation keys that the routes carry. None between screens that share a key. */
export function screenMotion(from?: string, to?: string): ScreenMotion | undefined {
  if (from && from === to) {
    return undefined;
  }
  if (areas.some((area) => from === area + 'Out' && to === area + 'In')) {
    return 'from-right';
  }
  const isDetail = areas.some((area) => from === area + 'In' && to === area + 'Out');
  return isDetail || to === 'userIn' || to === 'servicecallIn' ? 'from-left' : 'fade';
}

let nextMotion: ScreenMotion | undefined;

/** The screen inside the frame. */
function framedScreen(root: ActivatedRouteSnapshot): ActivatedRouteSnapshot | null | undefined {
  return root.firstChild?.routeConfig?.path === '' ? root.firstChild.firstChild : undefined;
}

/**
 * The leaving screen moves as a picture of itself, above everything and out of the way of taps; the
 * entering one is on the page from the first moment. Browsers that cannot do this just switch.
 */
export function beginScreenMotion({ transition, from, to }: ViewTransitionInfo): void {
  const [leaving, entering] = [framedScreen(from), framedScreen(to)];
  const page = document.getElementById('page');
  nextMotion =
    page &&
    leaving &&
    entering &&
    leaving.routeConfig !== entering.routeConfig &&
    !matchMedia('(prefers-reduced-motion: reduce)').matches
      ? screenMotion(leaving.data['animation'], entering.data['animation'])
      : undefined;
  if (nextMotion) {
    page!.style.viewTransitionName = 'screen-' + nextMotion;
  } else {
    transition.skipTransition();
  }
}

/** Called with the entering screen as soon as it stands. */
export function finishScreenMotion(page: HTMLElement, screen: Element | null): void {
  page.style.viewTransitionName = '';
  if (nextMotion) {
    screen?.classList.add('screen-' + nextMotion);
    nextMotion = undefined;
  }
}
