import 'fake-indexeddb/auto';

// The test environment lays nothing out, so sizes never change.
globalThis.ResizeObserver ??= class {
  observe() {}
  unobserve() {}
  disconnect() {}
};
