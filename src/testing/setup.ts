import 'fake-indexeddb/auto';
import { switchLocale } from '../app/core/language/current-locale';
import { ObjectObserverRegistry } from '../app/store/object-observer-registry';

// The test environment lays nothing out, so sizes never change.
globalThis.ResizeObserver ??= class {
  observe() {}
  unobserve() {}
  disconnect() {}
};

// A generous limit, so that a busy machine fails no test; a real hang still ends it.
const patience = 60_000;
vi.setConfig({ testTimeout: patience, hookTimeout: patience });
const { waitFor } = vi;
vi.waitFor = (callback, options = patience / 2) => waitFor(callback, options);

// Test files share one page and their modules: none may find another's stores, phone or language.
beforeEach(() => {
  ObjectObserverRegistry['observers'].clear();
  window.deviceBridge = undefined;
  switchLocale('de');
});
