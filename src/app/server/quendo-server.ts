import type { CoreCOMService } from '../core/environment/core-com.service';
import type { HttpService } from '../core/http/http.service';
import type { CoreLogService } from '../core/log/core-log.service';
import { AppEnvironmentConfig } from '../../settings/app-environment-config';
import { QuendoServerApi } from './quendo-server-api';
import { QuendoServerAuth } from './quendo-server-auth';
import type { QuendoServerSoket } from './quendo-server-soket';
import { QuendoServerUser } from './quendo-server-user';

/** The language the company fixed for the app, "" when the guest may choose. */
export interface LanguageSettings {
  GetSettingsMainNavDataViewModel(): Promise<{ id: number; language: string }>;
}

/** The backend client: its parts reach each other and the shared services through it. */
export class QuendoServer {
  readonly BaseURI = AppEnvironmentConfig.QuendoServer.BaseURI;
  readonly Api: QuendoServerApi;
  /** Made by its first user, so that only guests at a table download it. */
  Socket?: QuendoServerSoket;
  readonly Auth: QuendoServerAuth;
  readonly User: QuendoServerUser;

  constructor(
    readonly coreCOMService: CoreCOMService,
    readonly coreLogService: CoreLogService,
    readonly httpService: HttpService,
    readonly settingsService: LanguageSettings,
  ) {
    this.Api = new QuendoServerApi(this);
    this.Auth = new QuendoServerAuth(this);
    this.User = new QuendoServerUser(this);
  }
}
