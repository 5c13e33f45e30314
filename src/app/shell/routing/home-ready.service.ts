import { Service } from '@angular/core';
import { ReplaySubject } from 'rxjs';

/** The home screen's word that it stands; tapped push messages wait for it. */
@Service()
export class HomeReadyService {
  private readonly signals = new ReplaySubject<void>();

  /** Also tells whoever comes later. */
  readonly homeready = this.signals.asObservable();

  triggerHomeReady(): void {
    this.signals.next();
  }
}
