import { Component } from '@angular/core';
import { RouterOutlet } from '@angular/router';

/** The frame around every ordinary screen. */
@Component({
  selector: 'main-layout',
  imports: [RouterOutlet],
  template: `
    <div id="page" class="routeMainLayer">
      <div id="maincontent" class="content"><router-outlet /></div>
    </div>
  `,
})
export class MainLayoutComponent {}
