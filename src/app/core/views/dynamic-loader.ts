import type { ComponentRef, Type, ViewContainerRef } from '@angular/core';

export interface DynamicLoadItem<T = unknown> {
  component: Type<T>;
  container: ViewContainerRef;
  /** Set to what was created. */
  reference?: ComponentRef<T>;
}

/** Places components that no template names. No screen uses it yet. */
export class DynamicLoader {
  /** With `clear`, each item takes the place of what its container held. */
  load(clear: boolean, ...items: DynamicLoadItem[]): void {
    for (const item of items) {
      if (clear) {
        item.container.clear();
      }
      item.reference = item.container.createComponent(item.component);
    }
  }
}

export function createDynamicLoader(): DynamicLoader {
  return new DynamicLoader();
}
