/*
 * Sends the requests for web vouchers and bonus points and keeps the last fetched balance on the
 * device. Operations with a typed number go through `sendNumber`, which turns a refusal into an
 * error. Requests about the customer's own card go through `askForCard`, which looks the card up
 * again once the reply is there. After the card has changed, `forget` removes the stored balance
 * and points together with the customer record. Points are only returned from here;
 * `CustomerPoints` stores them under the shared `BonusPointsKey`.
 */
import { inject, Service } from '@angular/core';
import { CoreLogService } from '../../core/log/core-log.service';
import { logFailure } from '../../core/log/log-failure';
import { DateFormatHelper } from '../../core/utilities/date-format-helper';
import type { RequestOptions } from '../../server/quendo-server-api';
import { PlainReply, RefusedRequest, ReplyClass } from '../../server/service-response';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
import { loadedRecord } from '../../store/user/loaded-record';
import {
  BonusPointsKey,
  BonusPointsReply,
  BonusPointsVersion,
  collectedPointsOf,
  lastPointActionOf,
  readBonusPoints,
} from './bonus-points';
import {
  CreateWebVoucherReply,
  isVoucherCard,
  VoucherEntryBlocked,
  WebVoucherBalanceReply,
  WebVoucherBalanceViewModel,
  WebVoucherChangeReply,
  WebVoucherForLocationReply,
} from './web-voucher';

const balanceKey = 'webVoucherBalance';
const blockedCode = 105;

/** A reply without a balance is a failure, not an empty card. */
class BalanceReply extends WebVoucherBalanceReply {
  /**
   * NaN is not nullish, so the `??=` in the base class leaves it in place and the finite check
   * there throws. With the inherited 0, a reply that lacks the field would pass as a balance of
   * zero.
   */
  override balance = NaN;
}

class PointsReply extends PlainReply implements BonusPointsReply {
  version?: number;
  bonuspoints?: string;

  override DeserializeType(): void {
    // A missing text is allowed, since it means no change. Any other type has to fail here: a
    // number such as 5 is truthy, and `CustomerPoints.poll` would store it over the kept points.
    if (typeof (this.bonuspoints ?? '') !== 'string') {
      throw new Error('bonuspoints is no text');
    }
  }
}

/**
 * The client of web vouchers and bonus points. An operation that takes a typed number rejects with
 * `VoucherEntryBlocked` after too many wrong ones.
 */
@Service()
export class WebVoucherService {
  /**
   * These three are the plain functions under other names; they don't use `this`, so they can be
   * passed around freely.
   */
  static readonly convertBonusPointStringToBonusPointsView = readBonusPoints;
  static readonly getLastPointActionFromBonusPointString = lastPointActionOf;
  static readonly parseNewBonusPointsFromBonusPointString = collectedPointsOf;

  private readonly log = inject(CoreLogService);
  private readonly helper = inject(ObjObsInjectHelper);

  GetWebVoucherForLocation(
    web_voucher_number: string,
    location: number | null,
  ): Promise<WebVoucherForLocationReply> {
    return this.sendNumber(
      'WebVoucherService.GetWebVoucher',
      WebVoucherForLocationReply,
      'webvoucher/GetWebVoucherForLocation',
      { web_voucher_number, location },
    );
  }

  async CreateWebVoucherCode(): Promise<CreateWebVoucherReply> {
    const tag = 'WebVoucherService.CreateWebVoucher';
    // Comes before the request, so being offline gives one clear error and nothing is sent.
    this.requireConnection(tag);
    const reply = await this.server.Api.RequestData(
      tag,
      CreateWebVoucherReply,
      'webvoucher/CreateWebVoucher',
      {},
    );
    // What is stored belongs to the time before the new voucher, so it is dropped before the
    // caller gets the reply. Without success it all stays.
    if (reply.success) {
      await this.forget(tag, [balanceKey, BonusPointsKey]);
    }
    return reply;
  }

  async SetWebVoucher(web_voucher_number: string): Promise<boolean> {
    const tag = 'WebVoucherService.SetWebVoucher';
    const path = 'webvoucher/SetWebVoucher';
    const { success } = await this.sendNumber(tag, WebVoucherChangeReply, path, {
      web_voucher_number,
    });
    // The balance and the customer record go even when the reply reports no success; the points go
    // only with success. When `sendNumber` rejects, this line is not reached and nothing is
    // removed.
    await this.forget(tag, success ? [balanceKey, BonusPointsKey] : [balanceKey]);
    return !!success;
  }

  async RemoveWebVoucher(web_voucher_number: string): Promise<boolean> {
    const tag = 'WebVoucherService.RemoveWebVoucher';
    const path = 'webvoucher/RemoveWebVoucher';
    const { success } = await this.sendNumber(tag, WebVoucherChangeReply, path, {
      web_voucher_number,
    });
    // Unlike in `SetWebVoucher`, a reply without success leaves the balance, the points and the
    // customer record alone.
    if (success) {
      await this.forget(tag, [balanceKey, BonusPointsKey]);
    }
    return !!success;
  }

  /** All zero without a card. Offline: the last balance that was fetched, if any. */
  async GetWebVoucherBalance(): Promise<WebVoucherBalanceReply | undefined> {
    const tag = 'WebVoucherService.GetWebVoucherBalance';
    const card = await this.card(tag);
    // Tested before the connection, so a customer without a voucher card gets zeros offline too,
    // and no request is made.
    if (!card) {
      return new WebVoucherBalanceReply();
    }
    if (this.isOnline) {
      return this.askForCard(card, tag, BalanceReply, 'webvoucher/GetWebVoucherBalance');
    }
    // The storage holds the view model, so its fields are renamed back to those of a reply. With
    // nothing stored the result is undefined, not zero.
    const stored = await this.storedBalance(tag);
    return (
      stored &&
      Object.assign(new WebVoucherBalanceReply(), {
        balance: stored.balance,
        balance_bonus: stored.balanceBonus,
        discount_bonus: stored.discountBonus,
      })
    );
  }

  async GetWebVoucherBalanceViewModel(): Promise<WebVoucherBalanceViewModel | undefined> {
    const tag = 'WebVoucherService.GetWebVoucherBalanceViewModel';
    // Returns the stored model as it is. Mapping it again would put the current time into
    // `storageDate` and hide how old the balance is.
    if (!this.isOnline) {
      return this.storedBalance(tag);
    }
    const reply = await logFailure(this.log, tag, 'try catch', this.GetWebVoucherBalance());
    const balance = this.mapToWebVoucherBalanceViewModel(reply);
    if (balance) {
      // Not awaited: a failed write is logged and the caller still gets the fetched balance.
      this.environment.valueStorage
        .set(0, balanceKey, balance)
        .catch((error) => this.log.error(tag, 'valueStorage.set', error));
    }
    return balance ?? undefined;
  }

  GetWebVoucherBalanceViewModelFromStorage(): Promise<WebVoucherBalanceViewModel | undefined> {
    return this.storedBalance('WebVoucherService.GetWebVoucherBalanceViewModelFromStorage');
  }

  mapToWebVoucherBalanceViewModel(
    reply: WebVoucherBalanceReply | null | undefined,
  ): WebVoucherBalanceViewModel | null {
    // A balance of 0 is still shown, while the other two amounts are hidden at 0: 12.5, 0 and 10
    // show the balance and the discount but not the bonus.
    return reply
      ? {
          balance: reply.balance,
          balanceBonus: reply.balance_bonus,
          discountBonus: reply.discount_bonus,
          storageDate: DateFormatHelper.MomentDateTimeFormatter(new Date(), true, true),
          showBalance: true,
          showBalanceBonus: reply.balance_bonus > 0,
          showDiscountBonus: reply.discount_bonus > 0,
        }
      : null;
  }

  /** `null` without a card. */
  GetBounspoints(): Promise<BonusPointsReply | null> {
    return this.points('WebVoucherService.GetBounsPoints', 'bonussystem/GetBounspoints');
  }

  /** An empty text means no change since the given action; any other is complete. */
  GetNewBounspoints(last_point_action?: string): Promise<BonusPointsReply | null> {
    // Asked every few seconds: on a poor connection the error dialog would keep covering the code.
    return this.points(
      'WebVoucherService.GetNewBounspoints',
      'bonussystem/GetNewBounspoints',
      {
        last_point_action,
      },
      { withoutNotice: true },
    );
  }

  private get server() {
    return this.helper.quendoServer;
  }

  private get environment() {
    return this.helper.coreCOMService.environment;
  }

  private get isOnline(): boolean {
    return this.environment.networkInformation.isOnline;
  }

  private requireConnection(tag: string): void {
    if (!this.isOnline) {
      this.log.error(tag, 'no hasInternet');
      throw new Error('no internet');
    }
  }

  /**
   * Sends the version that `readBonusPoints` accepts along with each request. Without a voucher
   * card the result is null and nothing is sent.
   */
  private async points(
    tag: string,
    path: string,
    body = {},
    options?: RequestOptions,
  ): Promise<BonusPointsReply | null> {
    const card = await this.card('WebVoucherService.GetBounsPoints');
    return card
      ? this.askForCard(
          card,
          tag,
          PointsReply,
          path,
          { version: BonusPointsVersion, ...body },
          options,
        )
      : null;
  }

  /** The customer's card number, if it is a voucher's. */
  private async card(tag: string): Promise<string | undefined> {
    const step = 'quendoServer.User.GetUserInfo';
    const { card_number } = await logFailure(this.log, tag, step, loadedRecord(this.server.User));
    // The number is returned untrimmed, although `isVoucherCard` trims it to measure the length.
    // `askForCard` compares two such raw values, so both lookups have to go through here.
    return isVoucherCard(card_number) ? card_number : undefined;
  }

  /** Rejects when the customer has signed out or given up the card before the reply arrives. */
  private async askForCard<T>(
    card: string,
    tag: string,
    type: ReplyClass<T>,
    path: string,
    body?: object,
    options?: RequestOptions,
  ): Promise<T> {
    const reply = await this.server.Api.RequestData(tag, type, path, body, options);
    // Callers store what they receive. Without this second lookup, a late reply could put the
    // balance or points of the former card back on the device after `forget` has removed them.
    if ((await this.card(tag)) !== card) {
      throw new Error('the card has changed');
    }
    return reply;
  }

  private async sendNumber<T>(
    tag: string,
    type: ReplyClass<T>,
    path: string,
    body: object,
  ): Promise<T> {
    this.requireConnection(tag);
    const request = this.server.Api.RequestService(type, path, body);
    const { OK, Data, HttpResponse } = await logFailure(this.log, tag, 'RequestService', request);
    // Both are needed: a reply that is OK but has no data is treated as a refusal as well.
    if (OK && Data) {
      return Data;
    }
    const isBlocked = HttpResponse.qd_error_code === blockedCode;
    const reason = isBlocked ? 'VexaErrorCode.BLOCKED' : 'response not OK';
    this.log.error(tag, `RequestService (${reason})`, HttpResponse);
    // The message of a blocked entry is expected to hold the minutes: "15" gives 15, "later" gives
    // NaN. NaN fails the test `>= 0`, so a block without a readable time ends as a
    // `RefusedRequest`, just like any other refusal.
    const minutes = isBlocked ? parseInt(HttpResponse.body?.message, 10) : NaN;
    throw minutes >= 0 ? new VoucherEntryBlocked(minutes) : new RefusedRequest(HttpResponse);
  }

  private storedBalance(tag: string): Promise<WebVoucherBalanceViewModel | undefined> {
    const stored = this.environment.valueStorage.get<WebVoucherBalanceViewModel>(0, balanceKey);
    return logFailure(this.log, tag, '_valueStorageService.get', stored);
  }

  /** The customer record names the card, so it goes too. A failure here changes no result. */
  private async forget(tag: string, keys: string[]): Promise<void> {
    const logged = (step: string) => (error: unknown) => this.log.error(tag, step, error);
    // Each task catches its own error, so one failed removal neither stops the others nor rejects
    // the whole. Awaiting them all means that the removals have finished before the caller goes
    // on.
    await Promise.all([
      this.server.User.ClearData().catch(logged('quendoServer.User.ClearData')),
      ...keys.map((key) =>
        this.environment.valueStorage
          .remove(0, key)
          .catch(logged('_valueStorageService.remove ' + key)),
      ),
    ]);
  }
}
