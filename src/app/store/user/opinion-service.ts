import { inject } from '@angular/core';
import { ContentType } from '../../core/enumerations';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { CoreLogService } from '../../core/log/core-log.service';
import { logFailure } from '../../core/log/log-failure';
import { ModelClass } from '../data-model-base';
import { writeGuard } from '../model-manager';
import { LikeDataModel, opinionKey, RatingDataModel } from '../models/like-rating';
import { ObjObsInjectHelper } from '../obj-obs-inject-helper';
import { ObjectObserverRegistry } from '../object-observer-registry';

/**
 * What likes and ratings have in common: they go to the backend at once; while offline, phones keep
 * them until the next refresh of their store sends them.
 */
export abstract class OpinionService<T extends LikeDataModel | RatingDataModel> {
  protected readonly helper = inject(ObjObsInjectHelper);
  protected readonly store = ObjectObserverRegistry.GetObjectObserverByInjectionHelper<T>(
    this.contentType,
    this.helper,
  );
  private readonly log = inject(CoreLogService);
  private readonly coreCOMService = inject(CoreCOMService);

  /** Keys of changed records: content type, "|", content id. */
  readonly ObserveChanges = this.store.ObserveChanges;

  constructor(
    private readonly name: string,
    private readonly contentType: ContentType,
    private readonly model: ModelClass<T>,
  ) {}

  protected async save(
    operation: string,
    send: () => Promise<T[]>,
    keep: () => Promise<void>,
  ): Promise<void> {
    if (this.coreCOMService.environment.networkInformation.isOnline) {
      const records = await this.logged(operation, 'RequestService', send());
      // Only what the backend does not have yet may go out later, and in somebody else's name.
      records.forEach((record) => (record.DM_iPE = 0));
      const storing = this.store.SetObjectsIntern(records, false, writeGuard);
      try {
        await this.logged(operation, 'SetObjectsIntern', storing);
        return;
      } catch {
        // Kept as a local change instead.
      }
    }
    await keep();
  }

  protected async keep(
    operation: string,
    type: ContentType,
    id: number,
    opinion: Partial<T>,
  ): Promise<void> {
    if (!this.coreCOMService.environment.client.isMobile) {
      throw new Error('browser need internet');
    }
    const record = (await this.read(operation, type, id)) ?? new this.model();
    Object.assign(record, { content_type: type, content_id: id }, opinion);
    await this.logged(operation, 'SetObjects', this.store.SetObject(record));
  }

  protected read(operation: string, type: ContentType, id: number): Promise<T | undefined> {
    return this.logged(operation, 'GetObject', this.store.GetObject(opinionKey(type, id)));
  }

  protected logged<R>(operation: string, step: string, work: Promise<R>): Promise<R> {
    return logFailure(this.log, `${this.name}.${operation}`, step, work);
  }
}
