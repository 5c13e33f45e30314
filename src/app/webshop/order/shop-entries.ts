import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import { VoucherServiceType, WebShopMode } from '../../core/enumerations';
import { CoreLogService } from '../../core/log/core-log.service';
import { CoreUtils } from '../../core/utilities/core-utils';
import { ProductService } from '../../menu/catalogue/product.service';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import {
  FixedBasket,
  FixedBasketRequest,
  FixedBasketResponse,
} from '../../store/models/fixed-basket';
import { ProductUsingType } from '../../store/models/product';
import { forgetStartParameters } from '../../shell/routing/start-parameters';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
import { Basket } from './basket';
import { leaveLink } from './menu-link';
import { OrderChoice } from './order-choice';
import { OrderRestore } from './order-restore';
import { OrderState } from './order-state';
import { OrderTerms } from './order-terms';

/** What the error page tells. */
export enum BasketError {
  /** Paid already, or out of date. */
  noBasket = 0,
  tryAgainLater = 1,
}

/** Ways into the shop on which the guest has less to choose. */
@Service()
export class ShopEntries {
  private readonly log = inject(CoreLogService);
  private readonly router = inject(Router);
  private readonly snackBar = inject(SnackBarService);
  private readonly api = inject(ObjObsInjectHelper).quendoServer.Api;
  private readonly products = inject(ProductService);
  private readonly state = inject(OrderState);
  private readonly choice = inject(OrderChoice);
  private readonly terms = inject(OrderTerms);
  private readonly basket = inject(Basket);
  private readonly restore = inject(OrderRestore);

  /** Whether a link still leads to an offer; undefined after a failure. The guest is told of both. */
  async confirmLink(
    mode: WebShopMode | null,
    location: number | null,
  ): Promise<boolean | undefined> {
    try {
      const isOffered = mode === null || (await this.terms.confirmLink(mode, location));
      if (!isOffered) {
        leaveLink();
      }
      return isOffered;
    } catch (error) {
      this.log.error('WebshopService.confirmLink', 'catch', error);
      this.snackBar.showFailure();
      return undefined;
    }
  }

  /** Opens the first page on which the guest still has something to choose. */
  async navigateToWebshop(mode: WebShopMode | null, location: number | null): Promise<void> {
    try {
      await firstValueFrom(this.restore.fullyLoaded);
      void this.router.navigateByUrl(await this.firstPage(mode, location));
    } catch (error) {
      this.log.error('WebshopService.navigateToWebshop', 'catch', error);
      this.snackBar.showFailure();
    }
  }

  /** Where the guest sets a voucher's price, its page is all there is to see. */
  async tryAndRouteToSingleVariableWebvoucher(): Promise<void> {
    if (this.state.serviceMode() !== WebShopMode.Webvoucher) {
      return;
    }
    const tag = 'WebshopService.tryAndRouteToSingleVariableWebvoucher';
    const { locationID } = this.state.place();
    // A guard that leads here stops a navigation, whose place in the history passes on.
    const replaceUrl = this.router.currentNavigation()?.extras.replaceUrl;
    try {
      const [voucher] = await this.products.GetProductsByFilter(
        locationID!,
        this.state.sortiment(),
        ({ deleted, saleable, usingtype, price }) =>
          !deleted && saleable && usingtype === ProductUsingType.Webvoucher && !price,
      );
      if (voucher) {
        void this.router.navigate(['/menudetail', -1, voucher.id, locationID], { replaceUrl });
        return;
      }
      this.log.error(tag, 'Could not find a variable Webvoucher');
    } catch (error) {
      this.log.error(tag, 'me._productService.GetProductsByFilter', error);
    }
    this.snackBar.showFailure();
  }

  /** Loads a basket that was put together elsewhere, and only that is to be paid. */
  async UseFixedBasket(token: string, hash: string): Promise<void> {
    void this.router.navigateByUrl('/load');
    await firstValueFrom(this.restore.fullyLoaded);
    if (!this.state.allowBasketModification()) {
      // It may have been paid since.
      this.choice.resetWebshopService();
    }
    const error = await this.loadFixedBasket(token, hash);
    // Replaces the empty loading page in the history, so that no step back ends there.
    const open = (page: string) => this.router.navigateByUrl(page, { replaceUrl: true });
    if (error !== undefined || !(await open('/webshop'))) {
      void open(`/fixedBasketError/${error ?? BasketError.tryAgainLater}`);
    }
  }

  GetBasketFromServer(token: string, hash: string): Promise<FixedBasketResponse> {
    const now = new Date();
    const request = Object.assign(new FixedBasketRequest(token, hash), {
      changes_since_ymd: CoreUtils.GetYMDFromMoment(now),
      changes_since_hms: CoreUtils.GetHMSFromMoment(now),
    });
    return this.api.RequestData(
      'WebshopService.GetBasketFromServer',
      FixedBasketResponse,
      'reservation/GetBasket',
      request,
    );
  }

  private async firstPage(mode: WebShopMode | null, location: number | null): Promise<string> {
    const { lines, place, serviceMode } = this.state;
    if (lines().length && (mode !== serviceMode() || location !== place().locationID)) {
      // The guest has agreed to another order, which begins with an empty basket.
      this.choice.resetWebshopService();
    }
    if (mode === null) {
      return '/menuservice';
    }
    await this.choice.setServiceMode(mode, false, null);
    // The location that delivers depends on the address.
    if (location === null || mode === WebShopMode.Delivery) {
      return '/menulocation';
    }
    await this.choice.setServiceLocationByID(location);
    return '/menugroup';
  }

  private async loadFixedBasket(token: string, hash: string): Promise<BasketError | undefined> {
    const tag = 'WebshopService.UseFixedBasket';
    let step = 'GetBasketFromServer Could not retrieve Basket';
    let error = BasketError.noBasket;
    let fixed: FixedBasket | undefined;
    try {
      const { basket } = await this.GetBasketFromServer(token, hash);
      [fixed] = basket!;
      if (!fixed) {
        // Guests go on with their own order, which a reload must not interrupt again.
        forgetStartParameters('token', 'hash');
        return error;
      }
      // Not before: a link that leads nowhere must not cost guests their own basket.
      this.choice.resetWebshopService();
      step = 'setServiceMode';
      await this.choice.setServiceMode(WebShopMode.Webvoucher, false, VoucherServiceType.Order);
      step = '_productService.RefreshLocationProductData';
      await this.products.RefreshLocationProductData(fixed.location, this.state.sortiment());
      step = 'setServiceLocationByID';
      error = BasketError.tryAgainLater;
      await this.choice.setServiceLocationByID(fixed.location);
      await this.fill(fixed);
      return undefined;
    } catch (reason) {
      this.log.error(tag, step, reason);
      if (fixed) {
        // Nothing of it stays but the way back to where it came from.
        this.choice.resetWebshopService();
        this.state.changePlace({ returnURLBasket: fixed.urlBasket });
      }
      return error;
    }
  }

  /** A product that is gone is left out, and the guest is told that something failed. */
  private async fill({ items, ...fixed }: FixedBasket): Promise<void> {
    this.choice.toggleFixedMode(true);
    this.state.changePlace({
      addPurchaseOrderToken: fixed.token,
      returnURLSuccess: fixed.urlTrue,
      returnURLFail: fixed.urlFalse,
      returnURLBasket: fixed.urlBasket,
    });
    this.state.orderComment.set(fixed.comment);
    let isComplete = Array.isArray(items);
    if (!isComplete) {
      this.log.error('WebshopService.UseFixedBasket', 'addItemToShippingCart', 'no items');
    }
    for (const { id, count, valid_date_ymd, variable_price, comment } of isComplete ? items : []) {
      const configuration = { count, valid_date: valid_date_ymd, variable_price, comment };
      try {
        await this.basket.add(fixed.location, id, configuration);
      } catch (error) {
        this.log.error('WebshopService.UseFixedBasket', 'addItemToShippingCart', error);
        isComplete = false;
      }
    }
    if (!isComplete) {
      this.snackBar.showFailure();
    }
  }
}
