import { Service } from '@angular/core';

/** The kiosk's one state holder. */
@Service()
export class SOTService {
  init(
    _location: number | undefined,
    _port: number | undefined,
    _payTerminal: boolean,
    _payAtPos: boolean,
    _payCard: boolean,
  ): void {}
}
