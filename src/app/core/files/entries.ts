// The file-system interfaces of the web as phones have them, with the writing half that browsers
// left out.

export interface FileError {
  /**
   * A number from 1 to 12 has a text in `errorTexts`; 1, not found, is the one that `tryOnDevice`
   * turns into an empty result.
   */
  readonly code: number;
}

type Failed = (error: FileError) => void;

export interface Metadata {
  readonly modificationTime: Date;
  readonly size: number;
}

interface AnyEntry {
  readonly name: string;
  /**
   * Counted from the root of the entry's own file system, so it is no address that the page could
   * load.
   */
  readonly fullPath: string;
  toURL(): string;
  getMetadata(done: (metadata: Metadata) => void, failed?: Failed): void;
  remove(done: () => void, failed?: Failed): void;
}

export interface FileEntry extends AnyEntry {
  /**
   * The literal types let a check of `isFile` or `isDirectory` narrow an `Entry` to its kind.
   */
  readonly isFile: true;
  readonly isDirectory: false;
  file(done: (file: File) => void, failed?: Failed): void;
  createWriter(done: (writer: FileWriter) => void, failed?: Failed): void;
}

export interface DirectoryEntry extends AnyEntry {
  readonly isFile: false;
  readonly isDirectory: true;
  getFile(
    path: string,
    options: { create?: boolean },
    done: (entry: FileEntry) => void,
    failed?: Failed,
  ): void;
  getDirectory(
    path: string,
    options: { create?: boolean },
    done: (entry: DirectoryEntry) => void,
    failed?: Failed,
  ): void;
  /** Each reading may give only a part; an empty one ends the list. */
  createReader(): { readEntries(done: (entries: Entry[]) => void, failed?: Failed): void };
  /**
   * Takes the contents along, while `remove` fails for a directory that is not empty.
   */
  removeRecursively(done: () => void, failed?: Failed): void;
}

export type Entry = FileEntry | DirectoryEntry;

export type Progress = (event: ProgressEvent) => void;

export interface FileWriter {
  readonly length: number;
  onwritestart: Progress | null;
  onprogress: Progress | null;
  onwrite: Progress | null;
  /**
   * Comes after success and after failure alike, so it does not by itself mean that the data was
   * written.
   */
  onwriteend: Progress | null;
  onabort: Progress | null;
  onerror: Progress | null;
  seek(position: number): void;
  truncate(size: number): void;
  write(data: Blob): void;
}
