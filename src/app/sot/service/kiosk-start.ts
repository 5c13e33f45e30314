/*
 * Turns the start address's query into the arguments of SOTService.init, and tries to sign in
 * whenever the device comes online.
 */
import { inject, Service } from '@angular/core';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { AppStart } from '../../shell/product/app-start';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
import { SOTService } from './sot.service';

/** The terminal's start address names location, bridge port and ways to pay. */
@Service()
export class KioskStart extends AppStart {
  private readonly events = inject(CoreCOMService).environment.events;
  private readonly helper = inject(ObjObsInjectHelper);
  private readonly sotService = inject(SOTService);

  followDevice(): void {
    this.events.online.subscribe(() => {
      this.helper.quendoServer.Auth.SignInAnonymousOrNobodyIfNeed()?.catch(() => undefined);
    });
  }

  begin(query: URLSearchParams): void {
    // The has check matters because Number(null) is 0, and 0 is a valid location. A missing loc
    // becomes NaN, fails the comparison below and is passed as undefined. A missing port becomes 0
    // and is dropped.
    const location = query.has('loc') ? Number(query.get('loc')) : NaN;
    const port = Number(query.get('port'));
    const isOn = (name: string) => Number(query.get(name)) === 1;
    void this.sotService.init(
      location >= 0 ? location : undefined,
      port > 0 ? port : undefined,
      isOn('pay_ec'),
      isOn('pay_pos'),
      isOn('pay_card'),
    );
  }
}
