/*
 * Renders nothing: the template behind the selector is empty.
 */
import { Component } from '@angular/core';

@Component({
  selector: 'cookiebanner',
  template: '',
})
export class CookiebannerComponent {}
