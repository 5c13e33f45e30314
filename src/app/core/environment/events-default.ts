import type { NavigationExtras } from '@angular/router';
import { ReplaySubject, Subject } from 'rxjs';
import type { CoreLogService } from '../log/core-log.service';
import type { Intent } from './device-bridge';
import { productFeatures } from '../product-features';

function logEvent(target: EventTarget, name: string): void {
  target.addEventListener(name.toLowerCase(), (event) =>
    console.log('EventsDefault', 'listener' + name, event),
  );
}

/** What the device reports. The ready event and app links also reach whoever subscribes later. */
export class EventsDefault {
  readonly deviceReady = new ReplaySubject<void>();
  readonly pause = new Subject<void>();
  readonly resume = new Subject<void>();
  readonly online = new Subject<void>();
  readonly offline = new Subject<void>();
  /** The device's back button, unless it closed an overlay. */
  readonly navigationBack = new Subject<void>();
  /** The links that opened or reached the app; elsewhere the page's address when it has a query. */
  readonly externIntent = new ReplaySubject<string>();
  /** The one of them that started the app. */
  startLink?: string;
  /** Requests to open a screen, which the root component follows. Nothing sends one yet. */
  readonly navigate = new Subject<{ commands: unknown[]; extras?: NavigationExtras }>();

  constructor(private readonly log: CoreLogService) {
    document.addEventListener('deviceready', () => this.deviceReady.next());
    document.addEventListener('pause', () => this.pause.next());
    document.addEventListener('resume', () => this.resume.next());
    document.addEventListener('online', () => this.online.next());
    document.addEventListener('offline', () => this.offline.next());
    document.addEventListener('backbutton', () => this.goBack());
    for (const name of ['Deviceready', 'Online', 'Offline']) {
      logEvent(document, name);
    }
    for (const name of ['Menu', 'Search', 'Volumeup', 'Volumedown']) {
      logEvent(document, name + 'button');
    }
    for (const name of ['critical', 'low', 'status']) {
      logEvent(window, 'Battery' + name);
    }
    if (productFeatures().appLinks) {
      this.bindExternIntent();
    } else if (location.search) {
      this.externIntent.next(location.href);
    }
  }

  private goBack(): void {
    const backdrop = document.querySelector<HTMLElement>('.cdk-overlay-backdrop');
    if (backdrop) {
      backdrop.click();
    } else {
      this.navigationBack.next();
    }
  }

  private bindExternIntent(): void {
    const tag = 'EventsDefault.bindExternIntent';
    const publish = ({ data }: Intent) => data && this.externIntent.next(data);
    window.handleOpenURL = (link) => this.externIntent.next(link);
    const intents = window.deviceBridge?.intents;
    if (!intents) {
      this.log.error(tag, 'intents', 'no plugin intent found');
      return;
    }
    try {
      intents.onNewIntent(publish);
      intents
        .getIntent()
        .then((intent) => {
          this.startLink = intent.data;
          publish(intent);
        })
        .catch((error: unknown) => this.log.error(tag, 'intents.getIntent', error));
    } catch (error) {
      this.log.error(tag, 'try catch', error);
    }
  }
}
