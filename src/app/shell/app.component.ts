/*
 * Renders one fixed heading as the root element, with no inputs, state or services.
 */
import { Component } from '@angular/core';

@Component({ selector: 'app', template: '<h1>Brivola</h1>' })
export class AppComponent {}
