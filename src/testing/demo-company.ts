/*
 * Answers a test device's requests with the local platform's own content endpoints, called
 * directly without a server. Each call of the factory fills a fresh store, so tests do not share
 * content.
 */
import type { Caller } from '../../platform/api/endpoint';
import { contentEndpoints } from '../../platform/api/content';
import { ContentStore } from '../../platform/content';
import { demoCompany } from '../../platform/data';
import type { StoreDevice } from './store-device';

/** The demo company of the local platform as a device's backend. */
export function demoCompanyBackend(): StoreDevice['answer'] {
  const content = new ContentStore();
  demoCompany('http://localhost:8000/').forEach((seed) => content.put(seed));
  // Only the content is supplied, so endpoints that need more of a caller cannot be used here.
  const caller = { platform: { content } } as Caller;
  return (path, body) => contentEndpoints[path].answer(body, caller);
}
