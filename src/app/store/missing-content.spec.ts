/*
 * Plays through the repeated questions for a missing store on a simulated clock: first with
 * growing pauses, then hidden, then in sight again with the store back.
 */
import { CoreUtils } from '../core/utilities/core-utils';
import { MissingContent } from './missing-content';

it('asks for a missing store in growing pauses, never in the background, until it comes', async () => {
  vi.useFakeTimers();
  const isHidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(false);
  // Does the part of the frame: `storesDue` only says when, and `askUnasked` does the asking.
  const asking = MissingContent.storesDue.subscribe(() => MissingContent.askUnasked());
  onTestFinished(() => {
    asking.unsubscribe();
    // The flag is static, and `askUnasked` has set it.
    MissingContent.isUnasked = false;
    vi.useRealTimers();
    isHidden.mockRestore();
  });
  let isBack = false;
  const askedAt: number[] = [];
  const ask = async () => {
    askedAt.push(Date.now());
    await CoreUtils.wait(100);
    if (!isBack) {
      MissingContent.askStoreLater(ask);
    }
  };
  const began = Date.now();
  MissingContent.askStoreLater(ask);
  await vi.advanceTimersByTimeAsync(600_000);
  const pauses = askedAt.map((at, index) => at - (askedAt[index - 1] ?? began));
  // The first pause is 5000 ms times 1 to 1.5, so at most 7500.
  expect(pauses[0]).toBeLessThan(10_000);
  // Doubled three times, 5000 becomes 40,000, the least that the fourth pause can be.
  expect(pauses[3]).toBeGreaterThan(30_000);
  // The answer to the question before is part of a pause.
  expect(Math.max(...pauses)).toBeLessThanOrEqual(90_000 + 100);

  isHidden.mockReturnValue(true);
  const before = askedAt.length;
  await vi.advanceTimersByTimeAsync(600_000);
  expect(askedAt).toHaveLength(before);

  isBack = true;
  isHidden.mockReturnValue(false);
  // Changing the mocked value fires no event by itself.
  document.dispatchEvent(new Event('visibilitychange'));
  await vi.advanceTimersByTimeAsync(600_000);
  // One question more and no other, since `ask` no longer queues itself.
  expect(askedAt).toHaveLength(before + 1);
});
