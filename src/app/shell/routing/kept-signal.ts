import { effect, signal, WritableSignal } from '@angular/core';

/** Kept with the screen's history entry, so that a guest who comes back finds it as it was. */
export function keptSignal<T>(name: string, initial: T): WritableSignal<T> {
  const value = signal<T>(history.state?.[name] ?? initial);
  effect(() => history.replaceState({ ...history.state, [name]: value() }, ''));
  return value;
}
