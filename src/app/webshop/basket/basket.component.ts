import { Component, output } from '@angular/core';

@Component({ selector: 'qd-basket', template: '' })
export class BasketComponent {
  readonly onContinue = output<{ to_group_basket: boolean }>();
}
