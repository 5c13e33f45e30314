import { Observable, Subject } from 'rxjs';
import { AppEnvironmentConfig } from '../../settings/app-environment-config';
import { UserLocalKeys } from '../core/environment/value-storage-facility';
import type { HttpResponse, Request } from '../core/http/http.service';
import { currentLocale } from '../core/language/current-locale';
import { CoreUtils } from '../core/utilities/core-utils';
import { Lock } from '../core/utilities/lock';
import { within } from '../core/utilities/time-limit';
import { AuthStorageData } from './auth-storage-data';
import { ExternLoginData } from './extern-login-data';
import type { QuendoServer } from './quendo-server';
import { PlainReply } from './service-response';
import { SharedSignIn } from './shared-sign-in';

export class AnonymizeCustomerResponse extends PlainReply {
  success?: boolean;
}

export interface ConfirmedTerm {
  id: number;
  version_ymd: number;
  version_hms: number;
}

interface Tokens {
  access_token: string;
  expires_utc: string;
  refresh_token: string;
  provider: string;
}

interface SignInReply {
  data_type: string;
  data: Tokens & { fullname?: string };
}

type TokenReply = Tokens & { token_type: string; user_name: string };

/**
 * Renewed also when the sign-in has been replaced meanwhile. Without an answer nobody knows whether
 * the customer may go on.
 */
type Renewal = 'renewed' | 'refused' | 'unanswered';

const client_id = AppEnvironmentConfig.QuendoServer.ClientID;
/** In the session of this browser: the provider for which the guest left the page. */
const externLoginKey = 'quendoExternLogin';
const formType = { 'Content-Type': 'application/x-www-form-urlencoded' };
/** Tokens are renewed when they have less than this left, in milliseconds. */
const renewalLead = 5 * 60_000;
const renewalCheck = 60_000;
/** Milliseconds that a request waits for a renewal, or content for a sign-in; both then go on. */
const renewalPatience = 10_000;
/** Milliseconds after a failed renewal in which only an order tries another. */
const renewalPause = 10_000;
/** Milliseconds after which a customer who keeps trying to order goes on as a guest. */
const orderPatience = 60_000;
/** Milliseconds after which a failed try no longer belongs to the order of now. */
const orderMemory = 15 * 60_000;

/** A guest who comes back without a result has cancelled: a later link must not pass for it. */
export function forgetExternLogin(): void {
  try {
    sessionStorage.removeItem(externLoginKey);
  } catch {
    // A browser that keeps nothing has kept no mark either.
  }
}

/** The app's one sign-in with the backend: nobody, anonymous (phones) or a customer. */
export class QuendoServerAuth {
  private signIn = new AuthStorageData();
  /** Changes of the sign-in run one at a time. */
  private readonly lock = new Lock();
  private readonly shared: SharedSignIn;
  private entry?: Promise<void>;
  /** Ends when content need not wait for the entry any longer. */
  private entryPatience?: Promise<void>;
  /** Whether the stored sign-in has been looked for, or replaced, in this run. */
  private isStoredKnown = false;
  /** No sign-in was stored: nothing of this guest can be waiting at the backend. */
  private isNewGuest = false;
  private expiryWatch?: ReturnType<typeof setInterval>;

  private identity = 0;
  private sessionId?: number;
  /** Runs while the old tokens may be void and the new ones are not here yet. */
  private renewal?: Promise<Renewal>;
  private renewalPausedUntil = 0;

  private readonly _clearUserData = new Subject<{ isSameGuest: boolean }>();

  /**
   * Fires on every clearing of the sign-in data: what belongs to the guest must go. It is the same
   * guest when somebody without an account is about to sign in.
   */
  readonly ObserveClearUserData: Observable<{ isSameGuest: boolean }> =
    this._clearUserData.asObservable();

  private readonly _customerRefused = new Subject<void>();

  /** Fires when a customer is signed out because her sign-in could not be renewed. */
  readonly ObserveCustomerRefused: Observable<void> = this._customerRefused.asObservable();

  constructor(readonly QuendoServer: QuendoServer) {
    this.shared = new SharedSignIn(QuendoServer);
  }

  get Provider(): string {
    return this.signIn.provider;
  }

  get UserName(): string {
    return this.signIn.userName;
  }

  get BearerToken(): string {
    return this.signIn.bearerToken;
  }

  get ExpireUtc(): Date {
    return new Date(this.signIn.expiresUtcUnix);
  }

  get IsActive(): boolean {
    return this.signIn.isActive;
  }

  get IsNobody(): boolean {
    return this.signIn.nobody;
  }

  get IsAnonymous(): boolean {
    return this.signIn.anonymous;
  }

  get IsCustomer(): boolean {
    return this.signIn.isActive && this.signIn.isOfCustomer;
  }

  /** Also when the customer's tokens have run out. */
  get HoldsCustomer(): boolean {
    return this.signIn.isOfCustomer;
  }

  /** Changes when the guest becomes somebody else; new tokens alone leave it as it is. */
  get Identity(): number {
    return this.identity;
  }

  get IsThirdPartyLogin(): boolean {
    return ExternLoginData.IsThirdPartyProvider(this.Provider);
  }

  async SignInNobody(): Promise<boolean> {
    this.requireInternet();
    return this.TrySignOut(() => this.enterAsNobody());
  }

  async SignInAnonymous(): Promise<boolean> {
    this.requireInternet();
    return (await this.TrySignOut(() => this.enterAnonymously())) && this.loadRecord();
  }

  /** False for wrong credentials; rejects with the backend's code for every other refusal. */
  async SignInCustomer(mail: string, password: string): Promise<boolean> {
    this.requireInternet();
    return this.signInAccount(() => this.enterAsCustomer(mail, password));
  }

  /** False when the address is taken. */
  async RegisterCustomer(mail: string, password: string, terms: ConfirmedTerm[]): Promise<boolean> {
    this.requireInternet();
    const client = await this.QuendoServer.Api.client();
    const reply = await this.post('RegisterCustomer', 'api/account/RegisterCustomer', {
      headers: this.IsActive && this.IsAnonymous ? bearer(this.BearerToken) : {},
      body: { language: currentLocale(), ...client, mail, password, terms },
    });
    if (!reply.ok) {
      throw reply.qd_error_code;
    }
    const isCreated: boolean | undefined = reply.body?.data?.success;
    if (CoreUtils.IsNull(isCreated)) {
      throw new Error('The reply is incomplete.');
    }
    return !!isCreated;
  }

  /** The local data are gone afterwards, whatever the result. */
  SignOut(): Promise<boolean> {
    return this.lock.run(async () => {
      if (!this.isOnline) {
        this.ClearData();
        this.requireInternet();
      }
      if (this.IsActive) {
        return this.leave();
      }
      if (this.BearerToken) {
        this.ClearData();
      }
      return true;
    });
  }

  /** The local data go only when the backend confirms that the account is gone. */
  async AnonymizeCustomer(): Promise<AnonymizeCustomerResponse> {
    this.requireInternet();
    const tag = 'QuendoServerAuth.AnonymizeCustomer';
    const path = 'account/AnonymizeCustomer';
    const reply = await this.QuendoServer.Api.RequestData(tag, AnonymizeCustomerResponse, path, {});
    if (reply.success) {
      await this.lock.run(async () => this.ClearData());
    }
    return reply;
  }

  SignInAnonymousOrNobody(): Promise<boolean> {
    return this.isPhone ? this.SignInAnonymous() : this.SignInNobody();
  }

  async SignInAnonymousOrNobodyIfNeed(): Promise<boolean> {
    this.requireInternet();
    return this.IsActive || ((await this.enterIfNeeded()) && this.loadRecord());
  }

  /**
   * The sign-in for requests: they need the tokens, but cannot wait for the customer record, which
   * is itself a request.
   */
  async enterIfNeeded(isOrder = false): Promise<boolean> {
    if (this.IsActive && this.renewal) {
      await patiently(this.renewal);
    }
    await this.identify();
    if (this.HoldsCustomer && !this.IsActive) {
      await this.renewCustomer(isOrder);
      await this.identify();
    }
    return this.IsActive;
  }

  /** Ends as soon as the guest is known: a customer's tokens may still have to be renewed. */
  async identify(): Promise<void> {
    if (!this.IsActive && !this.HoldsCustomer) {
      if (!this.entry) {
        this.entry = this.lock.run(() => this.enter()).finally(() => (this.entry = undefined));
        this.entryPatience = CoreUtils.wait(renewalPatience);
      }
      await this.entry;
    }
  }

  /** For content, which is to be had without a sign-in, too. */
  async identifyPatiently(): Promise<void> {
    await Promise.race([this.identify(), this.entryPatience]);
  }

  /**
   * The backend has taken a sign-in back, perhaps because the guest signed out in another tab. The
   * next request begins with what is stored by now.
   */
  forget(token: string): void {
    if (this.IsActive && token === this.BearerToken) {
      this.signIn.expiresUtcUnix = Date.now();
      this.isStoredKnown = false;
    }
  }

  /** Another tab has signed in, signed out or renewed the tokens: the tabs share one sign-in. */
  followOtherTab(): Promise<void> {
    return this.lock.run(() => this.followStored());
  }

  /** True when a stored sign-in is in force again. A customer's tokens are renewed behind it. */
  async SingInFromStorage(): Promise<boolean> {
    const isRestored = await this.lock.run(async () => !this.IsActive && this.restore());
    if (this.HoldsCustomer && this.isOnline) {
      this.enterIfNeeded().catch(() => undefined);
    }
    return isRestored;
  }

  /** Whether the backend accepts the token; rejects when it does not say. */
  async CheckToken(token: string): Promise<boolean> {
    this.requireInternet();
    // Changes since a day far ahead: the reply is empty.
    const since = { changes_since_ymd: 20300101, changes_since_hms: 0 };
    const { ok, status, codeText } = await this.post('CheckToken', 'api/like/GetNewLikes', {
      headers: { ...bearer(token), ...formType },
      withoutNotice: true,
      body: this.QuendoServer.httpService.UrlencodedParams(since),
    });
    if (!ok && status !== 401 && status !== 403) {
      throw new Error(codeText);
    }
    return ok;
  }

  /** Only while the sign-in is still active. */
  async RefreshToken(): Promise<boolean> {
    this.requireInternet();
    return this.IsActive && (await this.renew()) === 'renewed' && this.loadRecord();
  }

  /** Leaves the page; the provider leads back to it, and `ExternLoginCallback` takes over. */
  async ExternLoginRedirect(provider: string): Promise<void> {
    this.requireInternet();
    const { client_id, client_fingerprint = '' } = await this.QuendoServer.Api.client();
    const query = new URLSearchParams({
      provider,
      response_type: 'token',
      client_id,
      client_fingerprint,
      redirect_uri: `${location.protocol}//${location.host}/`,
    });
    sessionStorage.setItem(externLoginKey, provider);
    // The browser may bring this page back as it was.
    window.addEventListener('pageshow', forgetExternLogin, { once: true });
    location.href = `${this.QuendoServer.BaseURI}api/account/ExternalLogin?${query}`;
  }

  /** Refuses what this browser has not asked for: a link could sign the guest in as somebody else. */
  async ExternLoginCallback(data: ExternLoginData): Promise<boolean> {
    const provider = sessionStorage.getItem(externLoginKey);
    sessionStorage.removeItem(externLoginKey);
    const address = new URL(location.href);
    address.searchParams.delete('extern_login');
    history.replaceState(history.state, '', address);
    return (
      data.IsOkay &&
      data.provider === provider &&
      this.signInAccount(async () => this.ReadTokenFromExternLoginData(data))
    );
  }

  /** Runs a sign-in after the former one has ended; it never overlaps with another. */
  TrySignOut<T>(step: () => Promise<T>): Promise<T> {
    return this.lock.run(() => this.replaceFormer(step));
  }

  /** Takes the first name of the cached customer record as user name. */
  async ReadUserNameFromUser(): Promise<void> {
    const { signIn } = this;
    const record = await this.QuendoServer.User.GetUserInfo().catch(() => undefined);
    if (record) {
      signIn.userName = record.fname;
      this.SaveAuthInStorage();
    }
  }

  ClearData(isSameGuest = false): void {
    for (const key of UserLocalKeys) {
      this.environment.valueStorage.remove(0, key).catch((error) => {
        const text = '_valueStorageService.remove UserLocalKey: ' + key;
        this.log.error('QuendoServerAuth.ClearData', text, error);
      });
    }
    this.shared.forgetRenewed();
    this.QuendoServer.User.ClearData().catch((error) => {
      this.log.error('QuendoServerAuth.ClearData', 'User.ClearData', error);
    });
    this.dropGuest(isSameGuest);
  }

  SaveAuthInStorage(): void {
    if (!this.shared.isUnread || this.HoldsCustomer) {
      this.shared.write(this.IsActive || this.HoldsCustomer ? this.signIn : undefined);
    }
  }

  ReadTokenFromStorageData(stored: AuthStorageData): boolean {
    if (stored.IsOkay) {
      this.hold(stored);
    }
    return stored.IsOkay;
  }

  ReadTokenFromExternLoginData(data: ExternLoginData): boolean {
    return data.IsOkay && this.take(data as Tokens, { userName: data.user_name });
  }

  ReadTokenFromNobodyRequestBody(body: SignInReply): boolean {
    const nobody = { nobody: true, userName: 'Nobody' };
    return body?.data_type === 'NobodySuccessLoginModel' && this.take(body.data, nobody);
  }

  ReadTokenFromAnonymousRequestBody(body: SignInReply): boolean {
    const anonymous = { anonymous: true, userName: 'Anonymous' };
    return body?.data_type === 'AnonymousSuccessLoginModel' && this.take(body.data, anonymous);
  }

  ReadTokenFromCustomerRequestBody(body: SignInReply): boolean {
    return (
      body?.data_type === 'CustomerSuccessLoginModel' &&
      this.take(body.data, { userName: body.data?.fullname ?? '' })
    );
  }

  /** New tokens of the same sign-in. */
  ReadTokenFromRequestBody(body: TokenReply): boolean {
    const { nobody, anonymous, userName } = this.signIn;
    return (
      body?.token_type === 'bearer' &&
      this.take(body, { nobody, anonymous, userName: body.user_name || userName }, true)
    );
  }

  private get environment() {
    return this.QuendoServer.coreCOMService.environment;
  }

  private get log() {
    return this.QuendoServer.coreLogService;
  }

  private get isOnline(): boolean {
    return this.environment.networkInformation.isOnline;
  }

  private get isPhone(): boolean {
    return this.environment.client.isMobile;
  }

  private requireInternet(): void {
    if (!this.isOnline) {
      throw new Error('no internet');
    }
  }

  private post(
    operation: string,
    uri: string,
    request: Pick<Request, 'headers' | 'body' | 'responseType' | 'withoutNotice'>,
  ): Promise<HttpResponse> {
    return this.QuendoServer.Api.post('QuendoServerAuth.' + operation, uri, request);
  }

  /** Leaves the stored values alone: another tab may have put the next guest's there. */
  private dropGuest(isSameGuest: boolean): void {
    this.signIn = new AuthStorageData();
    this.isStoredKnown = true;
    this.renewal = undefined;
    this.identity++;
    this.QuendoServer.User.forget();
    this._clearUserData.next({ isSameGuest });
  }

  /** Overlapping calls share one request. */
  private renew(): Promise<Renewal> {
    const renewal: Promise<Renewal> = (this.renewal ??= this.fetchTokens().finally(() => {
      if (this.renewal === renewal) {
        this.renewal = undefined;
      }
    }));
    return renewal;
  }

  /** Tokens can be renewed only once, so each tab takes over what another has done before it asks. */
  private async fetchTokens(): Promise<Renewal> {
    const former = this.BearerToken;
    const { client_fingerprint = '' } = await this.QuendoServer.Api.client();
    return this.shared.inTurn(async () => {
      await this.followStored();
      if (this.BearerToken !== former) {
        return 'renewed';
      }
      const { ok, status, body } = await this.post('RefreshToken', 'token', {
        headers: formType,
        withoutNotice: true,
        body: this.QuendoServer.httpService.UrlencodedParams({
          grant_type: 'refresh_token',
          client_id,
          client_fingerprint,
          access_token: former,
          refresh_token: this.signIn.refreshToken,
        }),
      });
      await this.followStored();
      // The guest may have signed out meanwhile, here or in another tab.
      if (this.BearerToken !== former) {
        return 'renewed';
      }
      if (ok && this.ReadTokenFromRequestBody(body)) {
        this.shared.writeRenewed(former, this.signIn);
        return 'renewed';
      }
      return [400, 401, 403].includes(status) ? 'refused' : 'unanswered';
    });
  }

  /**
   * For a customer whose token has run out or is refused, as after a long sleep. Without an answer
   * she stays, but nothing is sent for her until there is one.
   */
  private async renewCustomer(isOrder: boolean): Promise<void> {
    const startedAt = Date.now();
    if (isOrder || startedAt >= this.renewalPausedUntil) {
      const renewal = await patiently(this.renew());
      this.renewalPausedUntil = renewal === 'unanswered' ? Date.now() + renewalPause : 0;
      if (renewal === 'refused' && this.HoldsCustomer && !this.IsActive) {
        this.ClearData();
        this._customerRefused.next();
      }
    }
    if (isOrder && this.HoldsCustomer && !this.IsActive && (await this.isHeldUp(startedAt))) {
      await this.lock.run(() => this.goOnAsGuest());
    }
  }

  /** Whether earlier tries to order have failed for long enough. They count over a reload, too. */
  private async isHeldUp(now: number): Promise<boolean> {
    const { heldUpSince = 0 } = (await this.shared.read()).session;
    if (Math.abs(now - heldUpSince) > orderMemory) {
      this.shared.writeSession({ id: this.sessionId, heldUpSince: now });
      return false;
    }
    return Date.now() - heldUpSince >= orderPatience;
  }

  /** She gives up her sign-in only for one that is to be had. */
  private async goOnAsGuest(): Promise<void> {
    if (this.HoldsCustomer && !this.IsActive) {
      await this.enterAsGuest();
      if (!this.HoldsCustomer) {
        this._customerRefused.next();
      }
    }
  }

  private async replaceFormer<T>(step: () => Promise<T>): Promise<T> {
    if (this.IsActive) {
      await this.leave(!this.HoldsCustomer).catch((error) => {
        this.log.error('QuendoServerAuth.TrySignOut', 'me.SignOut', error);
      });
    } else if (this.signIn.isOfCustomer) {
      // Otherwise the next guest would see this one's address. An anonymous guest stays the same,
      // and likes made offline have to survive.
      this.ClearData();
    }
    return step();
  }

  private async leave(isSameGuest = false): Promise<boolean> {
    try {
      const { ok } = await this.post('SignOut', 'api/account/logout', {
        headers: bearer(this.BearerToken),
        responseType: 'text',
      });
      return ok;
    } finally {
      this.ClearData(isSameGuest);
    }
  }

  /** The stored sign-in is tried first, also when a request comes before the start-up does. */
  private async enter(): Promise<void> {
    const isKnown = this.IsActive || (!this.isStoredKnown && (await this.restore()));
    if (!isKnown && !this.HoldsCustomer) {
      await this.enterAsGuest();
    }
  }

  /** A customer gives way to nobody only when the backend refuses to renew her tokens, too. */
  private async restore(): Promise<boolean> {
    const isFirstLook = !this.isStoredKnown && !this.BearerToken && !this.identity;
    this.isStoredKnown = true;
    const { signIn, session } = await this.shared.read();
    if (this.shared.isUnread) {
      return false;
    }
    this.isNewGuest = !signIn.bearerToken;
    const isAccepted = await this.isAccepted(signIn);
    if (isAccepted || (signIn.IsOkay && signIn.isOfCustomer)) {
      this.adopt(signIn, session.id);
      if (!isAccepted) {
        // A refused token is out of force, whatever its date says.
        this.signIn.expiresUtcUnix = Math.min(this.signIn.expiresUtcUnix, Date.now());
      }
    } else if (signIn.isOfCustomer || this.HoldsCustomer || (isFirstLook && !signIn.bearerToken)) {
      // Without a stored sign-in nobody knows whose orders and likes the device holds.
      this.ClearData();
    }
    return this.IsActive;
  }

  /** In another tab the guest may have signed in or out since, or the tokens been renewed. */
  private async followStored(): Promise<void> {
    const { signIn, session } = await this.shared.read();
    // New tokens can be heard of before the session to which they belong.
    const isHeld = signIn.bearerToken === this.BearerToken && session.id === this.sessionId;
    if (this.shared.isUnread || isHeld) {
      return;
    }
    if (signIn.IsOkay && (signIn.isActive || signIn.isOfCustomer)) {
      this.adopt(signIn, session.id);
    } else if (this.HoldsCustomer) {
      this.dropGuest(false);
    }
  }

  /** Only a clear refusal ends the sign-in; a backend failure does not. */
  private async isAccepted({ IsOkay, isActive, bearerToken }: AuthStorageData): Promise<boolean> {
    return (
      IsOkay && (!this.isOnline || (isActive && this.CheckToken(bearerToken).catch(() => true)))
    );
  }

  private adopt(signIn: AuthStorageData, sessionId: number | undefined): void {
    const isSomebodyElse = this.HoldsCustomer
      ? !signIn.isOfCustomer || sessionId !== this.sessionId
      : !!this.BearerToken && signIn.isOfCustomer;
    if (isSomebodyElse) {
      this.dropGuest(!this.HoldsCustomer);
    }
    this.sessionId = sessionId;
    this.ReadTokenFromStorageData(signIn);
  }

  private enterAsGuest(): Promise<boolean> {
    if (!this.BearerToken && (this.isNewGuest || !this.isPhone)) {
      // Also until the answer comes: no list is to wait for the likes of somebody who has none.
      this.signIn.nobody = true;
    }
    return this.isPhone ? this.enterAnonymously() : this.enterAsNobody();
  }

  private async enterAsNobody(): Promise<boolean> {
    const { ok, body } = await this.post('SignInNobody', 'api/account/SignInNobody', {
      withoutNotice: true,
      body: { client_id },
    });
    const { signIn, session } = await this.shared.read();
    if (signIn.isOfCustomer && signIn.IsOkay && session.id !== this.sessionId) {
      // Another tab has signed in meanwhile, or the device could not be read before. Storing these
      // tokens would sign the customer out.
      this.adopt(signIn, session.id);
      return this.IsActive;
    }
    return ok && this.ReadTokenFromNobodyRequestBody(body);
  }

  private async enterAnonymously(): Promise<boolean> {
    const { ok, body } = await this.post('SignInAnonymous', 'api/account/SignInAnonymous', {
      withoutNotice: true,
      body: await this.QuendoServer.Api.client(),
    });
    return ok && this.ReadTokenFromAnonymousRequestBody(body);
  }

  private async enterAsCustomer(mail: string, password: string): Promise<boolean> {
    const client = await this.QuendoServer.Api.client();
    const reply = await this.post('SignInCustomer', 'api/account/SignInCustomer', {
      body: { ...client, mail, password },
    });
    if (reply.ok) {
      if (!this.ReadTokenFromCustomerRequestBody(reply.body)) {
        throw new Error('parse request error');
      }
      return true;
    }
    if (reply.qd_error_code === 102) {
      return false;
    }
    throw reply.qd_error_code;
  }

  private async signInAccount(step: () => Promise<boolean>): Promise<boolean> {
    try {
      const isSignedIn = await this.lock.run(() => {
        if (!this.IsActive && !this.HoldsCustomer) {
          // There is nothing to sign out, but what the device holds is not the customer's.
          this.ClearData(true);
        }
        return this.replaceFormer(step);
      });
      return isSignedIn && (await this.loadRecord());
    } finally {
      if (!this.IsActive) {
        // The former sign-in is gone, and requests need one.
        this.SignInAnonymousOrNobodyIfNeed().catch(() => undefined);
      }
    }
  }

  /** The guest is signed in in any case: a record that does not come now is loaded when needed. */
  private async loadRecord(): Promise<true> {
    await this.QuendoServer.User.GetUserInfo(true).catch((error) => {
      this.log.error('QuendoServerAuth.loadRecord', 'User.GetUserInfo', error);
    });
    return true;
  }

  private take(tokens: Tokens, rest: Partial<AuthStorageData>, isRenewal = false): boolean {
    try {
      const end = readUtc(tokens.expires_utc);
      if (!tokens.access_token || Number.isNaN(end)) {
        throw new Error('The tokens are incomplete.');
      }
      // New tokens that have run out are in force: the clock of this device is ahead.
      const expiresUtcUnix = end > Date.now() ? end : Date.now() + 2 * renewalLead;
      if (!isRenewal && this.HoldsCustomer) {
        this.ClearData();
      }
      this.hold(
        Object.assign(new AuthStorageData(), {
          expiresUtcUnix,
          bearerToken: tokens.access_token,
          refreshToken: tokens.refresh_token ?? '',
          provider: tokens.provider ?? '',
          ...rest,
        }),
      );
      if (!isRenewal) {
        this.sessionId = Math.random();
      }
      this.shared.writeSession({ id: this.sessionId });
      this.SaveAuthInStorage();
      return true;
    } catch (error) {
      this.log.error('QuendoServerAuth.take', 'try', error);
      return false;
    }
  }

  private hold(signIn: AuthStorageData): void {
    this.signIn = signIn;
    this.isStoredKnown = true;
    // Polled, because a single timer until the expiry would pause while the device sleeps.
    this.expiryWatch ??= setInterval(() => {
      const left = this.signIn.expiresUtcUnix - Date.now();
      if (this.IsActive && this.isOnline && left < renewalLead) {
        this.RefreshToken().catch(() => undefined);
      }
    }, renewalCheck);
  }
}

function patiently(renewal: Promise<Renewal>): Promise<Renewal> {
  return within(renewalPatience, renewal, 'late').catch(() => 'unanswered');
}

function bearer(token: string): Record<string, string> {
  return { Authorization: 'Bearer ' + token };
}

/** In milliseconds since 1970. A time without zone is UTC. */
function readUtc(text: string): number {
  return Date.parse(/(Z|GMT|[+-]\d\d:?\d\d)$/i.test(text) ? text : text + 'Z');
}
