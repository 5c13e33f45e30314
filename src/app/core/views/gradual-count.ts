import { afterRenderEffect, computed, signal, Signal } from '@angular/core';

/** Each step lays the whole list out anew, so there are few. */
const step = 200;

interface GradualOptions {
  /** As many as fill the window. */
  first: () => number;
  total: () => number;
  /** Where one screen shows several lists in turn, each keeps its count. */
  tab: () => number;
}

/** How many items of a long list to draw: those in view at once, then more after each frame. */
export function injectGradualCount({ first, total, tab }: GradualOptions): Signal<number> {
  const countByTab = signal<Readonly<Record<number, number>>>({});
  const count = computed(() => countByTab()[tab()] ?? first());
  afterRenderEffect((onCleanup) => {
    if (count() >= total()) {
      return;
    }
    const next = { [tab()]: count() + step };
    let timer: ReturnType<typeof setTimeout> | undefined;
    const frame = requestAnimationFrame(() => {
      timer = setTimeout(() => countByTab.update((all) => ({ ...all, ...next })));
    });
    onCleanup(() => {
      cancelAnimationFrame(frame);
      clearTimeout(timer);
    });
  });
  return count;
}
