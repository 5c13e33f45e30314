/*
 * Shows one bonus action with its article, dates, locations and benefits. The detail signal gets
 * the action from the service, and the points polled afterwards take the place of the loaded ones
 * through pointsOf. A tap on a benefit opens the code of the customer's voucher. The fields build
 * on one another, so their order matters: card, then detail, then pointsOf.
 */
import { Component, inject } from '@angular/core';
import { merge } from 'rxjs';
import { ArticleComponent } from '../../content/lists/article.component';
import { DateLinesComponent } from '../../content/lists/date-lines.component';
import { injectDetail } from '../../content/lists/inject-detail';
import { LocationPanelComponent } from '../../content/lists/location-panel.component';
import { ContentType } from '../../core/enumerations';
import { SwipeDirective } from '../../core/views/swipe.directive';
import { EmptyPageComponent } from '../../core/widgets/empty-page.component';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';
import { SubheaderComponent } from '../../shell/page/subheader.component';
import { RouterHelperService } from '../../shell/routing/router-helper.service';
import { BenefitsComponent } from './benefits.component';
import { injectBonusVoucher, injectLivePoints } from './bonus-screen';
import { BonusSystemDetailService } from './bonus-system.service';

/**
 * The template knows three states: an action is shown, null shows the empty page, and undefined
 * shows neither. The spinner service is provided here, so the screen has an instance of its own.
 */
@Component({
  selector: 'bonussystemdetail',
  imports: [
    ArticleComponent,
    BenefitsComponent,
    DateLinesComponent,
    EmptyPageComponent,
    LocationPanelComponent,
    SubheaderComponent,
    SwipeDirective,
  ],
  providers: [OverlaySpinnerService],
  template: `
    <qd-subheader />
    @if (detail(); as action) {
      <article class="page" (swipeLeft)="routerHelper.navigateBackSimple()">
        <qd-article
          [contentType]="contentType"
          [item]="{ ...action, label: action.labelDE, text: action.description }"
        />
        <section
          [dateLines]="[
            ['phEventDetail_From', action.startDateYMD],
            ['phEventDetail_To', action.endDateYMD],
          ]"
        ></section>
        @if (action.locations.length) {
          <qd-locationpanel
            heading="phBonusActionDetails_Location"
            [locations]="action.locations"
          />
        }
        <section>
          <qd-benefits
            [benefits]="action.benefits"
            [points]="pointsOf(action)"
            (chosen)="card.openQRCodeDialog()"
          />
        </section>
      </article>
    } @else if (detail() === null) {
      <qd-emptypage
        [isScreen]="true"
        emptyTitle="phEmptyPage_Title"
        emptyContent="phEmptyPage_Message"
        (swipeLeft)="routerHelper.navigateBackSimple()"
      />
    }
  `,
  styles: `
    @use '../../content/lists/content-page';
    @include content-page.detail;
  `,
})
export class BonusSystemDetailComponent {
  private readonly service = inject(BonusSystemDetailService);
  protected readonly routerHelper = inject(RouterHelperService);

  protected readonly contentType = ContentType.Bonussystem;
  /**
   * Has to stand above detail, whose options read the removed stream while the fields are being
   * set up. The name given here begins the log entry for loading the voucher.
   */
  protected readonly card = injectBonusVoucher('BonusSystemDetailComponent');
  protected readonly detail = injectDetail({
    type: ContentType.Bonussystem,
    log: ['BonusSystemDetailComponent.ReloadDataAndRender', 'GetBonusActionDetailViewModel'],
    // Resolves to undefined when the store has no action with this id.
    load: (id) => this.service.GetBonusActionDetailViewModel(id),
    changes: merge(
      this.service.ObserveChanges,
      this.service.BenefitObserveChanges,
      this.card.removed,
    ),
  });
  /**
   * Polling starts after the first loaded action and ends with the screen. Until a poll has
   * answered, the function returns the action's own points. A new value of detail drops the polled
   * view, so freshly loaded points count again.
   */
  protected readonly pointsOf = injectLivePoints(this.detail);
}
