import { Service } from '@angular/core';
import { ReplaySubject } from 'rxjs';

/** Says that the home screen has finished loading. Tapped push messages wait for that. */
@Service()
export class HomeReadyService {
  private readonly signals = new ReplaySubject<void>();

  /** Replayed to late subscribers. */
  readonly homeready = this.signals.asObservable();

  triggerHomeReady(): void {
    this.signals.next();
  }
}
