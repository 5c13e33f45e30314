/*
 * Runs the kiosk's SOTService in a test, with a StoreDevice as storage, the platform's content
 * endpoints as server, a fake WebSocket and fake timers. The test creates the kiosk, arranges
 * content with `settings`, `put` or `stock`, and then calls `start` or `open`, which build a new
 * injector around the same device. From there, actions go through `do`, `receive`, `answer` or
 * `touch`, which also move the clock, and results are read from `screen`, `dialogs`, `sent` and
 * `errors`. The open dialogs and the sockets' bridge are shared by the module, so one kiosk can
 * run at a time.
 */
import { Dialog, DialogRef } from '@angular/cdk/dialog';
import { provideLocationMocks } from '@angular/common/testing';
import {
  ApplicationRef,
  Binding,
  Component,
  createComponent,
  EnvironmentInjector,
  Injector,
  Provider,
  Type,
} from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import type { Caller } from '../../platform/api/endpoint';
import { contentEndpoints } from '../../platform/api/content';
import { ContentStore } from '../../platform/content';
import { demoCompany } from '../../platform/data';
import { ContentType, Ordertype, ProductType } from '../app/core/enumerations';
import { CoreCOMService } from '../app/core/environment/core-com.service';
import { ErrorNotice } from '../app/core/http/error-notice';
import { IconCacheService } from '../app/core/icons/icon-cache.service';
import { KioskLanguages } from '../app/core/language/kiosk-languages';
import { CoreLogService } from '../app/core/log/core-log.service';
import { KIOSK_DIALOGS, SimpleMessageDialogData } from '../app/sot/service/kiosk-dialogs';
import type { SOTProductViewModel } from '../app/sot/service/models/product-view-model';
import { SOTLanguageService } from '../app/sot/service/sot-language.service';
import { SOTService } from '../app/sot/service/sot.service';
import { addContentRows } from '../app/store/content-table';
import { sotRows } from '../app/store/models/sot';
import { ObjObsInjectHelper } from '../app/store/obj-obs-inject-helper';
import { ObjectObserverRegistry } from '../app/store/object-observer-registry';
import { ValueStorage } from '../app/store/value-storage';
import { AppEnvironmentConfig } from '../settings/app-environment-config';
import { StoreDevice } from './store-device';

addContentRows(sotRows);

const noDeposit = { dep: 0, dep_ah: 0 };

/** A product of the article group 1, unless the record says otherwise. */
export function kioskProduct(id: number, label_de: string, price: number, record: object = {}) {
  const amounts = { price, extras: price, ...noDeposit, dep_with_extras: 0, dep_with_extras_ah: 0 };
  const numbers = { id, product_id: id, artikel_nr: id, free_item_nr: 0, wgr_grp_id_item: 1 };
  const flags = { usingtype: 0, saleable: true, deleted: false, hasExtras: false };
  // The record comes last and wins over the fields before it. Values are not derived again: a
  // record with another `id` keeps the `product_id` of the argument.
  return { ...numbers, ...flags, label_de, ...amounts, vat: 7, vat_ah: 7, prices: [], ...record };
}

/** An extra of the first group, unless the record says otherwise. */
export function kioskExtra(id: number, title_de: string, price: number, record: object = {}) {
  // A price in the record replaces the field `price`, but the entry in `prices` still holds the
  // argument.
  const numbers = { id, rez_id: id, product_id: id, sort_nr: id, q: 1, SubIndex: 0 };
  return {
    ...numbers,
    title_de,
    price,
    ...noDeposit,
    prices: [{ pe: 1, price, ...noDeposit }],
    ...record,
  };
}

/** The bridge's end of the kiosk's sockets. */
class FakeBridge {
  readonly frames: string[] = [];
  /** When each connection was tried. */
  readonly attempts: number[] = [];
  /**
   * Looked at when a connection is about to open, so a change decides over the next attempt and
   * leaves an open socket alone.
   */
  isRunning = true;
  socket?: FakeSocket;

  /**
   * Ends the present connection and lets later ones fail until `isRunning` is set again.
   */
  stop(): void {
    this.isRunning = false;
    this.socket?.close();
  }
}

class FakeSocket {
  static readonly OPEN = 1;
  /**
   * The constructor receives just an address, so the current kiosk's bridge has to be found
   * through the class.
   */
  static bridge: FakeBridge;
  readyState = 0;
  onopen?: () => void;
  onclose?: (event: object) => void;
  onerror?: (event: object) => void;
  onmessage?: (event: { data: unknown }) => void;

  constructor(address: string) {
    const { bridge } = FakeSocket;
    // Throws on a malformed address, as a browser's WebSocket does, before an attempt is counted.
    new URL(address);
    bridge.attempts.push(Date.now());
    // The creator attaches its handlers after the constructor has returned, so the outcome must
    // come a step later or it would go unheard.
    queueMicrotask(() => {
      if (bridge.isRunning) {
        bridge.socket = this;
        this.readyState = FakeSocket.OPEN;
        this.onopen?.();
      } else {
        // As in browsers, a failed connection reports the error first and the close after it.
        this.onerror?.({});
        this.close();
      }
    });
  }

  send(frame: string): void {
    FakeSocket.bridge.frames.push(frame);
  }

  /**
   * Calls `onclose` before returning, so whatever the handler does at once has happened when
   * `close` ends.
   */
  close(): void {
    this.readyState = 3;
    this.onclose?.({});
  }
}

interface OpenDialog {
  /** A message's text key, else the kind of dialog. */
  name: string;
  data: unknown;
  ref: DialogRef;
}

let openDialogs: OpenDialog[] = [];

@Component({ selector: 'test-empty-dialog', template: '' })
class EmptyDialogComponent {}

/** Each kind of dialog is known by its name, and opens as an empty one. */
const dialogKinds = new Proxy(
  {},
  { get: (_, kind) => (kind === 'ngOnDestroy' ? undefined : kind) },
);

function recordDialogs(dialog: Dialog): void {
  // Bound before the spy is set. Otherwise the call below would reach the spy again and never end.
  const open = dialog.open.bind(dialog);
  vi.spyOn(dialog, 'open').mockImplementation((kind, config) => {
    const data = config?.data as Partial<SimpleMessageDialogData> | undefined;
    const opened = {
      name: String(data?.langkey ?? kind),
      data,
      ref: open(EmptyDialogComponent, config),
    };
    openDialogs.push(opened);
    // Removed by identity, so of two open dialogs with the same name just the closed one leaves
    // the list.
    opened.ref.closed.subscribe(
      () => (openDialogs = openDialogs.filter((other) => other !== opened)),
    );
    return opened.ref;
  });
}

/**
 * The kiosk's services over real stores and the demo company, without screens. Time stands still
 * until `wait`; the idle period is 30 s. A kiosk started again finds what it has stored.
 */
export class TestKiosk {
  readonly content = new ContentStore();
  readonly device = new StoreDevice();
  readonly bridge = new FakeBridge();
  /** Error lines. */
  readonly errors: string[] = [];
  /** Paths whose requests get no answer. */
  readonly failing = new Set<string>();
  /** By path, in place of the company's own. */
  readonly replies = new Map<string, unknown>();
  sot!: SOTService;

  constructor() {
    // The configuration is shared by the whole page, so the former value is kept for the cleanup
    // below.
    const { producttype } = AppEnvironmentConfig;
    Object.assign(AppEnvironmentConfig, { producttype: ProductType.sot });
    // Hours are local, so the clock starts at noon in any time zone.
    vi.useFakeTimers({ now: new Date(2030, 0, 7, 12) });
    vi.stubGlobal('WebSocket', FakeSocket);
    const quiet = (['error', 'warn', 'debug', 'log'] as const).map((level) =>
      vi.spyOn(console, level).mockImplementation(() => {}),
    );
    // Can be registered only while a test runs, so a kiosk must be created inside one. The module
    // is reset first, while the fake timers and socket are still in place for services that tidy
    // up on destruction.
    onTestFinished(() => {
      TestBed.resetTestingModule();
      Object.assign(AppEnvironmentConfig, { producttype });
      vi.useRealTimers();
      vi.unstubAllGlobals();
      quiet.forEach((spy) => spy.mockRestore());
    });
    FakeSocket.bridge = this.bridge;
    demoCompany('http://localhost:8000/').forEach((seed) => this.content.put(seed));
    // Must follow the seeding, because `settings` builds on the record already stored.
    this.settings({ inactive_dlg_show_timeout: 30 });
    const caller = { platform: { content: this.content } } as Caller;
    // Asked anew for each request, so `failing` and `replies` may change while the kiosk runs.
    // `failing` comes first: a path in both gets no answer.
    this.device.answer = (path, body) => {
      if (this.failing.has(path)) {
        throw new Error('no answer');
      }
      // Asks for the key and not the value, so that null can be a scripted reply too.
      return this.replies.has(path)
        ? this.replies.get(path)
        : contentEndpoints[path].answer(body, caller);
    };
  }

  get screen(): string {
    return TestBed.inject(Router).url.replace('/sot/', '');
  }

  /** From the lowest to the topmost. */
  get dialogs(): string[] {
    return openDialogs.map(({ name }) => name);
  }

  get dialogData(): unknown {
    return openDialogs.at(-1)?.data;
  }

  /** What went to the bridge since the last look, without greetings and error lines. */
  sent(): string[] {
    // Frames starting with `$01:` or `$09:` are dropped, but they are taken off the list with the
    // rest. A test that wants them must read `bridge.frames` before calling this.
    return this.bridge.frames.splice(0).filter((frame) => !/^\$0[19]:/.test(frame));
  }

  settings(changes: object): void {
    // The first stored record is the base, without its change stamps. Successive calls add up: a
    // field set earlier stays unless it is named again. Without a stored record the destructuring
    // throws.
    const [{ change_at_ymd: _, change_at_hms: __, ...settings }] = this.content.all(
      ContentType.SOTSettings,
      '4711',
    );
    this.put(ContentType.SOTSettings, [{ ...settings, ...changes }]);
  }

  /** Replaces the location's records of that type. */
  put(type: ContentType, records: Record<string, unknown>[]): void {
    const isShared = [
      ContentType.RecipeLinking,
      ContentType.ArticleAvailabililty,
      ContentType.ProductTag,
      ContentType.WebshopSettings,
    ].includes(type);
    // Shared types have no key, products are kept under the location with the suffix of assortment
    // A, and other types under the location alone.
    const key = isShared ? undefined : type === ContentType.sub_Product ? '4711_A' : '4711';
    this.content.replace({ type, key, records });
  }

  /** These products alone, for both order types, in one section. Extras are by product id. */
  stock(products: ReturnType<typeof kioskProduct>[], details: Record<number, object> = {}): void {
    // The same letter as in the key `4711_A`, under which `put` stores the products.
    this.settings({ pickup_sortiment: 'A' });
    this.put(ContentType.sub_Product, products);
    // The one section takes in article group 1, the default of `kioskProduct`. A product whose
    // record names another group is not covered by it.
    this.put(ContentType.SOTItemGroup, [
      { id: 1, active: true, sort_no: 1, article_group_ids: [1] },
    ]);
    this.put(ContentType.RecipeLinking, []);
    this.put(ContentType.ArticleAvailabililty, []);
    // Products without an entry in `details` get an empty list of extras. An entry is spread last
    // and may replace that list.
    this.content.put({
      type: 'product_details',
      records: products.map(({ id }) => ({ id, extras: [], ...details[id] })),
    });
  }

  async start(
    address: { location?: number; port?: number; payByCard?: boolean } = {},
  ): Promise<SOTService> {
    // The defaults are overlaid, not filled in: a field passed explicitly as undefined stays
    // undefined.
    const { location, port, payByCard } = {
      location: 4711,
      port: 50100,
      payByCard: false,
      ...address,
    };
    const { helper } = this.device;
    TestBed.resetTestingModule();
    // Observers left in the registry would carry the former run's state into this one. What the
    // kiosk wrote to `device` is untouched, and a restart begins from that.
    ObjectObserverRegistry['observers'].clear();
    openDialogs = [];
    // A getter, because the storage comes from the injector that is configured only below. It must
    // be configurable, since a second `start` defines it again on the same object, which would
    // otherwise throw.
    Object.defineProperty(helper.coreCOMService.environment, 'valueStorage', {
      get: () => TestBed.inject(ValueStorage),
      configurable: true,
    });
    // The catch-all route has no component, so navigation changes the url that `screen` reads
    // without drawing anything.
    TestBed.configureTestingModule({
      providers: [
        provideRouter([{ path: '**', children: [] }]),
        provideLocationMocks(),
        { provide: ObjObsInjectHelper, useValue: helper },
        { provide: CoreCOMService, useValue: helper.coreCOMService },
        { provide: KioskLanguages, useExisting: SOTLanguageService },
        { provide: KIOSK_DIALOGS, useValue: dialogKinds },
        { provide: ErrorNotice, useValue: {} },
        {
          provide: IconCacheService,
          useValue: { getSVG: async () => document.createElement('svg') },
        },
      ],
    });
    // Error lines and dialogs are hooked up before SOTService is created, so that those of its
    // start are caught as well.
    TestBed.inject(CoreLogService).errorLogReceived.subscribe((line) => this.errors.push(line));
    recordDialogs(TestBed.inject(Dialog));
    this.sot = TestBed.inject(SOTService);
    // Not awaited, because the clock stands still: a start that needs a timer could end only once
    // `wait` moves it. By default the three flags are true, true and false; with `payByCard` they
    // are reversed.
    void this.sot.init(location, port, !payByCard, !payByCard, payByCard);
    await this.wait(0.1);
    return this.sot;
  }

  /** Starts the kiosk and an order. */
  async open(
    address?: Parameters<TestKiosk['start']>[0],
    type = Ordertype.inHouse,
  ): Promise<SOTService> {
    await this.start(address);
    await this.do(this.sot.GoToMenu(type));
    return this.sot;
  }

  product(id: number): SOTProductViewModel {
    // The last match is taken if an id occurs more than once. For an unknown id the result is
    // undefined despite the declared type.
    return this.sot.GetAllProducts().findLast(({ product_id }) => product_id === id)!;
  }

  /** Draws a screen or dialog apart from the router. Buttons are touched by their name. */
  draw(
    component: Type<unknown>,
    { providers = [], bindings }: { providers?: Provider[]; bindings?: Binding[] } = {},
  ) {
    // The element is not placed in the document, so it has to be searched through the returned
    // functions. `providers` apply to this view alone, with the test's services behind them.
    const view = createComponent(component, {
      environmentInjector: TestBed.inject(EnvironmentInjector),
      elementInjector: Injector.create({ providers }),
      bindings,
    });
    // Attached so that `TestBed.tick` includes this view in change detection.
    TestBed.inject(ApplicationRef).attachView(view.hostView);
    TestBed.tick();
    const all = (selector: string) => {
      // Brings the view up to date before each search, so what was touched or received earlier is
      // visible in it.
      TestBed.tick();
      return Array.from(
        (view.location.nativeElement as Element).querySelectorAll<HTMLElement>(selector),
      );
    };
    const textOf = ({ textContent }: Element) => textContent.replace(/\s+/g, ' ').trim();
    // `touch` compares the whole name, taking the aria-label before the text, and throws if no
    // button has it. It does not move the clock; work that needs time must be followed by `do` or
    // `wait`.
    return {
      texts: (selector: string) => all(selector).map(textOf),
      touch: (name: string) =>
        all('button')
          .find((button) => (button.getAttribute('aria-label') ?? textOf(button)) === name)!
          .click(),
      destroy: () => view.destroy(),
    };
  }

  async wait(seconds: number): Promise<void> {
    // The async form lets promise callbacks run between timers, so chains of timers and awaits
    // advance together.
    await vi.advanceTimersByTimeAsync(seconds * 1000);
  }

  /** Lets what was just begun run its course. */
  do(_begun?: unknown): Promise<void> {
    // The argument is evaluated before the call, so its work is already under way when these 20 ms
    // begin. A returned promise is not awaited and may still be pending afterwards.
    return this.wait(0.02);
  }

  async receive(...frames: unknown[]): Promise<void> {
    // Each frame gets its 20 ms before the next, so frames are handled in order and not as one
    // burst. The bridge must have a connected socket.
    for (const data of frames) {
      await this.do(this.bridge.socket!.onmessage!({ data }));
    }
  }

  /** Closes the topmost dialog with a result. */
  answer(result?: unknown): Promise<void> {
    // Closing also takes the dialog off the list, so a following call answers the one beneath it.
    return this.do(openDialogs.at(-1)!.ref.close(result));
  }

  /** Touches a button of the topmost message. */
  touch(langkey: string): Promise<void> {
    const { data, ref } = openDialogs.at(-1)!;
    const button = (data as SimpleMessageDialogData).buttons!.find(
      (button) => button.langkey === langkey,
    );
    // Calls the button's handler directly with the dialog's ref. Whether the dialog closes is up
    // to that handler. An unknown key or a button without a handler throws.
    return this.do(button!.onClick!(ref));
  }
}
