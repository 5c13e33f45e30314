/** What the app uses of the push-hub client, which comes without types. */
export interface HubClient {
  (connection: HubConnection): JQuery<HubConnection>;
  hubConnection(address: string, options: { qs: string; logging: boolean }): HubConnection;
  signalR: { transports: { _logic: TransportLogic } };
}

interface TransportLogic {
  prepareQueryString(connection: HubConnection, address: string): string;
  ajaxAbort(connection: HubConnection): void;
}

export enum HubConnectionState {
  connecting = 0,
  connected = 1,
  reconnecting = 2,
  disconnected = 4,
}

/** The line stands, but the hub has not answered in time: it may still carry the call out. */
export class NoReply extends Error {
  constructor(
    method: string,
    /** Settles when the answer comes after all, or the line is lost. */
    readonly answer: Promise<unknown>,
  ) {
    super(`no reply to ${method}`);
  }
}

/** Times are in milliseconds. */
export interface HubConnection {
  qs: string;
  readonly state: HubConnectionState;
  readonly id?: string;
  readonly token?: string;
  readonly url: string;
  readonly transport?: { name: string } | null;
  readonly accessToken?: string;
  readonly withCredentials?: boolean;
  /** None where the client has fallen back to plain requests. */
  readonly socket?: WebSocket | null;
  json: Pick<JSON, 'parse' | 'stringify'>;
  transportConnectTimeout: number;
  reconnectDelay: number;
  disconnectTimeout: number;
  reconnectWindow: number;
  start(options: { waitForPageLoad: boolean }): JQuery.Promise<HubConnection>;
  stop(inBackground: boolean, tellHub: boolean): void;
  createHubProxy(name: string): HubProxy;
}

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- each event has arguments of its own
export type HubEventHandler = (...args: any[]) => void;

export interface HubProxy {
  on(event: string, handler: HubEventHandler): void;
  off(event: string, handler?: HubEventHandler): void;
  invoke(method: string, ...args: unknown[]): JQuery.Promise<unknown>;
}

/** Few guests sit at a table, so the client is loaded when one does. */
export async function loadHubClient(): Promise<HubClient> {
  const { default: jQuery } = await import('jquery');
  // The client looks for its library on the window.
  Object.assign(window, { jQuery });
  await import('signalr');
  const client = jQuery as unknown as HubClient;
  const logic = client.signalR.transports._logic;
  logic.ajaxAbort = (connection) => sayGoodbye(connection, logic);
  return client;
}

/** Replaces the client's own request, whose failure is uncaught when the hub is out of reach. */
function sayGoodbye(connection: HubConnection, logic: TransportLogic): void {
  const { url, transport, accessToken, withCredentials } = connection;
  fetch(logic.prepareQueryString(connection, `${url}/abort?transport=${transport?.name}`), {
    method: 'POST',
    keepalive: true,
    headers: accessToken ? { Authorization: `Bearer ${accessToken}` } : {},
    credentials: withCredentials ? 'include' : 'same-origin',
  }).catch(() => undefined);
}
