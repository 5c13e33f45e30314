import { afterRenderEffect, linkedSignal, Signal } from '@angular/core';

/** Each step lays the whole list out anew, so there are few. */
const step = 200;

interface GradualOptions {
  /** As many as fill the window. */
  first: () => number;
  total: () => number;
  restartsWith: () => unknown;
}

/** How many items of a long list to draw: those in view at once, then more after each frame. */
export function injectGradualCount({ first, total, restartsWith }: GradualOptions): Signal<number> {
  const count = linkedSignal({ source: restartsWith, computation: first });
  afterRenderEffect((onCleanup) => {
    if (count() >= total()) {
      return;
    }
    let timer: ReturnType<typeof setTimeout> | undefined;
    const frame = requestAnimationFrame(() => {
      timer = setTimeout(() => count.update((drawn) => drawn + step));
    });
    onCleanup(() => {
      cancelAnimationFrame(frame);
      clearTimeout(timer);
    });
  });
  return count.asReadonly();
}
