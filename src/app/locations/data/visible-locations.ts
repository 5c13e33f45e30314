/*
 * Fills a signal once with the general location list and hands it out read-only; later changes in
 * the store do not reach it.
 */
import { inject, Signal, signal } from '@angular/core';
import { SortDirection } from '../../core/enumerations';
import { PagingHelper } from '../../core/views/paging';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import { LocationViewModel } from './location-view-models';
import { LocationService } from './location.service';

const paging = new PagingHelper();
/**
 * Locations with equal likes follow their sort_nr.
 */
const byLike = paging.fieldSorter<LocationViewModel>([
  paging.createSortOption<LocationViewModel>('like', SortDirection.DESC),
  paging.createSortOption<LocationViewModel>('sort_nr', SortDirection.ASC),
]);

/** The locations for a sheet, the liked ones first; empty while they load. */
export function visibleLocations(): Signal<LocationViewModel[]> {
  // Both inject calls run before the promise settles, as they need the injection context of the
  // caller. After a failure the list stays empty.
  const snackBar = inject(SnackBarService);
  const locations = signal<LocationViewModel[]>([]);
  inject(LocationService)
    .GetLocationViewModel()
    .then(
      (list) => locations.set(list.sort(byLike)),
      () => snackBar.showFailure(),
    );
  return locations.asReadonly();
}
