import { Component, inject } from '@angular/core';
import { merge } from 'rxjs';
import { DateLinesComponent } from '../../content/lists/date-lines.component';
import { injectDetail } from '../../content/lists/inject-detail';
import { LocationPanelComponent } from '../../content/lists/location-panel.component';
import { FavoritebuttonComponent } from '../../content/opinions/favorite-button.component';
import { RatingRowComponent } from '../../content/opinions/rating-row.component';
import { ContentType } from '../../core/enumerations';
import { MarkupPipe } from '../../core/markup/markup.pipe';
import { CoreImageDirective } from '../../core/pictures/core-image.directive';
import { SwipeDirective } from '../../core/views/swipe.directive';
import { EmptyPageComponent } from '../../core/widgets/empty-page.component';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';
import { SubheaderComponent } from '../../shell/page/subheader.component';
import { RouterHelperService } from '../../shell/routing/router-helper.service';
import { BenefitsComponent } from './benefits.component';
import { injectBonusVoucher, injectLivePoints } from './bonus-screen';
import { BonusSystemDetailService } from './bonus-system.service';

@Component({
  selector: 'bonussystemdetail',
  imports: [
    BenefitsComponent,
    CoreImageDirective,
    DateLinesComponent,
    EmptyPageComponent,
    FavoritebuttonComponent,
    LocationPanelComponent,
    MarkupPipe,
    RatingRowComponent,
    SubheaderComponent,
    SwipeDirective,
  ],
  providers: [OverlaySpinnerService],
  template: `
    <qd-subheader />
    @if (detail(); as action) {
      <article class="page" (swipeLeft)="routerHelper.navigateBackSimple()">
        <div class="photo">
          <img class="qd_image" [src]="action.image_photo" loading="eager" alt="" />
        </div>
        <header>
          <h1>{{ action.labelDE }}</h1>
          <qd-favoritebutton
            [contentType]="contentType"
            [modelId]="action.id"
            [likeStatus]="action.like"
          />
        </header>
        @if (action.description) {
          <section class="qd-rich-text" [innerHTML]="action.description | markup"></section>
        }
        <qd-ratingrow
          [contentType]="contentType"
          [item]="{ id: action.id, label: action.labelDE }"
          [rate]="action.rate"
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
  protected readonly detail = injectDetail({
    type: ContentType.Bonussystem,
    log: ['BonusSystemDetailComponent.ReloadDataAndRender', 'GetBonusActionDetailViewModel'],
    load: (id) => this.service.GetBonusActionDetailViewModel(id),
    changes: merge(this.service.ObserveChanges, this.service.BenefitObserveChanges),
  });
  protected readonly pointsOf = injectLivePoints(this.detail);
  protected readonly card = injectBonusVoucher('BonusSystemDetailComponent');
}
