/*
 * Loads the customer and the tastes and spreads them over three or four tabs, of which one is
 * visible at a time. The tab comes from the address, a click on the header or a swipe; all three
 * write `chosen`, and `currentHeaderIndex` limits it to the tabs that exist. Loading starts in the
 * constructor and can be repeated from the failure card. Results go into signals, so the addresses
 * and tastes appear once their data is there, while the other two tabs are created at once for a
 * registered guest.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { skip } from 'rxjs';
import { ContentType, ItemTagType } from '../../core/enumerations';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { SwipeDirective } from '../../core/views/swipe.directive';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import { ItemTagHelperService } from '../../menu/catalogue/item-tag-helper.service';
import { HeaderTabsComponent } from '../../menu/list/header-tabs.component';
import type { FilterTagData } from '../../menu/tags/filter-tag-dialog.component';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';
import { SubheaderComponent } from '../../shell/page/subheader.component';
import { injectStore } from '../../store/inject-store';
import type { UserDetailInfoViewModel } from '../../store/models/customer';
import { UserHelperService } from '../../store/user/user-helper.service';
import { injectSwipeBack } from '../../shell/routing/inject-swipe-back';
import { keptSignal } from '../../shell/routing/kept-signal';
import { AddressesTabComponent } from './addresses-tab.component';
import { OrdersTabComponent } from './orders-tab.component';
import { PersonalDataTabComponent } from './personal-data-tab.component';
import { PreferencesTabComponent } from './preferences-tab.component';
import { UserProfileDetailService } from './user-profile-detail.service';

/**
 * The position is the tab's index, which the template compares with fixed numbers. Tastes must
 * stay last, because they are cut off the end when the shop does not use them.
 */
const tabNames = [
  'phUserProfileDetail_Tab_Header_AccounntInfo',
  'phUserProfileDetail_Tab_Header_Order',
  'phUserProfileDetail_Tab_Header_Addresses',
  'phUserProfileDetail_Tab_Header_Preferences',
];

/** The account in tabs: personal data, orders, addresses and, where the shop has them, tastes. */
@Component({
  selector: 'user-profile-detail',
  imports: [
    AddressesTabComponent,
    HeaderTabsComponent,
    LangKeyDirective,
    OrdersTabComponent,
    PersonalDataTabComponent,
    PreferencesTabComponent,
    SubheaderComponent,
    SwipeDirective,
  ],
  providers: [OverlaySpinnerService, UserProfileDetailService],
  template: `
    @let shown = currentHeaderIndex();
    <h1 class="visually-hidden">{{ tabs()[shown] }}</h1>
    <qd-subheader [hasContent]="true">
      <qd-headertabs
        id="headerTabs"
        [labels]="tabs()"
        [selected]="shown"
        (chosen)="chosen.set($event)"
      />
    </qd-subheader>
    @if (userHelper.IsRegistered) {
      <!-- Hidden tabs keep what the guest has entered. -->
      <div class="page" (swipeLeft)="swipeLeftHandler($event)" (swipeRight)="swipeRightHandler()">
        <qd-personaldatatab [hidden]="shown !== 0" [customer]="userDetailInfoViewModel()" />
        <qd-orderstab [hidden]="shown !== 1" />
        @if (userDetailInfoViewModel(); as customer) {
          <qd-addressestab [hidden]="shown !== 2" [customer]="customer" />
        } @else if (hasFailed()) {
          <div class="card" role="alert" [hidden]="shown !== 2">
            <h2 langkey="phErrorMessage_Title"></h2>
            <p langkey="phErrorMessage_Text"></p>
            <button
              type="button"
              class="qd-button"
              langkey="phWebshop_Times_Retry"
              (click)="load()"
            ></button>
          </div>
        }
        @if (tags(); as tags) {
          <qd-preferencestab [hidden]="shown !== 3" [tags]="tags" />
        }
      </div>
    }
  `,
  styleUrl: '../parts/_screen.scss',
})
export class UserProfileDetailComponent {
  private readonly client = inject(CoreCOMService).environment.client;
  private readonly language = inject(CoreLanguageService);
  private readonly snackBar = inject(SnackBarService);
  private readonly overlay = inject(OverlaySpinnerService);
  private readonly profileDetail = inject(UserProfileDetailService);
  private readonly itemTagHelper = inject(ItemTagHelperService);
  private readonly settingsStore = injectStore(ContentType.WebshopSettings);
  private readonly SwiperNavigateBack = injectSwipeBack('/userprofile');
  /**
   * The parameters are read while the fields below are initialised, so a value must be there at
   * once. `requireSync` makes the signal throw if the route does not deliver one immediately.
   */
  private readonly parameters = toSignal(inject(ActivatedRoute).paramMap, { requireSync: true });

  protected readonly userHelper = inject(UserHelperService);
  protected readonly userDetailInfoViewModel = signal<UserDetailInfoViewModel | undefined>(
    undefined,
  );
  /**
   * Stays true after a failure. The template asks for the customer first, so a successful retry
   * replaces the card all the same.
   */
  protected readonly hasFailed = signal(false);
  /** Undefined when the shop does not use tastes. */
  protected readonly tags = signal<FilterTagData | undefined>(undefined);
  /**
   * Depends on the tastes and the language, so a fourth label appears as soon as `tags` is set.
   */
  protected readonly tabs = computed(() =>
    tabNames.slice(0, this.tags() ? 4 : 3).map((key) => this.language.value(key)),
  );
  /**
   * '2' gives 2 and '1.7' gives 1, while a missing or unreadable index gives 0. A negative one
   * passes and is only raised to 0 by `currentHeaderIndex`.
   */
  private readonly addressTab = computed(
    () => Math.trunc(Number(this.parameters().get('tabIndex'))) || 0,
  );
  /** The index may be that of a tab which appears later, such as tastes. */
  protected readonly chosen = keptSignal('tab', this.addressTab());
  /**
   * With index 3 in the address, this is 2 while there are three tabs and moves to 3 once the
   * tastes have loaded. That works because `chosen` itself is not corrected.
   */
  protected readonly currentHeaderIndex = computed(() =>
    Math.max(0, Math.min(this.chosen(), this.tabs().length - 1)),
  );

  /**
   * `toObservable` first emits the current index, which `chosen` has already been given as its
   * initial value. Skipping it keeps that first emission from overwriting a tab chosen or restored
   * in the meantime.
   */
  constructor() {
    // An address that names another tab does not create the screen anew.
    toObservable(this.addressTab)
      .pipe(skip(1))
      .subscribe((tab) => this.chosen.set(tab));
    this.load();
  }

  protected load(): void {
    // `getUserInfo()` deals with its own failures, so the result needs no handling here.
    void this.overlay.during(this.getUserInfo());
  }

  protected swipeLeftHandler(end: PointerEvent): void {
    if (this.isSwippingEnabled(end)) {
      // Counts from the visible tab and not from `chosen`, which may lie beyond the last one. On
      // the last tab the index stays the same.
      this.chosen.set(Math.min(this.currentHeaderIndex() + 1, this.tabs().length - 1));
    }
  }

  protected swipeRightHandler(): void {
    // On the first tab there is nothing further to the left, so the same stroke leaves the screen.
    if (this.currentHeaderIndex() > 0) {
      this.chosen.set(this.currentHeaderIndex() - 1);
    } else {
      this.SwiperNavigateBack();
    }
  }

  /** In a browser, a stroke over a field selects its text. */
  private isSwippingEnabled({ clientX, clientY }: PointerEvent): boolean {
    // The test is made where the stroke ended, not where it began. A point outside the window
    // yields no element, and the swipe then counts. On a mobile client the field makes no
    // difference.
    return (
      this.client.isMobile ||
      !document.elementFromPoint(clientX, clientY)?.closest('.qd-input-container')
    );
  }

  private async getUserInfo(): Promise<void> {
    try {
      // The customer comes first: if this read fails, the tastes are not requested and the screen
      // shows the failure.
      const customer = await this.profileDetail.GetUserDetailInfoViewModel();
      // The store has logged a failure; the rest of the account is worth showing without tastes.
      this.tags.set(await this.readTags().catch(() => undefined));
      // Set only after the tastes are settled, so the number of tabs is already final when the
      // customer's data appears.
      this.userDetailInfoViewModel.set(customer);
    } catch {
      this.hasFailed.set(true);
      this.snackBar.showFailure();
    }
  }

  private async readTags(): Promise<FilterTagData | undefined> {
    // The settings are read from the record with the key 0. If it is missing, the shop is treated
    // as one without tastes.
    const settings = await this.settingsStore.GetObject(0);
    if (!settings?.is_itemtag_enabled) {
      return undefined;
    }
    // An absent list of tags becomes an empty one, so the tab still appears, and a missing type
    // falls back to text.
    return {
      itemTags: (await this.itemTagHelper.GetProductTags()) ?? [],
      itemTagType: settings.itemtag_type ?? ItemTagType.Text,
    };
  }
}
