/*
 * Ties the drawer's visibility and keyboard focus to the open model. The scrim, a swipe to the
 * right and Escape set it to false, the class and inert follow by binding, and once the page is
 * rendered an effect moves the focus in or gives it back.
 */
import { afterRenderEffect, Component, ElementRef, inject, model, viewChild } from '@angular/core';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { SwipeDirective } from '../../core/views/swipe.directive';

/**
 * The panel that slides in from the right edge. Whoever shows it makes the rest of the page inert
 * meanwhile, so that the focus stays inside.
 */
@Component({
  selector: 'qd-sidedrawer',
  imports: [SwipeDirective],
  host: {
    '[class.open]': 'open()',
    '[inert]': '!open()',
    '(keydown.escape)': 'open.set(false)',
  },
  template: `
    <button
      type="button"
      class="scrim"
      [attr.aria-label]="language.value('phGlobal_Close')"
      (click)="open.set(false)"
    ></button>
    <div #panel class="panel" tabindex="-1" (swipeRight)="open.set(false)">
      <ng-content />
    </div>
  `,
  styleUrl: './side-drawer.component.scss',
})
export class SideDrawerComponent {
  protected readonly language = inject(CoreLanguageService);
  private readonly panel = viewChild.required<ElementRef<HTMLElement>>('panel');
  private opener?: HTMLElement;

  readonly open = model(false);

  constructor() {
    // Has to run after rendering: while inert is still set, the panel cannot take the focus.
    afterRenderEffect(() => {
      if (this.open()) {
        // Remembered before the focus moves, or it would be the panel itself.
        this.opener = document.activeElement as HTMLElement;
        this.panel().nativeElement.focus({ preventScroll: true });
      } else {
        // Still undefined when the drawer starts closed, so nothing is focused then.
        this.opener?.focus({ preventScroll: true });
      }
    });
  }
}
