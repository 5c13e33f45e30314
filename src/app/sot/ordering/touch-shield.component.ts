import { afterEveryRender, Component, ElementRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent } from 'rxjs';

interface Touch {
  x: number;
  y: number;
  /** What one more touch on the same spot would press. */
  button: Element | null;
  isCovered?: boolean;
}

/**
 * The second touch of a double tap must not press what the first one has brought under the finger,
 * so that spot is covered for a moment. Touches elsewhere count, and so do more on the same button.
 */
@Component({
  selector: 'sot-touch-shield',
  template: '',
  styles: `
    :host {
      position: fixed;
      z-index: 2000;
      width: 160px;
      height: 160px;
      translate: -50% -50%;
      pointer-events: none;
      animation: cover var(--motion-settle);
    }
    @keyframes cover {
      from,
      to {
        pointer-events: auto;
      }
    }
  `,
})
export class TouchShieldComponent {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private touch?: Touch;

  constructor() {
    const listen = <E extends Event>(to: EventTarget, name: string, act: (event: E) => void) =>
      fromEvent<E>(to, name, { capture: true }).pipe(takeUntilDestroyed()).subscribe(act);
    listen<PointerEvent>(window, 'click', ({ target, detail, clientX: x, clientY: y }) => {
      // Keys press a button without touching any spot.
      if (detail && target !== this.element) {
        this.touch = { x, y, button: (target as Element).closest('button') };
      }
    });
    // The guest scrolls, which moves everything.
    listen(window, 'pointercancel', () => (this.touch = undefined));
    // Endless slides follow the finger without the browser's cancelling it.
    listen(window, 'scroll', ({ target }) => {
      if (target instanceof Element && target.matches('qd-carousel.dragged')) {
        this.touch = undefined;
      }
    });
    listen(this.element, 'animationend', () => {
      // An empty spot may still be waiting for the next screen.
      if (this.touch?.isCovered && this.buttonUnder(this.touch)) {
        this.touch = undefined;
      }
    });
    afterEveryRender(() => this.coverWhatIsNew());
    // A dialog is gone a moment before the next rendering.
    listen(window, 'pointerdown', () => this.coverWhatIsNew());
  }

  private coverWhatIsNew(): void {
    const { touch, element } = this;
    const button = touch && this.buttonUnder(touch);
    if (!touch || button === touch.button) {
      return;
    }
    Object.assign(touch, { button, isCovered: true });
    element.style.left = `${(100 * touch.x) / window.innerWidth}%`;
    element.style.top = `${(100 * touch.y) / window.innerHeight}%`;
    // Its animation begins anew with each insertion.
    element.parentElement!.append(element);
  }

  private buttonUnder({ x, y }: Touch): Element | null {
    const [top] = document.elementsFromPoint(x, y).filter((each) => each !== this.element);
    return top?.closest('button') ?? null;
  }
}
