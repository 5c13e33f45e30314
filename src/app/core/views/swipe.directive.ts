import { Directive } from '@angular/core';
import { outputFromObservable } from '@angular/core/rxjs-interop';
import { Subject } from 'rxjs';

const shortestWay = 60;
const longestTime = 500;

/** Events that an inner swipe directive has handled; outer ones ignore them. */
const taken = new WeakSet<Event>();

/**
 * Sideways swipes of one finger: `<div (swipeRight)="navigateBack()">`. Scrolling stays the
 * browser's: it cancels the pointer, also where something inside scrolls sideways.
 */
@Directive({
  selector: '[swipeLeft], [swipeRight]',
  host: {
    '[style.touch-action]': '"pan-y pinch-zoom"',
    '(pointerdown)': 'begin($event)',
    '(pointercancel)': 'start = undefined',
    '(pointerup)': 'end($event)',
  },
})
export class SwipeDirective {
  private readonly left = new Subject<PointerEvent>();
  private readonly right = new Subject<PointerEvent>();
  protected start?: PointerEvent;

  /** Both outputs carry the event of the finger being lifted. */
  readonly swipeLeft = outputFromObservable(this.left);
  readonly swipeRight = outputFromObservable(this.right);

  /** A second finger ends the swipe. */
  protected begin(event: PointerEvent): void {
    const isFinger = event.isPrimary && event.pointerType !== 'mouse';
    this.start = isFinger ? event : undefined;
  }

  protected end(event: PointerEvent): void {
    const { start } = this;
    this.start = undefined;
    if (!start || taken.has(event) || event.timeStamp - start.timeStamp > longestTime) {
      return;
    }
    const way = event.clientX - start.clientX;
    const height = Math.abs(event.clientY - start.clientY);
    const swipe = way < 0 ? this.left : this.right;
    if (Math.abs(way) >= Math.max(shortestWay, 2 * height) && swipe.observed) {
      taken.add(event);
      swipe.next(event);
    }
  }
}
