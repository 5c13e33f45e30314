import { Component, input } from '@angular/core';
import { LangKeyDirective } from '../../core/language/lang-key.directive';

/** In place of a list or a record that is not there. */
@Component({
  selector: 'qd-emptypage',
  imports: [LangKeyDirective],
  template: `
    <h2 [langkey]="emptyTitle()"></h2>
    <p [langkey]="emptyContent()"></p>
  `,
})
export class EmptyPageComponent {
  readonly emptyTitle = input('');
  readonly emptyContent = input('');
}
