import { inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { CoreLogService } from '../../core/log/core-log.service';
import { logFailure } from '../../core/log/log-failure';
import { UserInfoViewModel } from '../models/customer';
import { WebshopOrderDataViewModel } from '../models/order-data';
import { ObjObsInjectHelper } from '../obj-obs-inject-helper';
import { loadedRecord } from './loaded-record';
import { forgetWhoOrdered } from './who-ordered';

/** The customer as screens show it, and the ways out. A screen may have an instance of its own. */
@Service()
export class UserProfileService {
  private readonly log = inject(CoreLogService);
  private readonly coreCOMService = inject(CoreCOMService);
  private readonly quendoServer = inject(ObjObsInjectHelper).quendoServer;

  readonly ObserveUserDataChanged =
    this.quendoServer.User.ObserveUserDataChanged.pipe(takeUntilDestroyed());

  async GetWebshopOrderDataViewModel(): Promise<WebshopOrderDataViewModel> {
    const record = await logFailure(
      this.log,
      'UserProfileService.GetWebshopOrderDataViewModel()',
      'objObsInjectHelper.quendoServer.User.GetUserInfo()',
      loadedRecord(this.quendoServer.User),
    );
    return {
      fname: record.fname,
      name: record.name,
      email: record.email,
      prefix: record.prefix,
      zip_code: record.zip_code,
      bday_ymd: record.bday_ymd,
      co: record.co,
      address: record.address,
      addition: record.addition,
      city: record.city,
      country: record.country,
      telephone1: record.telephone1,
      telephone2: record.telephone2,
      telephone_mobile: record.telephone_mobile,
      furtherAddresses: record.further_addresses?.length
        ? record.further_addresses.map(({ token, zip, telefon, ...address }) => ({
            ...address,
            id: token,
            zip_code: zip,
            mobilePhone: telefon,
          }))
        : undefined,
    };
  }

  async GetUserInfoViewModel(): Promise<UserInfoViewModel> {
    const { name, fname, email } = await logFailure(
      this.log,
      'UserHelperService.GetUserInfoViewModel',
      '_circularInjectionHelper.quendoServer.User.GetUserInfo()',
      loadedRecord(this.quendoServer.User, true),
    );
    return { name, fname, email };
  }

  /** The local data are gone afterwards, whatever the result. Offline, that is all there is to do. */
  async logOut(): Promise<boolean> {
    const { networkInformation, valueStorage } = this.coreCOMService.environment;
    const { isOnline } = networkInformation;
    // The profile closes as soon as the sign-in has ended, and the guest may close the page then.
    await forgetWhoOrdered(this.log, valueStorage);
    try {
      return await this.quendoServer.Auth.SignOut();
    } catch (error) {
      const step = '_circularInjectionHelper.quendoServer.Auth.SignOut()';
      this.log.error('UserHelperService.logOut()', step, error);
      if (isOnline) {
        throw error;
      }
      return true;
    } finally {
      this.signInAgain();
    }
  }

  /** Deletes the account. The local data go only when the backend has confirmed it. */
  async anonymizeCustomer(): Promise<boolean> {
    try {
      const reply = await logFailure(
        this.log,
        'UserHelperService.anonymizeCustomer()',
        '_circularInjectionHelper.quendoServer.Auth.AnonymizeCustomer()',
        this.quendoServer.Auth.AnonymizeCustomer(),
      );
      if (reply?.success) {
        await forgetWhoOrdered(this.log, this.coreCOMService.environment.valueStorage);
      }
      return !!reply?.success;
    } finally {
      this.signInAgain();
    }
  }

  /** Offline this fails; the online event then signs in. */
  private signInAgain(): void {
    this.quendoServer.Auth.SignInAnonymousOrNobodyIfNeed().catch(() => undefined);
  }
}
