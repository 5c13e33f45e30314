/*
 * Draws five stars, each a label around a visually hidden radio button, so that a tap on a star
 * changes a native control. That change writes the star's number to the `stars` model, which fills
 * the stars up to it and hands the value to a parent that binds it both ways. When readonly, the
 * radios are disabled and the host presents itself as a single picture named after the rating.
 */
import { Component, input, model } from '@angular/core';

/** A rating of up to five stars, to read or to give. */
@Component({
  selector: 'qd-stars',
  host: {
    '[attr.role]': 'readonly() ? "img" : "radiogroup"',
    '[attr.aria-label]': 'readonly() ? stars() + " / 5" : label()',
    '[class.readonly]': 'readonly()',
  },
  template: `
    @for (star of [1, 2, 3, 4, 5]; track star) {
      <label [class.on]="star <= stars()">
        <input
          type="radio"
          name="stars"
          class="visually-hidden"
          [attr.aria-label]="star + ' / 5'"
          [checked]="star === stars()"
          [disabled]="readonly()"
          (change)="stars.set(star)"
        />
        <svg viewBox="0 0 24 24" aria-hidden="true">
          <path
            d="M12 3.2L14.5 9.3L21.1 9.8L16.1 14.1L17.6 20.6L12 17.1L6.4 20.6L7.9 14.1L2.9 9.8L9.5 9.3z"
          />
        </svg>
      </label>
    }
  `,
  styles: `
    :host {
      display: inline-flex;
    }
    label {
      position: relative;
      display: grid;
      place-items: center;
      min-width: var(--touch);
      height: var(--touch);
      border-radius: var(--corner-small);
      cursor: pointer;

      &:has(:focus-visible) {
        outline: 3px solid var(--brand-ink);
      }
    }
    :host(.readonly) label {
      min-width: 0;
      cursor: inherit;
    }
    svg {
      width: var(--star-size, 30px);
      fill: transparent;
      stroke: currentColor;
      stroke-width: 1.5;
      stroke-linejoin: round;
      transition: fill var(--motion-hover) var(--ease);
    }
    .on svg {
      fill: currentColor;
    }
  `,
})
export class StarBarComponent {
  /**
   * With 0 no star is filled and no radio is checked. A fraction such as 3.5 fills three stars and
   * checks no radio, since that takes an exact match.
   */
  readonly stars = model(0);
  readonly readonly = input(false);
  /** The accessible name: what is being rated. */
  readonly label = input('');
}
