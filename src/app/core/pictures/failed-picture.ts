import { signal } from '@angular/core';
import { withNextConnection } from '../utilities/next-connection';

/** Remembers which picture could not be loaded, until a new connection gives it another chance. */
export class FailedPicture {
  private readonly failed = signal('');
  readonly path = this.failed.asReadonly();

  drop(path: string): void {
    this.failed.set(path);
    withNextConnection(() => this.failed.set(''));
  }
}
