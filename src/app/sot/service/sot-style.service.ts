/*
 * Keeps the page's `style#global` element in step with the style entries stored for the location.
 * Binding and refreshing only touch the store; its change stream then triggers `writeSOTStyle`,
 * which reads all entries and replaces the whole text.
 */
import { inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ContentType } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import { LocationStore } from './location-store';

const fontsKey = '[fonts-block]';

/**
 * Ordinary entries become declarations inside `:root`, so key `--a` with value `red` gives
 * `--a:red;`.
 */
export function styleText(entries: readonly { key: string; value: string }[]): string {
  const lines = entries
    .filter(({ key }) => key !== fontsKey)
    .map(({ key, value }) => `${key}:${value};`);
  // These values go unchanged behind the closing brace, so they have to be complete rules of their
  // own.
  const blocks = entries.filter(({ key }) => key === fontsKey).map(({ value }) => value);
  return [':root {', lines.join('\r\n'), '}', blocks.join('\r\n')].join('\r\n');
}

/** Writes the colours and fonts of the kiosk's location into the page. */
@Service()
export class SOTStyleService {
  private readonly log = inject(CoreLogService);
  private readonly source = new LocationStore(ContentType.SOTStyle);

  constructor() {
    // Subscribed before binding, so that a change caused by the binding finds its listener.
    // `takeUntilDestroyed` without an argument works only in an injection context such as this
    // constructor.
    this.source.changes.pipe(takeUntilDestroyed()).subscribe(() => void this.writeSOTStyle());
    this.source.bindBehind();
  }

  /** The style follows by itself. */
  useSOTStyle(): Promise<void> {
    return this.source.bind();
  }

  /** A failure is logged by the store; the kiosk can do with the style it has. */
  refresh(enoughSince?: number): Promise<void> {
    return this.source.refresh(enoughSince).catch(() => undefined);
  }

  async writeSOTStyle(): Promise<void> {
    // Remembered before the wait: if the location changes while the entries load, the comparison
    // below fails and the outdated style is dropped. Without a store the list is empty and an
    // empty `:root` is written.
    const { store } = this.source;
    try {
      const entries = (await store?.GetAllObjects()) ?? [];
      const element = document.querySelector('style#global');
      if (element && store === this.source.store) {
        element.textContent = styleText(entries);
      }
    } catch (error) {
      this.log.error('SOTStyleService.writeSOTStyle', 'GetAllObjects', error);
    }
  }

  async getCurrentLanguageLocation(): Promise<number | undefined> {
    return this.source.location;
  }
}
