/*
 * Renders the content of a marker's info box: a link with name and opening time, and the round
 * action buttons below it. The link carries the customer number as the id of the detail route, so
 * number 5 leads to /locationdetail/5. The component keeps no state; everything shown is read from
 * the one input.
 */
import { Component, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { CustomActionComponent } from '../parts/custom-action.component';
import { LocationViewModel } from '../data/location-view-models';

/** What a map tells about a location when its marker is tapped. */
@Component({
  selector: 'qd-mapinfo',
  imports: [CustomActionComponent, InlineSVGDirective, LangKeyDirective, RouterLink],
  template: `
    <a [routerLink]="['/locationdetail', location().tes_cus_nr]">
      <span>
        <strong>{{ location().label }}</strong>
        <span langkey="phGlobal_OpenTime"></span>: {{ location().openTime }}
      </span>
      <span inlineSVG="navigate_next.svg"></span>
    </a>
    <qd-customAction [actionData]="location()" />
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--space-3);
    }
    a {
      display: flex;
      align-items: center;
      justify-content: space-between;
      gap: var(--space-3);
      min-height: var(--touch);
      color: var(--app-ink-soft);
      font: var(--type-note);
      text-decoration: none;
    }
    strong {
      display: block;
      color: var(--brand-ink);
      font: var(--type-name);
    }
    .icon {
      color: var(--brand-strong);
    }
  `,
})
export class MapInfoComponent {
  /**
   * Has no empty state: a parent must render this component only while a location is opened, as
   * the service map does with its condition around the tag.
   */
  readonly location = input.required<LocationViewModel>();
}
