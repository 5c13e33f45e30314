/*
 * Remembers where each child of the list stood after the last render and, when the list changes,
 * animates it from there to its new place.
 */
import { afterRenderEffect, Directive, ElementRef, inject, input } from '@angular/core';

/** Elements of a list that change places glide there: `<ul [glide]="items()">`. */
@Directive({ selector: '[glide]' })
export class GlideDirective {
  readonly glide = input.required<readonly unknown[]>();

  constructor() {
    const list = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    let places = new Map<Element, [left: number, top: number]>();
    const isStill = matchMedia('(prefers-reduced-motion: reduce)');
    afterRenderEffect(() => {
      // Read only so that the effect runs again for a new list.
      this.glide();
      const elements = [...list.children] as HTMLElement[];
      const former = places;
      places = new Map(
        elements.map((element) => [element, [element.offsetLeft, element.offsetTop]]),
      );
      // The new places are already stored, so later glides start correctly once motion is allowed
      // again.
      if (isStill.matches) {
        return;
      }
      // Moving an element in the document would replay its entry animation.
      const appearing = [...former.keys()].flatMap((element) => element.getAnimations());
      appearing.forEach((animation) => animation.finish());
      for (const [element, [formerLeft, formerTop]] of former) {
        // A removed element counts as unmoved. A new one is not in the former places and does not
        // glide.
        const [left, top] = places.get(element) ?? [formerLeft, formerTop];
        if (formerLeft !== left || formerTop !== top) {
          const start = `${formerLeft - left}px ${formerTop - top}px`;
          element.animate({ translate: [start, '0 0'] }, { duration: 200, easing: 'ease-out' });
        }
      }
    });
  }
}
