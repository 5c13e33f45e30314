/*
 * Turns the online and offline events into one of three states, which the host carries as its
 * class and the template uses to pick the text. Styles do the rest: 'offline' holds the bar open,
 * while 'back' opens it for one run of an animation, after which the base style hides it again
 * although the state stays 'back'.
 */
import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { distinctUntilChanged, map, merge, startWith } from 'rxjs';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { LangKeyDirective } from '../../core/language/lang-key.directive';

/** Says that the connection is gone and, for a moment, that it is back. */
@Component({
  selector: 'qd-offlinebar',
  imports: [LangKeyDirective],
  host: { id: 'offlineindicator', role: 'status', '[class]': 'state()' },
  template: `
    @if (state() === 'offline') {
      <span langkey="phOfflineIndicator_NoConnection"></span>
    } @else if (state() === 'back') {
      <span langkey="phOfflineIndicator_BackOnline"></span>
    }
  `,
  styles: `
    :host {
      --active-color: var(--app-offline);
      flex: none;
      z-index: 2000;
      height: 0;
      overflow: hidden;
      visibility: hidden;
      background: var(--brand-ink);
      color: #fff;
      font: 600 14px / calc(3 * var(--vh)) var(--brand-font-text);
      text-align: center;
    }
    :host(.offline) {
      height: calc(3 * var(--vh));
      visibility: visible;
      transition: height var(--motion-bar) var(--ease);
    }
    :host(.back) {
      animation: back-online 2350ms ease-out;
    }
    @keyframes back-online {
      0%,
      83% {
        height: calc(3 * var(--vh));
        visibility: visible;
      }
      8.5%,
      83% {
        background: var(--active-color);
      }
    }
    @media (prefers-reduced-motion: reduce) {
      :host(.back) {
        animation-timing-function: step-end;
      }
    }
    @media (min-width: 785px) {
      :host {
        position: fixed;
        inset: auto 0 0;
      }
    }
    :host-context(html.plavo) {
      position: fixed;
      inset: auto 0 0;
    }
  `,
})
export class OfflineBarComponent {
  /**
   * Stands above state, whose initializer reads it.
   */
  private readonly environment = inject(CoreCOMService).environment;

  /**
   * startWith delivers the first value during subscription, as requireSync demands; otherwise
   * toSignal would throw.
   */
  protected readonly state = toSignal(
    merge(
      this.environment.events.online.pipe(map(() => true)),
      this.environment.events.offline.pipe(map(() => false)),
    ).pipe(
      startWith(this.environment.networkInformation.isOnline),
      distinctUntilChanged(),
      map((isOnline, change) => {
        if (!isOnline) {
          return 'offline';
        }
        // The index counts values after repeats are dropped. Starting online gives 'online' at 0,
        // a loss 'offline' at 1, the return 'back' at 2. Starting offline, the return is already 1
        // and gives 'back', so 'online' occurs only as the first state.
        return change > 0 ? 'back' : 'online';
      }),
    ),
    { requireSync: true },
  );
}
