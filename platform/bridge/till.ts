import type { KioskOrder } from './orders.ts';

type State = 'new' | 'idle' | 'scanning' | 'paying' | 'failed' | 'paid';

/** What the till needs of the bridge. */
export interface TillSurroundings {
  send(frame: string): void;
  checkOrder(payload: string): KioskOrder;
  nextOrderNo(): number;
  /** Milliseconds until the till answers by itself; undefined when it answers only when steered. */
  pace(): number | undefined;
}

const scanResults: Record<string, string> = {
  '$11:card': '$12:{"cardno":"900","amount":12.5,"limit":100}',
  '$13:pager': '$14:42',
  '$15:raw_scan': '$16:TSAR=1234',
};

/** One kiosk's talk with the point of sale, from its greeting to the end of its connection. */
export class Till {
  private readonly bridge: TillSurroundings;
  private state: State = 'new';
  private timer?: NodeJS.Timeout;
  private payType = 1;

  constructor(bridge: TillSurroundings) {
    this.bridge = bridge;
  }

  /** Throws on a frame that is malformed or out of turn. */
  receive(frame: string): void {
    const change = /^\$07:paymenttype=([123]);repeat$/.exec(frame);
    if (frame === '$01:Connection success') {
      this.allowIn('new');
      this.enter('idle');
    } else if (this.state === 'new') {
      throw new Error('The greeting comes first');
    } else if (frame.startsWith('$02:')) {
      this.allowIn('idle', 'paid');
      this.takeOrder(frame.slice(4));
    } else if (frame === '$06:repeat' || change) {
      this.allowIn('failed');
      this.pay(change ? Number(change[1]) : this.payType);
    } else if (frame === '$08:cancel') {
      // The failure may have been told over an earlier connection.
      this.allowIn('failed', 'idle');
      this.enter('idle');
    } else if (Object.hasOwn(scanResults, frame)) {
      this.allowIn('idle', 'paid');
      this.enter('scanning');
      this.later(1.5, () => this.send(scanResults[frame]));
    } else if (frame === '$80:cancel') {
      if (this.state === 'scanning') {
        this.enter('idle');
      }
    } else if (frame !== '$10:service' && !/^\$09:.+\r\n$/s.test(frame)) {
      throw new Error('There is no such frame');
    }
  }

  send(frame: string): void {
    if (frame.startsWith('$03:') && (this.state === 'paying' || this.state === 'failed')) {
      this.enter('paid');
      this.later(4, () => this.send('$04:reset'));
    } else if (frame.startsWith('$05:') && this.state === 'paying') {
      this.enter('failed');
    } else if (/^\$1[246]:/.test(frame) && this.state === 'scanning') {
      this.enter('idle');
    } else if (frame === '$04:reset' && this.state !== 'scanning') {
      this.enter('idle');
    }
    this.bridge.send(frame);
  }

  end(): void {
    clearTimeout(this.timer);
  }

  /** An order that does not agree fails like a payment, so that the kiosk does not wait for ever. */
  private takeOrder(payload: string): void {
    try {
      this.pay(this.bridge.checkOrder(payload).paymenttype);
    } catch (error) {
      this.payType = 0;
      this.pay(0);
      throw error;
    }
  }

  /** Pay type 0: the order was refused, and no second try changes that. */
  private pay(payType: number): void {
    const isRefused = payType === 0 || (this.state === 'failed' && this.payType === 0);
    this.enter('paying');
    if (isRefused) {
      this.send('$05:paymenttype=0;refused');
      return;
    }
    this.payType = payType;
    this.later(1, () =>
      this.send(`$03:paymenttype=${payType};orderno=${this.bridge.nextOrderNo()}`),
    );
  }

  private allowIn(...states: State[]): void {
    if (!states.includes(this.state)) {
      throw new Error(`Not expected while the till is ${this.state}`);
    }
  }

  private enter(state: State): void {
    clearTimeout(this.timer);
    this.state = state;
  }

  private later(paces: number, answer: () => void): void {
    const pace = this.bridge.pace();
    if (pace !== undefined) {
      this.timer = setTimeout(answer, pace * paces);
    }
  }
}
