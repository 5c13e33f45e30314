import { inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { CoreLogService } from '../../core/log/core-log.service';
import { CoreUtils } from '../../core/utilities/core-utils';
import { StoreMigration } from '../../store/store-migration';
import { UserLoginStatusProvider } from './user-login-status-provider';

const longestWait = 10_000;

/**
 * The first start-up step. The first screen waits for it, so it always completes: when the backend
 * is silent the sign-in goes on behind the screen, and what failed is tried again once online.
 */
export async function signInAtStart(): Promise<void> {
  const log = inject(CoreLogService);
  const coreCOMService = inject(CoreCOMService);
  const provider = inject(UserLoginStatusProvider);

  const signIn = async (): Promise<void> => {
    try {
      await provider.checkLoginStatusAndBlackListDevice();
    } catch (error) {
      log.error('signInAtStart', 'checkLoginStatusAndBlackListDevice', error);
      firstValueFrom(coreCOMService.environment.events.online).then(signIn);
    }
  };
  const migrateAndSignIn = async () => {
    // Before anything reads a store.
    await StoreMigration.Update(coreCOMService).catch((error) =>
      log.error('signInAtStart', 'StoreMigration.Update', error),
    );
    await signIn();
  };
  await Promise.race([migrateAndSignIn(), CoreUtils.wait(longestWait)]);
}
