import { Component, effect, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { RouterOutlet } from '@angular/router';
import { fromEvent, merge } from 'rxjs';
import { currentLocale } from '../../core/language/current-locale';
import { SOTService } from '../service/sot.service';
import { SOTImagePreloadComponent } from './sot-image-preload.component';
import { TouchShieldComponent } from './touch-shield.component';

const actions = ['pointerdown', 'pointerup', 'pointermove', 'touchmove', 'keydown'];

/** The kiosk's page. */
@Component({
  selector: 'sot-layout',
  imports: [RouterOutlet, SOTImagePreloadComponent, TouchShieldComponent],
  template: `
    <main id="maincontent"><router-outlet id="sotLayerOutlet" /></main>
    <sot-preloaded-images />
    <sot-touch-shield />
  `,
})
export class SOTLayoutComponent {
  constructor() {
    const sotService = inject(SOTService);
    effect(() => (document.documentElement.lang = currentLocale()));
    // Not as host listeners, each of whose events would ask for a redraw.
    merge(...actions.map((action) => fromEvent(window, action, { capture: true, passive: true })))
      .pipe(takeUntilDestroyed())
      .subscribe(() => sotService.userActionDetected());
    // A finger that rests would open the browser's menu, with ways out of the kiosk.
    fromEvent(window, 'contextmenu')
      .pipe(takeUntilDestroyed())
      .subscribe((event) => event.preventDefault());
  }
}
