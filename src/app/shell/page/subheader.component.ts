import { Component, inject, input, output } from '@angular/core';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { RouterHelperService } from '../routing/router-helper.service';

/**
 * The bar at the top of a screen: the way back and, with `hasContent`, the screen's own header.
 * Without, the way back floats over the screen's upper left corner.
 */
@Component({
  selector: 'qd-subheader',
  imports: [InlineSVGDirective],
  host: { '[class.bar]': 'hasContent()' },
  template: `
    <button
      type="button"
      class="qd-icon-button"
      [attr.aria-label]="language.value('phGlobal_Return')"
      [disabled]="!enableNavigateBackButton()"
      (click)="navigateBack()"
    >
      <span inlineSVG="keyboard_backspace.svg"></span>
    </button>
    @if (hasContent()) {
      <div class="header-content"><ng-content /></div>
    }
  `,
  styleUrl: './subheader.component.scss',
})
export class SubheaderComponent {
  private readonly routerHelper = inject(RouterHelperService);
  protected readonly language = inject(CoreLanguageService);

  readonly hasContent = input(false);
  /** The way back follows the route's own address. */
  readonly useNavigateData = input(false);
  /** The screen decides what a tap on the way back does. */
  readonly disableNavigateBack = input(false);
  readonly enableNavigateBackButton = input(true);
  readonly onNavigateBackClick = output<void>();

  navigateBack(): void {
    if (this.useNavigateData()) {
      this.routerHelper.navigateBackSimple();
    } else if (this.disableNavigateBack()) {
      this.onNavigateBackClick.emit();
    } else {
      this.routerHelper.navigateBackOr('/');
    }
  }
}
