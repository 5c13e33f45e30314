import { inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { ContentType } from '../../core/enumerations';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { CoreLogService } from '../../core/log/core-log.service';
import { CoreUtils } from '../../core/utilities/core-utils';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
import { ObjectObserverRegistry } from '../../store/object-observer-registry';
import { StoreMigration } from '../../store/store-migration';
import { UserLoginStatusProvider } from './user-login-status-provider';

const longestWait = 10_000;

/**
 * The first start-up step. The first screen waits for it, so it always completes: when the backend
 * is silent the sign-in goes on behind the screen, and what failed is tried again once online.
 */
export async function signInAtStart(firstContent: ContentType[] = []): Promise<void> {
  const log = inject(CoreLogService);
  const coreCOMService = inject(CoreCOMService);
  const helper = inject(ObjObsInjectHelper);
  const provider = inject(UserLoginStatusProvider);

  const signIn = async (): Promise<void> => {
    try {
      await provider.checkLoginStatusAndBlackListDevice();
    } catch (error) {
      log.error('signInAtStart', 'checkLoginStatusAndBlackListDevice', error);
      void firstValueFrom(coreCOMService.environment.events.online).then(signIn);
    }
  };
  const migrateAndSignIn = async () => {
    // Before anything reads a store.
    await StoreMigration.Update(coreCOMService).catch((error) =>
      log.error('signInAtStart', 'StoreMigration.Update', error),
    );
    const signingIn = signIn();
    if (coreCOMService.environment.client.isMobile) {
      // Before a phone is registered, its requests go out without a sign-in.
      await signingIn;
    }
    for (const type of firstContent) {
      ObjectObserverRegistry.GetObjectObserverByInjectionHelper(type, helper)
        .ContainsByFilter(() => false)
        .catch(() => undefined);
    }
    await signingIn;
  };
  await Promise.race([migrateAndSignIn(), CoreUtils.wait(longestWait)]);
}
