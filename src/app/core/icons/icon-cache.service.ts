/*
 * Loads SVG icons by absolute address and keeps one parsed master of each, from which callers get
 * clones. A request first looks for a master, then joins a load already under way, and only then
 * goes to the network. A master is stored only after the reply has proved to contain an svg
 * element, so a failed load leaves nothing behind.
 */
import { inject, Service } from '@angular/core';
import { HttpService } from '../http/http.service';

const iconFolder = 'assets/core/svg/';

/** Fetches each icon once and hands out copies. */
@Service()
export class IconCacheService {
  private readonly httpService = inject(HttpService);
  private readonly _cache = new Map<string, SVGSVGElement>();
  private readonly _inProgressReqs = new Map<string, Promise<SVGSVGElement>>();

  /** Names are relative to the icon folder beside the page, wherever the page lies. */
  getAbsoluteUrl(icon: string): string {
    return new URL(icon, new URL(iconFolder, document.baseURI)).href;
  }

  async getSVG(icon: string, useCache = true): Promise<SVGSVGElement> {
    const address = this.getAbsoluteUrl(icon);
    // Without the cache a finished master is passed over, but a load under way is still shared,
    // and its result replaces the old master.
    const master = (useCache && this._cache.get(address)) || (await this.load(address));
    // An element can have only one place in the page, and callers change its attributes, so the
    // master itself stays here.
    return master.cloneNode(true) as SVGSVGElement;
  }

  private load(address: string): Promise<SVGSVGElement> {
    let request = this._inProgressReqs.get(address);
    if (!request) {
      // Removed after failure as well, so that the next call asks again instead of getting the old
      // rejection.
      request = this.fetch(address).finally(() => this._inProgressReqs.delete(address));
      this._inProgressReqs.set(address, request);
    }
    return request;
  }

  private async fetch(address: string): Promise<SVGSVGElement> {
    const { ok, body, codeText } = await this.httpService.Request({
      method: 'GET',
      baseURI: address,
      uri: '',
      responseType: 'text',
    });
    // HttpService completes with a record on HTTP errors, so they have to be turned into a
    // rejection here.
    if (!ok) {
      throw new Error(codeText);
    }
    const template = document.createElement('template');
    template.innerHTML = await this.clean(address, body);
    const drawing = template.content.querySelector('svg');
    if (!drawing) {
      throw new Error('No SVG found in loaded contents');
    }
    this._cache.set(address, drawing);
    return drawing;
  }

  /** The app's own icons are trusted, so the first screen need not wait for the sanitiser. */
  private async clean(address: string, drawing: string): Promise<string> {
    if (address.startsWith(this.getAbsoluteUrl(''))) {
      return drawing;
    }
    // Loaded on demand, only when an icon from outside the icon folder arrives.
    const { cleanDrawing } = await import('../markup/clean-markup');
    return cleanDrawing(drawing);
  }
}
