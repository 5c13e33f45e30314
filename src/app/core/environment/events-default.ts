import { ReplaySubject, Subject } from 'rxjs';

/** Device events. The ready event and app links also reach whoever subscribes later. */
export class EventsDefault {
  readonly deviceReady = new ReplaySubject<void>();
  readonly pause = new Subject<void>();
  readonly resume = new Subject<void>();
  readonly online = new Subject<void>();
  readonly offline = new Subject<void>();
  /** The device's back button, unless it closed an overlay. */
  readonly navigationBack = new Subject<void>();
  /** The links that opened or reached the app. */
  readonly externIntent = new ReplaySubject<string>();
}
