/*
 * Reads the service calls that are on offer from the store and hands on the store's change stream,
 * so that a page can call GetServiceCalls again after a change.
 */
import { inject, Service } from '@angular/core';
import { CoreLogService } from '../../core/log/core-log.service';
import { logFailure } from '../../core/log/log-failure';
import { ContentType } from '../../core/enumerations';
import { injectStore } from '../../store/inject-store';
import type { ServiceCallDataModel } from '../../store/models/service-call';

/** What guests can ask of the staff. */
@Service()
export class ServiceCallService {
  private readonly log = inject(CoreLogService);
  private readonly store = injectStore(ContentType.Inhouse_ServiceCalls);

  /**
   * Passed on unfiltered: a change to a disabled or deleted call is not held back here.
   */
  readonly ObserveServiceCallsChanges = this.store.ObserveChanges;

  async GetServiceCalls(): Promise<ServiceCallDataModel[]> {
    const reading = this.store.GetObjectsByFilter(({ enabled, deleted }) => enabled && !deleted);
    const calls = await logFailure(
      this.log,
      'ServiceCallService.GetServiceCalls',
      'catch',
      reading,
    );
    // A call without sort_number counts as 0: 2, none, 1 become none, 1, 2. Equal numbers keep the
    // order of the store.
    return calls.sort((one, other) => (one.sort_number ?? 0) - (other.sort_number ?? 0));
  }
}
