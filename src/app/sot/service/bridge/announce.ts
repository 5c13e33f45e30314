import type { Subject } from 'rxjs';
import type { CoreLogService } from '../../../core/log/core-log.service';

/** The tag of most log entries about received frames. */
export const receivedTag = 'SOTService.SOTConnectionMessageReceived';

/** Returns whether a screen was listening, and logs when none was. */
export function announce<T>(
  event: Subject<T>,
  value: T,
  log: CoreLogService,
  tag: string,
  name: string,
): boolean {
  if (!event.observed) {
    log.error(tag, `${name} has no observers`);
    return false;
  }
  event.next(value);
  return true;
}
