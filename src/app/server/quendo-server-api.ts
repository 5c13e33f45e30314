import { AppEnvironmentConfig } from '../../settings/app-environment-config';
import { AppSettings } from '../../settings/app-settings';
import type { HttpResponse, Request } from '../core/http/http.service';
import { currentLocale } from '../core/language/current-locale';
import { logFailure } from '../core/log/log-failure';
import { CoreUtils } from '../core/utilities/core-utils';
import { within } from '../core/utilities/time-limit';
import type { QuendoServer } from './quendo-server';
import { emptyReply, RefusedRequest, ServiceResponse, type ReplyClass } from './service-response';

export interface RequestOptions extends Pick<Request, 'headers' | 'params' | 'withoutNotice'> {
  /**
   * Unless `public`, a customer's request is sent only under that customer's sign-in. `public` is for
   * content, which does not wait for her tokens. A `personal` reply is also dropped when the
   * signed-in guest has changed by the time it arrives.
   */
  scope?: 'public' | 'personal';
  /** A customer whose tokens are not renewed for long is signed out for it: guests can order, too. */
  isOrder?: boolean;
}

export interface VersionInfo {
  version: string;
  /** The guest must update before going on. */
  force: boolean;
  /** The guest is told about the new version. */
  notify: boolean;
}

const client_id = AppEnvironmentConfig.QuendoServer.ClientID;
/** Milliseconds: the first sign-in of a phone waits for its push service. */
const pushTokenLimit = 5000;
const wrongPassword = 102;
const signInEnded = 'The sign-in has ended.';

/** The request has not left the device. */
export class NotSent extends Error {}

export class QuendoServerApi {
  readonly MainPath = 'api/';

  private _DeviceToken?: string;
  private registration?: Promise<string | undefined>;

  constructor(readonly QuendoServer: QuendoServer) {}

  private get environment() {
    return this.QuendoServer.coreCOMService.environment;
  }

  private get log() {
    return this.QuendoServer.coreLogService;
  }

  /**
   * A refusal is a reply with `OK` false. Rejects when no reply arrived, and when the sign-in of the
   * customer who asks has ended.
   */
  async RequestService<T>(
    type: ReplyClass<T>,
    path: string,
    body?: unknown,
    options?: RequestOptions,
  ): Promise<ServiceResponse<T>> {
    const { Auth, BaseURI, httpService } = this.QuendoServer;
    const response = await this.signedIn(options, () => {
      const headers: Record<string, string> = {
        ...options?.headers,
        Accept: 'application/json',
        'Content-Type': 'application/json',
      };
      if (Auth.IsActive) {
        headers['Authorization'] = 'Bearer ' + Auth.BearerToken;
      } else {
        this.log.info(
          'QuendoServerApi.RequestService',
          'RequestService: auth is not active, why is it annonym method?',
        );
      }
      return httpService.Request({
        baseURI: BaseURI,
        uri: this.MainPath + path,
        method: 'POST',
        headers,
        params: options?.params,
        withoutNotice: options?.withoutNotice,
        body,
      });
    });
    return new ServiceResponse(type, response);
  }

  /**
   * The reply's data. A refusal rejects with the reply's text; every outcome is logged under the
   * tag of the calling class and operation.
   */
  async RequestData<T>(
    tag: string,
    type: ReplyClass<T>,
    path: string,
    body?: unknown,
    options?: RequestOptions,
  ): Promise<T> {
    const response = await logFailure(
      this.log,
      tag,
      'RequestService',
      this.RequestService(type, path, body, options),
    );
    if (!response.OK) {
      this.log.error(tag, 'RequestService (response not OK)', response.HttpResponse);
      throw new RefusedRequest(response.HttpResponse);
    }
    this.log.debug(tag, 'RequestService (response OK)');
    return response.Data ?? emptyReply(type);
  }

  /**
   * Adds no token: a request that needs one brings it. The address begins with `MainPath` where the
   * backend wants it; a missing reply is logged under the tag.
   */
  post(
    tag: string,
    uri: string,
    request: Pick<Request, 'headers' | 'body' | 'responseType' | 'withoutNotice'>,
  ): Promise<HttpResponse> {
    const { BaseURI, httpService } = this.QuendoServer;
    const reply = httpService.Request({
      ...request,
      baseURI: BaseURI,
      uri,
      method: 'POST',
      headers: { Accept: 'application/json', ...request.headers },
    });
    return logFailure(this.log, tag, 'HttpService.Request', reply);
  }

  /** "" in browsers, undefined when the registration failed. */
  async GetDeviceToken(): Promise<string | undefined> {
    return (await this.knownDeviceToken()) ?? this.GetNewDeviceToken();
  }

  /** Registers this installation unless its token is known; overlapping calls share one request. */
  async GetNewDeviceToken(): Promise<string | undefined> {
    return (
      this._DeviceToken ??
      (this.registration ??= this.register().finally(() => (this.registration = undefined)))
    );
  }

  SaveDeviceToken(): Promise<void> {
    return this.environment.valueStorage.set(0, 'quendoDeviceToken', this._DeviceToken);
  }

  /** The language under which the backend addresses this installation. */
  async getLanguage(): Promise<string> {
    try {
      const settings = await this.QuendoServer.settingsService.GetSettingsMainNavDataViewModel();
      if (settings.language) {
        return settings.language;
      }
    } catch (error) {
      this.log.error('QuendoServerApi.getLanguage', 'GetSettingsMainNavDataViewModel', error);
    }
    try {
      const choice = await this.environment.valueStorage.get<string>(0, 'languageChoice');
      return choice ?? (/^de/i.test(navigator.language) ? 'de' : 'en');
    } catch (error) {
      this.log.error('QuendoServerApi.getLanguage', 'getLanguageChoice', error);
      return currentLocale();
    }
  }

  async getFcmToken(): Promise<string> {
    try {
      const token = this.environment.firebaseCloudMessaging.getToken();
      return (await within(pushTokenLimit, token, 'no answer')) ?? '';
    } catch (error) {
      this.log.error('QuendoServerApi.getFcmToken', 'fcm.getToken', error);
      return '';
    }
  }

  /** Tells the backend the push token and language of this phone. */
  async UpdateDevice(): Promise<void> {
    if (!this.environment.client.isMobile) {
      return;
    }
    const tag = 'QuendoServerApi.UpdateDevice';
    const client_fingerprint = await this.GetDeviceToken();
    const fcm_token = await this.getFcmToken();
    const language = await this.getLanguage();
    const { version } = this.environment.client;
    const { ok, body, codeText } = await this.signedIn(undefined, () =>
      this.post(tag, 'api/account/UpdateDevice', {
        headers: this.authorization,
        body: { client_id, client_fingerprint, version, fcm_token, language },
      }),
    );
    if (!ok || body?.data_type !== 'DeviceSuccessModel') {
      throw new Error(codeText);
    }
    if (body.data.device_token !== client_fingerprint) {
      this.log.error(tag, 'Device Tokens not equal');
      throw new Error('Device Tokens not equal');
    }
    this.rememberSent(tag, fcm_token, language);
  }

  async ForgotPassword(mail: string): Promise<boolean> {
    const body = { language: currentLocale(), ...(await this.client()), mail };
    return this.ask('account/ForgotPassword', body, 'success');
  }

  async ChangePassword(old_password: string, new_password: string): Promise<boolean> {
    const body = {
      language: currentLocale(),
      ...(await this.client()),
      old_password,
      new_password,
    };
    return this.ask('account/ChangePassword', body, 'success', true);
  }

  /** Sends the activation mail again. */
  async RetryVeryfication(mail: string): Promise<boolean> {
    const body = { language: currentLocale(), ...(await this.client()), mail };
    return this.ask('account/RetryVeryfication', body, 'success');
  }

  GetNewVersion(): Promise<VersionInfo> {
    const { platform } = this.environment.client;
    return this.ask('version/GetNewVersion', { version: AppSettings.version, platform });
  }

  /** The position as "latitude,longitude". */
  GetZipFromGeolocation(latlng: string): Promise<string> {
    return this.ask('location/GetZipFromGeolocation', { latlng }, 'zip');
  }

  /** Which app and which installation asks. */
  async client() {
    return { client_id, client_fingerprint: await this.GetDeviceToken() };
  }

  /** The reply's data or one member of it. A refusal rejects with the backend's code. */
  private async ask<T>(
    path: string,
    body: object,
    member?: string,
    needsSignIn = false,
  ): Promise<T> {
    const tag = 'QuendoServerApi.' + path.split('/')[1];
    const send = () =>
      this.post(tag, this.MainPath + path, {
        headers: needsSignIn ? this.authorization : {},
        body,
      });
    const reply = await (needsSignIn ? this.signedIn(undefined, send) : send());
    if (!reply.ok) {
      throw reply.qd_error_code;
    }
    const data = reply.body?.data;
    const value = member ? data?.[member] : data;
    if (CoreUtils.IsNull(value)) {
      const error = new Error('The reply is incomplete.');
      this.log.error(tag, 'HttpService.Request', error);
      throw error;
    }
    return value;
  }

  private get authorization(): Record<string, string> {
    return { Authorization: 'Bearer ' + this.QuendoServer.Auth.BearerToken };
  }

  /**
   * Sends with a sign-in in force. A request whose token the backend refuses has not been carried
   * out, so it is the only one that is sent again, once.
   */
  private async signedIn(
    options: RequestOptions = {},
    send: () => Promise<HttpResponse>,
  ): Promise<HttpResponse> {
    const { Auth } = this.QuendoServer;
    const { scope, withoutNotice } = options;
    let customer = Auth.HoldsCustomer && scope !== 'public' ? Auth.Identity : undefined;
    // Also while her tokens have run out and the backend does not renew them.
    const hasLeft = () => customer !== undefined && (customer !== Auth.Identity || !Auth.IsActive);
    const attempt = async () => {
      const { BearerToken, Identity, HoldsCustomer } = Auth;
      customer = HoldsCustomer && scope !== 'public' ? Identity : undefined;
      const response = await send();
      if (scope === 'personal' && Identity !== Auth.Identity) {
        throw new Error(signInEnded);
      }
      const isTokenRefused = response.status === 401 && response.qd_error_code !== wrongPassword;
      if (isTokenRefused) {
        Auth.forget(BearerToken);
      }
      return { response, isTokenRefused };
    };

    await this.signInIfNeeded(options).catch((cause) => {
      if (!withoutNotice) {
        this.QuendoServer.httpService.noticeSilence();
      }
      throw new NotSent('There is no sign-in.', { cause });
    });
    if (hasLeft()) {
      throw new NotSent(signInEnded);
    }
    const { response, isTokenRefused } = await attempt();
    if (!isTokenRefused) {
      return response;
    }
    // Content waits now, too: this backend may want a token for it.
    await this.signInIfNeeded({ isOrder: options.isOrder }).catch(() => undefined);
    const canRepeat = scope === 'public' ? Auth.IsActive || Auth.HoldsCustomer : Auth.IsActive;
    return canRepeat && !hasLeft() ? (await attempt()).response : response;
  }

  /**
   * A phone without device token does not wait for its sign-in: that registers the phone first, and
   * the registration itself reads the settings.
   */
  private async signInIfNeeded({ scope, isOrder }: RequestOptions): Promise<void> {
    const { Auth } = this.QuendoServer;
    if (!this.environment.networkInformation.isOnline) {
      return;
    }
    const entering = Auth.enterIfNeeded(isOrder);
    entering.catch(() => undefined);
    if ((await this.knownDeviceToken()) !== undefined) {
      await (scope === 'public' ? Auth.identifyPatiently() : entering);
    }
  }

  /** Unset as long as a phone is not registered. */
  private async knownDeviceToken(): Promise<string | undefined> {
    if (!this.environment.client.isMobile) {
      return '';
    }
    if (!this._DeviceToken) {
      try {
        const stored = await this.environment.valueStorage.get<string>(0, 'quendoDeviceToken');
        // A registration may have ended in the meantime.
        this._DeviceToken ||= stored;
      } catch (error) {
        this.log.error('QuendoServerApi.GetDeviceToken', 'valueStorage.get', error);
      }
    }
    return this._DeviceToken;
  }

  private async register(): Promise<string | undefined> {
    const tag = 'QuendoServerApi.GetNewDeviceToken';
    const fcm_token = await this.getFcmToken();
    const language = await this.getLanguage();
    const { manufacturer, model, serial, uuid, platform, version } = this.environment.client;
    const device = { manufacturer, model, serial, uuid, platform, version };
    try {
      const { ok, body } = await this.post(tag, 'api/account/GetDeviceToken', {
        body: { client_id, ...device, fcm_token, language },
      });
      if (!ok || body?.data_type !== 'DeviceSuccessModel') {
        return undefined;
      }
      this._DeviceToken = body.data.device_token;
    } catch {
      return undefined;
    }
    this.rememberSent(tag, fcm_token, language);
    try {
      await this.SaveDeviceToken();
      return this._DeviceToken;
    } catch (error) {
      this.log.error(tag, 'SaveDeviceToken', error);
      return undefined;
    }
  }

  /** The shell compares these to decide whether the backend needs an update. */
  private rememberSent(tag: string, fcm_token: string, language: string): void {
    const { valueStorage } = this.environment;
    const sent = { quendoDeviceFCMToken: fcm_token, lastSendLanguage: language };
    for (const [key, value] of Object.entries(sent)) {
      valueStorage.set(0, key, value).catch((error) => {
        this.log.error(tag, 'environment.valueStorage.set', error);
      });
    }
  }
}
