import { CoreLogService } from './core-log.service';

/** Returns the work's result. A failure is logged under the tag and the step, then thrown again. */
export async function logFailure<T>(
  log: CoreLogService,
  tag: string,
  step: string,
  work: Promise<T>,
): Promise<T> {
  try {
    return await work;
  } catch (error) {
    log.error(tag, step, error);
    throw error;
  }
}
