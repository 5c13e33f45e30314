import { Observable, Subject } from 'rxjs';
import { CoreUtils } from '../core/utilities/core-utils';
import { Lock } from '../core/utilities/lock';
import type { QuendoServer } from './quendo-server';
import { PlainReply, RefusedRequest, type ReplyClass } from './service-response';
import { isCustomerRecord, UserInfo, type PersonalData } from './user-info';

const storageKey = 'quendoUserData';

function personalData({ name, fname, bday_ymd, gender, zip_code }: UserInfo): PersonalData {
  return { name, fname, bday_ymd, gender, zip_code };
}

/** Otherwise the backend's holds: it is also the postcode of the billing address. */
function hasNewZip({ zip_code, before_change }: UserInfo): boolean {
  return !!before_change && zip_code !== undefined && zip_code !== before_change.zip_code;
}

function unsentChanges(record: UserInfo | undefined): Partial<UserInfo> | undefined {
  if (!record?.need_upload) {
    return undefined;
  }
  const { zip_code, ...data } = personalData(record);
  const { before_change } = record;
  return { ...data, ...(hasNewZip(record) && { zip_code }), need_upload: true, before_change };
}

export class RemoveCustomerFurtherAddressResponse extends PlainReply {
  success?: boolean;
  /** The reason when it was not removed. */
  error?: string;
}

/** The customer record of the current sign-in. What it hands out are copies. */
export class QuendoServerUser {
  private readonly _userDataChanged = new Subject<UserInfo | undefined>();
  private _init?: Promise<void>;
  /** Until the record is `loaded`, it holds only the changes that are still to be sent. */
  private _userInfo?: UserInfo;

  private readonly uploads = new Lock();
  /** Numbers requests and local changes in their order. */
  private steps = 0;
  /** Replies to requests from before this step are out of date. */
  private newest = 0;
  private changes = 0;
  private loading?: Promise<UserInfo | undefined>;
  private readonly _loaded = new Subject<void>();

  /** Fires whenever the whole record has come from the backend. */
  readonly ObserveLoaded: Observable<void> = this._loaded.asObservable();

  /**
   * Fires when the record changed on the backend. After a change of address it carries no record.
   */
  readonly ObserveUserDataChanged: Observable<UserInfo | undefined> =
    this._userDataChanged.asObservable();

  constructor(readonly QuendoServer: QuendoServer) {}

  /** Reads the stored record, once per run. */
  Init(): Promise<void> {
    return (this._init ??= this.readStored());
  }

  /** Loads the record when forced or when none is kept. */
  async GetUserInfo(force = false): Promise<UserInfo | undefined> {
    await this.Init();
    return (!force && this.copy()) || this.LoadUserData();
  }

  /** The copy kept on the device. */
  async GetStoredUserInfo(): Promise<UserInfo | undefined> {
    const stored = await this.valueStorage.get(0, storageKey);
    return stored ? CoreUtils.GetExtend(new UserInfo(), stored) : undefined;
  }

  /** Overlapping calls share one request. */
  LoadUserData(): Promise<UserInfo | undefined> {
    const loading = (this.loading ??= this.load().finally(() => {
      if (this.loading === loading) {
        this.loading = undefined;
      }
    })) as Promise<UserInfo | undefined>;
    return loading.then((record) => record && CoreUtils.GetCopy(record));
  }

  /** The record has changed on the backend: a load that is under way asks again. */
  MarkOutdated(): void {
    this.newest = ++this.steps;
  }

  /** Sends pending changes of the guest's personal data, one upload after the other. */
  UploadUserData(): Promise<UserInfo | undefined> {
    return this.uploads.run(() => this.sendChanges());
  }

  /** Completes only when the backend has confirmed the change. */
  async SaveUserInfo({
    fname,
    name,
    bday_ymd,
    gender,
  }: Omit<PersonalData, 'zip_code'>): Promise<void> {
    this.requireCustomer();
    if (!this.change({ fname, name, bday_ymd, gender })) {
      throw new Error('no customer record');
    }
    try {
      await this.UploadUserData();
      if (this._userInfo?.need_upload) {
        throw new Error('The change has not been sent.');
      }
    } catch (error) {
      this.logError('SaveUserInfo', 'UploadUserData', error);
      throw error;
    }
  }

  SetUserInfoName(name: string): void {
    this.changeAndUpload({ name });
  }

  SetUserInfoFname(fname: string): void {
    if (this.changeAndUpload({ fname })) {
      void this.QuendoServer.Auth.ReadUserNameFromUser();
    }
  }

  SetUserInfoBirthday(bday_ymd: number): void {
    this.changeAndUpload({ bday_ymd });
  }

  SetUserInfoGender(gender: number): void {
    this.changeAndUpload({ gender });
  }

  SetUserInfoZip(zip_code: string): void {
    this.changeAndUpload({ zip_code });
  }

  SetCustomerMainAddress(address: Record<string, unknown>): Promise<unknown> {
    return this.changeAddress('SetCustomerMainAddress', 'account/SetCustomerMainAddress', {
      address,
    });
  }

  /** An empty token adds a new address. */
  SetCustomerFurtherAddressDataModel(
    token: string,
    address: Record<string, unknown>,
  ): Promise<unknown> {
    return this.changeAddress(
      'SetCustomerFurtherAddressDataModel',
      'account/SetCustomerFurtherAddress',
      { address, token },
    );
  }

  async RemoveCustomerFurtherAddressDataModel(
    token: string,
  ): Promise<RemoveCustomerFurtherAddressResponse> {
    const operation = 'RemoveCustomerFurtherAddressDataModel';
    this.requireCustomer();
    const reply = await this.request(
      operation,
      RemoveCustomerFurtherAddressResponse,
      'account/RemoveCustomerFurtherAddress',
      { token },
    );
    if (!reply.success) {
      this.logError(operation, 'RequestService (responde data not success)', reply.error);
      throw new Error(reply.error);
    }
    this.dropAfterChangeOfAddress();
    return reply;
  }

  /** Forgets the record, also the stored copy. */
  ClearData(): Promise<void> {
    this.forget();
    return this.valueStorage.remove(0, storageKey);
  }

  forget(): void {
    this._init = Promise.resolve();
    this._userInfo = this.loading = undefined;
    this.MarkOutdated();
  }

  TriggerUserDataChanged(): void {
    this._userDataChanged.next(this.copy());
  }

  private get valueStorage() {
    return this.QuendoServer.coreCOMService.environment.valueStorage;
  }

  /** Only a guest with an account or a registered phone has a record. */
  private get canAsk(): boolean {
    const { Auth, coreCOMService } = this.QuendoServer;
    return (
      coreCOMService.environment.networkInformation.isOnline &&
      (Auth.IsActive || Auth.HoldsCustomer) &&
      !Auth.IsNobody
    );
  }

  private copy(): UserInfo | undefined {
    return this._userInfo?.loaded ? CoreUtils.GetCopy(this._userInfo) : undefined;
  }

  private async readStored(): Promise<void> {
    const { newest } = this;
    try {
      const stored = await this.GetStoredUserInfo();
      if (stored && newest === this.newest) {
        this._userInfo = stored;
        this.uploadInBackground();
      }
    } catch (error) {
      this.logError('Init', 'valueStorage.get', error);
    }
  }

  private store(): void {
    this.valueStorage
      .set(0, storageKey, this._userInfo)
      .catch((error) => this.logError('store', 'environment.valueStorage.set', error));
  }

  private request<T>(
    operation: string,
    type: ReplyClass<T>,
    path: string,
    body?: unknown,
  ): Promise<T> {
    const tag = 'QuendoServerUser.' + operation;
    return this.QuendoServer.Api.RequestData(tag, type, path, body, { scope: 'personal' });
  }

  private async requestRecord(operation: string, path: string, body?: unknown) {
    const reply = await this.request<Partial<UserInfo>>(operation, PlainReply, path, body);
    if (!isCustomerRecord(reply)) {
      throw new Error('The reply holds no record.');
    }
    return reply;
  }

  /** A form may outlast the sign-in; on a phone its content would go to the anonymous record. */
  private requireCustomer(): void {
    if (!this.QuendoServer.Auth.HoldsCustomer) {
      throw new Error('no customer');
    }
  }

  private async load(): Promise<UserInfo | undefined> {
    await this.Init();
    if (!this.canAsk) {
      return this.copy();
    }
    // The backend's record would otherwise lack what the guest has just changed.
    await this.UploadUserData().catch(() => undefined);
    const step = ++this.steps;
    const reply = await this.requestRecord('LoadUserData', 'account/GetUserInfo3');
    if (step < this.newest) {
      return this.load();
    }
    this.take(step, reply, true);
    this._loaded.next();
    return this.copy();
  }

  /** A change stays pending until the backend has confirmed or refused it. */
  private async sendChanges(): Promise<UserInfo | undefined> {
    if (!this._userInfo?.need_upload || !this.canAsk) {
      return this.copy();
    }
    if (!hasNewZip(this._userInfo)) {
      // The postcode goes along, and another tab or device may have changed it.
      const step = ++this.steps;
      const reply = await this.requestRecord('UploadUserData', 'account/GetUserInfo3');
      if (step < this.newest) {
        return this.sendChanges();
      }
      this.take(step, reply, true);
    }
    const step = ++this.steps;
    const { changes } = this;
    const data = personalData(this._userInfo);
    const settle = (confirmed: PersonalData | undefined) => {
      const record = this._userInfo;
      if (record && changes === this.changes) {
        Object.assign(record, confirmed, { need_upload: false, before_change: undefined });
      } else if (record?.need_upload) {
        record.before_change = confirmed;
      }
    };
    try {
      const body = { version: 100, data };
      const reply = await this.requestRecord('UploadUserData', 'account/SetUserInfo', body);
      settle(data);
      if (step > this.newest && this._userInfo?.loaded) {
        this.take(step, reply);
      }
    } catch (error) {
      if (error instanceof RefusedRequest && error.isFinal) {
        settle(this._userInfo?.before_change);
        this.announceSettled();
      }
      throw error;
    }
    this.announceSettled();
    return this.copy();
  }

  private announceSettled(): void {
    this.MarkOutdated();
    this.store();
    this.TriggerUserDataChanged();
  }

  private take(step: number, reply: Partial<UserInfo>, isWhole = false): void {
    const record = (this._userInfo ??= new UserInfo());
    const unsent = unsentChanges(record);
    UserInfo.ReadFromModel(record, reply, isWhole);
    const { zip_code } = record;
    Object.assign(record, unsent);
    if (unsent?.before_change && unsent.zip_code === undefined) {
      record.before_change = { ...unsent.before_change, zip_code };
    }
    this.newest = step;
    this.store();
  }

  private change(data: Partial<PersonalData>): boolean {
    if (!this._userInfo?.loaded) {
      return false;
    }
    this._userInfo.before_change ??= personalData(this._userInfo);
    Object.assign(this._userInfo, data, { need_upload: true });
    this.changes++;
    this.MarkOutdated();
    this.store();
    return true;
  }

  private changeAndUpload(data: Partial<PersonalData>): boolean {
    const isChanged = this.change(data);
    if (isChanged) {
      this.uploadInBackground();
    }
    return isChanged;
  }

  /** A failure is logged with the request; the change stays pending. */
  private uploadInBackground(): void {
    this.UploadUserData().catch(() => undefined);
  }

  private async changeAddress(operation: string, path: string, body: unknown): Promise<unknown> {
    this.requireCustomer();
    const reply = await this.request(operation, PlainReply, path, body);
    this.dropAfterChangeOfAddress();
    return reply;
  }

  private dropAfterChangeOfAddress(): void {
    const unsent = unsentChanges(this._userInfo);
    this._userInfo = unsent && Object.assign(new UserInfo(), unsent);
    this.MarkOutdated();
    this.TriggerUserDataChanged();
  }

  private logError(operation: string, text: string, ...details: unknown[]): void {
    this.QuendoServer.coreLogService.error('QuendoServerUser.' + operation, text, ...details);
  }
}
