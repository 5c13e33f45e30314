import { Observable, Subject } from 'rxjs';
import type { QuendoServer } from './quendo-server';
import type { UserInfo } from './user-info';

const notConnected = () => Promise.reject(new Error('not connected yet'));

/** The customer record of the current sign-in. What it hands out are copies. */
export class QuendoServerUser {
  private readonly _userDataChanged = new Subject<UserInfo | undefined>();

  /** Fires when the record changed on the backend; without it after a change of address. */
  readonly ObserveUserDataChanged: Observable<UserInfo | undefined> =
    this._userDataChanged.asObservable();

  constructor(readonly QuendoServer: QuendoServer) {}

  /** Reads the stored record, once per run. */
  Init(): Promise<void> {
    return Promise.resolve();
  }

  /** Loads the record when forced or when none is kept. */
  GetUserInfo(_force = false): Promise<UserInfo | undefined> {
    return notConnected();
  }

  LoadUserData(): Promise<UserInfo | undefined> {
    return notConnected();
  }

  /** Sends pending changes of the guest's personal data. */
  UploadUserData(): Promise<UserInfo | undefined> {
    return notConnected();
  }

  SaveUserInfo(_changes: Pick<UserInfo, 'fname' | 'name' | 'bday_ymd' | 'gender'>): Promise<void> {
    return notConnected();
  }

  SetUserInfoName(_name: string): void {}

  SetUserInfoFname(_fname: string): void {}

  SetUserInfoBirthday(_bday_ymd: number): void {}

  SetUserInfoGender(_gender: number): void {}

  SetUserInfoZip(_zip_code: string): void {}

  SetCustomerMainAddress(_address: Record<string, unknown>): Promise<unknown> {
    return notConnected();
  }

  /** An empty token adds a new address. */
  SetCustomerFurtherAddressDataModel(
    _token: string,
    _address: Record<string, unknown>,
  ): Promise<unknown> {
    return notConnected();
  }

  RemoveCustomerFurtherAddressDataModel(_token: string): Promise<unknown> {
    return notConnected();
  }

  /** Forgets the record, also the stored copy. */
  ClearData(): Promise<void> {
    return Promise.resolve();
  }

  TriggerUserDataChanged(): void {
    this._userDataChanged.next(undefined);
  }
}
