/*
 * Runs a real QuendoServer against scripted answers and in-memory storage. A test fills `answers`
 * and `delays` by path. The server's http calls arrive in the private `answer`, which records the
 * request, waits, and then resolves or throws. The storage functions, the network flag and the log
 * spies given to the server are backed by this object's own fields, so a test can inspect and
 * change them after construction.
 */
import { ClientInfo } from '../app/core/environment/client-info';
import type { CoreCOMService } from '../app/core/environment/core-com.service';
import { HttpResponse, type HttpService, type Request } from '../app/core/http/http.service';
import type { CoreLogService } from '../app/core/log/core-log.service';
import { QuendoServer } from '../app/server/quendo-server';

/**
 * An Error is thrown to the caller. Otherwise the fields are laid over a fresh HttpResponse, so
 * those left out keep that class's defaults.
 */
type Answer = Partial<HttpResponse> | Error;

export const reply = (data: unknown, data_type = ''): Answer => ({
  ok: true,
  code: 200,
  status: 200,
  body: { data_type, data },
});
/**
 * `refusal(401)` gives code 401 with qd_error_code 100, while `refusal(401, 205)` gives 205 for
 * both; the status is 401 either way.
 */
export const refusal = (status: number, code = 100): Answer => ({
  status,
  code: code === 100 ? status : code,
  qd_error_code: code,
});
export const lost = new Error('no answer');

/** A backend client over scripted answers, with stored values in memory. */
export class ScriptedBackend {
  readonly requests: Request[] = [];
  /** By path, without "api/". */
  readonly answers: Record<string, Answer | ((request: Request) => Answer)> = {};
  /** In milliseconds, by path. */
  readonly delays: Record<string, number> = {};
  readonly stored = new Map<string, unknown>();
  /** The browser's, apart from the stored values. */
  readonly database = {
    records: new Map<string, unknown>(),
    get: async (key: string) => this.database.records.get(key),
    put: async (key: string, value: unknown) => void this.database.records.set(key, value),
    delete: async (key: string) => void this.database.records.delete(key),
  };
  readonly network = { isOnline: true };
  readonly log = { error: vi.fn(), info: vi.fn(), debug: vi.fn() };
  readonly settings = { GetSettingsMainNavDataViewModel: async () => ({ id: 0, language: '' }) };
  /** Tells the guest that no answer has come. */
  readonly noticeSilence = vi.fn();
  readonly server: QuendoServer;

  constructor(client: Partial<ClientInfo> = {}) {
    const valueStorage = {
      get: async (_hive: number, key: string) => this.stored.get(key),
      set: async (_hive: number, key: string, value: unknown) => void this.stored.set(key, value),
      remove: async (_hive: number, key: string) => void this.stored.delete(key),
    };
    const environment = {
      client: Object.assign(new ClientInfo(), client),
      valueStorage,
      indexedDB: this.database,
      networkInformation: this.network,
      firebaseCloudMessaging: { getToken: async () => 'push' },
    };
    const http: Partial<HttpService> = {
      Request: (request) => this.answer(request),
      noticeSilence: this.noticeSilence,
      UrlencodedParams: (fields) => new URLSearchParams(fields as Record<string, string>),
    };
    this.server = new QuendoServer(
      { environment } as unknown as CoreCOMService,
      this.log as unknown as CoreLogService,
      http as HttpService,
      this.settings,
    );
  }

  /** Path and bearer token of each request since the last call. */
  sent(): string[] {
    // Reading empties the list, so the next call starts from here. A request to `api/news` with
    // `Bearer t1` becomes `news t1`; without the header, the missing token is filtered out and
    // `news` remains.
    return this.requests
      .splice(0)
      .map(({ uri, headers }) =>
        [uri.replace('api/', ''), headers?.['Authorization']?.slice('Bearer '.length)]
          .filter(Boolean)
          .join(' '),
      );
  }

  private async answer(request: Request): Promise<HttpResponse> {
    // Recorded before the delay, so the list keeps the order of sending and includes requests that
    // are still waiting or will fail.
    this.requests.push(request);
    const path = request.uri.replace('api/', '');
    await new Promise((resolve) => setTimeout(resolve, this.delays[path] ?? 10));
    // Looked up after the delay, so an answer set while the request is under way still counts. A
    // path without one succeeds with empty data.
    const scripted = this.answers[path] ?? reply({});
    const answer = typeof scripted === 'function' ? scripted(request) : scripted;
    if (answer instanceof Error) {
      throw answer;
    }
    return Object.assign(new HttpResponse(), answer);
  }
}
