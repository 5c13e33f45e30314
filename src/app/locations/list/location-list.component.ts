/*
 * Loads the restaurants and shows them on two tabs, a map and a list, both fed by one search. The
 * locations signal reloads when a position arrives, when the patience ends and when listsOutdated
 * fires; each load measures distances from lastPosition and sorts. found narrows the result by the
 * search text, and the map and the paged list build on it. Likes changed meanwhile are written
 * into the loaded objects without a new load.
 */
import { Component, computed, inject, linkedSignal, Signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { merge, switchMap } from 'rxjs';
import { ContentType, SnackBarPanelClass, SortDirection } from '../../core/enumerations';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { CoreUtils } from '../../core/utilities/core-utils';
import { GlideDirective } from '../../core/views/glide.directive';
import { IosHelperService } from '../../core/views/ios-helper.service';
import { PagingHelper } from '../../core/views/paging';
import { SwipeDirective } from '../../core/views/swipe.directive';
import { FavoritebuttonComponent } from '../../content/opinions/favorite-button.component';
import { EmptyPageComponent } from '../../core/widgets/empty-page.component';
import { TabPillsComponent } from '../../core/widgets/tab-pills.component';
import { SubheaderComponent } from '../../shell/page/subheader.component';
import { keptSignal } from '../../shell/routing/kept-signal';
import { RouterHelperService } from '../../shell/routing/router-helper.service';
import { SnackBarMessage, SnackBarService } from '../../dialogs/messages/snack-bar.service';
import { LikeService } from '../../store/user/like.service';
import { LocationCardComponent } from '../parts/location-card.component';
import { distanceTo, LocationViewModel } from '../data/location-view-models';
import { LocationService } from '../data/location.service';
import { GMapComponent } from '../map/gmap.component';
import { injectPaging } from '../../shell/routing/inject-paging';

/** The list waits so long for a position, so that it need not change its order at once. */
const positionPatience = 500;

const mapTab = 0;
const listTab = 1;

const paging = new PagingHelper();
/**
 * Liked locations come before nearer ones; sort_nr decides where both are equal.
 */
const nearestFirst = paging.fieldSorter<LocationViewModel>([
  { field: 'like', direction: SortDirection.DESC },
  { field: 'distance', direction: SortDirection.ASC },
  { field: 'sort_nr', direction: SortDirection.ASC },
]);

/**
 * Sorted, so that the same locations in another order compare as equal. sort() goes by text, which
 * is enough for a comparison: [9, 10] and [10, 9] both become 10,9.
 */
function numbersOf(locations: LocationViewModel[]): string {
  return String(locations.map(({ tes_cus_nr }) => tes_cus_nr).sort());
}

/** All restaurants, as a list and on a map. */
@Component({
  selector: 'location',
  imports: [
    EmptyPageComponent,
    FavoritebuttonComponent,
    GMapComponent,
    GlideDirective,
    LangKeyDirective,
    LocationCardComponent,
    SubheaderComponent,
    SwipeDirective,
    TabPillsComponent,
  ],
  templateUrl: './location-list.component.html',
  styleUrl: './location-list.component.scss',
})
export class LocationListComponent {
  private readonly locationService = inject(LocationService);
  private readonly likeService = inject(LikeService);
  private readonly snackBar = inject(SnackBarService);
  protected readonly routerHelper = inject(RouterHelperService);
  protected readonly iosHelper = inject(IosHelperService);
  protected readonly language = inject(CoreLanguageService);

  protected readonly contentType = ContentType.Location;
  protected readonly tabs = ['phLocation_TabName_Map', 'phLocation_TabName_LocationList'];
  protected readonly mapTab = mapTab;
  protected readonly tab = keptSignal('tab', listTab);
  protected readonly searchLocationKey = keptSignal('search', '');

  private readonly position = this.locationService.getCurrentLocation();
  /**
   * A position known from before allows the first load at once.
   */
  private readonly patience = this.locationService.lastPosition ? 0 : positionPatience;
  /**
   * With no earlier position and an answer after 2 seconds, the list loads at 500 ms and again at
   * 2 seconds in its new order. With an answer after 200 ms both promises settle together, and
   * switchMap drops the first of the two loads.
   */
  protected readonly locations: Signal<LocationViewModel[] | undefined> = toSignal(
    merge(
      Promise.race([this.position, CoreUtils.wait(this.patience)]),
      this.position,
      this.locationService.listsOutdated,
    ).pipe(switchMap(() => this.load())),
  );
  protected readonly found = computed(() => {
    // Case does not matter, and a key of a single character does not filter yet.
    const key = this.searchLocationKey().toLowerCase();
    const locations = this.locations() ?? [];
    return key.length > 1
      ? locations.filter(({ label, street, location, zipCode }) =>
          [label, street, location, zipCode].some((text) => text?.toLowerCase().includes(key)),
        )
      : locations;
  });
  /** The map stays where the guest has moved it until other locations are found. */
  protected readonly mapLocationList = computed(
    () => this.found().filter(({ latitude, longitude }) => latitude > 0 && longitude > 0),
    { equal: (former, latest) => numbersOf(former) === numbersOf(latest) },
  );
  /** An open map keeps its view while a search finds nothing. */
  protected readonly showsMap = linkedSignal<[tab: number, found: number], boolean>({
    // With three hits on the map tab the value is true and stays so when the search drops to none.
    // Changing to the list makes it false, and returning with still no hits leaves it false.
    source: () => [this.tab(), this.found().length],
    computation: ([tab, found], previous) => tab === mapTab && (found > 0 || !!previous?.value),
  });
  protected readonly locationList = injectPaging(this.found, {
    restartsWith: this.searchLocationKey,
  }).shown;

  /**
   * takeUntilDestroyed without an argument needs the injection context, which the constructor
   * provides.
   */
  constructor() {
    // A card that the guest has just liked keeps its place until the next load.
    this.likeService.ObserveChanges.pipe(takeUntilDestroyed()).subscribe(
      () => void this.readLikes(),
    );
  }

  protected searchLocationFilter(text: string): void {
    // The key is set first, because found is read right after it and has to reflect the new text.
    // While the first load runs there is no message.
    this.searchLocationKey.set(text);
    if (this.locations() && !this.found().length) {
      this.snackBar.ShowMessage(SnackBarMessage.locationNotFound, SnackBarPanelClass.Warning);
    }
  }

  private async load(): Promise<LocationViewModel[]> {
    try {
      // Passing false keeps the service from asking for a position of its own; the distance has to
      // be set before the sort, which uses it.
      const locations = await this.locationService.GetLocationViewModel(false);
      for (const location of locations) {
        location.distance = distanceTo(location, this.locationService.lastPosition);
      }
      return locations.sort(nearestFirst);
    } catch {
      // An error let through would end the stream of reloads, so the list shown before stays.
      this.snackBar.showFailure();
      return this.locations() ?? [];
    }
  }

  private async readLikes(): Promise<void> {
    const liked = await this.likeService.GetContentIDForActiveLikes(ContentType.Location);
    // The list is read after the await, so the flags go to the one shown by then. The objects
    // change in place and the signal does not fire, which keeps the order.
    this.locations()?.forEach((location) => (location.like = liked.includes(location.tes_cus_nr)));
  }
}
