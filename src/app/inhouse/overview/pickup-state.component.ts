/*
 * Turns the state of an item into a small badge with icon, text and colour. The state is looked up
 * in a fixed table; without an entry there the template renders nothing, and the empty host is
 * hidden by its own style.
 */
import { Component, computed, input } from '@angular/core';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { ItemPickupState } from '../table/table-views';

/**
 * The states that get a badge; a state left out here shows none. The look becomes the class of the
 * host, so a new value needs a matching rule in the styles. For done there is no rule, which
 * leaves it in the basic colours.
 */
const badges: Partial<Record<ItemPickupState, { icon: string; text: string; look: string }>> = {
  [ItemPickupState.InPreperation]: {
    icon: 'tessaro-inzubereitung.svg',
    text: 'phGroupOrder_MemberOrder_Detail_State_Preparation',
    look: 'preparing',
  },
  [ItemPickupState.ReadyForPickUp]: {
    icon: 'tessaro-abholbereit.svg',
    text: 'phGroupOrder_MemberOrder_Detail_State_Pickup',
    look: 'ready',
  },
  [ItemPickupState.PickedUp]: {
    icon: 'tessaro-abgeholt.svg',
    text: 'phGroupOrder_MemberOrder_Detail_State_PickedUp',
    look: 'done',
  },
};

/** How far the kitchen is with an item; nothing for one that it does not prepare. */
@Component({
  selector: 'qd-pickupstate',
  imports: [InlineSVGDirective, LangKeyDirective],
  host: { '[class]': 'badge()?.look' },
  template: `
    @if (badge(); as badge) {
      <span class="icon-strong" [inlineSVG]="badge.icon"></span>
      <span [langkey]="badge.text"></span>
    }
  `,
  styles: `
    :host {
      display: inline-flex;
      align-items: center;
      gap: 6px;
      height: 28px;
      padding: 0 var(--space-3) 0 var(--space-2);
      border-radius: var(--corner-round);
      background: var(--brand-page);
      color: var(--app-ink-soft);
      font: var(--type-note);
      white-space: nowrap;
    }
    :host(:empty) {
      display: none;
    }
    :host(.preparing) {
      background: var(--app-note);
      color: var(--brand-ink);
    }
    :host(.ready) {
      background: var(--app-good);
      color: var(--app-card);
    }
    .icon {
      width: 18px;
    }
  `,
})
export class PickupStateComponent {
  readonly state = input.required<ItemPickupState>();

  /**
   * Undefined for a state without a badge. ReadyForPickUp, for example, gives the look ready and
   * so the green-light style of the host, while the template shows its icon and text.
   */
  protected readonly badge = computed(() => badges[this.state()]);
}
