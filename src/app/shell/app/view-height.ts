import { publishFreeShare } from '../../core/environment/page-backgrounds';

const smallestHeight = 400;

/**
 * Writes the unit of the frame's heights: a hundredth of what is visible between the safe areas.
 * Beside it, the shares of a page layer that is wider than its content.
 */
export function setViewHeight(): void {
  const body = getComputedStyle(document.body);
  const inset = (side: string) => parseInt(body.getPropertyValue(`--safe-area-inset-${side}`)) || 0;
  const usable = Math.max(window.innerHeight - inset('bottom') - inset('top'), smallestHeight);
  const { style } = document.documentElement;
  style.setProperty('--vh', usable / 100 + 'px');
  publishFreeShare();
}
