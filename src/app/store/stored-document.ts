import type { ComEnvironment } from '../core/environment/com-environment';
import type { IndexedDBDefault } from '../core/environment/indexed-db-default';
import { EnvDir } from '../core/files/env-dir';
import { logFailure } from '../core/log/log-failure';
import { DataModelBase, ModelClass, ValueStorageModel } from './data-model-base';
import { ModelManager, writeGuard } from './model-manager';
import type { ObjObsInjectHelper } from './obj-obs-inject-helper';

/**
 * Where the records of a data store rest: in a file on phones, in an entry of the database in
 * browsers. Phones begin with the copy shipped with the app, if there is one. In a browser that keeps
 * nothing the records live as long as the page.
 *
 * A phone's file is emptied before it is written, and a write can fail or be cut off. What the
 * backend sent can be fetched again, but the small values exist only here. So phones write these to
 * a second file first, and touch the file itself only when that has worked. And while these cannot be
 * read, they do not count as missing: the next write would replace them.
 */
export class StoredDocument<T extends DataModelBase> {
  private readonly folder: string;
  private readonly file: string;
  private readonly copy?: string;
  private readonly isOnlyHere: boolean;

  /** The name may begin with a folder. Failures are logged under the owner's name. */
  constructor(
    private readonly owner: string,
    readonly name: string,
    private readonly model: ModelClass<T>,
    private readonly helper: ObjObsInjectHelper,
  ) {
    const path = `store/${name}.json`.split('/');
    this.file = path.pop()!;
    this.folder = path.join('/');
    this.isOnlyHere = (model as unknown) === ValueStorageModel;
    if (this.isOnlyHere) {
      this.copy = this.file.replace('.json', '.copy.json');
    }
  }

  /**
   * Gives nothing when there is no copy, and for a damaged one. One that cannot be read counts as
   * missing too, unless it is the only one: then this rejects.
   */
  async read(): Promise<ModelManager<T> | undefined> {
    const failures: unknown[] = [];
    const parsed = async (text: Promise<string | undefined>) =>
      this.parse(await text.catch((error) => void failures.push(error)));
    const requireReadable = () => {
      if (this.isOnlyHere && failures.length) {
        throw failures[0];
      }
    };
    if (!this.environment.client.isMobile) {
      const operation = '_ReadManagerFromTypedStorage';
      const saved = await parsed(
        this.inDatabase(operation, 'get', (database) => database.get<string>(this.name)),
      );
      requireReadable();
      return saved;
    }
    // A file comes twice, because a failure to read it may have passed.
    for (const name of this.copy ? [this.file, this.copy, this.file] : [this.file]) {
      const saved = await parsed(this.readFile(EnvDir.data, name));
      if (saved) {
        return saved;
      }
    }
    requireReadable();
    return parsed(this.readFile(EnvDir.assets, this.file));
  }

  /** Gives nothing for a missing or damaged text. */
  parse(text: string | undefined): ModelManager<T> | undefined {
    if (!text) {
      return undefined;
    }
    try {
      const manager = new ModelManager(this.model, this.helper.coreLogService);
      manager.deserialize(text);
      return manager;
    } catch (error) {
      const tag = `${this.owner}._ReadManagerFromStorage`;
      this.helper.coreLogService.error(tag, 'damaged document', this.name, error);
      return undefined;
    }
  }

  /** Writes the whole document if anything in it changed. */
  async write(manager: ModelManager<T>): Promise<void> {
    if (!manager.needSave()) {
      return;
    }
    const operation = '_SaveManagerToStorage';
    const { changes } = manager;
    const text = manager.serialize();
    if (this.environment.client.isMobile) {
      if (this.copy) {
        await this.writeFile(this.copy, text);
      }
      await this.writeFile(this.file, text);
    } else {
      await this.inDatabase(operation, 'put', (database) => database.put(this.name, text));
    }
    manager.markSaved(writeGuard, changes);
  }

  /** Whether what is written outlives the page. */
  async isLasting(): Promise<boolean> {
    const { client, indexedDB } = this.environment;
    return client.isMobile || !(await indexedDB.isUnusable);
  }

  /** The shipped copy stays. */
  async remove(): Promise<void> {
    const operation = '_DeleteLocalStoregdData';
    if (this.environment.client.isMobile) {
      const { safeFilesystem } = this.helper;
      for (const name of this.copy ? [this.copy, this.file] : [this.file]) {
        const removal = safeFilesystem.removeFile(EnvDir.data, this.folder, name);
        await this.step(operation, 'removeFile', removal);
      }
    } else {
      await this.inDatabase(operation, 'delete', (database) => database.delete(this.name));
    }
  }

  private get environment(): ComEnvironment {
    return this.helper.coreCOMService.environment;
  }

  /** Does nothing in a browser that keeps nothing. */
  private async inDatabase<Result>(
    operation: string,
    step: keyof IndexedDBDefault,
    work: (database: IndexedDBDefault) => Promise<Result>,
  ): Promise<Result | undefined> {
    return (await this.isLasting())
      ? this.step(operation, `indexedDB.${step}`, work(this.environment.indexedDB))
      : undefined;
  }

  private async writeFile(name: string, text: string): Promise<void> {
    const operation = '_SaveManagerToStorage';
    const files = this.helper.safeFilesystem;
    const file = await this.step(
      operation,
      'createFile',
      files.createFile(EnvDir.data, this.folder, name),
    );
    await this.step(
      operation,
      'writeStringToFileByEntry',
      files.writeStringToFileByEntry(file, text, false),
    );
  }

  private async readFile(dir: EnvDir, name: string): Promise<string | undefined> {
    const operation = '_ReadManagerFromTypedStorage';
    const files = this.helper.safeFilesystem;
    const file = await this.step(operation, 'getFile', files.getFile(dir, this.folder, name));
    return (
      file &&
      this.step(operation, 'readStringFromFileByEntry', files.readStringFromFileByEntry(file))
    );
  }

  private step<Result>(operation: string, step: string, work: Promise<Result>): Promise<Result> {
    return logFailure(this.helper.coreLogService, `${this.owner}.${operation}`, step, work);
  }
}
