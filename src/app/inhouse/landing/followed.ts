import { Signal, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { catchError, from, Observable, of, startWith, switchMap } from 'rxjs';

export interface Followed<Value> {
  /** Keeps its value when a read fails. */
  value: Signal<Value | undefined>;
  /** The first read has ended, one way or the other. */
  isLoaded: Signal<boolean>;
}

/** Reads now and after every change, for as long as its injection context lives. */
export function followed<Value>(
  changes: Observable<unknown>,
  read: () => Promise<Value>,
): Followed<Value> {
  const value = signal<Value | undefined>(undefined);
  const isLoaded = signal(false);
  changes
    .pipe(
      startWith(null),
      switchMap(() => from(read()).pipe(catchError(() => of(value())))),
      takeUntilDestroyed(),
    )
    .subscribe((latest) => {
      value.set(latest);
      isLoaded.set(true);
    });
  return { value, isLoaded };
}
