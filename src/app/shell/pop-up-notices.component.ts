import { Component } from '@angular/core';

/** Where the browser's stand-in for device notifications appears. */
@Component({ selector: 'qd-pop-up-notices', template: '' })
export class PopUpNoticesComponent {}
