/*
 * Lists the locations for one way of ordering, narrows them by the guest's search and carries out
 * the choice. Handlers write only guestSearch; the effective search, the found locations, the page
 * shown and the text of the field are all derived from it and from the located postal code. A
 * choice passes through checkLocation, which lets one run at a time, to selectLocation, which
 * checks the address of a delivery before handing it on. An effect opens a dialog when a delivery
 * reaches no location and the guest has typed nothing.
 */
import { Component, computed, effect, ElementRef, inject, signal, viewChild } from '@angular/core';
import { Router, RouterLink } from '@angular/router';
import { ContentType, SnackBarPanelClass, WebShopMode } from '../../core/enumerations';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { GlideDirective } from '../../core/views/glide.directive';
import { IosHelperService } from '../../core/views/ios-helper.service';
import { SwipeDirective } from '../../core/views/swipe.directive';
import {
  AnnounceData,
  AnnounceDialogComponent,
  DialogButton,
} from '../../dialogs/generic/announce-dialog.component';
import {
  BottomSheetHelperService,
  SheetHeight,
} from '../../dialogs/sheet/bottom-sheet-helper.service';
import { FavoritebuttonComponent } from '../../content/opinions/favorite-button.component';
import {
  WarningData,
  WarningDialogComponent,
} from '../../dialogs/generic/warning-dialog.component';
import { LocationCardComponent } from '../../locations/parts/location-card.component';
import { WebshopLocationViewModel } from '../../locations/data/location-view-models';
import { EmptyPageComponent } from '../../core/widgets/empty-page.component';
import { SubheaderComponent } from '../../shell/page/subheader.component';
import { injectSwipeBack } from '../../shell/routing/inject-swipe-back';
import { keptSignal } from '../../shell/routing/kept-signal';
import { RouterHelperService } from '../../shell/routing/router-helper.service';
import { SnackBarMessage, SnackBarService } from '../../dialogs/messages/snack-bar.service';
import { definitionOf, serviceHoursTitle } from '../../store/models/ordertype-definitions';
import { WebshopService } from '../../webshop/order/webshop.service';
import { LocationChoiceService } from './location-choice.service';
import {
  destinationIn,
  findDeliveringLocations,
  findLocations,
  LocationSearch,
  noCity,
  searchByGuest,
  searchByPosition,
  untouchedSearch,
} from './menu-location-search';
import { OfferedLocations } from './offered-locations';
import { injectResolvedData } from '../../shell/routing/route-data';
import { injectPaging } from '../../shell/routing/inject-paging';

/** Asks where the guest wants to order, and for deliveries where to. */
@Component({
  selector: 'qd-menulocation',
  imports: [
    EmptyPageComponent,
    FavoritebuttonComponent,
    GlideDirective,
    InlineSVGDirective,
    LangKeyDirective,
    LocationCardComponent,
    RouterLink,
    SubheaderComponent,
    SwipeDirective,
  ],
  templateUrl: './menu-location.component.html',
  styleUrl: './menu-location.component.scss',
})
export class MenuLocationComponent {
  private readonly router = inject(Router);
  private readonly snackBar = inject(SnackBarService);
  private readonly bottomSheet = inject(BottomSheetHelperService);
  private readonly routerHelper = inject(RouterHelperService);
  private readonly webshop = inject(WebshopService);
  private readonly choice = inject(LocationChoiceService);
  protected readonly iosHelper = inject(IosHelperService);
  protected readonly language = inject(CoreLanguageService);

  /**
   * Initializers run from top to bottom, so data and mode must stay above the fields that read
   * them. The mode is read once and does not follow later changes of the route data.
   */
  private readonly data = injectResolvedData();
  private readonly mode = this.data().serviceId;
  protected readonly isDelivery = this.mode === WebShopMode.Delivery;
  protected readonly isVoucher = this.mode === WebShopMode.Webvoucher;
  protected readonly placeholder = this.isDelivery
    ? 'ph_menuLocation_Select_PostalCode'
    : 'ph_menuLocation_Search';
  protected readonly serviceOpenTimeTitle = serviceHoursTitle(this.mode);
  protected readonly noCity = noCity;
  protected readonly contentType = ContentType.Location;

  /**
   * Created in an initializer because the class calls inject() and takeUntilDestroyed(), which
   * need an injection context.
   */
  private readonly offered = new OfferedLocations(
    this.mode,
    this.data().menuSettingData.menuSettingLocationIds,
  );
  /**
   * The key contains the mode, so a postal code kept for deliveries does not turn up as search
   * text for another service. The value can also have the origin "position", once getListByCity
   * has stored it.
   */
  private readonly guestSearch = keptSignal<LocationSearch>('search' + this.mode, untouchedSearch);
  /**
   * Derived instead of stored, so a position that arrives late can still fill an untouched search,
   * while a typed "1011" stays as it is.
   */
  protected readonly search = computed(() =>
    searchByPosition(this.guestSearch(), this.offered.postalCode()),
  );
  /**
   * Undefined until the locations have been read, which is not the same as an empty result. The
   * comparisons with 0 below rely on this to stay quiet while the list is loading.
   */
  protected readonly found = computed(() => {
    const find = this.isDelivery ? findDeliveringLocations : findLocations;
    const locations = this.offered.locations();
    return locations && find(locations, this.search());
  });
  protected readonly isAutomatic = computed(() => this.search().origin === 'position');
  /**
   * The label is put in front for display only; searchLocationKey itself remains the bare postal
   * code that the delivery areas are compared with.
   */
  protected readonly shownSearch = computed(() => {
    const { searchLocationKey } = this.search();
    return this.isAutomatic()
      ? this.language.value('ph_menuLocation_Your_Current_Location') + searchLocationKey
      : searchLocationKey;
  });
  protected readonly locationList = injectPaging(() => this.found()?.locations ?? [], {
    restartsWith: this.search,
  }).shown;
  /** A delivery may go to another postal code than that of the guest's position. */
  protected readonly showsDistance = computed(() =>
    this.isDelivery ? this.isAutomatic() : !!definitionOf(this.mode)?.prefersNearLocation,
  );
  /**
   * With the origin "nobody" the postal code is empty and no location is filtered out, so the
   * length is 0 only if the list itself is empty. With "position" it is also 0 when nobody
   * delivers to the located postal code.
   */
  private readonly isOutOfReach = computed(
    () =>
      this.isDelivery && this.search().origin !== 'guest' && this.found()?.locations.length === 0,
  );

  private readonly searchField = viewChild.required<ElementRef<HTMLInputElement>>('searchField');
  /**
   * Not required, unlike the search field: it is undefined while the template shows no town
   * buttons.
   */
  private readonly cityButtons = viewChild<ElementRef<HTMLElement>>('cityButtons');
  /** The guest's choice while it is being carried out. */
  protected readonly chosen = signal<WebshopLocationViewModel | null>(null);
  protected readonly SwiperNavigateBack = injectSwipeBack(() => void this.navigateBack());

  constructor() {
    // Depends on a boolean, so a new search that is out of reach as well does not open a second
    // dialog; the value has to become false in between.
    effect(() => {
      if (this.isOutOfReach()) {
        void this.openAnnounceDialog();
      }
    });
  }

  protected searchLocationFilter(text: string): void {
    this.guestSearch.set(searchByGuest(text));
    // found() is computed anew on this read, so the message is about the text just set. While the
    // locations are still missing, the comparison is false and no message appears.
    if (this.found()?.locations.length === 0) {
      this.snackBar.ShowMessage(SnackBarMessage.locationNotFound, SnackBarPanelClass.Warning);
    }
  }

  protected getListByCity(selectedCity: string): void {
    // Copies the derived search, since guestSearch may still be untouched. With 78462 from the
    // position, this stores 78462 together with the town; searchByPosition then sees the same
    // postal code and keeps both.
    this.guestSearch.set({ ...this.search(), selectedCity });
  }

  protected setManualPostalcodeMode(): void {
    // An empty search by the guest, not untouchedSearch: the origin "guest" keeps the position
    // from filling the field again.
    this.guestSearch.set(searchByGuest(''));
    this.searchField().nativeElement.focus();
  }

  protected async checkLocation(location: WebshopLocationViewModel): Promise<void> {
    // A second choice is ignored while the first is still being carried out. The signal is set
    // before anything is awaited, so no other click can slip in between.
    if (this.chosen()) {
      return;
    }
    this.chosen.set(location);
    try {
      await this.selectLocation(location);
    } finally {
      // Also runs when the selection fails, otherwise no location could be chosen any more. The
      // error itself still reaches the caller.
      this.chosen.set(null);
    }
  }

  protected async navigateBack(): Promise<void> {
    // Only an explicit false leads past the browser history; a missing value counts as permission
    // to use it.
    if (this.routerHelper.getRouteTargetData('useBrowserHistory') !== false) {
      this.routerHelper.navigateBackOr('/menuservice');
      return;
    }
    // If the settings cannot be read, the guest still gets back, namely to /menuservice.
    const settings = await this.webshop.getWebshopSettingsDataModel().catch(() => undefined);
    const sellsCredit = this.isVoucher && settings?.is_vouchercharge_enabled;
    if (sellsCredit) {
      this.routerHelper.setRouteTargetDataByKey('useBrowserHistory', false);
    }
    const former = sellsCredit ? '/vouchercredit' : '/menuservice';
    // Replaces the history entry of this screen, so that the browser's back button does not lead
    // here again.
    await this.router.navigateByUrl(former, { replaceUrl: true });
  }

  private async selectLocation(location: WebshopLocationViewModel): Promise<void> {
    if (!this.isDelivery) {
      return this.choice.selectLocation(location);
    }
    const postalCode = this.search().searchLocationKey.trim();
    // The town comes from found(), not from search(), because a sole town is chosen only there:
    // for 10115 the search may still hold "-1" while found() says "Berlin". The list to choose
    // from is derived from found(), so it is present by now.
    const { selectedCity } = this.found()!;
    const { delivery_areas: areas } = location;
    // An address that is not valid selects nothing; the guest is warned and led to the input
    // instead.
    return this.webshop.isDeliveryAddressValid(postalCode, selectedCity, areas)
      ? this.choice.selectLocation(location, destinationIn(areas, postalCode, selectedCity))
      : this.warningBottomSheet();
  }

  private async openAnnounceDialog(): Promise<void> {
    const data: AnnounceData = {
      title: 'ph_menuLocation_Announce_Dialog_Title',
      content: 'ph_menuLocation_Announce_Dialog_Content',
      firstBtnLabel: 'ph_menuLocation_Announce_Dialog_FirstBtn_Label',
      secondBtnLabel: 'ph_menuLocation_Announce_Dialog_SecondBtn_Label',
    };
    const button = await this.bottomSheet.ask<AnnounceData, DialogButton>(AnnounceDialogComponent, {
      panelClass: SheetHeight.full,
      data,
    });
    // Closing the dialog without either button changes nothing: the search stays as it is.
    if (button === DialogButton.FirstButton) {
      this.setManualPostalcodeMode();
    } else if (button === DialogButton.SecondButton) {
      await this.router.navigateByUrl('/menuservice');
    }
  }

  /** A postal code or a town is missing. */
  private async warningBottomSheet(): Promise<void> {
    const data: WarningData = {
      title: 'ph_menuLocation_ZipCode_Warning_Title',
      content: 'ph_menuLocation_ZipCode_Warning_Content',
      btnLabel: 'ph_menuLocation_ZipCode_Warning_BtnLabel',
      option: 'ph_menuLocation_ZipCode_Warning_Option',
    };
    if (
      await this.bottomSheet.ask<WarningData, true>(WarningDialogComponent, {
        panelClass: SheetHeight.full,
        data,
      })
    ) {
      // Focuses the first town button if there is one, else the search field. With towns on offer
      // it is the town that is missing, otherwise the postal code.
      const missing = this.cityButtons()?.nativeElement.querySelector('button');
      (missing ?? this.searchField().nativeElement).focus();
    }
  }
}
