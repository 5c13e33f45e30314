import {
  afterNextRender,
  Component,
  DestroyRef,
  ElementRef,
  inject,
  input,
  ViewEncapsulation,
  signal,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  filter,
  fromEvent,
  interval,
  merge,
  NEVER,
  startWith,
  Subject,
  switchMap,
  takeUntil,
  timer,
} from 'rxjs';

/**
 * Slides side by side. A finger, a mouse or the focus moves them, and after a while the next one
 * comes by itself.
 */
@Component({
  selector: 'qd-carousel',
  template: `<ng-content />`,
  styleUrl: './carousel.component.scss',
  // The slides are the parent's own elements.
  encapsulation: ViewEncapsulation.None,
  host: {
    '[style.--slides-in-view]': 'slidesPerView()',
    '[class.endless]': 'endless()',
    '(pointerdown)': 'drag($event)',
    '(dragstart)': '$event.preventDefault()',
  },
})
export class CarouselComponent {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly drags = new Subject<void>();
  /** Where the slides stood when the guest began to drag them. */
  private heldAt = 0;
  private settling?: ReturnType<typeof setTimeout>;

  readonly slidesPerView = input(1);
  /** Milliseconds that a slide stays; with 0 nothing moves by itself. */
  readonly delay = input(0);
  /** Once the guest has swiped, nothing moves by itself any more. */
  readonly stopsOnSwipe = input(false);
  /** Moves under the mouse and the focus, too, and where the device's animations are off. */
  readonly movesAlways = input(false);
  /**
   * Pixels up to which a press of the mouse is still a click. More for a touch screen that counts as
   * a mouse, because a finger slips.
   */
  readonly clickTolerance = input(5);
  /**
   * Behind the last slide comes the first, and before the first the last. For slides without dots, of
   * which one is in view.
   */
  readonly endless = input(false);

  private readonly position = signal(0);
  /** Index of the first slide in view. */
  readonly current = this.position.asReadonly();

  constructor() {
    const destroyRef = inject(DestroyRef);
    afterNextRender(() => {
      const { element } = this;
      fromEvent(element, 'scroll')
        .pipe(takeUntilDestroyed(destroyRef))
        .subscribe(() => this.position.set(Math.round(element.scrollLeft / this.slideWidth)));
      if (this.endless()) {
        // The browser would let a swipe run on unseen, and take the next tap for the touch that ends it.
        fromEvent(element, 'touchmove', { passive: false })
          .pipe(
            filter(({ cancelable }) => cancelable && element.classList.contains('dragged')),
            takeUntilDestroyed(destroyRef),
          )
          .subscribe((move) => move.preventDefault());
      }
      const isStill = matchMedia('(prefers-reduced-motion: reduce)').matches;
      if (!this.delay() || (isStill && !this.movesAlways())) {
        return;
      }
      // The browser takes the pointer over when a finger begins to scroll.
      const swipes = merge(this.drags, fromEvent(element, 'pointercancel'));
      fromEvent(element, 'scroll')
        .pipe(
          startWith(undefined),
          switchMap(() => interval(this.delay())),
          takeUntil(this.stopsOnSwipe() ? swipes : NEVER),
          takeUntilDestroyed(destroyRef),
        )
        .subscribe(() => this.moveOn());
    });
  }

  show(index: number): void {
    this.scrollTo(index * this.slideWidth);
  }

  /** Behind the last slide comes the first. */
  next(): void {
    this.makeRoom(this.element.scrollLeft + this.slideWidth);
    const { scrollLeft, clientWidth, scrollWidth } = this.element;
    const isAtEnd = scrollLeft + clientWidth > scrollWidth - 2;
    this.scrollTo(isAtEnd ? 0 : scrollLeft + this.slideWidth);
  }

  /** Before the first slide comes the last. */
  previous(): void {
    const { scrollLeft, scrollWidth } = this.element;
    this.scrollTo(scrollLeft < 2 ? scrollWidth : scrollLeft - this.slideWidth);
  }

  private moveOn(): void {
    const isHovered = matchMedia('(hover: hover)').matches && this.element.matches(':hover');
    if (this.movesAlways() || !(isHovered || this.element.matches(':focus-within'))) {
      this.next();
    }
  }

  protected drag({ pointerType, isPrimary, button, clientX: start }: PointerEvent): void {
    const { element } = this;
    const canMove = element.scrollWidth > element.clientWidth;
    // The browser scrolls under a finger, but not beyond an end.
    const isDrag = pointerType === 'mouse' || (this.endless() && isPrimary);
    if (!isDrag || button !== 0 || !canMove) {
      return;
    }
    this.heldAt = element.scrollLeft;
    const tolerance = this.clickTolerance();
    let way = 0;
    let isDragged = false;
    fromEvent<PointerEvent>(window, 'pointermove')
      .pipe(
        filter((move) => move.isPrimary),
        takeUntil(merge(fromEvent(window, 'pointerup'), fromEvent(window, 'pointercancel'))),
      )
      .subscribe({
        next: ({ clientX }) => {
          way = start - clientX;
          if (Math.abs(way) > tolerance) {
            if (this.endless() && !isDragged) {
              // The slides may still be moving, by themselves or from the last swipe.
              this.heldAt = element.scrollLeft;
              clearTimeout(this.settling);
            }
            isDragged = true;
            element.classList.add('dragged');
            const moved = way - Math.sign(way) * tolerance;
            this.makeRoom(this.heldAt + moved);
            element.scrollLeft = this.heldAt + moved;
          }
        },
        complete: () => {
          if (isDragged) {
            this.drags.next();
            // Letting go is no click, not even for what lies around the slides.
            fromEvent(window, 'click', { capture: true })
              .pipe(takeUntil(timer(0)))
              .subscribe((click) => click.stopPropagation());
            const slide = element.scrollLeft / this.slideWidth;
            this.scrollTo((way > 0 ? Math.ceil(slide) : Math.floor(slide)) * this.slideWidth);
            this.settling = setTimeout(() => element.classList.remove('dragged'), 500);
          }
        },
      });
  }

  /**
   * Endless slides also scroll to places beyond their ends: the last slide changes sides for that,
   * while the view stays with the slide that it shows.
   */
  private makeRoom(left: number): void {
    const { element, slideWidth } = this;
    const { scrollLeft, scrollWidth, clientWidth } = element;
    const end = scrollWidth - clientWidth;
    const isBehind = left > end + 2;
    if (!this.endless() || (left > -2 && !isBehind)) {
      return;
    }
    const isLastInFront = element.classList.toggle('last-in-front');
    const way = isLastInFront === isBehind ? end : slideWidth;
    const shift = isBehind ? -way : way;
    this.heldAt += shift;
    element.scrollLeft = scrollLeft + shift;
  }

  private get slideWidth(): number {
    const [first, second] = this.element.children as unknown as Iterable<HTMLElement>;
    return second ? Math.abs(second.offsetLeft - first.offsetLeft) : this.element.clientWidth;
  }

  private scrollTo(left: number): void {
    this.element.scrollTo({ left, behavior: 'smooth' });
  }
}
