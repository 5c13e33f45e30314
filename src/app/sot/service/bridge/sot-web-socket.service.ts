import { inject, OnDestroy, Service } from '@angular/core';
import { Subject } from 'rxjs';
import { CoreLogService } from '../../../core/log/core-log.service';

declare global {
  interface Window {
    /** Lets the page that hosts the kiosk open the link and send frames. */
    SOTWebSocketService?: { OpenConnection(): void; Send(text: string): void };
  }
}

const tag = 'SOTWebSocketService.OpenConnection';

/** The socket to the point-of-sale bridge, a program on the same terminal. */
@Service()
export class SOTWebSocketService implements OnDestroy {
  private readonly log = inject(CoreLogService);

  /** The port of the next connection attempt. */
  port = 50100;

  private readonly statusChanges = new Subject<boolean>();
  private readonly messages = new Subject<string | undefined>();
  readonly connectionStatusChanged = this.statusChanges.asObservable();
  /** Nothing for a message that is not a text. */
  readonly messageReceived = this.messages.asObservable();

  private socket?: WebSocket;
  private opening?: Promise<boolean>;
  /** Further failed attempts would push the useful lines out of the log's buffer. */
  private isOutageLogged = false;

  constructor() {
    window.SOTWebSocketService = Object.assign(window.SOTWebSocketService ?? {}, {
      OpenConnection: () => void this.OpenConnection().catch(() => undefined),
      Send: (text: string) => this.Send(text),
    });
  }

  get isConnected(): boolean {
    return this.socket?.readyState === WebSocket.OPEN;
  }

  /** False when the bridge does not accept; fails when no socket can be made at all. */
  async OpenConnection(): Promise<boolean> {
    return (
      this.isConnected || (this.opening ??= this.open().finally(() => (this.opening = undefined)))
    );
  }

  /** Nothing when the socket closes before it has opened. */
  async GetWebSocket(): Promise<WebSocket | undefined> {
    const tag = 'SOTWebSocketService.GetWebSocket';
    try {
      const socket = new WebSocket(`ws://127.0.0.1:${this.port}`);
      return new Promise((resolve) => {
        socket.onopen = () => resolve(socket);
        socket.onclose = () => resolve(undefined);
        socket.onerror = (event) => {
          this.logOutage(tag, 'ws.onerror()', event);
          this.isOutageLogged = true;
        };
      });
    } catch (error) {
      this.logOutage(tag, 'new WebSocket', error);
      throw error;
    }
  }

  ReceiveMessage(text: string | undefined): void {
    this.messages.next(text);
  }

  /** Fails on a link that is not open, where the browser would drop the text in silence. */
  Send(text: string): void {
    if (!this.isConnected) {
      throw new Error('The bridge is not connected.');
    }
    this.socket!.send(text);
  }

  /** Counts as a break of the link. */
  CloseConnection(): void {
    if (this.isConnected) {
      this.dropSocket();
      this.statusChanges.next(false);
    }
  }

  ngOnDestroy(): void {
    this.dropSocket();
  }

  private async open(): Promise<boolean> {
    this.dropSocket();
    let socket;
    try {
      socket = await this.GetWebSocket();
    } catch (error) {
      this.logOutage(tag, 'new WebSocket', error);
      this.isOutageLogged = true;
      throw error;
    }
    if (socket) {
      this.hold(socket);
      this.statusChanges.next(true);
    }
    return !!socket;
  }

  private hold(socket: WebSocket): void {
    this.socket = socket;
    this.isOutageLogged = false;
    socket.onerror = (event) => {
      this.logOutage(tag, 'ws.onerror()', event);
      this.isOutageLogged = true;
    };
    socket.onclose = ({ code, reason }) => {
      this.log.debug(tag, 'ws.onclose()', code, reason);
      this.socket = undefined;
      this.statusChanges.next(false);
    };
    socket.onmessage = ({ data }: MessageEvent<unknown>) => {
      const text = typeof data === 'string' && data ? data : undefined;
      if (!text) {
        this.log.error(tag, '_ws.onmessage recieved wrong message');
      }
      this.ReceiveMessage(text);
    };
  }

  private dropSocket(): void {
    const { socket } = this;
    this.socket = undefined;
    try {
      if (socket) {
        socket.onclose = socket.onerror = socket.onmessage = null;
        socket.close();
      }
    } catch (error) {
      this.log.error(tag, 'ws.close()', error);
    }
  }

  private logOutage(tag: string, text: string, detail: unknown): void {
    if (!this.isOutageLogged) {
      this.log.error(tag, text, detail);
    }
  }
}
