/*
 * Loads the guest's likes once on creation and shows one tile for each kind of content that can be
 * opened. `getUserLikes` filters what the service returns and puts it into the `userLikes` signal,
 * which drives the template: undefined draws nothing, an empty list draws the empty page, and
 * anything else draws the tiles. A tap on a tile goes through `navigateTo` to the path of that
 * content type.
 */
import { Component, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { ContentType } from '../../core/enumerations';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { SwipeDirective } from '../../core/views/swipe.directive';
import { EmptyPageComponent } from '../../core/widgets/empty-page.component';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';
import { SubheaderComponent } from '../../shell/page/subheader.component';
import { getPathForContentType, NavigationService } from '../../shell/routing/navigation.service';
import type { UserLikeContentViewModel } from '../../store/models/customer';
import { AccountTileComponent } from '../parts/account-tile.component';
import { injectSwipeBack } from '../../shell/routing/inject-swipe-back';
import { UserLikesService } from './user-likes.service';

/** The kinds of content that the guest likes; each leads to its list. */
@Component({
  selector: 'user-likes',
  imports: [
    AccountTileComponent,
    EmptyPageComponent,
    LangKeyDirective,
    SubheaderComponent,
    SwipeDirective,
  ],
  providers: [OverlaySpinnerService, UserLikesService],
  template: `
    <qd-subheader [hasContent]="true"><h1 langkey="phUserLike_Header"></h1></qd-subheader>
    <div class="page" (swipeRight)="SwipeNavigateBack()">
      @if (userLikes()?.length) {
        <div class="tiles">
          @for (like of userLikes(); track like.contentType) {
            <button
              accountTile
              class="service-button"
              [icon]="setSVGIcon(like.contentType)"
              [heading]="like.contentName!"
              (click)="navigateTo(like.contentType)"
            ></button>
          }
        </div>
      } @else if (userLikes()) {
        <qd-emptypage
          emptyTitle="phEmpty_UserLike_Page_Title"
          emptyContent="phEmpty_UserLike_Page_Content"
        />
      }
    </div>
  `,
  styleUrl: '../parts/_screen.scss',
})
export class UserLikesComponent {
  private readonly router = inject(Router);
  private readonly snackBar = inject(SnackBarService);
  private readonly overlay = inject(OverlaySpinnerService);
  private readonly navigation = inject(NavigationService);
  private readonly likes = inject(UserLikesService);

  protected readonly SwipeNavigateBack = injectSwipeBack('/userprofile');
  /** Undefined while they load. */
  protected readonly userLikes = signal<UserLikeContentViewModel[] | undefined>(undefined);

  constructor() {
    // Nothing waits for this promise; a failed request is handled inside the method.
    void this.getUserLikes();
  }

  protected setSVGIcon(type: ContentType): string {
    const name = this.navigation.GetSvgNameForContentType(type);
    // Types for which the navigation has no icon answer 'none' and get the heart,
    // 'tessaro-herz-voll.svg'. Any other name simply has '.svg' added.
    return `${name === 'none' ? 'tessaro-herz-voll' : name}.svg`;
  }

  protected navigateTo(type: ContentType): void {
    void this.router.navigateByUrl(getPathForContentType(type));
  }

  private async getUserLikes(): Promise<void> {
    // The empty list after a failure ends the loading state, so the guest sees the empty page
    // along with the message and not a blank screen.
    const likes = await this.overlay.during(this.likes.GetAllLikes()).catch(() => {
      this.snackBar.showFailure();
      return [];
    });
    // The template relies on this filter when it treats `contentName` as present. Of four kinds,
    // where one is the menu, one has no name and one is not supported, a single tile remains.
    this.userLikes.set(
      likes.filter(
        ({ contentType, contentName }) =>
          contentName &&
          contentType !== ContentType.Menu &&
          this.navigation.isContenttypeSupported(contentType),
      ),
    );
  }
}
