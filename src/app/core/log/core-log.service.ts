/*
 * Turns a tag, a text and details into one line and hands it to the channel of its level. Lines
 * above the configured level are dropped first; the others go to a file if the channel has one, to
 * the console if it has none or the config asks for both, and then to the subscribers. Files exist
 * only after `setSafeFileSystem` has run on a phone and their creation has finished. File writes
 * run in the background, so logging neither waits for them nor fails with them.
 */
import { Service } from '@angular/core';
import { lightFormat } from 'date-fns/lightFormat';
import { Subject } from 'rxjs';
import { AppEnvironmentConfig } from '../../../settings/app-environment-config';
import type { ClientInfo } from '../environment/client-info';
import type { FileEntry } from '../files/entries';
import { EnvDir } from '../files/env-dir';
import type { SafeFileSystem } from '../files/safe-file-system';
import { detailsText } from './details-text';

interface Channel {
  readonly file: string;
  readonly received: Subject<string>;
  readonly print: (line: string) => void;
  entry?: FileEntry;
}

/** The one log of the app: lines of three levels, on phones also kept in files. */
@Service()
export class CoreLogService {
  /**
   * Each level is both the threshold that `write` compares and the index into `channels`, so
   * numbers and array order must change together.
   */
  readonly logLevelError = 0;
  readonly logLevelInfo = 1;
  readonly logLevelDebug = 2;

  /** Each line as it stands in the file. */
  readonly errorLogReceived = new Subject<string>();
  /**
   * The subjects must stay above `channels`, whose initializer reads them.
   */
  readonly infoLogReceived = new Subject<string>();
  readonly debugLogReceived = new Subject<string>();

  /** By level. */
  private readonly channels: Channel[] = [
    {
      file: 'error.log',
      received: this.errorLogReceived,
      print: (line) => console.error(line),
    },
    {
      file: 'info.log',
      received: this.infoLogReceived,
      // Looks up the console method at each call, so a spy set after the service was created still
      // takes effect.
      print: (line) => console.log(line),
    },
    {
      file: 'debug.log',
      received: this.debugLogReceived,
      print: (line) => console.debug(line),
    },
  ];
  private safeFileSystem?: SafeFileSystem;

  /** The tag names class and method, joined by a dot. */
  error(tag: string, text: string, ...details: unknown[]): void {
    this.write(this.logLevelError, tag, text, details);
  }

  info(tag: string, text: string, ...details: unknown[]): void {
    this.write(this.logLevelInfo, tag, text, details);
  }

  debug(tag: string, text: string, ...details: unknown[]): void {
    this.write(this.logLevelDebug, tag, text, details);
  }

  /** On phones lines go into files from now on. */
  setSafeFileSystem(safeFileSystem: SafeFileSystem, { isMobile }: ClientInfo): void {
    if (this.safeFileSystem) {
      throw new Error('SafeFileSystem is already set.');
    }
    this.safeFileSystem = safeFileSystem;
    if (isMobile) {
      for (const channel of this.channels) {
        // Not awaited: until the entry arrives, lines of this channel go to the console and are
        // not added to the file later.
        safeFileSystem.createFile(EnvDir.cache, 'log', channel.file).then(
          (entry) => (channel.entry = entry),
          // Without the file, lines still go to the console.
          () => undefined,
        );
      }
    }
  }

  readError(): Promise<string> {
    return this.read(this.logLevelError);
  }

  readInfo(): Promise<string> {
    return this.read(this.logLevelInfo);
  }

  readDebug(): Promise<string> {
    return this.read(this.logLevelDebug);
  }

  clear(): void {
    for (const { entry } of this.channels) {
      if (entry) {
        // `false` replaces the content where `write` passes `true` to append. The entry stays, so
        // later lines go into the same file.
        this.safeFileSystem?.writeStringToFileByEntry(entry, '', false).catch(() => undefined);
      }
    }
  }

  private async read(level: number): Promise<string> {
    const { entry } = this.channels[level];
    return entry && this.safeFileSystem ? this.safeFileSystem.readStringFromFileByEntry(entry) : '';
  }

  private write(level: number, tag: string, text: string, details: unknown[]): void {
    // With level 1, debug (2) stops here, before its details are serialized, and its subscribers
    // hear nothing either.
    if (AppEnvironmentConfig.log.level < level) {
      return;
    }
    const { entry, print, received } = this.channels[level];
    const time = lightFormat(new Date(), 'yy.MM.dd HH:mm:ss.SSS');
    const line = `${time}>[${tag}]: ${text}${detailsText(details)}\r\n`;
    if (entry) {
      // A failure goes straight to the console; logging it through `error` would write to a file
      // again and could repeat without end.
      this.safeFileSystem
        ?.writeStringToFileByEntry(entry, line, true)
        .catch((error: unknown) => console.error('Log.writeToFile', error));
    }
    if (!entry || AppEnvironmentConfig.debug.mobileUseConsoleLogToo) {
      print(line);
    }
    // Subscribers run within the logging call, so one that logs to the same level would call
    // itself again.
    received.next(line);
  }
}
