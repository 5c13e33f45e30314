/*
 * Gives an element of the parent's choice the look of a location: name, street and town, with an
 * optional icon at the end. The selector is an attribute, so the host decides the behaviour: the
 * filter sheet puts it on buttons for locations that can be chosen and on plain divs for liked
 * ones. The hand cursor appears on buttons alone.
 */
import { Component, input } from '@angular/core';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { LocationViewModel } from '../data/location-view-models';

/** A location in a sheet: `<button [locationRow]="location">`. */
@Component({
  selector: '[locationRow]',
  imports: [InlineSVGDirective],
  template: `
    <span>
      <strong>{{ location().label }}</strong>
      {{ location().street }}<br />
      {{ location().zipCode }} {{ location().location }}
    </span>
    @if (icon(); as icon) {
      <span [inlineSVG]="icon"></span>
    }
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      justify-content: space-between;
      gap: var(--space-3);
      width: 100%;
      min-height: var(--touch);
      padding: var(--space-3) var(--space-4);
      border: 0;
      border-radius: var(--corner);
      background: var(--brand-page);
      color: var(--app-ink-soft);
      font: var(--type-note);
      text-align: left;
    }
    :host(button) {
      cursor: pointer;
    }
    strong {
      display: block;
      color: var(--brand-ink);
      font: var(--type-name);
    }
    .icon {
      color: var(--brand-ink);
    }
  `,
})
export class LocationRowComponent {
  /**
   * The alias equals the selector's attribute, so one binding both applies the component and
   * passes its location.
   */
  readonly location = input.required<LocationViewModel>({ alias: 'locationRow' });
  /** File name in the icon folder. */
  readonly icon = input<string | false>();
}
