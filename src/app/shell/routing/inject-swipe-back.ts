import { inject } from '@angular/core';
import { ViewType, ViewTypeService } from '../../core/views/view-type.service';
import { RouterHelperService } from './router-helper.service';

/** What a swipe to the right does: in the small layout it goes back, by one step unless told how. */
export function injectSwipeBack(goBack?: () => void): () => void {
  const view = inject(ViewTypeService);
  const routerHelper = inject(RouterHelperService);
  const leave = goBack ?? (() => routerHelper.navigateBackOr('/'));
  return () => {
    if (view.viewType === ViewType.Small) {
      leave();
    }
  };
}
