import { Component } from '@angular/core';

/** At the edge of the home screen: the table at which the guest sits, and the way back to it. */
@Component({ selector: 'qd-inHouseTableButton', template: '' })
export class InHouseTableButtonComponent {}
