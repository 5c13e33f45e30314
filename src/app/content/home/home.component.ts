/*
 * Loads the three lists of the start screen into signals, from which the template's tile groups,
 * empty state and row count are derived. The constructor subscribes to the change streams and then
 * starts the first load; each later change goes through the same reload method, which never runs
 * two loads side by side. Separately, the end of the initial load, as the spinner reports it,
 * signals that home is ready and hides the splash screen on mobile clients.
 */
import { Component, computed, inject, signal, viewChild, WritableSignal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { delay, first, merge } from 'rxjs';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { CoreLogService } from '../../core/log/core-log.service';
import { CoreUtils } from '../../core/utilities/core-utils';
import { ViewType, ViewTypeService } from '../../core/views/view-type.service';
import { CarouselComponent } from '../../core/widgets/carousel.component';
import { HomeReadyService } from '../../shell/routing/home-ready.service';
import { InHouseTableButtonComponent } from '../../inhouse/landing/in-house-table-button.component';
import { EmptyPageComponent } from '../../core/widgets/empty-page.component';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import type { HomeContentViewModel } from '../../store/models/home';
import { TableSummary } from '../../webshop/order/table-summary';
import { HomeCompanyComponent } from './home-company.component';
import { HomeItemComponent } from './home-item.component';
import { HomeServicesComponent } from './home-services.component';
import { HomeService } from './home.service';

/** Milliseconds after which the screen stops waiting for a list. */
const longestWait = 5000;

/** Unset until the first load, during which the blocks keep their places. */
type HomeList = HomeContentViewModel[] | undefined;

/** The start screen: what the company wants to show, and the ways into the app. */
@Component({
  selector: 'home',
  imports: [
    CarouselComponent,
    EmptyPageComponent,
    HomeCompanyComponent,
    HomeItemComponent,
    HomeServicesComponent,
    InHouseTableButtonComponent,
    InlineSVGDirective,
    RouterLink,
  ],
  providers: [HomeService, OverlaySpinnerService],
  templateUrl: './home.component.html',
  styleUrl: './home.component.scss',
})
export class HomeComponent {
  private readonly homeService = inject(HomeService);
  private readonly spinner = inject(OverlaySpinnerService);
  private readonly snackBar = inject(SnackBarService);
  private readonly log = inject(CoreLogService);
  private readonly viewType = inject(ViewTypeService);
  protected readonly language = inject(CoreLanguageService);

  /**
   * Undefined means not loaded yet, an empty array means loaded with nothing to show. isEmpty
   * relies on this difference.
   */
  protected readonly homeSliders = signal<HomeList>(undefined);
  protected readonly homePriorityList = signal<HomeList>(undefined);
  private readonly homeTiles = signal<HomeList>(undefined);
  /**
   * The first two tiles stand before the priority tiles and homeTileList holds the rest: five
   * tiles split into two and three. Both stay undefined until the tiles have loaded.
   */
  protected readonly firstRowHomeTileList = computed(() => this.homeTiles()?.slice(0, 2));
  protected readonly homeTileList = computed(() => this.homeTiles()?.slice(2));

  protected readonly isSmallView = computed(() => this.viewType.viewType === ViewType.Small);
  // Both stand in the wide layout only.
  protected readonly services = viewChild<HomeServicesComponent>('services');
  private readonly company = viewChild<HomeCompanyComponent>('company');
  /**
   * A list that is still undefined fails the length check, so the empty page cannot appear while
   * loading. In the wide layout the services and company blocks must also exist and report
   * themselves empty; a block not yet rendered counts as not empty.
   */
  protected readonly isEmpty = computed(
    () =>
      [this.homeSliders(), this.homePriorityList(), this.homeTiles()].every(
        (list) => list?.length === 0,
      ) &&
      (this.isSmallView() || !!(this.services()?.isEmpty() && this.company()?.isEmpty())),
  );
  /** In the wide layout, where the priority tiles take the room of two others. */
  protected readonly tileRows = computed(() => {
    const tiles = this.homeTiles()?.length ?? 0;
    // Four places make a row. Three tiles with one priority tile give (3 + 2) / 4, rounded up to 2
    // rows; four tiles alone give 1. Lists not yet loaded count as zero.
    return Math.ceil((tiles + (this.homePriorityList()?.length ? 2 : 0)) / 4);
  });
  protected readonly canExpand = computed(() => this.tileRows() > 1);
  protected readonly areDesktopTilesExpanded = signal(false);

  protected readonly showInHouseTableButton = inject(TableSummary).hasSeat;

  /**
   * isLoading keeps a second loop from starting, and isOutdated tells the running loop to go round
   * once more.
   */
  private isLoading = false;
  private isOutdated = false;

  constructor() {
    const { client, loader, splashscreen } = inject(CoreCOMService).environment;
    loader.removeTask('home_component');
    // Fetched here because inject() would throw in the callback below, which runs outside the
    // injection context.
    const homeReady = inject(HomeReadyService);
    // The subscription outlives the screen, so that the start picture also goes when the guest is
    // redirected at once.
    this.spinner.InitialLoadObserver.pipe(first(), delay(500)).subscribe(() => {
      homeReady.triggerHomeReady();
      if (client.isMobile) {
        splashscreen.hide();
      }
    });

    const { HomeSliderObserveChanges, HomePriorityObserveChanges, HomeTileObserveChanges } =
      this.homeService;
    // Subscribed before the first load starts, so that no change emitted meanwhile is missed.
    // Unlike the subscription above, this one ends with the component.
    merge(HomeSliderObserveChanges, HomePriorityObserveChanges, HomeTileObserveChanges)
      .pipe(takeUntilDestroyed())
      .subscribe(() => void this.reloadAndRenderData());
    void this.reloadAndRenderData();
  }

  /** Changes during a load lead to one more, however many they are. */
  private async reloadAndRenderData(): Promise<void> {
    // Set before the check, so that a call arriving during a load leaves its mark before
    // returning.
    this.isOutdated = true;
    if (this.isLoading) {
      return;
    }
    this.isLoading = true;
    while (this.isOutdated) {
      // Cleared before the lists are read. Clearing it after the await would discard changes that
      // came in during the load, and old content would stay on screen.
      this.isOutdated = false;
      const lists = Promise.all([
        this.fill(this.homeSliders, this.homeService.GetHomeSliderViewModel()),
        this.fill(this.homeTiles, this.homeService.GetHomeTileViewModel()),
        this.fill(this.homePriorityList, this.homeService.GetHomePriorityTileViewModel()),
      ]);
      // The spinner stops waiting after 5000 ms, but the loop still awaits all lists, so a slow
      // answer cannot overwrite that of a later load. fill() catches failed reads, so one failing
      // list does not keep isLoading from being reset.
      void this.spinner.during(Promise.race([lists, CoreUtils.wait(longestWait)]));
      await lists;
    }
    this.isLoading = false;
  }

  /** Reloads the list; when that fails, the former content stays. */
  private async fill(
    list: WritableSignal<HomeList>,
    reading: Promise<HomeContentViewModel[]>,
  ): Promise<void> {
    try {
      // Each list is set as soon as its own answer arrives, without waiting for the other two.
      list.set(await reading);
    } catch (error) {
      this.log.error('HomeComponent.reloadAndRenderData', 'fill', error);
      this.snackBar.showFailure();
      // After a failed first load the list becomes empty instead of staying undefined, so its
      // block no longer holds a place.
      list.update((former) => former ?? []);
    }
  }
}
