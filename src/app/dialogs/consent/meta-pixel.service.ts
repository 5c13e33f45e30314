import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { filter, take } from 'rxjs';
import { AppIdentity } from '../../../settings/company';

interface Pixel {
  (...command: unknown[]): void;
  /** Set by the pixel's script, which then works off the queue. */
  callMethod?: (...command: unknown[]) => void;
  queue: unknown[][];
  push: unknown;
  loaded: boolean;
  version: string;
}

declare global {
  interface Window {
    fbq?: Pixel;
  }
}

const cookie = '_fbp';

/** With both, anybody can open the basket that the guest is about to pay. */
function isBasketInAddress(): boolean {
  const query = new URLSearchParams(location.search);
  return query.has('token') && query.has('hash');
}

/** The company's advertising pixel, which runs only where a visitor has allowed it. */
@Service()
export class MetaPixelService {
  private readonly router = inject(Router);
  private isWithdrawn = false;

  /** After a withdrawal on the same page only a new yes counts, not a stored one. */
  load(isStored = false): void {
    if (!AppIdentity.meta_pixel || (isStored && this.isWithdrawn)) {
      return;
    }
    const isPaused = this.isWithdrawn;
    this.isWithdrawn = false;
    if (window.fbq) {
      if (isPaused) {
        window.fbq('consent', 'grant');
      }
      return;
    }
    if (isBasketInAddress()) {
      // The pixel reports the page's address.
      const isGone = filter(() => !isBasketInAddress());
      this.router.events.pipe(isGone, take(1)).subscribe(() => this.load(true));
      return;
    }
    const pixel: Pixel = Object.assign(
      (...command: unknown[]) =>
        pixel.callMethod ? pixel.callMethod(...command) : void pixel.queue.push(command),
      { queue: [], push: undefined, loaded: true, version: '2.0' },
    );
    pixel.push = pixel;
    window.fbq = pixel;
    pixel('init', AppIdentity.meta_pixel);
    pixel('track', 'PageView');
    const script = document.createElement('script');
    script.async = true;
    script.src = 'https://connect.facebook.net/en_US/fbevents.js';
    document.head.append(script);
  }

  /** A script that has run stays until the page is loaded again, but it reports nothing more. */
  remove(): void {
    this.isWithdrawn = true;
    window.fbq?.('consent', 'revoke');
    // The pixel keeps its cookie at the highest domain that the browser allows.
    const labels = location.hostname.split('.');
    for (const index of labels.keys()) {
      document.cookie = `${cookie}=; max-age=0; path=/; domain=${labels.slice(index).join('.')}`;
    }
  }
}
