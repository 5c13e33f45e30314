import { inject, Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { merge, switchMap } from 'rxjs';
import { ContentType } from '../../core/enumerations';
import { LikeService } from '../../store/user/like.service';
import { UserHelperService } from '../../store/user/user-helper.service';

/** The ids that the guest likes of a content type, as they change. Unreadable likes count as none. */
export function injectLikes(type: ContentType): Signal<ReadonlySet<number> | undefined> {
  const likeService = inject(LikeService);
  return toSignal(
    merge(inject(UserHelperService).RegisterObserver, likeService.ObserveChanges).pipe(
      switchMap(() => likeService.likedIds(type)),
    ),
  );
}
