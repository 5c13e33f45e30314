/*
 * Renders just a qd-sheetframe element, with no state or logic of its own.
 */
import { Component } from '@angular/core';
import { SheetFrameComponent } from './sheet-frame.component';

@Component({
  selector: 'cookie-policy',
  imports: [SheetFrameComponent],
  template: `<qd-sheetframe />`,
})
export class CookiePolicyComponent {}
