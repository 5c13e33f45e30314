/*
 * Checks that injectLazy keeps no failed load: the first call rejects with the error, the second
 * loads again and gets the service.
 */
import { InjectionToken } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { injectLazy } from './inject-lazy';

it('asks again for a file that did not arrive', async () => {
  const token = new InjectionToken('service', { factory: () => 'service' });
  const load = vi.fn().mockRejectedValueOnce(new Error('offline')).mockResolvedValue(token);
  const service = TestBed.runInInjectionContext(() => injectLazy(load));
  await expect(service()).rejects.toThrow('offline');
  await expect(service()).resolves.toBe('service');
});
