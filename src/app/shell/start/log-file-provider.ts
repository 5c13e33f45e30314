/*
 * Hands the injected file system and the caller's client details to the log in one step;
 * UserLoginStatusProvider does this first in its constructor, before it builds the backend client.
 */
import { inject, Service } from '@angular/core';
import { ClientInfo } from '../../core/environment/client-info';
import { SafeFileSystem } from '../../core/files/safe-file-system';
import { CoreLogService } from '../../core/log/core-log.service';

/** Gives the log its files, which phones have. */
@Service()
export class LogFileProvider {
  private readonly log = inject(CoreLogService);
  private readonly safeFileSystem = inject(SafeFileSystem);

  init(client: ClientInfo): void {
    this.log.setSafeFileSystem(this.safeFileSystem, client);
  }
}
