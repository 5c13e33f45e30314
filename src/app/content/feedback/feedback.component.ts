/*
 * Shows a message with two buttons: one leads to a store page or, where there is none, to the
 * rating dialog; the other opens the dialog directly. The client and the settings decide at the
 * moment of the click. Both ways to the dialog meet in openRateModel, so its content type and
 * title are set in one place.
 */
import { Component, computed, inject } from '@angular/core';
import { AppEnvironmentConfig } from '../../../settings/app-environment-config';
import { ClientType } from '../../core/environment/client-info';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { openOutside } from '../../core/environment/outside-links';
import { ContentType } from '../../core/enumerations';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { fillPlain } from '../../core/markup/fill';
import { SwipeDirective } from '../../core/views/swipe.directive';
import { injectSwipeBack } from '../../shell/routing/inject-swipe-back';
import { RatingDialogService } from '../opinions/rating-dialog.service';
import { SubheaderComponent } from '../../shell/page/subheader.component';

/** Asks how the visit and the app were. On phones a happy guest is led to the app's store page. */
@Component({
  selector: 'app-feedback',
  imports: [InlineSVGDirective, LangKeyDirective, SubheaderComponent, SwipeDirective],
  template: `
    <qd-subheader [hasContent]="true"><h1 langkey="phFeedback_Title"></h1></qd-subheader>
    <div class="page" (swipeRight)="SwipeNavigateBack()">
      <section>
        <span class="sign" inlineSVG="feedback.svg"></span>
        <p>{{ message() }}</p>
        <button
          type="button"
          class="qd-button wide"
          langkey="phFeedback_Button_Rate"
          (click)="routeToAppVoting()"
        ></button>
        <button
          type="button"
          class="qd-button second wide"
          langkey="phFeedback_Button_Feedback"
          (click)="openRateModel()"
        ></button>
      </section>
    </div>
  `,
  styles: `
    @use '../lists/content-page';
    @include content-page.sections;

    h1 {
      font: var(--type-title);
    }
    .page {
      flex: 1;
      width: 100%;
      max-width: 560px;
      margin-inline: auto;
      padding: 0 var(--page-edge) var(--space-8);
    }
    section {
      display: grid;
      justify-items: center;
      gap: var(--space-3);
    }
    .sign {
      width: 56px;
      color: var(--brand-strong);
    }
    p {
      margin-bottom: var(--space-2);
      text-align: center;
    }
  `,
})
export class FeedbackComponent {
  private readonly client = inject(CoreCOMService).environment.client;
  private readonly language = inject(CoreLanguageService);
  private readonly ratingDialogService = inject(RatingDialogService);

  /**
   * fillPlain puts the customer name from the settings in place of the placeholder in the text.
   */
  protected readonly message = computed(() =>
    fillPlain(this.language.value('phFeedback_Message'), {
      customer: AppEnvironmentConfig.CustomerName,
    }),
  );
  /**
   * Set up as a field, because an inject function needs the injection context that exists during
   * construction.
   */
  protected readonly SwipeNavigateBack = injectSwipeBack();

  /** Where there is no store page, the guest rates here. */
  protected routeToAppVoting(): void {
    const { isMobile, type } = this.client;
    const { GooglePlayStore, AppleStore } = AppEnvironmentConfig.storeURL;
    // Everything that is not Android gets the Apple address here, a desktop browser too; the
    // isMobile check below keeps such a client from being sent there.
    const address = type === ClientType.android ? GooglePlayStore : AppleStore;
    // A phone whose store address is empty goes to the dialog as well.
    if (isMobile && address) {
      openOutside(address);
    } else {
      this.openRateModel();
    }
  }

  protected openRateModel(): void {
    // Not awaited, as nothing here depends on how the dialog ends. The title is looked up at the
    // click and not stored before.
    void this.ratingDialogService.openRating({
      contentType: ContentType.Feedback,
      title: this.language.value('phFeedback_Modal_Title'),
    });
  }
}
