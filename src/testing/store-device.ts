/*
 * Gives the data stores one map of texts as storage and a server whose replies come from `answer`.
 * The file system and the database both work on `documents`, by path in one case and by key in the
 * other. Requests through the api are noted in `requests` before they are answered. `helper`
 * bundles these parts for the stores; `answer` and `beforeWrite` are looked up at each use, so a
 * test may replace them at any time.
 */
import { NEVER } from 'rxjs';
import { EnvDir } from '../app/core/files/env-dir';
import { HttpResponse } from '../app/core/http/http.service';
import type { QuendoServer } from '../app/server/quendo-server';
import { QuendoServerApi } from '../app/server/quendo-server-api';
import { ReplyClass, ServiceResponse } from '../app/server/service-response';
import type { ObjObsInjectHelper } from '../app/store/obj-obs-inject-helper';

interface SentRequest {
  path: string;
  body: Record<string, unknown>;
}

/** What the data stores stand on: a phone's files or a browser's database, and a scripted backend. */
export class StoreDevice {
  /** By path on phones ("data/store/news.json"), by key in browsers. */
  readonly documents = new Map<string, string>();
  readonly requests: SentRequest[] = [];
  readonly client = { isMobile: false };
  readonly network = { isOnline: true };
  readonly auth = { IsNobody: false, ObserveClearUserData: NEVER };
  readonly log = { error: vi.fn(), info: vi.fn(), debug: vi.fn() };
  readonly helper: ObjObsInjectHelper;

  /** Gives the data of a reply, or fails. */
  answer: (path: string, body: SentRequest['body']) => unknown = () => {
    throw new Error('no answer');
  };
  /** Comes before every write. */
  beforeWrite: () => Promise<void> = async () => {};

  readonly database = {
    /** True for a browser that keeps nothing. */
    isUnusable: false,
    get: async (key: string) => this.documents.get(key),
    put: (key: string, text: string) => this.write(key, text),
    getMany: async (keys: string[]) => keys.map((key) => this.documents.get(key)),
    putMany: async (texts: [string, string][]) =>
      texts.forEach(([key, text]) => this.documents.set(key, text)),
    delete: async (key: string) => void this.documents.delete(key),
    // The added slash protects neighbours: `store` removes `store/news` but leaves `store2/news`.
    deleteStartWith: (prefix: string) => this.remove((key) => key.startsWith(`${prefix}/`)),
    // Both ends are included, and keys compare as strings: `a10` comes before `a2`.
    deleteRange: (from: string, to: string) => this.remove((key) => from <= key && key <= to),
  };

  private readonly files = {
    // The path itself serves as the file entry, which the read and write functions below take
    // back.
    getFile: async (dir: EnvDir, folder: string, name: string) => {
      const path = `${EnvDir[dir]}/${folder}/${name}`;
      return this.documents.has(path) ? path : undefined;
    },
    // Nothing is stored yet: until the first write, `getFile` does not find the file.
    createFile: async (dir: EnvDir, folder: string, name: string) =>
      `${EnvDir[dir]}/${folder}/${name}`,
    readStringFromFileByEntry: async (path: string) => this.documents.get(path),
    writeStringToFileByEntry: (path: string, text: string) => {
      // The file is emptied before the new text arrives. While `beforeWrite` waits, or if it
      // fails, the document is an empty string, whereas `put` of the database leaves the old text
      // in place until then.
      this.documents.set(path, '');
      return this.write(path, text);
    },
    removeFile: async (dir: EnvDir, folder: string, name: string) =>
      this.documents.delete(`${EnvDir[dir]}/${folder}/${name}`),
    removeAllSubDirectories: (dir: EnvDir, folder: string) =>
      this.remove((path) => path.startsWith(`${EnvDir[dir]}/${folder}/`)),
    removeFilesByFilter: (dir: EnvDir, folder: string, name: RegExp) =>
      this.remove((path) => {
        // For `data/store/news.json` in folder `store` of `data`, the pattern is tested against
        // `news.json`. Outside the folder the split yields no second part, and the document stays.
        const [, inFolder] = path.split(`${EnvDir[dir]}/${folder}/`);
        return !!inFolder && name.test(inFolder);
      }),
  };

  constructor() {
    // Server and api refer to each other, so the server is made first and `Api` is added to the
    // same object below.
    const server = { Auth: this.auth, coreLogService: this.log } as unknown as QuendoServer;
    const api = new QuendoServerApi(server);
    api.RequestService = (type, path, body) => this.reply(type, path, body as SentRequest['body']);
    this.helper = {
      coreLogService: this.log,
      coreCOMService: {
        environment: {
          client: this.client,
          networkInformation: this.network,
          indexedDB: this.database,
          fileSystem: this.files,
        },
      },
      safeFilesystem: this.files,
      quendoServer: Object.assign(server, { Api: api }),
    } as unknown as ObjObsInjectHelper;
  }

  /** The records of a stored document by key. */
  stored(name: string): Record<string, object> | undefined {
    // A missing or emptied document is returned as it is, since parsing an empty string would
    // throw.
    const text = this.documents.get(name);
    return text && JSON.parse(text).data_models;
  }

  private async remove(isMeant: (name: string) => boolean): Promise<void> {
    [...this.documents.keys()].filter(isMeant).forEach((name) => this.documents.delete(name));
  }

  private async write(name: string, text: string): Promise<void> {
    await this.beforeWrite();
    this.documents.set(name, text);
  }

  private async reply<T>(
    type: ReplyClass<T>,
    path: string,
    body: SentRequest['body'],
  ): Promise<ServiceResponse<T>> {
    this.requests.push({ path, body });
    // The store receives its own copy, so changes it makes cannot reach the data held by the test.
    // A thrown error passes on to the caller as a rejection.
    const data = structuredClone(await this.answer(path, body));
    return new ServiceResponse(
      type,
      Object.assign(new HttpResponse(), { ok: true, status: 200, body: { data } }),
    );
  }
}
