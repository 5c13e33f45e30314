/**
 * Lets everything end that only waits for its turn. Turns are counted, not milliseconds, so that a
 * busy machine changes nothing.
 */
export async function settled(): Promise<void> {
  for (let turn = 0; turn < 10; turn++) {
    await new Promise((resolve) => setTimeout(resolve));
  }
}
