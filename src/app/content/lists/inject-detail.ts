import { inject, Signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import type { Observable } from 'rxjs';
import type { ContentType } from '../../core/enumerations';
import { RatingService } from '../../store/user/rating.service';
import { changesOf } from './articles';
import { injectContent } from './inject-content';

export interface DetailSource<T> {
  type: ContentType;
  log: [tag: string, step: string];
  load(id: number): Promise<T | undefined>;
  /** Changes of the store that holds the item. */
  changes: Observable<unknown>;
}

/** The item that the route's "id" names, with the guest's rating as it changes. */
export function injectDetail<T>(source: DetailSource<T>): Signal<T | null | undefined> {
  const route = inject(ActivatedRoute);
  return injectContent({
    log: source.log,
    turnsOn: route.paramMap,
    load: () => source.load(Number(route.snapshot.paramMap.get('id'))),
    reloadOn: [source.changes, changesOf(source.type, inject(RatingService).ObserveChanges)],
  });
}
