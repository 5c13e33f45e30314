import { Component } from '@angular/core';
import { InlineSVGDirective } from '../../../core/icons/inline-svg.directive';
import { LangKeyDirective } from '../../../core/language/lang-key.directive';

/** The screen listens for the click on the element. */
@Component({
  selector: 'sot-backbtn',
  imports: [InlineSVGDirective, LangKeyDirective],
  template: `
    <button type="button" class="btn clear">
      <span langkey="button_back"></span>
      <span inlineSVG="sot/backward.svg"></span>
    </button>
  `,
  styles: `
    :host {
      display: grid;
    }
    .icon {
      order: -1;
    }
  `,
})
export class BackButtonComponent {}
