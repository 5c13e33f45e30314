import { HashLocationStrategy } from '@angular/common';
import { Injectable } from '@angular/core';

/**
 * Routes stand after "#", and the page keeps the address it was started with. "#/menu" alone would
 * be taken from the base address, which has no start query.
 */
@Injectable()
export class PageAddress extends HashLocationStrategy {
  override prepareExternalUrl(route: string): string {
    return location.pathname + location.search + super.prepareExternalUrl(route);
  }
}
