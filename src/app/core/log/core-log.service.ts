import { Service } from '@angular/core';

/** Lines of three levels, on phones also in files. */
@Service()
export class CoreLogService {
  readonly logLevelError = 0;
  readonly logLevelInfo = 1;
  readonly logLevelDebug = 2;

  /** The tag names class and method, joined by a dot. */
  error(tag: string, text: string, ...details: unknown[]): void {
    console.error(tag, text, ...details);
  }

  info(_tag: string, _text: string, ..._details: unknown[]): void {}

  debug(_tag: string, _text: string, ..._details: unknown[]): void {}
}
