/*
 * Loads the restaurants and the item groups with the titles of their areas, and offers them as one
 * value. A change in any of the three services starts the whole load again. Each list is read
 * through orNone, so a failure in one leaves the other in place, and isEmpty tells when neither
 * has entries.
 */
import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { merge, startWith, switchMap } from 'rxjs';
import { ContentType } from '../../core/enumerations';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { CoreLogService } from '../../core/log/core-log.service';
import { CoreImageDirective } from '../../core/pictures/core-image.directive';
import { CarouselComponent } from '../../core/widgets/carousel.component';
import { LocationService } from '../../locations/data/location.service';
import { MenugroupService } from '../../menu/list/menugroup.service';
import { NavigationService } from '../../shell/routing/navigation.service';

/** The company's restaurants and what they cook. */
@Component({
  selector: 'qd-homecompany',
  imports: [
    CarouselComponent,
    CoreImageDirective,
    InlineSVGDirective,
    LangKeyDirective,
    RouterLink,
  ],
  templateUrl: './home-company.component.html',
  styleUrl: './home-company.component.scss',
})
export class HomeCompanyComponent {
  private readonly locationService = inject(LocationService);
  private readonly menugroupService = inject(MenugroupService);
  private readonly navigationService = inject(NavigationService);
  private readonly log = inject(CoreLogService);

  /**
   * startWith causes the first load without waiting for a change. switchMap drops the result of a
   * load that a newer change has overtaken. The signal is undefined until the first load is done
   * and keeps its old value during later ones.
   */
  protected readonly company = toSignal(
    merge(
      this.locationService.ObserveChanges,
      this.menugroupService.ObserveChanges,
      this.navigationService.ObserveChanges,
    ).pipe(
      startWith(undefined),
      switchMap(() => this.load()),
    ),
  );
  /** False while the restaurants and item groups are still loading. */
  readonly isEmpty = computed(() => {
    const company = this.company();
    return !!company && !company.locations.length && !company.itemGroups.length;
  });

  /** Together, so that the lower block does not move when the upper one arrives. */
  private async load() {
    const titleOf = (type: ContentType) =>
      this.navigationService.GetRouteNavigationTitleViewModelForContentType(type);
    // The four reads run at the same time, so the wait is as long as the slowest one.
    const [locations, itemGroups, locationTitle, menuTitle] = await Promise.all([
      this.orNone('LocationService', this.locationService.GetLocationViewModel(false)),
      this.orNone('MenugroupService', this.menugroupService.GetItemGroup()),
      titleOf(ContentType.Location),
      titleOf(ContentType.Menu),
    ]);
    itemGroups.sort((a, b) => a.sort_nr - b.sort_nr);
    return { locations, itemGroups, locationTitle, menuTitle };
  }

  /** A block that cannot be read is left out. */
  private async orNone<T>(service: string, reading: Promise<T[] | null>): Promise<T[]> {
    // The await inside the try is what brings a failed read to the catch, and null counts as an
    // empty list. An error that got out would end the stream behind company, and later changes
    // would load nothing.
    try {
      return (await reading) ?? [];
    } catch (error) {
      this.log.error('HomeCompanyComponent.company', service, error);
      return [];
    }
  }
}
