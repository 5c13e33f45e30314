import { Service } from '@angular/core';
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

/** The company's advertising pixel, which runs only where a visitor has allowed it. */
@Service()
export class MetaPixelService {
  load(): void {
    if (!AppIdentity.meta_pixel || window.fbq) {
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
    window.fbq?.('consent', 'revoke');
    // The pixel keeps its cookie at the highest domain that the browser allows.
    const labels = location.hostname.split('.');
    for (const index of labels.keys()) {
      document.cookie = `${cookie}=; max-age=0; path=/; domain=${labels.slice(index).join('.')}`;
    }
  }
}
