/*
 * Carries the services that data stores need, so that they can be handed on as one object. The log
 * service is there from the start, while the other three arrive through `Initilize`; until then
 * their fields are undefined, and whoever needs them waits for `ObserveOnInit`.
 */
import { inject, Service } from '@angular/core';
import { Observable, ReplaySubject } from 'rxjs';
import { CoreCOMService } from '../core/environment/core-com.service';
import type { SafeFileSystem } from '../core/files/safe-file-system';
import { CoreLogService } from '../core/log/core-log.service';
import type { QuendoServer } from '../server/quendo-server';

/** The shared access object of stores and services. */
@Service()
export class ObjObsInjectHelper {
  readonly coreLogService = inject(CoreLogService);
  coreCOMService!: CoreCOMService;
  safeFilesystem!: SafeFileSystem;
  quendoServer!: QuendoServer;

  private readonly initialised = new ReplaySubject<void>(1);

  /** Fires once; a late subscriber receives it at once. */
  readonly ObserveOnInit: Observable<void> = this.initialised.asObservable();

  Initilize(
    coreCOMService: CoreCOMService,
    safeFilesystem: SafeFileSystem,
    quendoServer: QuendoServer,
  ): void {
    this.coreCOMService = coreCOMService;
    this.safeFilesystem = safeFilesystem;
    this.quendoServer = quendoServer;
    // Subscribers run during this call, so the three fields must be set before it.
    this.initialised.next();
    this.initialised.complete();
  }
}
