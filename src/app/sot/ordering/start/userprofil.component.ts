import { Component } from '@angular/core';
import { LangKeyDirective } from '../../../core/language/lang-key.directive';

/** For checking that the location's texts arrive. Only its address leads here. */
@Component({
  selector: 'sot-userprofil',
  imports: [LangKeyDirective],
  host: { class: 'sot-page' },
  template: `
    <h1>Userprofil</h1>
    <p langkey="done_orderno"></p>
  `,
})
export class UserprofilComponent {}
