import { mapToResolve, Routes } from '@angular/router';
import { ContentType } from '../core/enumerations';
import { LocationFilterResolver } from '../shell/guards/resolvers';
import { pendingScreen } from '../shell/pending-screen.component';

export const locationRoutes: Routes = [
  {
    path: 'location',
    loadComponent: () =>
      import('./location-list.component').then((file) => file.LocationListComponent),
    data: { animation: 'locationIn', highlightContentType: ContentType.Location },
  },
  {
    path: 'locationdetail/:id',
    loadComponent: pendingScreen,
    data: { animation: 'locationOut', highlightContentType: ContentType.Location },
    resolve: { menuSettingData: mapToResolve(LocationFilterResolver) },
  },
];
