/*
 * Turns a link to an item group into a menu page at a definite location. It first loads the
 * location ids from the menu settings and gives up without them. Then the location in the start
 * address wins, followed by the link's own or a single favourite if it is listed, and otherwise
 * the guest is asked. The result goes to ServiceChoice together with the address of the group's
 * page.
 */
import { inject, Service } from '@angular/core';
import { ContentType } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import { BottomSheetHelperService } from '../../dialogs/sheet/bottom-sheet-helper.service';
import { SelectLocationDialogComponent } from '../../locations/sheets/select-location-dialog.component';
import { RouterHelperService } from '../../shell/routing/router-helper.service';
import { injectStore } from '../../store/inject-store';
import { LikeService } from '../../store/user/like.service';
import { UserHelperService } from '../../store/user/user-helper.service';
import { ServiceChoice } from '../../webshop/order/service-choice.service';
import { ProductService } from '../catalogue/product.service';

/** Finds the location for a link to an item group, and opens the group there. */
@Service()
export class ItemGroupOpener {
  private readonly log = inject(CoreLogService);
  private readonly bottomSheet = inject(BottomSheetHelperService);
  private readonly likes = inject(LikeService);
  private readonly products = inject(ProductService);
  private readonly routerHelper = inject(RouterHelperService);
  private readonly serviceChoice = inject(ServiceChoice);
  private readonly userHelper = inject(UserHelperService);
  private readonly locations = injectStore(ContentType.Location);

  async open(wanted: number | null, itemGroupId: number): Promise<void> {
    const listed = await this.getMenuSettingLocationIds();
    // Undefined means that the settings could not be had, which is already logged. An empty list
    // is not undefined and goes on.
    if (!listed) {
      return;
    }
    // When the start address yields a location, choose does not run: no favourites are loaded and
    // no sheet opens.
    const location = (await this.startLocation()) ?? (await this.choose(wanted, listed));
    // Without an answer from the sheet nothing opens, and the guest stays on the present page.
    if (location) {
      await this.serviceChoice.showMenuAt(location, `/menu/${itemGroupId}`);
    }
  }

  private async getMenuSettingLocationIds(): Promise<number[] | undefined> {
    try {
      const settings = await this.products.GetMenuSettings();
      if (!settings) {
        // Thrown only to reach the catch below, so missing settings are logged in the same way as
        // a failed load.
        throw new Error('no menu settings');
      }
      return settings.locations;
    } catch (error) {
      const tag = 'NavigationHelper.getMenuSettingLocationIds';
      this.log.error(tag, '_menuSettingObsServ.GetObject', error);
      return undefined;
    }
  }

  /** The one that the digital menu's start address names. */
  private async startLocation(): Promise<number | undefined> {
    const named = this.routerHelper.getInitialQueryParameters()?.['loc'];
    if (!named) {
      return undefined;
    }
    // Text that is no number becomes NaN, which equals nothing, so such an address finds no
    // location.
    const [location] = await this.locations.GetObjectsByFilter(
      ({ plavoLocationID }) => plavoLocationID === Number(named),
    );
    // A location that is not offered is treated as if the address had named none.
    return location?.isOffered ? location.tes_cus_nr : undefined;
  }

  private async choose(wanted: number | null, listed: number[]): Promise<number | undefined> {
    // Favourites are looked up only when the link names no location. A link to 999 with 101 and
    // 102 listed therefore leads to the question, even if 101 is the only favourite.
    const location = wanted || (await this.getSingleLikedLocation());
    return location && listed.includes(location)
      ? location
      : this.bottomSheet.ask<number[], number>(SelectLocationDialogComponent, { data: listed });
  }

  private async getSingleLikedLocation(): Promise<number | undefined> {
    if (!this.userHelper.IsRegistered) {
      return undefined;
    }
    try {
      const liked = await this.likes.GetContentIDForActiveLikes(ContentType.Location);
      // Two or more favourites do not tell which one is meant, so they count like none.
      return liked.length === 1 ? liked[0] : undefined;
    } catch (error) {
      // The failure is logged but not passed on, since the guest can still be asked.
      this.log.error(
        'NavigationHelper.getSingleLikedLocation',
        'GetContentIDForActiveLikes',
        error,
      );
      return undefined;
    }
  }
}
