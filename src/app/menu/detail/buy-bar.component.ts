/*
 * Prices the product as configured, tells why it cannot be ordered, and puts it into the basket.
 * Chosen extras and the typed price form a configuration, the webshop prices that as a line for
 * one piece, and the total, the deposit text and the lock text are derived from this line. A tap
 * runs addProductToBasket, which calls add and hands its result to goOn for the next step. The
 * isAdding flag spans both, so a tap in between does nothing.
 */
import {
  Component,
  computed,
  DestroyRef,
  inject,
  input,
  model,
  output,
  signal,
} from '@angular/core';
import { Router } from '@angular/router';
import { WebShopMode } from '../../core/enumerations';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { CoreLogService } from '../../core/log/core-log.service';
import { fillPlain } from '../../core/markup/fill';
import { CoreUtils } from '../../core/utilities/core-utils';
import { AmountComponent } from '../../core/widgets/amount.component';
import {
  AnnounceData,
  AnnounceDialogComponent,
  DialogButton,
} from '../../dialogs/generic/announce-dialog.component';
import {
  BottomSheetHelperService,
  SheetHeight,
} from '../../dialogs/sheet/bottom-sheet-helper.service';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import { MaxItemCount } from '../../webshop/rules/basket-item';
import type { ProductConfiguration } from '../../webshop/rules/basket-line';
import { ContinueShoppingDialogComponent } from '../../webshop/sheets/continue-shopping-dialog.component';
import { WebshopService } from '../../webshop/order/webshop.service';
import { ChoiceExtraGroupViewModel, extrasOf, titleOf } from './extra-choices';
import { flyToBasket } from '../card/fly-to-basket';
import type { ProductDetailViewModel } from './product-detail-view-model';
import {
  parseVariablePriceInputValue,
  variablePriceMax,
  variablePriceMin,
} from './voucher-amount.component';

/** In milliseconds, how soon a second tap belongs to the first. */
const doubleTap = 500;

/** How many, for how much, and into the basket. */
@Component({
  selector: 'qd-buybar',
  imports: [AmountComponent, InlineSVGDirective],
  templateUrl: './buy-bar.component.html',
  styleUrl: './buy-bar.component.scss',
})
export class BuyBarComponent {
  private readonly bottomSheet = inject(BottomSheetHelperService);
  private readonly destroyRef = inject(DestroyRef);
  protected readonly language = inject(CoreLanguageService);
  private readonly log = inject(CoreLogService);
  private readonly router = inject(Router);
  private readonly snackBar = inject(SnackBarService);
  private readonly webshop = inject(WebshopService);

  readonly location = input.required<number>();
  readonly product = input.required<ProductDetailViewModel>();
  readonly choiceExtras = input.required<readonly ChoiceExtraGroupViewModel[]>();
  readonly variablePriceInputValue = input.required<string>();
  readonly buyAmount = model.required<number>();
  /** The guest stays for another ticket. */
  readonly restarted = output<void>();

  protected readonly mostPieces = MaxItemCount;
  protected readonly isAdding = signal(false);

  protected readonly isViewing = computed(
    () => this.webshop.getServiceMode() === WebShopMode.Viewing,
  );
  private readonly configuration = computed<ProductConfiguration>(() => ({
    extras: extrasOf(this.choiceExtras()),
    variable_price: parseVariablePriceInputValue(this.variablePriceInputValue()),
  }));
  /** The basket line for one piece; undefined when the basket would refuse the choice. */
  private readonly line = computed(() => {
    // The webshop refuses a choice by throwing. Catching that here lets the values below work with
    // a missing line: the total and the deposit fall back to the product's own figures, and
    // lockedText gives a reason.
    const { model, details } = this.product();
    try {
      return this.webshop.priceChoice(model, this.configuration(), details);
    } catch {
      return undefined;
    }
  });
  protected readonly getTotalPrice = computed(() => {
    const { basePrice, deposit: ownDeposit } = this.product();
    const { price, deposit } = this.line() ?? { price: basePrice, deposit: ownDeposit };
    // With a price of 8.50, a deposit of 0.25 and two pieces, this shows 17.50 when the shop
    // includes deposits and 17.00 when it lists them separately.
    const sum = this.webshop.includeDeposit ? price + deposit : price;
    return this.webshop.formatCurrency(sum * this.buyAmount());
  });
  protected readonly depositValue = computed(() => {
    // This is the deposit for one piece. Unlike the total, it is not multiplied by the amount.
    const { deposit } = this.line() ?? this.product();
    if (!deposit) {
      // Only an extra has a deposit. A blank keeps the line's height, so that choosing it moves
      // nothing.
      return '\u00a0';
    }
    const key = this.webshop.includeDeposit
      ? 'phProductDetail_includeDeposit'
      : 'phProductDetail_plusDeposit';
    return fillPlain(this.language.value(key), { deposit: this.webshop.formatCurrency(deposit) });
  });

  private readonly hasVariablePriceInRange = computed(() => {
    // A configuration without a variable price counts as 0 here. Both limits belong to the range.
    const { variable_price = 0 } = this.configuration();
    return variable_price >= variablePriceMin && variable_price <= variablePriceMax;
  });
  /** Why the product cannot be ordered like this; "" when it can. */
  protected readonly lockedText = computed(() => {
    // The order of the checks decides which reason the guest reads when several apply: a charge
    // beside other items, a missing amount, an unavailable product, and last an unanswered
    // question.
    const groups = this.choiceExtras();
    const unanswered = groups.find(({ count, min }) => count < min);
    if (this.product().isCharge && this.webshop.shippingCartItems.length) {
      return this.language.value('phProductDetail_ChargeInBasket');
    }
    // The page may show another location than the one the basket is for, so being available is not
    // enough.
    const isOffered =
      this.location() === this.webshop.locationID &&
      this.webshop.isProductAvailable(this.product().productId);
    // This is tested before the missing line is, so a voucher without a valid amount asks for one
    // even if the webshop refuses to price it.
    const lacksAmount = this.product().hasVariablePrice && !this.hasVariablePriceInRange();
    if (isOffered && lacksAmount) {
      return this.language.value('phProductDetail_EnterYourDesiredAmount');
    }
    if (!isOffered || !this.line()) {
      return this.language.value('phArticleCard_ArticleUnavailable');
    }
    // With a minimum of 2 and one choice made, 1 < 2 holds and the question is named. Only the
    // first such question is, in the order in which the groups arrive.
    if (unanswered) {
      const unnamed = this.language.value('phMenuDetail_ExtragroupTitle');
      const title = titleOf(unanswered, groups, unnamed);
      return fillPlain(this.language.value('phProductDetail_ChooseFirst'), { title });
    }
    return '';
  });

  /** However often the guest taps, it is one order until the next screen is there. */
  protected async addProductToBasket(tap: MouseEvent): Promise<void> {
    if (this.isAdding()) {
      return;
    }
    // This has to be set before the first await. The code runs up to there without a break, so the
    // next tap already finds the flag true.
    this.isAdding.set(true);
    try {
      const isAdded = await this.add(tap);
      // A table may take its time to answer, and the guest may have gone elsewhere.
      if (!this.destroyRef.destroyed) {
        await this.goOn(isAdded);
      }
    } finally {
      // The flag is released even when the navigation in goOn fails. Otherwise the button would
      // stay dead for as long as the page is open.
      this.isAdding.set(false);
    }
  }

  protected openAnnounceDialog(): void {
    const data: AnnounceData = {
      title: 'phProductDetail_Announce_Dialog_Title',
      content: 'phProductDetail_Announce_Dialog_Content',
      firstBtnLabel: 'phProductDetail_Announce_Dialog_FirstBtn_Label',
      secondBtnLabel: 'phProductDetail_Announce_Dialog_SecondBtn_Label',
    };
    this.bottomSheet
      .open(AnnounceDialogComponent, { data, panelClass: SheetHeight.full })
      .afterDismissed()
      .subscribe((button) => {
        // Closing the sheet any other way leaves the guest on this page.
        if (button === DialogButton.FirstButton) {
          void this.router.navigateByUrl('/menuservice');
        }
      });
  }

  /** False when the guest is too young; undefined when it failed. */
  private async add(tap: MouseEvent): Promise<boolean | undefined> {
    try {
      // Configuration and amount are read when the call starts, so what the guest changes while it
      // runs does not alter this order.
      const isAdded = await this.webshop.addItemToShippingCartAndCheckAge(
        this.location(),
        this.product().id,
        { ...this.configuration(), count: this.buyAmount() },
      );
      if (isAdded) {
        flyToBasket(tap);
        // The amount goes back to one only after success. When the guest is too young or the call
        // fails, the chosen amount stays.
        this.buyAmount.set(1);
      }
      return isAdded;
    } catch (error) {
      const text = '_webShopService.addItemToShippingCartAndCheckAge';
      this.log.error('MenuDetailComponent.addProductToBasket', text, error);
      this.snackBar.showFailure();
      // The error ends here, so addProductToBasket still goes on to goOn, which treats undefined
      // differently from false.
      return undefined;
    }
  }

  private async goOn(isAdded: boolean | undefined): Promise<void> {
    const { ordertype } = this.webshop;
    const mode = this.webshop.getServiceMode();
    // A missing order type or setting counts as allowing several tickets.
    const isOneOfMany = mode === WebShopMode.Ticket && (ordertype?.model.multi_selection ?? true);
    if (mode === WebShopMode.Webvoucher) {
      // The voucher's page stays open, so the second tap of a double tap is waited out.
      await CoreUtils.wait(doubleTap);
    } else if (!isOneOfMany || isAdded === undefined) {
      // Outside voucher mode this is the usual way on, even when nothing was added. With several
      // tickets allowed, only a failure leads here: true opens the sheet below, and false leaves
      // the guest on the page.
      await this.router.navigateByUrl('/menugroup');
    } else if (isAdded) {
      // The sheet is not awaited, so isAdding is false again while it is open. However it is
      // closed, restarted is emitted.
      this.bottomSheet
        .open(ContinueShoppingDialogComponent, { panelClass: SheetHeight.medium })
        .afterDismissed()
        .subscribe(() => this.restarted.emit());
    }
  }
}
