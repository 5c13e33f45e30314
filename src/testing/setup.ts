import 'fake-indexeddb/auto';
import { ObjectObserverRegistry } from '../app/store/object-observer-registry';

// Test files share their modules, and so the stores that an earlier file has opened.
ObjectObserverRegistry['observers'].clear();

// The test environment lays nothing out, so sizes never change.
globalThis.ResizeObserver ??= class {
  observe() {}
  unobserve() {}
  disconnect() {}
};
