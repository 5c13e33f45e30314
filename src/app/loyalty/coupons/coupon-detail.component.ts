/*
 * Shows one coupon and opens its code in a bottom sheet. `injectDetail` is given the loader and
 * the change source of `CouponDetailService`, and what it returns is offered to the template as
 * `couponViewModel`. From there a loaded coupon can be passed to `openQRCodeModel`.
 */
import { Component, inject } from '@angular/core';
import { AppEnvironmentConfig } from '../../../settings/app-environment-config';
import { SignInButtonsComponent } from '../../account/access/sign-in-buttons.component';
import { ArticleComponent } from '../../content/lists/article.component';
import { DateLinesComponent } from '../../content/lists/date-lines.component';
import { injectDetail } from '../../content/lists/inject-detail';
import { ContentType } from '../../core/enumerations';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { fillPlain } from '../../core/markup/fill';
import { SwipeDirective } from '../../core/views/swipe.directive';
import { EmptyPageComponent } from '../../core/widgets/empty-page.component';
import { BottomSheetHelperService } from '../../dialogs/sheet/bottom-sheet-helper.service';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';
import { SubheaderComponent } from '../../shell/page/subheader.component';
import { RouterHelperService } from '../../shell/routing/router-helper.service';
import type { CouponDetailViewModel } from '../../store/models/coupon';
import { UserHelperService } from '../../store/user/user-helper.service';
import { CouponQRCodeDialogComponent } from './coupon-qr-code-dialog.component';
import { CouponDetailService } from './coupon.service';

/**
 * Listing `OverlaySpinnerService` under `providers` gives each coupon page an instance of its own,
 * shared with its child components and discarded with the page.
 */
@Component({
  selector: 'coupondetail',
  imports: [
    ArticleComponent,
    DateLinesComponent,
    EmptyPageComponent,
    LangKeyDirective,
    SignInButtonsComponent,
    SubheaderComponent,
    SwipeDirective,
  ],
  providers: [OverlaySpinnerService],
  templateUrl: './coupon-detail.component.html',
  styles: `
    @use '../../content/lists/content-page';
    @include content-page.detail;

    h2 {
      margin-bottom: var(--space-2);
      font: var(--type-title);
    }
  `,
})
export class CouponDetailComponent {
  private readonly bottomSheet = inject(BottomSheetHelperService);
  private readonly language = inject(CoreLanguageService);
  private readonly service = inject(CouponDetailService);
  protected readonly routerHelper = inject(RouterHelperService);
  protected readonly userHelper = inject(UserHelperService);

  protected readonly contentType = ContentType.Coupon;
  /**
   * Has to stay below `service`: fields are initialised from top to bottom, and `changes` reads
   * `this.service` at once.
   */
  protected readonly couponViewModel = injectDetail({
    type: ContentType.Coupon,
    log: ['CouponDetailComponent.ReloadDataAndRender', 'GetCouponViewModel'],
    // The arrow function keeps `this` bound and reads the service only when a coupon is loaded.
    load: (id) => this.service.GetCouponViewModel(id),
    changes: this.service.ObserveChanges,
  });

  /**
   * Looks the text up on each call and fills its `customer` placeholder with the configured name,
   * so the translations need not contain it.
   */
  protected withCompany(key: string): string {
    return fillPlain(this.language.value(key), { customer: AppEnvironmentConfig.CustomerName });
  }

  /**
   * The sheet receives the coupon that is already loaded through `MAT_BOTTOM_SHEET_DATA`, so it
   * has nothing to fetch.
   */
  protected openQRCodeModel(data: CouponDetailViewModel): void {
    this.bottomSheet.open(CouponQRCodeDialogComponent, { data });
  }
}
