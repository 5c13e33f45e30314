import { inject } from '@angular/core';
import { ViewType, ViewTypeService } from '../../core/views/view-type.service';
import { RouterHelperService } from './router-helper.service';

/**
 * What a swipe to the right does: in the small layout it goes back. The way is the screen's own, or
 * one step in the history, with the route to open when there is none.
 */
export function injectSwipeBack(way: string | (() => void) = '/'): () => void {
  const view = inject(ViewTypeService);
  const routerHelper = inject(RouterHelperService);
  const leave = typeof way === 'string' ? () => routerHelper.navigateBackOr(way) : way;
  return () => {
    if (view.viewType === ViewType.Small) {
      leave();
    }
  };
}
