/*
 * Turns a native button into a card with an icon, a bold heading above the projected lines, and an
 * arrow at the end. Because the host is a real button, focus and keyboard use come from the
 * browser, and its fixed type keeps it from submitting a surrounding form. The tile only displays;
 * the click belongs to the template that places it.
 */
import { Component, input } from '@angular/core';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';

/** A card that leads on: `<button accountTile icon="…" [heading]="…">` with its further lines. */
@Component({
  selector: 'button[accountTile]',
  imports: [InlineSVGDirective],
  host: { type: 'button' },
  template: `
    <span class="ground"><span class="icon-strong" [inlineSVG]="icon()"></span></span>
    <span class="lines">
      <strong>{{ heading() }}</strong>
      <ng-content />
    </span>
    <span inlineSVG="navigate_next.svg"></span>
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: var(--space-3);
      padding: var(--space-3) var(--space-2) var(--space-3) var(--space-3);
      border: 0;
      border-radius: var(--corner);
      background: var(--app-card);
      color: var(--app-ink-soft);
      font: var(--type-note);
      text-align: left;
      cursor: pointer;
      transition: background var(--motion-hover) var(--ease);

      @media (min-width: 785px) {
        gap: var(--space-4);
        padding: var(--space-6) var(--space-3) var(--space-6) 20px;
      }
    }
    @media (hover: hover) {
      :host(:hover) {
        background: var(--app-tint);
      }
    }
    .ground {
      display: grid;
      flex: none;
      place-items: center;
      width: var(--space-12);
      height: var(--space-12);
      border-radius: var(--corner-round);
      background: var(--brand-page);
      color: var(--brand-ink);
    }
    .lines {
      display: grid;
      flex: 1;
      gap: 2px;
      overflow-wrap: anywhere;
    }
    strong {
      color: var(--brand-ink);
      font: var(--type-name);
    }
  `,
})
export class AccountTileComponent {
  /** File name in the icon folder. */
  readonly icon = input.required<string>();
  /**
   * Bound as text, so markup in it would appear literally. Long words may break anywhere, as the
   * surrounding grid allows it, and do not push the arrow out of the card.
   */
  readonly heading = input.required<string>();
}
