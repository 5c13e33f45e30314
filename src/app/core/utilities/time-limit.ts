/** Fails with the reason when the promise has not ended in time. */
export async function within<Result>(
  milliseconds: number,
  promise: Promise<Result>,
  reason: unknown,
): Promise<Result> {
  let timer;
  const late = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(reason), milliseconds);
  });
  try {
    return await Promise.race([promise, late]);
  } finally {
    clearTimeout(timer);
  }
}
