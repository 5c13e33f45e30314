import { Observable, Subject } from 'rxjs';
import { ExternLoginData } from './extern-login-data';
import type { QuendoServer } from './quendo-server';
import { PlainReply } from './service-response';

export class AnonymizeCustomerResponse extends PlainReply {
  success?: boolean;
}

export interface ConfirmedTerm {
  id: number;
  version_ymd: number;
  version_hms: number;
}

const notConnected = () => Promise.reject(new Error('not connected yet'));

/** The app's one sign-in with the backend: nobody, anonymous (phones) or a customer. */
export class QuendoServerAuth {
  private readonly _clearUserData = new Subject<void>();

  /** Fires on every clearing of the sign-in data: what belongs to the guest must go. */
  readonly ObserveClearUserData: Observable<void> = this._clearUserData.asObservable();

  constructor(readonly QuendoServer: QuendoServer) {}

  get Provider(): string {
    return '';
  }

  get UserName(): string {
    return '';
  }

  get BearerToken(): string {
    return '';
  }

  get ExpireUtc(): Date {
    return new Date();
  }

  get IsActive(): boolean {
    return false;
  }

  get IsNobody(): boolean {
    return false;
  }

  get IsAnonymous(): boolean {
    return false;
  }

  get IsCustomer(): boolean {
    return false;
  }

  get IsThirdPartyLogin(): boolean {
    return ExternLoginData.IsThirdPartyProvider(this.Provider);
  }

  SignInNobody(): Promise<boolean> {
    return notConnected();
  }

  SignInAnonymous(): Promise<boolean> {
    return notConnected();
  }

  /** False for wrong credentials; rejects with the backend's code for every other refusal. */
  SignInCustomer(_mail: string, _password: string): Promise<boolean> {
    return notConnected();
  }

  /** False when the address is taken. */
  RegisterCustomer(_mail: string, _password: string, _terms: ConfirmedTerm[]): Promise<boolean> {
    return notConnected();
  }

  /** The local data are gone afterwards, whatever the result. */
  SignOut(): Promise<boolean> {
    return notConnected();
  }

  AnonymizeCustomer(): Promise<AnonymizeCustomerResponse | undefined> {
    return notConnected();
  }

  SignInAnonymousOrNobody(): Promise<boolean> {
    return notConnected();
  }

  SignInAnonymousOrNobodyIfNeed(): Promise<boolean> {
    return notConnected();
  }

  SingInFromStorage(): Promise<boolean> {
    return Promise.resolve(false);
  }

  CheckToken(_token: string): Promise<boolean> {
    return notConnected();
  }

  RefreshToken(): Promise<boolean> {
    return notConnected();
  }

  ExternLoginRedirect(_provider: string): Promise<void> {
    return notConnected();
  }

  ExternLoginCallback(_data: ExternLoginData): Promise<boolean> {
    return notConnected();
  }

  /** Takes the first name of the cached customer record as user name. */
  ReadUserNameFromUser(): void {}

  ClearData(): void {}
}
