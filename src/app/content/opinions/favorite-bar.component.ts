/*
 * Lays out projected content beside an optional heart button and reports taps through two outputs,
 * without storing anything. The content is wrapped in one template that either the button or the
 * plain div stamps out, because projected content can be placed in just one spot. The two buttons
 * are siblings, so a tap on the heart does not count as a tap on the content.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, input, output } from '@angular/core';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { LangKeyDirective } from '../../core/language/lang-key.directive';

/** A line of content with a heart at its end. What a tap does is up to the screen. */
@Component({
  selector: 'qd-favoritebar',
  imports: [InlineSVGDirective, LangKeyDirective, NgTemplateOutlet],
  template: `
    <ng-template #content><ng-content /></ng-template>
    @if (contentClickable()) {
      <button type="button" class="content" (click)="onContentClick.emit()">
        <ng-container [ngTemplateOutlet]="content" />
      </button>
    } @else {
      <div class="content"><ng-container [ngTemplateOutlet]="content" /></div>
    }
    @if (hasLike()) {
      <button type="button" class="qd-icon-button" (click)="onFavoriteClick.emit()">
        <span inlineSVG="tessaro-herz-voll.svg"></span>
        <span class="visually-hidden" langkey="phAccessibility_Favourite"></span>
      </button>
    }
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: var(--space-2);
    }
    .content {
      flex: 1;
      align-content: center;
      min-width: 0;
      min-height: var(--touch);
      padding: 0;
      border: 0;
      background: none;
      color: inherit;
      font: inherit;
      text-align: start;
    }
    button {
      cursor: pointer;
    }
  `,
})
export class FavoritebarComponent {
  /** Whether the content can be liked. */
  readonly hasLike = input(true);
  /**
   * Off by default: the content is then a plain div, and onContentClick does not fire.
   */
  readonly contentClickable = input(false);
  /**
   * Carries no value, so the screen must know itself which item the bar stands for.
   */
  readonly onFavoriteClick = output();
  readonly onContentClick = output();
}
