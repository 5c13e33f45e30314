import type { DirectoryEntry, FileError } from '../files/entries.ts';

/**
 * What the phone shell offers the page. Its script stands beside the page and raises "deviceready"
 * on the document. In browsers the bridge is there, but empty.
 */
export interface DeviceBridge {
  readonly device?: DeviceRecord;
  readonly files?: DeviceFiles;
}

export interface DeviceRecord {
  readonly platform: string;
  readonly manufacturer: string;
  readonly model: string;
  readonly version: string;
  readonly serial: string;
  readonly uuid: string;
}

/** Addresses end with a slash. */
export interface DeviceFiles {
  readonly applicationDirectory: string;
  readonly dataDirectory: string;
  readonly cacheDirectory: string;
  resolveLocalFileSystemURL(
    address: string,
    success: (entry: DirectoryEntry) => void,
    failure: (error: FileError) => void,
  ): void;
}

declare global {
  interface Window {
    deviceBridge?: DeviceBridge;
  }
}
