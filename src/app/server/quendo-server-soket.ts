import { Observable, Subject } from 'rxjs';
import { AppEnvironmentConfig } from '../../settings/app-environment-config';
import { Ordertype } from '../core/enumerations';
import {
  HubConnectionState,
  loadHubClient,
  type HubClient,
  type HubConnection,
  type HubEventHandler,
  type HubProxy,
} from './hub-client';
import {
  HasPaymentResponse,
  HubConnectionData,
  SocketSyncConnectionResponse,
  SocketTokenResponse,
  SocketURLsResponse,
} from './hub-connection-data';
import type { QuendoServer } from './quendo-server';
import type { RequestOptions } from './quendo-server-api';
import type { ReplyClass } from './service-response';
import { productFeatures } from '../core/product-features';

/** The table says itself that it cannot be reached. */
const connecting: RequestOptions = { withoutNotice: true };

const storageKey = 'sockedUrl';
const keyLetters = 'abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789';

/** The app's one connection to the push hub, through which tables order and pay. */
export class QuendoServerSoket {
  readonly Version = 1;

  private readonly opened = new Subject<void>();
  private readonly reconnecting = new Subject<void>();
  private readonly reconnected = new Subject<void>();
  private readonly closed = new Subject<void>();

  /** The handlers outlive every connection and are attached to the next one. */
  private clientEvents: { name: string; handler: HubEventHandler }[] = [];
  private data = new HubConnectionData();
  private endpoints?: Record<number, string>;
  private client?: HubClient;
  private connection?: HubConnection;
  private proxy?: HubProxy;
  /** Ends a `Connect` that still waits for its token; it would open the connection later. */
  private stopWaiting?: (reason: Error) => void;

  readonly ObserveOpend: Observable<void> = this.opened.asObservable();
  readonly ObserveReconnecting: Observable<void> = this.reconnecting.asObservable();
  readonly ObserveReconnected: Observable<void> = this.reconnected.asObservable();
  /** Follows every disconnect, also the app's own. */
  readonly ObserveClosed: Observable<void> = this.closed.asObservable();

  constructor(readonly QuendoServer: QuendoServer) {}

  get Connection(): HubConnectionData {
    return this.data;
  }

  /** Connecting 0, connected 1, reconnecting 2, not connected 4. */
  get Status(): number {
    const { state = HubConnectionState.disconnected, socket } = this.connection ?? {};
    // The client says "connected" until it tries again, a second after the line has closed.
    const isCut =
      state === HubConnectionState.connected && socket && socket.readyState !== socket.OPEN;
    return isCut ? HubConnectionState.reconnecting : state;
  }

  get HubId(): string {
    return this.connection?.id ?? '';
  }

  get HubToken(): string {
    return this.connection?.token ?? '';
  }

  /** Does not try again by itself, except for an endpoint that is out of date. */
  async Connect(location: number): Promise<void> {
    const tag = 'QuendoServerSoket.Connect';
    this.stopWaiting?.(new Error('replaced'));
    const stopped = new Promise<never>((_, reject) => (this.stopWaiting = reject));
    const record = await Promise.race([this.GetTokenForLocation(location), stopped]);
    if (!record) {
      throw new Error('no connection possible');
    }
    await this.BindTo(record);
    try {
      await this.start();
    } catch (error) {
      this.log.error(tag, '_hubConnection.start.fail');
      this.log.error(tag, '_hubConnection.start.catch', error);
      // The hub may have moved; the next attempt asks where it is.
      void this.CacheData(location);
      throw error;
    }
    this.log.debug(tag, '_hubConnection.start.done');
    this.opened.next();
  }

  /** Without `unbind` the same connection serves the next `Connect` to the location. */
  async Disconnect(unbind = true): Promise<void> {
    this.stopWaiting?.(new Error('stopped'));
    try {
      if (!this.connection) {
        throw new Error('not connected');
      }
      this.connection.stop(false, true);
    } catch (error) {
      this.log.error('QuendoServerSoket.Disconnect', '_hubConnection.stop.catch', error);
      throw error;
    }
    if (unbind) {
      this.Unbind();
    }
  }

  /** Calls a method of the hub; never waits for a connection. */
  async Send<T = unknown>(method: string, ...args: unknown[]): Promise<T> {
    const tag = 'QuendoServerSoket.Send';
    const call = `_qdcProxy.invoke(${method})`;
    if (!this.proxy) {
      this.log.error(tag, `${call} _qdcProxy is null ~ not connected`);
      throw new Error('not connected');
    }
    try {
      const result = await this.proxy.invoke(method, ...args);
      // What the hub sends holds seat tokens and phone numbers, under keys that no filter knows.
      this.log.debug(tag, `${call}.then`);
      return result as T;
    } catch (error) {
      this.log.error(tag, `${call}.catch`, error);
      throw error;
    }
  }

  On(name: string, handler: HubEventHandler): void {
    this.clientEvents.push({ name, handler });
    this.proxy?.on(name, handler);
  }

  Off(name: string, handler?: HubEventHandler): void {
    this.clientEvents = this.clientEvents.filter(
      (event) => event.name !== name || (handler && event.handler !== handler),
    );
    this.proxy?.off(name, handler);
  }

  /** Tells the backend which hub connection belongs to the payment that follows. */
  async SyncConnectionWithServer(): Promise<boolean> {
    const { token, key } = this.data;
    const { success = false } = await this.request(
      '_SyncConnectionWithServer',
      SocketSyncConnectionResponse,
      'socket/SyncConnection',
      { token, key },
    ).catch((error): SocketSyncConnectionResponse => {
      this.log.error('QuendoServerSoket.SyncConnectionWithServer', 'try catch', error);
      return new SocketSyncConnectionResponse();
    });
    return success;
  }

  /** Whether guests can pay at the tables of a location. */
  async HasPaymentOnServer(location: number): Promise<boolean> {
    const { has_payment = false } = await this.request(
      '_HasPaymentOnServer',
      HasPaymentResponse,
      'checkout/HasPayment',
      { order_type: Ordertype.inHouse, location },
    );
    return has_payment;
  }

  private get log() {
    return this.QuendoServer.coreLogService;
  }

  private get valueStorage() {
    return this.QuendoServer.coreCOMService.environment.valueStorage;
  }

  /** Tries the endpoint known from the last time before it asks for the present one. */
  private async GetTokenForLocation(location: number): Promise<HubConnectionData | undefined> {
    if (!location) {
      return undefined;
    }
    const key = this.GenerateKey();
    const orNothing = <T>(step: string, answer: Promise<T>, ...details: unknown[]) =>
      answer.catch((error) => {
        const tag = 'QuendoServerSoket.GetTokenForLocation';
        this.log.error(tag, `${step}.catch`, error, ...details, location);
        return undefined;
      });
    const tokenFrom = (endpoint: string, step: string) =>
      orNothing(step, this.GetTokenFromServer(location, key), endpoint);

    const cached = await this.LoadCachedData(location);
    let endpoint = cached;
    let token = cached && (await tokenFrom(cached, 'GetTokenFromServer1'));
    if (!token) {
      const urls = await orNothing('GetURLsFromServer', this.GetURLsFromServer(location));
      endpoint = urls?.[0] ?? '';
      if (!endpoint || endpoint === cached) {
        return undefined;
      }
      token = await tokenFrom(endpoint, 'GetTokenFromServer2');
    }
    if (!token) {
      return undefined;
    }
    void this.CacheData(location, endpoint);
    return Object.assign(new HubConnectionData(), { endpoint, token, key, location });
  }

  private async GetURLsFromServer(location: number): Promise<string[]> {
    const { urls } = await this.request(
      'GetURLsFromServer',
      SocketURLsResponse,
      'socket/GetURLs',
      {
        version: this.Version,
        location,
      },
      connecting,
    );
    if (!urls) {
      throw new Error('no addresses');
    }
    return urls.filter((url) => {
      const isHub = isHubAddress(url);
      if (!isHub) {
        const tag = 'QuendoServerSoket.GetURLsFromServer';
        this.log.error(tag, 'RequestService got wrong url', url);
      }
      return isHub;
    });
  }

  private async GetTokenFromServer(location: number, key: string): Promise<string | undefined> {
    const body = { version: this.Version, location, key };
    const tag = 'GetTokenFromServer';
    return (await this.request(tag, SocketTokenResponse, 'socket/GetToken', body, connecting))
      .token;
  }

  private request<T>(
    operation: string,
    type: ReplyClass<T>,
    path: string,
    body: object,
    options?: RequestOptions,
  ) {
    const tag = `QuendoServerSoket.${operation}`;
    return this.QuendoServer.Api.RequestData(tag, type, path, body, options);
  }

  private async LoadCachedData(location: number): Promise<string> {
    try {
      this.endpoints ??= await this.valueStorage.get<Record<number, string>>(0, storageKey);
    } catch (error) {
      this.log.error('QuendoServerSoket.LoadCachedData', 'catch', error);
    }
    return this.endpoints?.[location] ?? '';
  }

  /** Without an endpoint, the location's is forgotten. */
  private async CacheData(location: number, endpoint?: string): Promise<void> {
    const { [location]: known, ...others } = this.endpoints ?? {};
    if (known === endpoint) {
      return;
    }
    this.endpoints = endpoint ? { ...others, [location]: endpoint } : others;
    try {
      await this.valueStorage.set(0, storageKey, this.endpoints);
    } catch (error) {
      this.log.error('QuendoServerSoket.CacheData', 'catch', error, location, endpoint);
    }
  }

  private async BindTo(record: HubConnectionData): Promise<void> {
    this.checkProductType();
    this.client ??= await loadHubClient();
    const { endpoint, location } = this.data;
    if (this.connection && endpoint === record.endpoint && location === record.location) {
      this.data = record;
      this.connection.qs = this.GetConnectionQueryString();
      return;
    }
    this.Unbind();
    this.data = record;
    this.connection = this.client.hubConnection(record.endpoint.replace(/\/$/, ''), {
      qs: this.GetConnectionQueryString(),
      logging: false,
    });
    // A reply of `null` would make the client throw, and leave its caller waiting.
    this.connection.json = { parse: (text) => JSON.parse(text) ?? {}, stringify: JSON.stringify };
    this.connection.transportConnectTimeout = 0;
    this.connection.reconnectDelay = 1000;
    this.observe(this.connection, this.client);
    this.proxy = this.connection.createHubProxy('qdc');
    this.clientEvents.forEach(({ name, handler }) => this.proxy!.on(name, handler));
  }

  /** The client has no way to detach single handlers, so they get a name space of their own. */
  private observe(connection: HubConnection, client: HubClient): void {
    const tag = 'QuendoServerSoket.BindTo';
    client(connection)
      .on('onDisconnect.app', () => this.closed.next())
      .on('onReconnecting.app', () => {
        // Short, because the tables have a reconnection of their own that takes the seat again.
        connection.disconnectTimeout = 30;
        connection.reconnectWindow = 3000;
        this.reconnecting.next();
      })
      .on('onReconnect.app', () => this.reconnected.next())
      .on('onConnectionSlow.app', () => this.log.debug(tag, '_hubConnection.connectionSlow'))
      .on('onError.app', (_, error) => this.log.error(tag, '_hubConnection.error', error))
      .on('onReceived.app', () => this.log.debug(tag, '_hubConnection.received'));
  }

  private Unbind(): void {
    const { connection, proxy } = this;
    if (!connection) {
      return;
    }
    this.client!(connection).off('.app');
    this.clientEvents.forEach(({ name }) => proxy?.off(name));
    this.connection = undefined;
    this.proxy = undefined;
    this.data = new HubConnectionData();
    connection.stop(false, true);
  }

  /**
   * Also ends when the connection is stopped while connecting, which the client does not report.
   */
  private start(): Promise<void> {
    const connection = this.connection!;
    const events = this.client!(connection);
    return new Promise<void>((resolve, reject) => {
      events.on('onDisconnect.start', () => reject(new Error('stopped')));
      connection
        .start({ waitForPageLoad: false })
        .done(() => resolve())
        .fail(reject);
    }).finally(() => events.off('.start'));
  }

  private GetConnectionQueryString(): string {
    const { token, key } = this.data;
    return `v=${this.Version}&a=${encodeURIComponent(token)}&k=${encodeURIComponent(key)}`;
  }

  private GenerateKey(): string {
    const letter = () => keyLetters[Math.floor(Math.random() * keyLetters.length)];
    return Array.from({ length: 5 }, letter).join('');
  }

  private checkProductType(): void {
    if (!productFeatures().pushHub) {
      throw new Error('The product type is not app or webshop and does not support the push hub.');
    }
  }
}

/** Nothing but a path may follow the host. In the settings "*" stands for one label of a host. */
function isHubAddress(url: string): boolean {
  return AppEnvironmentConfig.HubAddresses.some((address) => {
    const base = address.replace(/\/$/, '').replace(/[.+?^${}()|[\]\\]/g, '\\$&');
    return new RegExp(`^${base.replaceAll('*', '[\\w-]+')}(/|$)`, 'i').test(url);
  });
}
