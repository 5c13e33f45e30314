/*
 * Decides which screen comes next, from the start pages over menu, product and checkout to pager,
 * card and payment. The flags `isRunning` and `isSent` of `KioskOrder` govern each step:
 * `showInOrder` moves only within a running order that is not sent yet, and leads back to the
 * start page when none is running. What the next screen needs is put into `handOvers` before the
 * change and taken out once by that screen. `GoToStart` ends an order, whether the guest, the
 * inactivity watch or the payment asks for it, and `CleanUp` also runs before a new one begins.
 */
import { inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { Ordertype } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import { CommunicationState, CommunicationStatus } from './bridge/communication-state';
import { DialogSlot } from './dialog-slot';
import { InactivityWatch } from './inactivity-watch';
import { KioskAvailability } from './kiosk-availability';
import { KioskLocale } from './kiosk-locale';
import { KioskOrder } from './kiosk-order';
import { KioskPayment } from './kiosk-payment';
import { KioskProducts } from './kiosk-products';
import { KioskScans } from './kiosk-scans';
import { KioskScreen, KioskScreens } from './kiosk-screens';
import { KioskTerminal } from './kiosk-terminal';
import type { SOTBasketProductEditModel } from './models/basket-line';
import type { SOTItemGroupViewModel } from './models/item-group-view-model';
import { PayType } from './models/order-post-model';
import type { SOTMenuEntry, SOTRecipeLinkingViewModel } from './models/recipe-linking-view-model';
import { SOTDialogService } from './sot-dialog.service';

/**
 * The group and the recipe link are null when the guest edits a line of the basket.
 */
export interface ProductHandOver {
  product: SOTMenuEntry | SOTBasketProductEditModel;
  itemGroup: SOTItemGroupViewModel | null;
  recipeLink: SOTRecipeLinkingViewModel | null;
  /** Leads on from the screen. It acts once, and not after the end of its order. */
  callback: () => void;
}

export interface ScrollHandOver {
  scroll_position: number;
}

/**
 * A missing entry means that the screen starts without a hand-over.
 */
interface HandOvers {
  product?: ProductHandOver;
  menu?: ScrollHandOver;
  checkout?: ScrollHandOver;
}

/** Leads the guest from screen to screen. */
@Service()
export class KioskFlow {
  private readonly log = inject(CoreLogService);
  private readonly terminal = inject(KioskTerminal);
  private readonly order = inject(KioskOrder);
  private readonly availability = inject(KioskAvailability);
  private readonly products = inject(KioskProducts);
  private readonly locale = inject(KioskLocale);
  private readonly state = inject(CommunicationState);
  private readonly scans = inject(KioskScans);
  private readonly payment = inject(KioskPayment);
  private readonly watch = inject(InactivityWatch);
  private readonly screens = inject(KioskScreens);
  private readonly dialogs = inject(SOTDialogService);
  private readonly slot = inject(DialogSlot);

  private handOvers: HandOvers = {};
  /** Whether the end of the last order led to the order type page. */
  private isAtOrderType = false;
  /**
   * True while the payment page is being opened. `isSent` is still false then, so it could not
   * stop a second tap.
   */
  private isPaymentStarting = false;

  constructor() {
    // The answer "no" leads to the order type page, where the guest can start afresh; otherwise
    // the splash screen comes.
    this.watch.abandoned
      .pipe(takeUntilDestroyed())
      .subscribe((answer) => void this.GoToStart(answer === 'no'));
    this.payment.ended.pipe(takeUntilDestroyed()).subscribe(() => this.GoToStartscreen());
  }

  GoToStartscreen(): void {
    void this.GoToStart(false);
  }

  GoToOrdertype(): void {
    void this.GoToStart(true);
  }

  /** Ends the order, whatever its state. */
  async GoToStart(toOrderType: boolean): Promise<void> {
    this.watch.end();
    this.scans.abort();
    // Only logged: the order ends all the same, and the state is reset below.
    if (this.state.value !== CommunicationStatus.free) {
      this.log.error(
        'SOTService.GoToStartscreen',
        'comunication_status is not free',
        this.state.value,
      );
    }
    this.payment.abort();
    this.state.reset();
    this.CleanUp();
    // Stored, because `showInOrder` may call `showStart` again for a late touch, which then has to
    // lead to the same start page.
    this.isAtOrderType = toOrderType;
    await this.showStart();
  }

  /** With an order type a new order begins. */
  async GoToMenu(orderType?: Ordertype | null, scrollPosition?: number | null): Promise<void> {
    // Without an order type this is a way back to the menu of the present order, and only the
    // scroll position counts.
    if (typeof orderType === 'number') {
      // Has to come before the two lines below, since the reset sets `isRunning` to false.
      this.CleanUp();
      this.order.SetOrderType(orderType);
      this.order.isRunning = true;
      this.availability.UseNewAvailability();
      this.watch.inactive_dlg_start();
    } else {
      this.keepPosition('menu', scrollPosition);
    }
    await this.showInOrder(this.lacksCard ? 'cardscan' : 'menu');
  }

  async GoToCheckout(scrollPosition?: number | null): Promise<void> {
    this.keepPosition('checkout', scrollPosition);
    // Without a card the checkout would offer no way to pay.
    await this.showInOrder(this.lacksCard ? 'cardscan' : 'checkout');
  }

  async GoToCouponScan(): Promise<void> {
    await this.showInOrder('coupon');
  }

  /** The step after the basket. */
  GoToPager(): void {
    // The pager comes before card or payment. Without pagers, a guest who pays by card scans it
    // next, and the others go straight to the payment.
    if (this.terminal.settings().use_pager) {
      void this.showInOrder('pager');
    } else if (this.order.payType() === PayType.atCard) {
      this.GoToOrderCardScan();
    } else {
      void this.StartPayment();
    }
  }

  /**
   * With another pay type the guest stays on the present screen, and only the log tells of it.
   */
  GoToOrderCardScan(): void {
    const payType = this.order.payType();
    if (payType === PayType.atCard) {
      void this.showInOrder('ordercardscan');
    } else {
      const text = 'Tried to go to processcard scanning with incorrect Paymentype';
      this.log.error('SOTService.GotoOrderCardScan', text, payType);
    }
  }

  async StartPayment(): Promise<void> {
    // A second tap, or one after the end of the order, must not start another payment.
    if (!this.order.isRunning || this.order.isSent || this.isPaymentStarting) {
      return;
    }
    // No still-there question may interrupt the payment. The watch starts again if the page does
    // not come up or the order cannot be sent.
    this.watch.end();
    // The page has to be there to hear the result.
    const proceed = this.order.whileThisOrder((isShown: boolean) =>
      isShown ? this.sendOrder() : this.watch.inactive_dlg_start(),
    );
    this.isPaymentStarting = true;
    // The order may end during this wait. `proceed` was bound to it beforehand, so it then neither
    // sends the basket nor starts the watch for the next guest.
    const isShown = await this.screens.show('payment');
    this.isPaymentStarting = false;
    proceed(isShown);
  }

  /**
   * Over the limit nothing is sent. The card limit dialog takes the slot even from an open dialog,
   * and leads back to the checkout when it closes.
   */
  TryCardPayment(): void {
    if (!this.order.isRunning || this.order.isSent) {
      return;
    }
    if (this.order.isCardUnderLimit) {
      this.sendOrder();
    } else {
      this.slot.replace(
        () => this.dialogs.openCardlimitDialog(),
        () => this.GoToCheckout(),
      );
    }
  }

  async OpenProduct(
    product: SOTMenuEntry,
    itemGroup: SOTItemGroupViewModel | null | undefined,
    recipeLink: SOTRecipeLinkingViewModel | null | undefined,
    callback: () => unknown,
  ): Promise<void> {
    // Set before the screen changes, because the new screen takes it when it starts.
    this.handOvers.product = {
      product,
      itemGroup: itemGroup ?? null,
      recipeLink: recipeLink ?? null,
      callback: this.once(callback),
    };
    await this.showInOrder(product.is_recipe_linking ? 'recipelink' : 'product');
  }

  async OpenEditBasketProduct(
    product: SOTBasketProductEditModel,
    callback: () => unknown,
  ): Promise<void> {
    // The product here is an edit model of a basket line, so the screen is always the product
    // page, never the recipe link.
    this.handOvers.product = {
      product,
      itemGroup: null,
      recipeLink: null,
      callback: this.once(callback),
    };
    await this.showInOrder('product');
  }

  takeHandOver<Screen extends keyof HandOvers>(
    screen: Screen,
  ): NonNullable<HandOvers[Screen]> | null {
    // Removed on reading, so that a second read gives null and an old hand-over cannot reach a
    // later visit.
    const handOver = this.handOvers[screen];
    delete this.handOvers[screen];
    return handOver ?? null;
  }

  /** Leaves nothing of the order for the next guest. */
  CleanUp(): void {
    this.slot.dismiss();
    this.order.reset();
    this.handOvers = {};
  }

  /** None was read yet, or the last one could not be read. */
  private get lacksCard(): boolean {
    return this.terminal.payAtCard && !this.order.card();
  }

  /** When the order cannot be sent, the guest can go on with it. */
  private sendOrder(): void {
    this.scans.abort();
    // Relies on `isSent` still being false after a failed attempt, since `GoToCheckout` would
    // otherwise not move.
    if (!this.payment.SOTConnectionSendBasket()) {
      this.watch.inactive_dlg_start();
      void this.GoToCheckout();
    }
  }

  /** A touch at the moment when the order ends, or goes out, does not lead back into it. */
  private async showInOrder(screen: KioskScreen): Promise<void> {
    // After the end of the order the start page is shown again; once the order is sent, the
    // present screen stays.
    if (!this.order.isRunning) {
      await this.showStart();
    } else if (!this.order.isSent) {
      await this.screens.show(screen);
    }
  }

  private async showStart(): Promise<void> {
    // Copied before the wait, as another end of an order may change the field meanwhile.
    const { isAtOrderType } = this;
    if (!(await this.screens.show(isAtOrderType ? 'ordertype' : 'splashscreen'))) {
      return;
    }
    if (isAtOrderType) {
      // This page has a guest in front of it, so the watch runs although no order does.
      this.watch.inactive_dlg_start();
    } else {
      // Only the splash screen goes back to the default language. On the order type page the same
      // guest goes on, in the language they chose.
      this.locale.SetDefaultLanguage();
      this.products.ResortProducts();
    }
  }

  /** Skipped for the shown screen: it would not read the hand-over, and the next screen would. */
  private keepPosition(screen: 'menu' | 'checkout', position: number | null | undefined): void {
    // The type check lets position 0 through, which a check for truth would drop.
    if (typeof position === 'number' && !this.screens.isShown(screen)) {
      this.handOvers[screen] = { scroll_position: position };
    }
  }

  private once(callback: () => unknown): () => void {
    let isCalled = false;
    // Two guards: `whileThisOrder` stops a call after the end of the order, and `isCalled` a
    // second one. The flag is set before the call, so a callback that leads to itself again does
    // not repeat.
    return this.order.whileThisOrder(() => {
      if (!isCalled) {
        isCalled = true;
        callback();
      }
    });
  }
}
