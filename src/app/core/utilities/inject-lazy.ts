import { inject, Injector, ProviderToken } from '@angular/core';

/**
 * A service whose code is fetched on first use, or once `prefetch` resolves. The framework's
 * `injectAsync` would remember a failed fetch; here the next call tries again.
 */
export function injectLazy<T>(
  load: () => Promise<ProviderToken<T>>,
  { prefetch }: { prefetch?: () => Promise<unknown> } = {},
): () => Promise<T> {
  const injector = inject(Injector);
  let token: ProviderToken<T> | undefined;
  prefetch?.()
    .then(load)
    .catch(() => undefined);
  return async () => injector.get((token ??= await load()));
}
