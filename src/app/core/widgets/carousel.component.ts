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
 * Slides side by side. The browser scrolls them, by finger or to the focus; a mouse drags them, and
 * after a while the next one comes by itself.
 */
@Component({
  selector: 'qd-carousel',
  template: `<ng-content />`,
  styleUrl: './carousel.component.scss',
  // The slides are the parent's own elements.
  encapsulation: ViewEncapsulation.None,
  host: {
    '[style.--slides-in-view]': 'slidesPerView()',
    '(pointerdown)': 'drag($event)',
    '(dragstart)': '$event.preventDefault()',
  },
})
export class CarouselComponent {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly drags = new Subject<void>();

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

  protected drag({ pointerType, button, clientX: start }: PointerEvent): void {
    const { element } = this;
    const canMove = element.scrollWidth > element.clientWidth;
    if (pointerType !== 'mouse' || button !== 0 || !canMove) {
      return;
    }
    const from = element.scrollLeft;
    const tolerance = this.clickTolerance();
    let way = 0;
    let isDragged = false;
    fromEvent<PointerEvent>(window, 'pointermove')
      .pipe(takeUntil(fromEvent(window, 'pointerup')))
      .subscribe({
        next: ({ clientX }) => {
          way = start - clientX;
          if (Math.abs(way) > tolerance) {
            isDragged = true;
            element.classList.add('dragged');
            element.scrollLeft = from + way - Math.sign(way) * tolerance;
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
            setTimeout(() => element.classList.remove('dragged'), 500);
          }
        },
      });
  }

  private get slideWidth(): number {
    const [first, second] = this.element.children as unknown as Iterable<HTMLElement>;
    return second ? second.offsetLeft - first.offsetLeft : this.element.clientWidth;
  }

  private scrollTo(left: number): void {
    this.element.scrollTo({ left, behavior: 'smooth' });
  }
}
