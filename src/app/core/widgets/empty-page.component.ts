/*
 * Draws a centred picture, a title and a paragraph, with both texts looked up by key through the
 * `langkey` directive. The title is an h1 when the component makes up a whole screen; elsewhere it
 * is an h2, which is left out when there is no title. A picture that fails to load hides itself,
 * while its box keeps its fixed size, so the text below does not move.
 */
import { Component, input } from '@angular/core';
import { LangKeyDirective } from '../language/lang-key.directive';

/** In place of a list or a record that is not there. */
@Component({
  selector: 'qd-emptypage',
  imports: [LangKeyDirective],
  template: `
    <!-- Often there is nothing because there is no connection, and then no picture either. -->
    <div>
      <img
        #picture
        src="assets/core/img/empty.webp"
        alt=""
        width="68"
        height="68"
        (error)="picture.hidden = true"
      />
    </div>
    @if (isScreen()) {
      <h1 [langkey]="emptyTitle()"></h1>
    } @else if (emptyTitle()) {
      <h2 [langkey]="emptyTitle()"></h2>
    }
    <p [langkey]="emptyContent()"></p>
  `,
  styles: `
    :host {
      display: grid;
      justify-items: center;
      padding: var(--space-12) var(--space-6);
      text-align: center;
    }
    div {
      width: 150px;
      height: 110px;
      padding: 21px 41px;
      border-radius: var(--corner);
      background: color-mix(in oklab, var(--brand-action) 30%, #fff);
    }
    h1,
    h2 {
      margin-top: 14px;
      font: var(--type-title);
    }
    p {
      margin-top: 6px;
      color: var(--app-ink-soft);
    }
    @media (min-width: 785px) {
      h1,
      h2 {
        margin-top: var(--space-8);
      }
      p {
        max-width: 760px;
        line-height: 1.6;
      }
    }
  `,
})
export class EmptyPageComponent {
  /**
   * A text key. Empty, it drops the h2, but with `isScreen` the h1 is drawn all the same.
   */
  readonly emptyTitle = input('');
  readonly emptyContent = input('');
  /** The screen has nothing else, so the title is its heading. */
  readonly isScreen = input(false);
}
