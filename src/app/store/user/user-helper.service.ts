/*
 * Decides whether the guest is a registered customer and holds that state for the app, as a signal
 * to read and as an observable to follow. IsRegistrationConfirmed derives it from the customer
 * record and, on request, from the likes; clearHelperDataService resets it. The other methods
 * fetch the customer record, check it for a voucher or send tags, and leave the registration state
 * alone.
 */
import { inject, Service, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { BehaviorSubject, distinctUntilChanged } from 'rxjs';
import { ContentType } from '../../core/enumerations';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { CoreLogService } from '../../core/log/core-log.service';
import { logFailure } from '../../core/log/log-failure';
import type { UserInfo } from '../../server/user-info';
import { ObjObsInjectHelper } from '../obj-obs-inject-helper';
import { LikeService } from './like.service';
import { loadedRecord } from './loaded-record';
import { forgetWhoOrdered } from './who-ordered';

class SetCustomerArtikelTagsResponse {
  DeserializeType(): void {}
}

/** Whether the guest is a registered customer, and what features ask about that customer. */
@Service()
export class UserHelperService {
  private readonly log = inject(CoreLogService);
  private readonly coreCOMService = inject(CoreCOMService);
  private readonly helper = inject(ObjObsInjectHelper);
  private readonly likeService = inject(LikeService);

  /**
   * The one place where the registration state is kept; the signal below mirrors it. requireSync
   * holds because a BehaviorSubject emits its current value on subscription.
   */
  private readonly registered = new BehaviorSubject(false);
  private readonly isRegistered = toSignal(this.registered, { requireSync: true });
  private readonly isTestUser = signal(false);

  /**
   * Repeated confirmations with the same result are not announced again. A new subscriber gets the
   * current state first.
   */
  readonly RegisterObserver = this.registered.pipe(distinctUntilChanged());

  get IsRegistered(): boolean {
    return this.isRegistered();
  }

  /** Test users also see what is released but not yet public. */
  get IsTestUser(): boolean {
    return this.isTestUser();
  }

  SetIsRegistered(isRegistered: boolean): void {
    this.registered.next(isRegistered);
  }

  /**
   * A customer counts as registered once the record has a first name; during registration also a
   * liked location is asked for.
   */
  async IsRegistrationConfirmed(requireLikedLocation = false): Promise<boolean> {
    const tag = 'UserHelperService.IsRegistrationConfirmed';
    // loadedRecord throws when there is no record. The method then rejects before any flag is
    // touched, so an earlier confirmation stays in force.
    const record = await logFailure(
      this.log,
      tag,
      '_circularInjectionHelper.quendoServer.User.GetUserInfo()',
      loadedRecord(this.helper.quendoServer.User),
    );
    // The likes are read only when a location is required; otherwise a failing like store cannot
    // stop the confirmation.
    const hasLocation =
      !requireLikedLocation ||
      (
        await logFailure(
          this.log,
          tag,
          '_likeService.GetContentIDForActiveLikes()',
          this.likeService.GetContentIDForActiveLikes(ContentType.Location),
        )
      ).length > 0;
    const isConfirmed = !!record.fname && hasLocation;
    // Set before the registration is announced, so a subscriber of RegisterObserver already reads
    // the matching test flag.
    this.isTestUser.set(isConfirmed && this.checkTestUser(record));
    this.SetIsRegistered(isConfirmed);
    if (isConfirmed) {
      // Not awaited, so the caller gets the result while the last order may still be rewritten in
      // storage.
      void forgetWhoOrdered(this.log, this.coreCOMService.environment.valueStorage, record.email);
    }
    return isConfirmed;
  }

  /** Offline from the copy kept on the device. */
  GetUserData(force = false): Promise<UserInfo | undefined> {
    const { User } = this.helper.quendoServer;
    // The force flag matters only online; the stored copy is read without it.
    return this.coreCOMService.environment.networkInformation.isOnline
      ? logFailure(
          this.log,
          'UserHelperService.GetUserData',
          '_circularInjectionHelper.quendoServer.User.GetUserInfo()',
          User.GetUserInfo(force),
        )
      : logFailure(
          this.log,
          'WebvoucherGuard.GetUserData',
          'valueStorage.get LocalKeys.quendoUserData',
          User.GetStoredUserInfo(),
        );
  }

  async HasWebVoucher(): Promise<boolean> {
    // Forces a fresh record when online, while offline the stored copy decides. No record at all
    // counts as no voucher.
    const record = await logFailure(
      this.log,
      'UserHelperService.HasWebVoucher',
      'me.GetUserData',
      this.GetUserData(true),
    );
    return !!record?.card_qr_code_url;
  }

  /** The kept customer record stays as it is: whoever needs the new tags loads it again. */
  async SetCustomerArtikelTags(liked: number[], disliked: number[]): Promise<unknown> {
    const { Api, User } = this.helper.quendoServer;
    const reply = await Api.RequestData(
      'UserHelperService.SetCustomerArtikelTags',
      SetCustomerArtikelTagsResponse,
      'account/SetCustomerArtikelTags',
      { tags_liked: liked, tags_disliked: disliked },
      { scope: 'personal' },
    );
    // Reached only after the request has succeeded; a rejected one leaves the kept record
    // unmarked.
    User.MarkOutdated();
    return reply;
  }

  checkTestUser(record: UserInfo | undefined): boolean {
    return !!record?.is_testuser;
  }

  clearHelperDataService(): void {
    this.SetIsRegistered(false);
    this.isTestUser.set(false);
  }
}
