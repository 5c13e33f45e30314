import { Service } from '@angular/core';
import { ReplaySubject } from 'rxjs';

/** The home screen's word that it stands; tapped push messages wait for it. */
@Service()
export class HomeReadyService {
  readonly homeready = new ReplaySubject<void>();
}
