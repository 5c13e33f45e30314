/*
 * Moves the guest's order to a chosen location and opens the next screen. selectLocation either
 * hands a delivery over to an external link or, once ResetWarning allows the change, lets
 * takeOrderTo check the hours, store the location and navigate. The helpers throw when something
 * fails, and selectLocation alone logs it and shows the message.
 */
import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { WebShopMode } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import { ExternalLinksSettingsService } from '../../dialogs/terms/external-links-settings.service';
import { WebshopLocationViewModel } from '../../locations/data/location-view-models';
import { ServiceTimeNotice } from '../../locations/sheets/service-time-notice';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import type { DeliveryArea } from '../../store/models/location';
import { definitionOf } from '../../store/models/ordertype-definitions';
import { ResetWarning } from '../../webshop/order/reset-warning';
import { WebshopService } from '../../webshop/order/webshop.service';

export type Destination = Pick<DeliveryArea, 'zip' | 'city'>;

const nowhere: Destination = { zip: '', city: '' };

/** Takes an order to one of the locations. */
@Service()
export class LocationChoiceService {
  private readonly log = inject(CoreLogService);
  private readonly router = inject(Router);
  private readonly snackBar = inject(SnackBarService);
  private readonly serviceTimeNotice = inject(ServiceTimeNotice);
  private readonly externalLinks = inject(ExternalLinksSettingsService);
  private readonly resetWarning = inject(ResetWarning);
  private readonly webshop = inject(WebshopService);

  /** Ends when the next screen is open, or when the guest stays. A voucher's page opens later. */
  async selectLocation(location: WebshopLocationViewModel, destination = nowhere): Promise<void> {
    try {
      const mode = this.webshop.getServiceMode()!;
      // Checked before the reset warning, because an outside delivery service leaves the present
      // order untouched.
      if (mode === WebShopMode.Delivery && location.delivery_external_link) {
        // Without await here, a rejection would slip past the catch below.
        await this.openDeliveryService(location.delivery_external_link);
      } else if (await this.resetWarning.allowsChange(location.tes_cus_nr, mode)) {
        await this.takeOrderTo(location, mode, destination);
      }
    } catch (error) {
      this.log.error('MenuLocationComponent.selectLocation', location.label, error);
      this.snackBar.showFailure();
    }
  }

  private async openDeliveryService(link: string): Promise<void> {
    if (!/^https?:/i.test(link)) {
      throw new Error(`no web address: ${link}`);
    }
    const settings = await this.webshop.getWebshopSettingsDataModel();
    await this.externalLinks.RouteToExternalLinks(link, settings.information_text_when_leaving);
  }

  private async takeOrderTo(
    { model }: WebshopLocationViewModel,
    mode: WebShopMode,
    { zip, city }: Destination,
  ): Promise<void> {
    if (mode === WebShopMode.OrderToTable) {
      // Only a table's code says which table it is.
      this.webshop.resetWebshopService();
      await this.router.navigateByUrl('/menuservice');
      return;
    }
    // The list may have been on the screen since yesterday.
    const now = new Date();
    // Built from the same moment as the check below, so the notice shows the hours that the
    // decision rests on.
    const location = new WebshopLocationViewModel(model, mode, now);
    // A mode without service hours counts as open. With hours from 11:00, pickup at 10:00 brings
    // the notice, while at 23:00 the location has opened and the order goes on.
    const isOpen = !definitionOf(mode)?.serviceHours || model.hasOpened(now, mode);
    const goesOn =
      isOpen ||
      (await this.serviceTimeNotice.open({
        isLocationOpen: location.open,
        locationOpenDays: location.openDays,
        serviceMode: mode,
      }));
    if (!goesOn) {
      return;
    }
    // Noted before the wait, to be compared after it.
    const page = this.router.url;
    await this.webshop.setServiceLocationInfo(location, zip, city);
    // The call may end without an error and still not take the location, so the number is the
    // proof.
    if (this.webshop.locationID !== location.tes_cus_nr) {
      throw new Error('the order has not taken over the location');
    }
    // A customer's account may take its time to answer, and the guest may have gone elsewhere.
    if (this.router.url !== page) {
      // Only the navigation is dropped; the order keeps its new location.
      return;
    }
    if (mode === WebShopMode.Webvoucher) {
      this.webshop.tryAndRouteToSingleVariableWebvoucher();
    } else {
      await this.router.navigateByUrl('/menugroup');
    }
  }
}
