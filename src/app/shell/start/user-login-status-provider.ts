/*
 * Creates the backend client, puts it into the shared helper, and settles who is signed in when
 * the app starts. The constructor also subscribes to the events that change the sign-in later:
 * cleared user data, a refused customer, and a change of the stored sign-in in another tab. The
 * start calls checkLoginStatusAndBlackListDevice, which awaits the sign-in and leaves the device
 * check running behind it. Whoever reads helper.quendoServer depends on this class having been
 * created first.
 */
import { inject, Service } from '@angular/core';
import { filter, take, takeUntil } from 'rxjs';
import { ContentType, SnackBarPanelClass } from '../../core/enumerations';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { SafeFileSystem } from '../../core/files/safe-file-system';
import { HttpService } from '../../core/http/http.service';
import { CoreLogService } from '../../core/log/core-log.service';
import { logFailure } from '../../core/log/log-failure';
import { QuendoServer } from '../../server/quendo-server';
import { authDataKey } from '../../server/shared-sign-in';
import { ContentTypeHelper } from '../../store/content-types';
import { MissingContent } from '../../store/missing-content';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
import { SettingsService } from '../../store/settings.service';
import { UserHelperService } from '../../store/user/user-helper.service';
import { isBlockedBy } from './blocked-device';
import { LogFileProvider } from './log-file-provider';
import { injectLazy } from '../../core/utilities/inject-lazy';
import { injectStores } from '../../store/inject-store';
import { productType } from '../../core/product-features';

/** Builds the backend client for everybody else and signs in at the start. */
@Service()
export class UserLoginStatusProvider {
  private readonly log = inject(CoreLogService);
  private readonly coreCOMService = inject(CoreCOMService);
  private readonly helper = inject(ObjObsInjectHelper);
  private readonly stores = injectStores();
  private readonly userHelperService = inject(UserHelperService);
  /**
   * The snack bar's code is loaded only when there is a message to show, which keeps it out of the
   * first load.
   */
  private readonly snackBarService = injectLazy(() =>
    import('../../dialogs/messages/snack-bar.service').then((module) => module.SnackBarService),
  );

  constructor() {
    inject(LogFileProvider).init(this.coreCOMService.environment.client);
    const quendoServer = new QuendoServer(
      this.coreCOMService,
      this.log,
      inject(HttpService),
      inject(SettingsService),
    );
    // Must come before any method here runs, since they all reach the server through the helper.
    this.helper.Initilize(this.coreCOMService, inject(SafeFileSystem), quendoServer);
    // Subscribed this early because the start itself may sign a customer out.
    quendoServer.Auth.ObserveClearUserData.subscribe(({ isSameGuest }) =>
      this.clearUserData(isSameGuest),
    );
    quendoServer.Auth.ObserveCustomerRefused.subscribe(() => void this.tellSignedOut());
    this.coreCOMService.environment.valueStorage.ObserveOtherTabs.pipe(
      filter((keys) => keys.includes(authDataKey)),
    ).subscribe(() => void this.followOtherTab());
  }

  /** The first screen does not wait for the list of blocked devices. */
  async checkLoginStatusAndBlackListDevice(): Promise<boolean> {
    // If the sign-in rejects, the device check is not started; it runs after a later attempt that
    // succeeds.
    const isSignedIn = await this.checkLoginStatus();
    void this.checkBlackListDevice();
    return isSignedIn;
  }

  /**
   * Restores the stored sign-in first and then decides. With no active sign-in and no customer it
   * signs in if needed; an active sign-in without a customer gives true at once. A customer is
   * kept when her registration is confirmed and replaced by a new sign-in when it is not. If the
   * confirmation itself fails, the method rejects and replaces nobody, so a lost connection does
   * not cost a customer her sign-in.
   */
  async checkLoginStatus(): Promise<boolean> {
    const { Auth } = this.helper.quendoServer;
    await this.logged('SingInFromStorage', Auth.SingInFromStorage());
    // A customer stays one while her tokens cannot be renewed, as without a connection.
    if (!Auth.IsActive && !Auth.HoldsCustomer) {
      return this.logged('SignInAnonymousOrNobodyIfNeed', Auth.SignInAnonymousOrNobodyIfNeed());
    }
    const isIncomplete =
      Auth.HoldsCustomer &&
      !(await this.logged('IsRegistrationConfirmed', this.confirmRegistration()));
    return isIncomplete
      ? this.logged('SignInAnonymousOrNobody', Auth.SignInAnonymousOrNobody())
      : true;
  }

  private async followOtherTab(): Promise<void> {
    const { Auth, User } = this.helper.quendoServer;
    // Auth must take over the other tab's sign-in first, because the customer check below reads
    // its result.
    await Auth.followOtherTab();
    if (Auth.HoldsCustomer && !this.userHelperService.IsRegistered) {
      // A newcomer may have given the name just now. Failures are logged with the request.
      await User.GetUserInfo(true).catch(() => undefined);
      await this.confirmRegistration().catch(() => undefined);
    }
  }

  /** A record that does not come now is asked for again, and counts when it comes. */
  private async confirmRegistration(): Promise<boolean> {
    // Only a failed request gets a second chance here; a plain false is returned as it is and
    // leads the caller to a new sign-in.
    try {
      return await this.userHelperService.IsRegistrationConfirmed();
    } catch (error) {
      const { Auth, User } = this.helper.quendoServer;
      // Waits for one loaded record and then confirms again. Clearing the user data ends the wait,
      // so a record that comes after a sign-out is not counted for the guest who left.
      User.ObserveLoaded.pipe(take(1), takeUntil(Auth.ObserveClearUserData)).subscribe(() => {
        this.userHelperService.IsRegistrationConfirmed().catch(() => undefined);
      });
      MissingContent.askLater(this.askForRecord);
      throw error;
    }
  }

  /**
   * An arrow function in a field, so it keeps its this when MissingContent calls it. Each failure
   * queues it again, which repeats the request until one succeeds.
   */
  private readonly askForRecord = (): void => {
    this.helper.quendoServer.User.GetUserInfo().catch(() =>
      MissingContent.askLater(this.askForRecord),
    );
  };

  private async tellSignedOut(): Promise<void> {
    const { readingTime } = await import('../../dialogs/messages/snack-bar.service');
    const { Warning } = SnackBarPanelClass;
    (await this.snackBarService()).ShowMessage('signedOut', Warning, readingTime);
  }

  private async checkBlackListDevice(): Promise<void> {
    try {
      const blocking = await this.stores(ContentType.BlackWhiteList).GetObjectsByFilter(
        isBlockedBy(this.coreCOMService.environment.client),
      );
      // A match only shows the message; the sign-in stays as it is.
      if (blocking.length) {
        (await this.snackBarService()).ShowMessage('unsupported', SnackBarPanelClass.Error);
      }
    } catch (error) {
      this.log.error('UserLoginStatusProvider.checkLoginStatusAndBlackListDevice', 'try', error);
    }
  }

  /** What the device keeps for a customer goes with the sign-in. */
  private clearUserData(keepUnsent: boolean): void {
    // The helper's data is dropped at once, while the stores empty themselves in the background,
    // each with its own logging. keepUnsent is true when the same guest goes on, and is passed to
    // each store.
    this.userHelperService.clearHelperDataService();
    const types = ContentTypeHelper.deleteLocalStoragedDataAllowedContentTypes(productType());
    for (const type of types) {
      this.stores(type)
        .DeleteLocalStoredData(keepUnsent)
        .catch((error) => {
          const tag = 'UserLoginStatusProvider.clearUserData';
          this.log.error(tag, 'DeleteLocalStoredData', type, error);
        });
    }
  }

  /**
   * Passes the result or the failure on to the caller; the step name tells in the log which part
   * of the sign-in failed.
   */
  private logged<T>(step: string, work: Promise<T>): Promise<T> {
    return logFailure(this.log, 'UserLoginStatusProvider.checkLoginStatus', step, work);
  }
}
