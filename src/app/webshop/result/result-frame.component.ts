/*
 * Draws the panel that a result page puts its outcome in: a sign on top, a heading below it, then
 * whatever the page places between the tags. The inputs are signals, so the sign switches when the
 * page sets another mark. A mark takes precedence over the icon, and the heading is a text key
 * that the language directive receives, not finished text.
 */
import { Component, input } from '@angular/core';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { DrawnMarkComponent } from '../../dialogs/sheet/drawn-mark.component';

/** How something ended: a sign and the page's heading, then what there is to say and to do. */
@Component({
  selector: 'qd-resultframe',
  imports: [DrawnMarkComponent, InlineSVGDirective, LangKeyDirective],
  template: `
    @if (mark(); as mark) {
      <qd-drawnmark [kind]="mark" />
    } @else {
      <span class="sign" [inlineSVG]="icon()"></span>
    }
    <h1 [langkey]="heading()"></h1>
    <ng-content />
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      justify-items: center;
      gap: var(--space-4);
      width: calc(100% - 2 * var(--page-edge));
      max-width: 600px;
      margin: var(--space-3) auto var(--space-6);
      padding: var(--space-8) var(--space-4) var(--space-6);
      border-radius: var(--corner);
      background: var(--app-card);
      text-align: center;
      overflow-wrap: anywhere;
    }
    qd-drawnmark,
    .sign {
      width: 72px;
      height: 72px;
      color: var(--brand-strong);
    }
    h1 {
      font: var(--type-title);
      text-wrap: balance;
    }
    @media (min-width: 785px) {
      :host {
        margin-block: var(--space-8);
        padding: var(--space-12);
      }
    }
  `,
})
export class ResultFrameComponent {
  /** A text key. */
  readonly heading = input.required<string>();
  /**
   * Left undefined, the template falls to its else branch and shows the icon instead; with a
   * value, the icon is ignored.
   */
  readonly mark = input<'check' | 'cross'>();
  /** The icon that is shown when there is no mark. */
  readonly icon = input('schedule.svg');
}
