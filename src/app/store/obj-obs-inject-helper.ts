import { inject, InjectionToken, Injector, Service } from '@angular/core';
import { Observable, ReplaySubject } from 'rxjs';
import { CoreCOMService } from '../core/environment/core-com.service';
import type { SafeFileSystem } from '../core/files/safe-file-system';
import { CoreLogService } from '../core/log/core-log.service';
import type { QuendoServer } from '../server/quendo-server';

/** The table-order service; it takes the shared access object itself, so it is looked up late. */
export const IN_HOUSE_ORDER_SERVICE = new InjectionToken<unknown>('InHouseOrderService');

/** The shared access object of stores and services. */
@Service()
export class ObjObsInjectHelper {
  readonly coreLogService = inject(CoreLogService);
  coreCOMService!: CoreCOMService;
  safeFilesystem!: SafeFileSystem;
  quendoServer!: QuendoServer;

  private injector!: Injector;
  private readonly initialised = new ReplaySubject<void>(1);

  /** Fires once; a late subscriber receives it at once. */
  readonly ObserveOnInit: Observable<void> = this.initialised.asObservable();

  Initilize(
    coreCOMService: CoreCOMService,
    safeFilesystem: SafeFileSystem,
    quendoServer: QuendoServer,
    injector: Injector,
  ): void {
    this.coreCOMService = coreCOMService;
    this.safeFilesystem = safeFilesystem;
    this.quendoServer = quendoServer;
    this.injector = injector;
    this.initialised.next();
    this.initialised.complete();
  }

  get inHouseOrderService(): unknown {
    return this.injector.get(IN_HOUSE_ORDER_SERVICE, null);
  }
}
