import { Component, inject, input } from '@angular/core';
import { SwipeDirective } from '../../core/views/swipe.directive';
import { EmptyPageComponent } from '../../core/widgets/empty-page.component';
import { RouterHelperService } from '../../shell/routing/router-helper.service';
import type { LocatedList } from './inject-located-list';
import { ListHeaderComponent } from './list-header.component';
import { LocationFilterButtonComponent } from './location-filter-button.component';

/** The page of an `injectLocatedList`, with its location filter. The rows are its content. */
@Component({
  selector: 'qd-locatedlist',
  imports: [EmptyPageComponent, ListHeaderComponent, LocationFilterButtonComponent, SwipeDirective],
  template: `
    <qd-listheader [name]="name()">
      <qd-locationfilterbutton
        [ids]="list().locationFilterIds()"
        [hasBadge]="hasBadge()"
        (chosen)="list().chooseLocations($event)"
      />
    </qd-listheader>
    <div class="page" (swipeRight)="routerHelper.navigateBackSimple()">
      <ng-content />
      @if (list().isEmpty()) {
        <qd-emptypage emptyTitle="phEmptyPage_Title" emptyContent="phEmptyPage_Message" />
      }
    </div>
  `,
  styles: `
    @use './content-page';
    @include content-page.list;

    :host {
      display: contents;
    }
  `,
})
export class LocatedListComponent {
  protected readonly routerHelper = inject(RouterHelperService);

  readonly list = input.required<LocatedList>();
  /** The text key of the title, for a screen without a menu entry. */
  readonly name = input.required<string>();
  /** Whether the filter button draws attention to itself. */
  readonly hasBadge = input.required<boolean>();
}
