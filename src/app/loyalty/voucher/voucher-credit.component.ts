/*
 * Offers two tiles, one for charging the customer's own voucher and one for ordering a gift. A
 * click hands the chosen type to ServiceChoice together with a check that tells whether the choice
 * may go ahead. A gift passes at once; charging needs a registered customer with a voucher, and
 * whoever lacks one is led on by LoyaltyAccess. Going back by button or by swipe ends in the same
 * method.
 */
import { Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import { VoucherServiceType } from '../../core/enumerations';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { logFailure } from '../../core/log/log-failure';
import { CoreLogService } from '../../core/log/core-log.service';
import { SwipeDirective } from '../../core/views/swipe.directive';
import { TileComponent } from '../../core/widgets/tile.component';
import { SubheaderComponent } from '../../shell/page/subheader.component';
import { injectSwipeBack } from '../../shell/routing/inject-swipe-back';
import { RouterHelperService } from '../../shell/routing/router-helper.service';
import { ServiceChoice } from '../../webshop/order/service-choice.service';
import { UserHelperService } from '../../store/user/user-helper.service';
import { LoyaltyAccess } from '../parts/loyalty-access';

/** Asks what a voucher is for: the customer's own card, or a gift. */
@Component({
  selector: 'qd-vouchercredit',
  imports: [LangKeyDirective, SubheaderComponent, SwipeDirective, TileComponent],
  template: `
    <qd-subheader
      [hasContent]="true"
      [disableNavigateBack]="true"
      (onNavigateBackClick)="navigateBack()"
    >
      <h1 langkey="phVoucherCredit_Page_Title"></h1>
    </qd-subheader>
    <div class="page" (swipeRight)="SwiperNavigateBack()">
      <p langkey="phVoucherCredit_Page_Description"></p>
      <div class="services">
        @for (choice of choices; track choice.type) {
          <button
            qd-tile
            [icon]="choice.icon"
            [heading]="language.value(choice.title)"
            [text]="language.value(choice.description)"
            [position]="$index"
            [attr.aria-busy]="serviceChoice.isRunning()"
            (click)="checkService(choice.type)"
          ></button>
        }
      </div>
    </div>
  `,
  // The tiles are those of the service choice, which this screen continues.
  styleUrls: [
    '../../menu/service-choice/menu-service-selector.component.scss',
    '../../menu/service-choice/service-tiles.scss',
  ],
})
export class VoucherCreditComponent {
  private readonly access = inject(LoyaltyAccess);
  private readonly log = inject(CoreLogService);
  private readonly router = inject(Router);
  private readonly routerHelper = inject(RouterHelperService);
  private readonly userHelper = inject(UserHelperService);
  protected readonly language = inject(CoreLanguageService);
  protected readonly serviceChoice = inject(ServiceChoice);

  protected readonly SwiperNavigateBack = injectSwipeBack(() => this.navigateBack());
  /**
   * The type is both the track key of the loop and the value passed on by the click, so it has to
   * be unique among the tiles.
   */
  protected readonly choices = [
    {
      type: VoucherServiceType.Charge,
      icon: 'tessaro-user-single.svg',
      title: 'phVoucherCredit_Credit_Title',
      description: 'phVoucherCredit_Credit_Description',
    },
    {
      type: VoucherServiceType.Order,
      icon: 'tessaro-gutschein.svg',
      title: 'phVoucherCredit_Voucher_Title',
      description: 'phVoucherCredit_Voucher_Description',
    },
  ];

  protected checkService(type: VoucherServiceType): Promise<void> {
    // The check is handed over as a function, not as a result, so canCharge runs only if
    // ServiceChoice calls it. For Order the left side is already true and the account is not
    // asked.
    return this.serviceChoice.chooseVoucher(
      type,
      async () => type === VoucherServiceType.Order || this.canCharge(),
    );
  }

  protected navigateBack(): void {
    // Only a stored false skips the history; a missing value takes the other branch. The
    // replacement keeps this screen from staying behind /menuservice in the history.
    if (this.routerHelper.getRouteTargetData('useBrowserHistory') === false) {
      void this.router.navigateByUrl('/menuservice', { replaceUrl: true });
    } else {
      this.routerHelper.navigateBackOr('/menuservice');
    }
  }

  private async canCharge(): Promise<boolean> {
    // Kept because the voucher query takes time, during which the customer may move to another
    // screen.
    const page = this.router.url;
    // For a guest the left side is false, so no voucher is looked up and the result is false.
    const hasVoucher =
      this.userHelper.IsRegistered &&
      (await logFailure(
        this.log,
        'VoucherCreditComponent.setVoucherService',
        '_userHelperService.HasWebVoucher',
        this.userHelper.HasWebVoucher(),
      ));
    // Without the address check, a late answer would pull a customer who has already left to the
    // voucher screen or open a login sheet over another page. For a registered customer still
    // here, leadToVoucher stores this address, and WebvoucherComponent goes on with charging when
    // it finds it.
    if (!hasVoucher && this.router.url === page) {
      this.access.leadToVoucher();
    }
    return hasVoucher;
  }
}
