/*
 * Renders a label and a figure such as 1/3 for one group of extras, recomputed from the line and
 * the group, in a polite live region so that screen readers can announce a change.
 */
import { Component, computed, input } from '@angular/core';
import { LangKeyDirective } from '../../../core/language/lang-key.directive';
import { SOTBasketProductViewModel } from '../../service/models/basket-line';
import { SOTProductExtraGroupViewModel } from '../../service/models/extra-view-models';
import { getCount } from './extras-selection';

/** Whether a group has to be filled, and how full it is. */
@Component({
  selector: 'sot-requirement',
  imports: [LangKeyDirective],
  host: { 'aria-live': 'polite' },
  template: `<span [langkey]="langkey()"></span>: {{ count() }}/{{ group().max_choices }}`,
})
export class RequirementComponent {
  readonly line = input.required<SOTBasketProductViewModel>();
  readonly group = input.required<SOTProductExtraGroupViewModel>();

  protected readonly langkey = computed(() =>
    this.group().force_mode ? 'details_obligation' : 'details_selection',
  );
  /**
   * Without an item, `getCount` sums the units of the whole group: two dips and one cheese with
   * `max_choices` 5 show 3/5.
   */
  protected readonly count = computed(() => getCount(this.line(), { group: this.group() }));
}
