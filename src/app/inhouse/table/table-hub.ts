import { inject, Service } from '@angular/core';
import { CoreLogService } from '../../core/log/core-log.service';
import { within } from '../../core/utilities/time-limit';
import { NoReply } from '../../server/hub-client';
import { QuendoServerSoket } from '../../server/quendo-server-soket';
import { PlainReply, ReplyClass } from '../../server/service-response';
import type * as Records from '../../server/table-records';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';

/** How long one step waits for the hub, in milliseconds. */
export const hubPatience = 20_000;

interface HubMethods {
  GetStatus(): Records.GetStatusReply;
  GetPlace(request: Records.GetPlaceRequest): Records.GetPlaceReply;
  GetTable(part: Records.TableDataType): Records.GetTableReply;
  ChangeBasket(request: Records.ChangeBasketRequest): Records.StatusReply;
  MoveToGroupBasket(): Records.StatusReply;
  ChangeGroupBasket(request: object): Records.StatusReply;
  Order(request: { order_type: Records.InHouseOrderType }): Records.StatusReply;
  StartPaymentSelect(): Records.StatusReply;
  ChangePaymentSelect(request: Records.ChangePaymentSelectRequest): Records.StatusReply;
  AbortPaymentSelect(): Records.StatusReply;
  ServiceCall(request: Records.ServiceCallRequest): Records.StatusReply;
  ItemsNoticed(request: { items: readonly number[] }): Records.StatusReply;
  GetVapidPublicKey(): { key?: string | null };
  RegisterNotification(request: {
    type: Records.RegisterNotificationType;
    data: string;
  }): Records.StatusReply;
  GetNotificationInfo(): { info?: string | null };
  RecommendGroupNames(): { group_names?: string[] | null };
  ReleaseGroupNames(request: { group_names: readonly string[] }): { success?: boolean };
  UpdateCustomer(request: object): Records.StatusReply;
}

/** These calls restore the seat, or share a lock with the calls that do, so they are never held. */
const neverHeld: (keyof HubMethods)[] = ['GetPlace', 'GetTable', 'GetStatus'];

/** The others answer with a status, without which nobody knows whether the call was carried out. */
const withoutStatus: (keyof HubMethods)[] = [
  'GetStatus',
  'GetVapidPublicKey',
  'GetNotificationInfo',
  'RecommendGroupNames',
  'ReleaseGroupNames',
];

export class GroupCodeInfo extends PlainReply {
  valide = false;
  location = NaN;
  table_no = '';
  group_name = '';
  group_creator = '';
  is_full = false;
}

export class TableGroupInfo extends PlainReply {
  table_has_groups = false;
  group_limit_reached = false;
  /** Proposals, reserved for the guest until they are released. */
  group_names: string[] = [];
}

export class ReleaseGroupNamesResponse extends PlainReply {
  success = false;
}

/** The calls of table ordering, to the hub and to the backend. */
@Service()
export class TableHub {
  private readonly log = inject(CoreLogService);
  private readonly helper = inject(ObjObsInjectHelper);
  private hold?: Promise<void>;

  get socket(): QuendoServerSoket {
    const { quendoServer } = this.helper;
    return (quendoServer.Socket ??= new QuendoServerSoket(quendoServer));
  }

  /** Calls that need the seat go out when the work has ended. */
  holdCallsDuring(work: Promise<void>): Promise<void> {
    const hold: Promise<void> = work.finally(() => {
      if (this.hold === hold) {
        this.hold = undefined;
      }
    });
    return (this.hold = hold);
  }

  async ask<Method extends keyof HubMethods>(
    method: Method,
    ...args: Parameters<HubMethods[Method]>
  ): Promise<ReturnType<HubMethods[Method]>> {
    while (this.hold && !neverHeld.includes(method)) {
      await within(hubPatience, this.hold, new Error(`no seat for ${method}`));
    }
    const sent = this.socket.Send<ReturnType<HubMethods[Method]> | null>(method, ...args);
    const reply = await within(hubPatience, sent, new NoReply(method, sent));
    if (!reply || typeof reply !== 'object') {
      throw new Error(`empty reply to ${method}`);
    }
    const status: unknown = Reflect.get(reply, 'status');
    if (typeof status !== 'number' && !withoutStatus.includes(method)) {
      throw new Error(`no status in the reply to ${method}`);
    }
    // The rest of a reply may hold tokens and phone numbers.
    this.log.debug(`InHouseOrderService.${method}`, 'reply', status);
    return reply;
  }

  /** A new seat begins an order: a customer whose tokens are not renewed for long takes it as a guest. */
  async signInToOrder(): Promise<void> {
    const { Auth } = this.helper.quendoServer;
    if (Auth.HoldsCustomer) {
      await Auth.enterIfNeeded(true).catch(() => undefined);
    }
  }

  request<Reply>(name: string, type: ReplyClass<Reply>, body: object): Promise<Reply> {
    const { Api } = this.helper.quendoServer;
    return Api.RequestData(`InHouseOrderService.${name}`, type, `webshop/${name}`, body);
  }
}
