import { inject } from '@angular/core';
import { ViewType, ViewTypeService } from '../../core/views/view-type.service';
import { RouterHelperService } from '../../shell/routing/router-helper.service';

/** What a swipe to the right does: on small screens it leads back. */
export function injectSwipeBack(formerScreen: string): () => void {
  const viewType = inject(ViewTypeService);
  const routerHelper = inject(RouterHelperService);
  return () => {
    if (viewType.viewType === ViewType.Small) {
      routerHelper.navigateBackOr(formerScreen);
    }
  };
}
