/*
 * Loads the listed actions through the service, lays polled points over the loaded ones and
 * derives the content of the QR code from the customer's voucher. The way to an action's detail
 * page leads through the voucher check in card. That check is shared with the code dialog, and
 * removing the voucher there is one of the list's change events.
 */
import { Component, computed, inject } from '@angular/core';
import { Router } from '@angular/router';
import { merge } from 'rxjs';
import { injectLocatedList } from '../../content/lists/inject-located-list';
import { LocatedListComponent } from '../../content/lists/located-list.component';
import { FavoritebuttonComponent } from '../../content/opinions/favorite-button.component';
import { ContentType } from '../../core/enumerations';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { MarkupPipe } from '../../core/markup/markup.pipe';
import { QRCodePipe } from '../../core/qr-code/qr-code.pipe';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';
import { UserHelperService } from '../../store/user/user-helper.service';
import { qrContentOf } from '../client/web-voucher';
import { MembersBadgeComponent } from '../parts/members-badge.component';
import { BenefitsComponent } from './benefits.component';
import { injectBonusVoucher, injectLivePoints } from './bonus-screen';
import { BonusSystemService } from './bonus-system.service';
import { bonusActionLocationFilterFunction, BonusActionViewModel } from './bonus-view-models';

/** The running bonus actions, the latest first, and the code with which points are collected. */
@Component({
  selector: 'bonussystem',
  imports: [
    BenefitsComponent,
    FavoritebuttonComponent,
    InlineSVGDirective,
    LangKeyDirective,
    LocatedListComponent,
    MarkupPipe,
    MembersBadgeComponent,
    QRCodePipe,
  ],
  providers: [OverlaySpinnerService],
  templateUrl: './bonus-system.component.html',
  styleUrl: './bonus-system.component.scss',
})
export class BonusSystemComponent {
  private readonly router = inject(Router);
  private readonly service = inject(BonusSystemService);
  protected readonly userHelper = inject(UserHelperService);

  protected readonly contentType = ContentType.Bonussystem;
  /**
   * Has to come before the list, which takes its removed stream, and before qrContent.
   */
  protected readonly card = injectBonusVoucher('BonusSystemComponent');
  protected readonly list = injectLocatedList<BonusActionViewModel>({
    type: ContentType.Bonussystem,
    log: ['BonusSystemComponent.ReloadDataAndRender', 'GetBonusActionViewModel'],
    load: () => this.service.GetBonusActionViewModel(),
    changes: merge(
      this.service.ObserveChanges,
      this.service.BenefitObserveChanges,
      this.card.removed,
    ),
    // A day as a number, such as 20260610, so a later day is a larger number.
    dateOf: ({ startDateYMD }) => startDateYMD,
    beginsWithLiked: true,
    concerns: bonusActionLocationFilterFunction,
  });
  /**
   * Needs the list's loaded signal, so it has to follow the list.
   */
  protected readonly pointsOf = injectLivePoints(this.list.loaded);
  /**
   * The voucher is null until a record with a QR code has come, and again after its removal.
   */
  protected readonly qrContent = computed(() => qrContentOf(this.card.voucher()));

  /**
   * With a voucher at hand the page opens at once. For a registered customer without one the
   * record is asked for again first. A guest, or a customer found to have no voucher, is led to
   * where one is made and does not reach the detail page.
   */
  protected navigateToBonusActionDetail(id: number): void {
    this.card.withVoucher(() => this.router.navigate(['/bonusactiondetail', id]));
  }
}
