import { Component } from '@angular/core';

/** Shows nothing, for instance while a fixed basket loads. */
@Component({ selector: 'emptycomponent', template: '' })
export class EmptyComponent {}
