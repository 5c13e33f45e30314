/*
 * Puts the app's file operations in a queue. Each field is a wrapper made by `inTurn`: it passes
 * the call to the shared lock, which runs the method of the same name on the environment's
 * `FileSystemDefault` when its turn comes. Results and failures reach the caller unchanged. The
 * methods of `FileSystemDefault` call each other directly, not through these fields, so an
 * operation holds one turn from look-up to end.
 */
import { inject, Service } from '@angular/core';
import { CoreCOMService } from '../environment/core-com.service';
import { Lock } from '../utilities/lock';
import type { FileSystemDefault } from './file-system-default';

/**
 * The names of the public methods that return a promise. `isReadOnly` drops out because it returns
 * a boolean, so `inTurn` cannot be used for it.
 */
type Operation = {
  [Name in keyof FileSystemDefault]: FileSystemDefault[Name] extends (
    ...args: never[]
  ) => Promise<unknown>
    ? Name
    : never;
}[keyof FileSystemDefault];

/** One for the whole app. */
const lock = new Lock();

/** The file operations, one at a time in the order of the calls. */
@Service()
export class SafeFileSystem {
  private readonly coreCOMService = inject(CoreCOMService);

  /**
   * The fields can use `inTurn` while the object is still being built, because it reads the
   * environment only when an operation runs.
   */
  readonly getDirectory = this.inTurn('getDirectory');
  readonly createDirectory = this.inTurn('createDirectory');
  readonly getFile = this.inTurn('getFile');
  readonly createFile = this.inTurn('createFile');
  readonly getAllEntries = this.inTurn('getAllEntries');
  readonly getAllFiles = this.inTurn('getAllFiles');
  readonly getAllSubDirectories = this.inTurn('getAllSubDirectories');
  readonly removeFile = this.inTurn('removeFile');
  readonly removeDirectory = this.inTurn('removeDirectory');
  readonly removeAllSubDirectories = this.inTurn('removeAllSubDirectories');
  readonly removeAllFiles = this.inTurn('removeAllFiles');
  readonly writeToFile = this.inTurn('writeToFile');
  readonly writeStringToFile = this.inTurn('writeStringToFile');
  readonly readFromFile = this.inTurn('readFromFile');
  readonly readStringFromFile = this.inTurn('readStringFromFile');
  readonly getAllEntriesByEntry = this.inTurn('getAllEntriesByEntry');
  readonly getAllFilesByEntry = this.inTurn('getAllFilesByEntry');
  readonly getAllSubDirectoriesByEntry = this.inTurn('getAllSubDirectoriesByEntry');
  readonly removeFileByEntry = this.inTurn('removeFileByEntry');
  readonly removeDirectoryByEntry = this.inTurn('removeDirectoryByEntry');
  readonly removeAllSubDirectoriesByEntry = this.inTurn('removeAllSubDirectoriesByEntry');
  readonly removeAllFilesByEntry = this.inTurn('removeAllFilesByEntry');
  readonly writeToFileByEntry = this.inTurn('writeToFileByEntry');
  readonly writeStringToFileByEntry = this.inTurn('writeStringToFileByEntry');
  readonly readFromFileByEntry = this.inTurn('readFromFileByEntry');
  readonly readStringFromFileByEntry = this.inTurn('readStringFromFileByEntry');

  /**
   * Read anew for each operation and not stored, so the file system that the environment holds at
   * that time is used.
   */
  private get fileSystem(): FileSystemDefault {
    return this.coreCOMService.environment.fileSystem;
  }

  isReadOnly(...args: Parameters<FileSystemDefault['isReadOnly']>): boolean {
    // Makes no device call, so it answers at once without waiting for the lock.
    return this.fileSystem.isReadOnly(...args);
  }

  private inTurn<Name extends Operation>(name: Name): FileSystemDefault[Name] {
    return ((...args: never[]) =>
      lock.run(() =>
        (this.fileSystem[name] as (...args: never[]) => Promise<unknown>)(...args),
      )) as FileSystemDefault[Name];
  }
}
