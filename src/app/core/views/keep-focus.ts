import { afterNextRender, EnvironmentInjector, inject } from '@angular/core';

/**
 * For a control that may vanish when it is used: once the screen is drawn anew, a substitute gets
 * its focus, unless the guest has gone on elsewhere.
 */
export function injectFocusKeeper() {
  // Outlives the component, which may vanish together with its control.
  const injector = inject(EnvironmentInjector);
  return (control: Element, substitute: () => HTMLElement | null): void => {
    // An iPhone gives a tapped button no focus, and would draw a ring around the substitute.
    if (!control.contains(document.activeElement)) {
      return;
    }
    const read = () => {
      if (!control.isConnected && document.activeElement === document.body) {
        substitute()?.focus({ preventScroll: true });
      }
    };
    afterNextRender({ read }, { injector });
  };
}
