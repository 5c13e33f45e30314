/*
 * Builds the frame around the routed screens and starts the product once the page is set up. The
 * constructor connects title, scroll handling, navigation requests and resizing, so these
 * subscriptions exist before ngOnInit hands control to the injected AppStart. The overlay element
 * follows only after the first render, because it is part of this component's own template.
 */
import { afterNextRender, Component, ElementRef, inject, OnInit, viewChild } from '@angular/core';
import { Meta, Title } from '@angular/platform-browser';
import { Router, RouterOutlet } from '@angular/router';
import { debounceTime, fromEvent } from 'rxjs';
import { AppIdentity } from '../../../settings/company';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { CoreLogService } from '../../core/log/core-log.service';
import { AppOverlayContainer } from '../../dialogs/sheet/app-overlay-container';
import { AppStart } from '../product/app-start';
import { CommunicationData } from '../../store/user/communication-data.service';
import { CoreUpdateService } from '../start/core-update.service';
import { PlavoService } from '../product/plavo.service';
import { PopUpNoticesComponent } from './pop-up-notices.component';
import { productFeatures } from '../../core/product-features';
import { WaitingBarComponent } from '../layout/waiting-bar.component';
import { ScrollMemory } from './scroll-memory.service';
import { DeviceRegistration } from '../start/device-registration';
import { setViewHeight } from './view-height';

/** The frame of every product: the screens, the place of all overlays, and the pop-up notices. */
@Component({
  selector: 'app',
  imports: [RouterOutlet, PopUpNoticesComponent, WaitingBarComponent],
  template: `
    <router-outlet />
    <div #overlays class="cdk-overlay-container"></div>
    <qd-pop-up-notices />
    @if (!isKiosk) {
      <qd-waitingbar />
    }
  `,
})
export class AppComponent implements OnInit {
  private readonly start = inject(AppStart);
  private readonly communicationData = inject(CommunicationData);
  private readonly log = inject(CoreLogService);
  private readonly environment = inject(CoreCOMService).environment;
  private readonly updateService = inject(CoreUpdateService);
  private readonly deviceRegistration = inject(DeviceRegistration);
  private readonly overlayContainer = inject(AppOverlayContainer);
  private readonly isPlavo = inject(PlavoService).isActive;
  protected readonly isKiosk = productFeatures().kiosk;
  /**
   * Readable only once the view exists; a required query throws when it is read earlier.
   */
  private readonly overlays = viewChild.required<ElementRef<HTMLElement>>('overlays');

  constructor() {
    inject(Title).setTitle(AppIdentity.title);
    inject(Meta).updateTag({ name: 'description', content: AppIdentity.meta_description });
    // Injected only to be created: its constructor subscribes to the router, so it has to exist
    // before the first navigation.
    inject(ScrollMemory);
    const router = inject(Router);
    this.environment.events.navigate.subscribe(
      ({ commands, extras }) => void router.navigate(commands, extras),
    );
    // Resize events come in bursts, so the work waits until 100 ms have passed without another
    // one.
    fromEvent(window, 'resize')
      .pipe(debounceTime(100))
      .subscribe(() => {
        setViewHeight();
        // The keyboard may have covered the field that the guest is typing in. A button that was
        // tapped last must not pull the page back when a browser folds its address bar.
        document.querySelector(':is(input, textarea):focus')?.scrollIntoView({ block: 'nearest' });
      });
    afterNextRender(() => {
      setViewHeight();
      // Measures again, so that a height or inset that settles after the first render without a
      // resize event still counts.
      setTimeout(setViewHeight, 400);
      this.overlayContainer.setContainer(this.overlays().nativeElement);
    });
  }

  ngOnInit(): void {
    const { classList } = document.documentElement;
    // The second argument makes toggle set or remove the class by the flag, whatever was there
    // before.
    classList.toggle('plavo', this.isPlavo);
    classList.toggle('browser', !this.environment.client.isMobile);
    const { protocol, port, href } = window.location;
    // Only plain http on a port other than 8000 is redirected. Path, query and hash are kept, and
    // replace changes just the first match, so an http address inside the query stays as it is.
    if (protocol === 'http:' && port !== '8000') {
      window.location.href = href.replace('http://', 'https://');
      // Assigning href does not stop the script; without this return the product would start on a
      // page that is about to be left.
      return;
    }
    this.start.followDevice();
    void this.updateService.check(false);
    this.deviceRegistration.follow();
    try {
      const query = new URLSearchParams(window.location.search);
      // "?lng=DE" gives "de"; a missing or different value leaves the language choice untouched.
      // This runs before begin, which receives the same query.
      const language = query.get('lng')?.toLowerCase();
      if (language === 'de' || language === 'en') {
        this.communicationData.setLanguageChoice(language);
      }
      this.start.begin(query);
    } catch (error) {
      this.log.error('AppComponent.ngOnInit', 'parse URLSearchParams (catch)', error);
    }
  }
}
