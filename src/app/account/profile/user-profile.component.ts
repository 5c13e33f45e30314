/*
 * Keeps the state of the account's start screen in signals: the customer, the navigation modules
 * and the webshop settings load independently, and computed values derive from them what can be
 * shown. The customer signal is written by the two reads in readCustomer and by each later change
 * from ObserveUserDataChanged. Moves to other screens go through the router by path, and signing
 * out runs as a ScreenAction that ends at the start page.
 */
import { Component, computed, inject, resource, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { ContentType } from '../../core/enumerations';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { CoreLogService } from '../../core/log/core-log.service';
import { SwipeDirective } from '../../core/views/swipe.directive';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';
import { SubheaderComponent } from '../../shell/page/subheader.component';
import { NavigationService } from '../../shell/routing/navigation.service';
import { injectStore } from '../../store/inject-store';
import type { UserInfoViewModel } from '../../store/models/customer';
import type { UserProfileNavigationViewModel } from '../../store/models/navigation';
import { UserHelperService } from '../../store/user/user-helper.service';
import { UserProfileService } from '../../store/user/user-profile.service';
import { AccountTileComponent } from '../parts/account-tile.component';
import { ScreenAction } from '../../shell/page/screen-action';
import { injectSwipeBack } from '../../shell/routing/inject-swipe-back';

/** The customer's hub: it leads to every part of the account, and out of it. */
@Component({
  selector: 'userProfile',
  imports: [AccountTileComponent, LangKeyDirective, SubheaderComponent, SwipeDirective],
  providers: [OverlaySpinnerService, UserProfileService],
  templateUrl: './user-profile.component.html',
  styleUrl: './user-profile.component.scss',
})
export class UserProfileComponent {
  private readonly router = inject(Router);
  private readonly log = inject(CoreLogService);
  private readonly snackBar = inject(SnackBarService);
  private readonly navigationService = inject(NavigationService);
  private readonly userProfile = inject(UserProfileService);
  private readonly settingsStore = injectStore(ContentType.WebshopSettings);
  private readonly action = new ScreenAction();
  private readonly customer = signal<UserInfoViewModel | undefined>(undefined);
  /**
   * The loader turns a failure into null. That matters because value() of a resource in the error
   * state throws, which would break the computed values below.
   */
  private readonly modules = resource({ loader: () => this.hasWebvoucherModule() });
  /**
   * A failed read counts as no settings, so isItemTagEnabled is then undefined, as it is while
   * loading.
   */
  private readonly settings = resource({
    loader: () => this.settingsStore.GetObject(0).catch(() => undefined),
  });

  protected readonly language = inject(CoreLanguageService);
  protected readonly userHelper = inject(UserHelperService);
  protected readonly SwiperNavigateBack = injectSwipeBack('/');
  /** Empty as soon as the customer is signed out. */
  protected readonly userInfo = computed(() =>
    this.userHelper.IsRegistered ? this.customer() : undefined,
  );
  /**
   * Spreading splits the name by code points, so a first character made of two UTF-16 units is not
   * cut in half. An empty or missing name gives undefined.
   */
  protected readonly initial = computed(() => [...(this.userInfo()?.fname ?? '')][0]);
  protected readonly isItemTagEnabled = computed(() => this.settings.value()?.is_itemtag_enabled);
  protected readonly userProfileWebvoucherNav = computed(() => this.module(ContentType.WebVoucher));
  /**
   * Needs both the support for the content type and an entry in the loaded list. It is false
   * without the support and undefined without the entry.
   */
  protected readonly userProfileBonusSystemNav = computed(
    () =>
      this.navigationService.isContenttypeSupported(ContentType.Bonussystem) &&
      this.module(ContentType.Bonussystem),
  );

  constructor() {
    // The promise can be dropped because readCustomer catches the rejection of both its reads.
    void this.readCustomer();
    // takeUntilDestroyed without an argument needs an injection context, so the subscription has
    // to be made in the constructor. A change without a record leaves the shown customer in place.
    this.userProfile.ObserveUserDataChanged.pipe(takeUntilDestroyed()).subscribe((record) =>
      this.customer.update((shown) => record ?? shown),
    );
  }

  protected navigationToUserAccount(tabIndex = 0): void {
    this.navigation(`userprofiledetail/${tabIndex}`);
  }

  protected navigateToChangePassword(): void {
    this.navigation('changepassword');
  }

  /**
   * Takes the path without a leading slash and adds it here: navigationToUserAccount(2) passes
   * 'userprofiledetail/2' and opens '/userprofiledetail/2'.
   */
  protected navigation(path: string): void {
    void this.router.navigateByUrl('/' + path);
  }

  /** The device always signs the customer out. A message tells when the backend request failed. */
  protected logOut(): Promise<void> {
    return this.action.run(
      async () => {
        // A false answer and a thrown error get different messages, but both are dealt with here,
        // so the function given to run resolves instead of rejecting.
        try {
          if (!(await this.userProfile.logOut())) {
            this.action.showRefusal();
          }
        } catch (error) {
          this.log.error('UserProfileComponent.logOut', '_userProfileService.logOut', error);
          this.snackBar.showFailure();
        }
      },
      () => this.router.navigateByUrl('/'),
    );
  }

  /** What the device knows shows at once, and stays when the backend does not answer. */
  private async readCustomer(): Promise<void> {
    this.customer.set(await this.userHelper.GetUserData().catch(() => undefined));
    // The fallback reads the signal at the time of the failure, so a change that arrived while the
    // backend was being asked is kept.
    this.customer.set(await this.userProfile.GetUserInfoViewModel().catch(() => this.customer()));
  }

  /**
   * Answers the whole navigation list and not a yes or no; module() picks the entries from it.
   * Null after a failure makes both navigation entries disappear.
   */
  private async hasWebvoucherModule(): Promise<UserProfileNavigationViewModel[] | null> {
    try {
      return await this.navigationService.UserProfileNavigation();
    } catch (error) {
      const step = '_navigationService.HasWebvoucherModule';
      this.log.error('UserProfileComponent.hasWebvoucherModule', step, error);
      this.snackBar.showFailure();
      return null;
    }
  }

  private module(type: ContentType): UserProfileNavigationViewModel | undefined {
    // Undefined has three causes: the list is still loading, it could not be read, or it has no
    // entry of this type.
    return this.modules.value()?.find(({ contentType }) => contentType === type);
  }
}
