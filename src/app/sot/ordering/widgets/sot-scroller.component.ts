/*
 * Puts projected content into a scrolling area and decides whether the arrow shows. After the
 * first render, a ResizeObserver and a throttled scroll stream both run the same check and then
 * notify the parent through their own output. Both sources end when the component is destroyed.
 */
import {
  afterNextRender,
  Component,
  DestroyRef,
  ElementRef,
  inject,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent, throttleTime } from 'rxjs';
import { InlineSVGDirective } from '../../../core/icons/inline-svg.directive';

/**
 * Milliseconds between two handled scroll events.
 */
const throttle = 50;
/** Pixels before its end at which a list counts as read. */
const tolerance = 5;

/** Scrolls its content, and shows an arrow while more of it lies below. The screen sizes it. */
@Component({
  selector: 'sot-scroller-vertical',
  imports: [InlineSVGDirective],
  template: `
    <div #area class="area" tabindex="0">
      <div #content class="content"><ng-content /></div>
    </div>
    @if (show_bottom_scroll()) {
      <div class="arrows"><span inlineSVG="sot/down_arrows.svg"></span></div>
    }
  `,
  styles: `
    :host {
      position: relative;
      display: flex;
      flex-direction: column;
      min-height: 0;
    }
    .area {
      flex: auto;
      overflow: hidden auto;
      overscroll-behavior: contain;
      scrollbar-width: none;
      outline-offset: -3px;
    }
    .content {
      position: relative;
      display: flow-root;
    }
    .arrows {
      position: absolute;
      inset: auto 0 0;
      display: grid;
      place-items: end center;
      height: 90px;
      padding-bottom: 14px;
      background: linear-gradient(transparent, var(--scroller-ground, var(--brand-page)) 75%);
      pointer-events: none;
    }
  `,
})
export class SOTScrollerComponent {
  private readonly areaRef = viewChild.required<ElementRef<HTMLElement>>('area');
  private readonly content = viewChild.required<ElementRef<HTMLElement>>('content');

  readonly scrolled = output<void>();
  /** The box or its content has a new size. */
  readonly resized = output<void>();

  protected readonly show_bottom_scroll = signal(false);

  constructor() {
    // Taken here because the callback below runs outside the injection context.
    const destroyRef = inject(DestroyRef);
    afterNextRender(() => {
      // An observer also reports once when it begins to observe, which gives the arrow its first
      // state.
      const sizes = new ResizeObserver(() => {
        this.checkBottom();
        this.resized.emit();
      });
      sizes.observe(this.area);
      // Growing content leaves the size of the area as it is, so the content needs observing too.
      sizes.observe(this.content().nativeElement);
      destroyRef.onDestroy(() => sizes.disconnect());
      // The trailing event matters: without it the last position of a quick scroll could go
      // unchecked and leave a wrong arrow.
      fromEvent(this.area, 'scroll')
        .pipe(
          throttleTime(throttle, undefined, { leading: true, trailing: true }),
          takeUntilDestroyed(destroyRef),
        )
        .subscribe(() => {
          this.checkBottom();
          this.scrolled.emit();
        });
    });
  }

  /** The element that scrolls. The `offsetTop` of the content's children counts from its top. */
  get area(): HTMLElement {
    return this.areaRef().nativeElement;
  }

  private checkBottom(): void {
    const { scrollTop, clientHeight, scrollHeight } = this.area;
    // With a clientHeight of 500 and a scrollHeight of 1000, the arrow shows at scrollTop 494 (994
    // < 995) and is gone at 495. Content that fits never shows it.
    this.show_bottom_scroll.set(scrollTop + clientHeight < scrollHeight - tolerance);
  }
}
