/*
 * Shows one location and keeps it current while the page is open. The id from the route feeds two
 * streams, one for the location and one for the services; a new id drops what the former one had
 * running. For the location, follow repeats load on a timer and after store changes, and load
 * turns failures into a value so that the stream goes on. The distance is computed apart from
 * this, from the location and a position that may arrive later.
 */
import { Component, computed, inject, Signal, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { concat, filter, from, map, merge, Observable, of, switchMap, timer } from 'rxjs';
import { ContentType } from '../../core/enumerations';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { CoreImageDirective } from '../../core/pictures/core-image.directive';
import { SwipeDirective } from '../../core/views/swipe.directive';
import { ViewType, ViewTypeService } from '../../core/views/view-type.service';
import { FavoritebuttonComponent } from '../../content/opinions/favorite-button.component';
import { TabPillsComponent } from '../../core/widgets/tab-pills.component';
import { ServiceListComponent } from '../../menu/service-choice/service-list.component';
import { EmptyPageComponent } from '../../core/widgets/empty-page.component';
import { SubheaderComponent } from '../../shell/page/subheader.component';
import { keptSignal } from '../../shell/routing/kept-signal';
import { RouterHelperService } from '../../shell/routing/router-helper.service';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import { ServiceChoice } from '../../webshop/order/service-choice.service';
import { LocationContactService } from '../data/location-contact.service';
import { distanceTo, LocationDetailViewModel, distanceText } from '../data/location-view-models';
import { LocationService } from '../data/location.service';
import { OpenDaysComponent } from '../parts/open-days.component';
import { LocationDetailService } from './location-detail.service';

const minute = 60_000;

/** One restaurant: when it is open, how to reach it, and what can be ordered there. */
@Component({
  selector: 'locationDetail',
  imports: [
    CoreImageDirective,
    EmptyPageComponent,
    FavoritebuttonComponent,
    InlineSVGDirective,
    LangKeyDirective,
    OpenDaysComponent,
    ServiceListComponent,
    SubheaderComponent,
    SwipeDirective,
    TabPillsComponent,
  ],
  providers: [LocationDetailService],
  templateUrl: './location-detail.component.html',
  styleUrl: './location-detail.component.scss',
})
export class LocationDetailComponent {
  private readonly detailService = inject(LocationDetailService);
  private readonly locationService = inject(LocationService);
  private readonly snackBar = inject(SnackBarService);
  private readonly routerHelper = inject(RouterHelperService);
  private readonly viewType = inject(ViewTypeService);
  protected readonly contact = inject(LocationContactService);
  protected readonly serviceChoice = inject(ServiceChoice);

  protected readonly contentType = ContentType.Location;
  protected readonly tabs = ['phLocationDetail_TabName_Overview', 'phLocationDetail_TabName_Order'];
  protected readonly matGroupSelectedIndex = keptSignal('tab', 0);
  protected readonly fullDaysPanelOpened = signal(false);

  /**
   * The router can reuse the component for another location, so the id is followed as a stream and
   * not read once. A missing parameter becomes 0, as Number(null) is 0.
   */
  private readonly id = inject(ActivatedRoute).paramMap.pipe(
    map((parameters) => Number(parameters.get('id'))),
  );
  /** Undefined while it loads, null when there is no such location. */
  protected readonly location: Signal<LocationDetailViewModel | null | undefined> = toSignal(
    this.id.pipe(switchMap((id) => concat(of(undefined), this.follow(id)))),
  );
  /**
   * Asked for once per page. The distance starts from the last known position, and the answer
   * replaces it, even when that is null.
   */
  private readonly position = toSignal(from(this.locationService.getCurrentLocation()), {
    initialValue: this.locationService.lastPosition,
  });
  /**
   * Recomputed when either signal changes, so a late position needs no reload. An undefined or
   * null location is passed on as it is.
   */
  protected readonly distance = computed(() => {
    const location = this.location();
    return location && distanceText(distanceTo(location, this.position()));
  });
  protected readonly services = toSignal(
    this.id.pipe(switchMap((id) => this.detailService.getSupportServices$(id))),
  );

  protected fullDaysPanelToggle(): void {
    this.fullDaysPanelOpened.update((isOpen) => !isOpen);
  }

  protected swipeLeftHandler(): void {
    this.matGroupSelectedIndex.set(1);
  }

  /**
   * From the second tab a swipe goes to the first; from there it leaves the page, but in the small
   * view only.
   */
  protected swipeRightHandler(): void {
    if (this.matGroupSelectedIndex() === 1) {
      this.matGroupSelectedIndex.set(0);
    } else if (this.viewType.viewType === ViewType.Small) {
      this.navigateBack();
    }
  }

  protected navigateBack(): void {
    this.routerHelper.navigateBackOr('/location');
  }

  /** Reloads after each change, and every minute to keep the opening state current. */
  private follow(id: number): Observable<LocationDetailViewModel | null> {
    // ObserveChanges emits the numbers of changed locations together, so changes that concern
    // others are left out here.
    const changes = this.detailService.ObserveChanges.pipe(filter((keys) => keys.includes(id)));
    // timer(0, 60000) fires at once for the first load and then each minute. switchMap drops a
    // load still under way, so an older answer cannot overwrite a newer one.
    return merge(timer(0, minute), changes).pipe(switchMap(() => this.load(id)));
  }

  private async load(id: number): Promise<LocationDetailViewModel | null> {
    try {
      return await this.detailService.GetLocationDetailViewModel(id);
    } catch {
      // Rejecting would end the stream and with it the timer. The location last shown is kept;
      // when the first load fails there is none, undefined becomes null, and the next minute tries
      // again.
      this.snackBar.showFailure();
      return this.location() ?? null;
    }
  }
}
