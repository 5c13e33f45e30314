import { Component, input } from '@angular/core';
import { InlineSVGDirective } from '../icons/inline-svg.directive';

/** A large button that leads on. In place of an icon it takes a picture as its content. */
@Component({
  selector: 'button[qd-tile]',
  imports: [InlineSVGDirective],
  host: {
    type: 'button',
    '[style.--position]': 'position()',
    '[class.dimmed]': 'dimmed()',
  },
  template: `
    <ng-content />
    @if (icon(); as icon) {
      <span class="sign"><span [inlineSVG]="icon"></span></span>
    }
    <span class="text">
      <strong>{{ heading() }}</strong>
      <span class="description">{{ text() }}</span>
    </span>
    <span class="arrow" inlineSVG="navigate_next.svg"></span>
  `,
  styleUrl: './tile.component.scss',
})
export class TileComponent {
  readonly icon = input<string>();
  readonly heading = input.required<string | undefined>();
  readonly text = input<string>();
  /** Tiles pop in one after the other. */
  readonly position = input(0);
  /** The tile is unavailable; a tap tells the guest why. */
  readonly dimmed = input(false);
}
