/*
 * Shows the order on one basket screen and decides whether the guest may go on. The order itself
 * lives in WebshopService, while BasketService and BasketTimes are provided here and so begin anew
 * with each screen. Their signals meet in obstacle, which names one reason at a time and thereby
 * locks the buttons. The ways to go on run through act(), which asks the remaining questions one
 * after the other and emits onContinue at the end.
 */
import {
  Component,
  computed,
  DestroyRef,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { leaveFor } from '../../core/environment/outside-links';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { CoreLogService } from '../../core/log/core-log.service';
import { fillPlain } from '../../core/markup/fill';
import { CoreUtils } from '../../core/utilities/core-utils';
import { EmptyPageComponent } from '../../core/widgets/empty-page.component';
import { UnreadComponent } from '../../core/widgets/unread.component';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import { TermsCheckComponent } from '../../dialogs/terms/terms-check.component';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';
import { injectRegisterPrivacyData } from '../../shell/routing/route-data';
import { definitionOf } from '../../store/models/ordertype-definitions';
import { WebshopService } from '../order/webshop.service';
import { OrderSheets } from '../sheets/order-sheets';
import { BasketHeaderComponent } from './basket-header.component';
import { BasketLineComponent } from './basket-line.component';
import { BasketRecommendationsComponent } from './basket-recommendations.component';
import { BasketTimes } from './basket-times';
import { guestName } from './basket-view-models';
import { BasketService, SortProperty } from './basket.service';
import { TableNotice } from './table-notice';
import { TableSeatsComponent } from './table-seats.component';
import { TipComponent } from './tip.component';

/**
 * The part before the underscore must be a SortProperty, and the part after it is the direction;
 * sortBasketItems() splits the value there.
 */
const sortOptions = [
  { value: 'id_asc', key: 'phInHouse_Sort_Option_Added' },
  { value: 'menucourse_asc', key: 'phInHouse_Sort_Option_Menucourse' },
  { value: 'label_asc', key: 'phInHouse_Sort_Option_Name' },
  { value: 'price_asc', key: 'phInHouse_Sort_Option_Price_Ascending' },
  { value: 'price_dsc', key: 'phInHouse_Sort_Option_Price_Descending' },
];

/** The basket of the web shop, of a guest at a table, and of a member of a group. */
@Component({
  selector: 'qd-basket',
  imports: [
    BasketHeaderComponent,
    BasketLineComponent,
    BasketRecommendationsComponent,
    EmptyPageComponent,
    InlineSVGDirective,
    LangKeyDirective,
    TableSeatsComponent,
    TermsCheckComponent,
    TipComponent,
    UnreadComponent,
  ],
  providers: [BasketService, BasketTimes, OverlaySpinnerService, TableNotice],
  templateUrl: './basket.component.html',
  styleUrl: './basket.component.scss',
})
export class BasketComponent {
  private readonly destroyRef = inject(DestroyRef);
  private readonly log = inject(CoreLogService);
  private readonly snackBar = inject(SnackBarService);
  private readonly sheets = inject(OrderSheets);
  private readonly notice = inject(TableNotice);
  private readonly times = inject(BasketTimes);
  private readonly privacyData = injectRegisterPrivacyData();
  protected readonly language = inject(CoreLanguageService);
  protected readonly webshop = inject(WebshopService);
  protected readonly basket = inject(BasketService);

  /** Whether this is the step that the guest sees. */
  readonly isShown = input(true);
  /**
   * Fires after the questions in act() have been answered with yes. The flag tells whether the
   * items join the basket of the group or are ordered alone.
   */
  readonly onContinue = output<{ to_group_basket: boolean }>();

  private readonly terms = viewChild(TermsCheckComponent);
  private readonly definition = computed(() => definitionOf(this.webshop.getServiceMode()));
  /**
   * True from an accepted tap until its last question is settled, so that a second tap cannot
   * order twice.
   */
  protected readonly isActing = signal(false);

  protected readonly AGB_innerhtml = computed(
    () => this.privacyData()?.settingsViewModel.register_term_text ?? '',
  );
  /**
   * Sorting by course is offered only where there are courses, which means at a table.
   */
  protected readonly sortOptions = computed(() =>
    sortOptions.filter(
      ({ value }) => value !== 'menucourse_asc' || this.basket.menucourses().length,
    ),
  );
  /**
   * In a group the bare name. At a table without a group the place is added, as in "Ada · Platz
   * 3". Empty without a table number.
   */
  protected readonly ownName = computed(() => {
    const { no, group, name, place } = this.basket.table();
    return group ? name : no && guestName(this.language, name, place);
  });
  /**
   * A tip may still be part of the sum when this screen offers no tipping. It is taken off then: a
   * sum of 10,50 € with a tip of 1,00 € shows 9,50 €. Rounding comes last, as the subtraction can
   * leave a fraction of a cent.
   */
  protected readonly total = computed(() => {
    const leftOut = this.basket.canTip() ? 0 : this.webshop.trinkgeldValue;
    return this.webshop.formatCurrency(
      CoreUtils.moneyRound(this.webshop.getBasketSumTotal() - leftOut),
    );
  });
  /** Empty once the minimum is reached. */
  protected readonly minimumDeliveryValue = computed(() =>
    this.definition()?.isSentToAddress && !this.webshop.meetMinimomPrice
      ? this.webshop.formatCurrency(this.webshop.minimumOrderValue)
      : '',
  );
  /**
   * Says how much is missing until shipping is free. Empty once nothing is missing, and also where
   * the delivery fee is 0, since there is nothing to save.
   */
  protected readonly freeShippingText = computed(() => {
    const { useFreeShipping, remainingAmountUntilFreeShipping: missing } = this.webshop;
    const amount = this.webshop.formatCurrency(missing);
    return useFreeShipping && missing > 0 && this.webshop.deliveryFee > 0
      ? fillPlain(this.language.value('phWebshop_FreeShippingAt_BASE'), { amount })
      : '';
  });

  /** The most important reason why the guest cannot go on. */
  protected readonly obstacle = computed((): { kind: string; reason: string } | undefined => {
    const text = (key: string) => this.language.value(key);
    const needsTime = this.definition()?.hasTimeSelection;
    const status = needsTime && this.times.status();
    // Comes first because the checks below would judge an order that is still loading. The empty
    // reason locks the button without a text. Where no time is needed, status is not a string and
    // matches neither comparison.
    if (!this.basket.isReady() || !this.basket.basketItems().length || status === 'loading') {
      return { kind: 'wait', reason: '' };
    }
    if (status === 'failed') {
      return { kind: 'time', reason: text('phWebshop_Times_Failed') };
    }
    // The times are loaded but none could be chosen. The first entry then carries the text to
    // show, such as that no pickup is possible today.
    if (needsTime && !this.webshop.serviceOrderTime) {
      return { kind: 'time', reason: this.times.serviceOpenTimeViewModels().at(0)?.display ?? '' };
    }
    if (this.minimumDeliveryValue()) {
      const reason = `${text('phWebshop_ShippingCart_MinimumDelivery')} ${this.minimumDeliveryValue()}`;
      return { kind: 'minimum', reason };
    }
    // The terms come last, so this kind means that nothing else is in the way. act() relies on
    // that when it moves the focus to them.
    return this.webshop.hasAcceptedAGB
      ? undefined
      : { kind: 'terms', reason: text('phWebshop_AcceptTerms_Hint') };
  });
  protected readonly isShippingCartBtnActive = computed(() => !this.obstacle());

  constructor() {
    // Has to run in the constructor, because follow() creates an effect and that needs an
    // injection context.
    this.times.follow(this.isShown);
  }

  protected sortBasketItems(value: string): void {
    // "price_dsc" gives the property "price" and false for ascending.
    const [property, direction] = value.split('_');
    this.basket.sortBasketItemsBy(property as SortProperty, direction === 'asc');
  }

  protected continue(): Promise<void> {
    return this.act(false);
  }

  protected addToGroupBasket(): Promise<void> {
    return this.act(true);
  }

  protected orderNow(): Promise<void> {
    return this.act(false, () => this.sheets.confirmOrderingAlone());
  }

  protected navigateToUrlBasket(): void {
    leaveFor(this.webshop.returnURLBasket);
  }

  /**
   * The one way to onContinue. A confirm that resolves to something falsy ends it quietly, without
   * a message.
   */
  private async act(to_group_basket: boolean, confirm?: () => Promise<unknown>): Promise<void> {
    // Leads the guest to the missing consent. The obstacle still stands, so the next check
    // returns.
    if (this.obstacle()?.kind === 'terms') {
      this.terms()?.focus();
    }
    if (this.obstacle() || this.isActing()) {
      return;
    }
    this.isActing.set(true);
    try {
      // The order matters, as a no skips what follows: first the question about ordering alone,
      // then the notification, which only a basket kept at the table needs, and last the check
      // that sends pending notes and confirms the offer.
      const goesOn =
        (!confirm || (await confirm())) &&
        (!this.definition()?.useQDSBasket || (await this.notice.askForNotification())) &&
        (await this.basket.continue());
      // Checked again: a tap on the minus may have changed the basket meanwhile.
      if (goesOn && !this.obstacle() && !this.destroyRef.destroyed) {
        // Reached only while the screen exists, because emitting from an output of a destroyed
        // component throws.
        this.onContinue.emit({ to_group_basket });
      }
    } catch (error) {
      this.log.error('BasketComponent.continue', 'catch', error);
      this.snackBar.showFailure();
    } finally {
      // Also runs after a no or a failure, otherwise the screen would ignore further taps.
      this.isActing.set(false);
    }
  }
}
