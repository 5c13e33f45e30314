import { Location } from '@angular/common';
import { Component, inject, input, output } from '@angular/core';
import { RouterHelperService } from '../router-helper.service';

/** The bar at the top of a screen with the way back and, where wanted, the screen's own header. */
@Component({
  selector: 'qd-subheader',
  template: `
    <button type="button" [disabled]="!enableNavigateBackButton()" (click)="navigateBack()">
      ←
    </button>
    @if (hasContent()) {
      <ng-content />
    }
  `,
})
export class SubheaderComponent {
  private readonly routerHelper = inject(RouterHelperService);
  private readonly location = inject(Location);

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
      this.location.back();
    }
  }
}
