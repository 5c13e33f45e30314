import { Component } from '@angular/core';
import { RouterOutlet } from '@angular/router';

/** The kiosk's page. */
@Component({
  selector: 'sot-layout',
  imports: [RouterOutlet],
  template: `<router-outlet />`,
})
export class SOTLayoutComponent {}

/** Stands where a kiosk screen is still to come. */
@Component({ template: `<h1>Brivola</h1>` })
export class PendingKioskComponent {}
