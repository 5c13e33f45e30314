import type { QuendoServer } from './quendo-server';
import type { ReplyClass, ServiceResponse } from './service-response';

export interface RequestOptions {
  headers?: Record<string, string>;
  params?: Record<string, unknown>;
}

export interface VersionInfo {
  version: string;
  /** The guest must update before going on. */
  force: boolean;
  /** The guest is told about the new version. */
  notify: boolean;
}

const notConnected = () => Promise.reject(new Error('not connected yet'));

export class QuendoServerApi {
  readonly MainPath = 'api/';

  constructor(readonly QuendoServer: QuendoServer) {}

  /** Rejects only when no reply arrived; a refusal is a reply with `OK` false. */
  RequestService<T>(
    _type: ReplyClass<T>,
    _path: string,
    _body?: unknown,
    _options?: RequestOptions,
  ): Promise<ServiceResponse<T>> {
    return notConnected();
  }

  /**
   * The reply's data. A refusal rejects with the reply's text; every outcome is logged under the
   * tag of the calling class and operation.
   */
  async RequestData<T>(tag: string, type: ReplyClass<T>, path: string, body?: unknown): Promise<T> {
    const { coreLogService } = this.QuendoServer;
    const response = await this.RequestService(type, path, body).catch((error) => {
      coreLogService.error(tag, 'RequestService', error);
      throw error;
    });
    if (!response.OK) {
      coreLogService.error(tag, 'RequestService (response not OK)', response.HttpResponse);
      throw new Error(response.HttpResponse.codeText);
    }
    coreLogService.debug(tag, 'RequestService (response OK)');
    return response.Data ?? new type();
  }

  /** "" in browsers, none when the registration failed. */
  GetDeviceToken(): Promise<string | undefined> {
    return Promise.resolve('');
  }

  GetNewDeviceToken(): Promise<string | undefined> {
    return Promise.resolve('');
  }

  SaveDeviceToken(): Promise<void> {
    return notConnected();
  }

  /** The language under which the backend addresses this installation. */
  getLanguage(): Promise<string> {
    return Promise.resolve('de');
  }

  getFcmToken(): Promise<string> {
    return Promise.resolve('');
  }

  /** Tells the backend the push token and language of this phone. */
  UpdateDevice(): Promise<void> {
    return notConnected();
  }

  ForgotPassword(_mail: string): Promise<boolean> {
    return notConnected();
  }

  ChangePassword(_oldPassword: string, _newPassword: string): Promise<boolean> {
    return notConnected();
  }

  /** Sends the activation mail again. */
  RetryVeryfication(_mail: string): Promise<boolean> {
    return notConnected();
  }

  GetNewVersion(): Promise<VersionInfo> {
    return notConnected();
  }

  /** The position as "latitude,longitude". */
  GetZipFromGeolocation(_position: string): Promise<string> {
    return notConnected();
  }
}
