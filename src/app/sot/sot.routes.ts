import { Routes } from '@angular/router';

/** The kiosk's screens; every unknown address below shows the error page. */
export const sotRoutes: Routes = [
  {
    path: 'sot',
    loadComponent: () =>
      import('./ordering/sot-layout.component').then((file) => file.SOTLayoutComponent),
    children: [
      {
        path: '**',
        loadComponent: () =>
          import('./ordering/sot-layout.component').then((file) => file.PendingKioskComponent),
      },
    ],
  },
];
