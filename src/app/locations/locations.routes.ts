/*
 * Maps two addresses to pages for the list and for one location, both fetched on first visit; the
 * route data names an animation and the content type to highlight.
 */
import { Routes } from '@angular/router';
import { ContentType } from '../core/enumerations';

export const locationRoutes: Routes = [
  {
    path: 'location',
    loadComponent: () =>
      import('./list/location-list.component').then((file) => file.LocationListComponent),
    data: { animation: 'locationIn', highlightContentType: ContentType.Location },
  },
  {
    path: 'locationdetail/:id',
    loadComponent: () =>
      import('./detail/location-detail.component').then((file) => file.LocationDetailComponent),
    data: { animation: 'locationOut', highlightContentType: ContentType.Location },
  },
];
