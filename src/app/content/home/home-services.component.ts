/*
 * Shows a button for each supported order type that is marked for the start page. A click hands
 * the id to ServiceChoice, and while that is running all the buttons are disabled.
 */
import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { ServiceChoice } from '../../webshop/order/service-choice.service';
import { WebshopOrdertypesService } from '../../webshop/order/webshop-ordertypes.service';

/** The ways to order, one button each. */
@Component({
  selector: 'qd-homeservices',
  imports: [InlineSVGDirective],
  template: `
    @for (ordertype of ordertypes(); track ordertype.id) {
      <button
        type="button"
        class="choice"
        [style.--place]="$index"
        [disabled]="serviceChoice.isRunning()"
        (click)="serviceChoice.choose(ordertype.id)"
      >
        <span [inlineSVG]="ordertype.iconFilename"></span>
        {{ ordertype.label }}
      </button>
    }
  `,
  styleUrl: './home-services.component.scss',
})
export class HomeServicesComponent {
  protected readonly serviceChoice = inject(ServiceChoice);
  private readonly supported = toSignal(inject(WebshopOrdertypesService).supportedOrdertypes$);
  /**
   * Stays undefined until the first list arrives. isEmpty relies on this difference: it turns true
   * only for a list that is there but has nothing to show.
   */
  protected readonly ordertypes = computed(() =>
    this.supported()?.filter(({ show_on_startpage }) => show_on_startpage),
  );
  /** False while the order types are still loading. */
  readonly isEmpty = computed(() => this.ordertypes()?.length === 0);
}
