import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { ServiceMode } from '../../core/enumerations';
import { productFeatures } from '../../core/product-features';
import { CoreLogService } from '../../core/log/core-log.service';
import { AppStart } from '../product/app-start';
import { FeatureServices } from './feature-services';
import { RootOverlay } from '../page/root-overlay';
import { RouterHelperService } from '../routing/router-helper.service';
import { forgetStartParameters } from '../routing/start-parameters';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import { leaveLink, linkedMenu } from '../../webshop/order/menu-link';
import { DeviceEvents } from './device-events';
import { TableReturn } from './table-return';

/** A number that is present and not negative, else none. */
function naturalNumber(text: string | null): number | null {
  const value = text ? Number(text) : NaN;
  return value >= 0 ? value : null;
}

/** The value as it stands in the address, cut at a further "=". */
function rawValue(name: string): string {
  const pairs = window.location.search.slice(1).split('&');
  return pairs.map((pair) => pair.split('=')).find(([key]) => key === name)?.[1] ?? '';
}

/** Set in a tab whose link could not be followed for lack of an answer. A reload tries again. */
const failedLinkKey = 'failedLink';

function rememberFailedLink(): void {
  try {
    sessionStorage.setItem(failedLinkKey, '');
  } catch {
    // In a browser that refuses all storage, the guest has to open the link again.
  }
}

function hasLinkFailed(): boolean {
  try {
    const hasFailed = sessionStorage.getItem(failedLinkKey) !== null;
    sessionStorage.removeItem(failedLinkKey);
    return hasFailed;
  } catch {
    return false;
  }
}

/** Start addresses of the guest's products: payment return, invitation, jump, basket. */
@Service()
export class GuestStart extends AppStart {
  private readonly log = inject(CoreLogService);
  private readonly router = inject(Router);
  private readonly routerHelper = inject(RouterHelperService);
  private readonly features = inject(FeatureServices);
  private readonly snackBar = inject(SnackBarService);
  private readonly overlay = inject(RootOverlay);
  private readonly deviceEvents = inject(DeviceEvents);
  private readonly tableReturn = inject(TableReturn);

  followDevice(): void {
    this.deviceEvents.follow();
  }

  begin(query: URLSearchParams): void {
    const isRetry = hasLinkFailed();
    // The link of a menu stays in the address. After a reload the order itself finds the menu again.
    const isKeptLink = linkedMenu() !== null && !!history.state?.navigationId && !isRetry;
    const type = isKeptLink ? null : query.get('type');
    // A "+" in a token is no blank.
    const token = new URLSearchParams(location.search.replaceAll('+', '%2B')).get('token');
    if ((type === 'checkout' || type === 'checkout_ih') && token !== null) {
      void this.overlay.during(this.returnFromPayment(token, type === 'checkout_ih'));
    } else if (type === 'groupcode' && productFeatures().pushHub) {
      this.openInvitation(query);
    } else if (type === 'jump') {
      void this.jump(naturalNumber(query.get('ser')), naturalNumber(query.get('loc')));
    }
    if (token !== null && query.has('hash')) {
      void this.features
        .webshop()
        .then((webshop) => webshop.UseFixedBasket(rawValue('token'), rawValue('hash')));
    } else if (type === null) {
      this.tableReturn.TryGetBackToStoredTableOrGroup().catch((error) => {
        this.log.error('AppComponent.ngOnInit', 'TryGetBackToStoredTableOrGroup catch', error);
      });
    }
  }

  private async returnFromPayment(token: string, isAtTable: boolean): Promise<void> {
    const tag = 'APPComponent.ngOnInit';
    let step = 'GetStoredCheckoutPaymentModel';
    try {
      const payments = await this.features.paymentReturn();
      const answer = await payments.answerTo(token);
      // Until the answer is there, a reload asks again.
      forgetStartParameters('type', 'token');
      if (answer && answer.done !== 'DoAction') {
        return await (await this.features.checkout()).ShowFinalResult(answer);
      }
      if (answer) {
        this.log.error(tag, 'checkout: The payment was not finished.');
        this.snackBar.showFailure();
      }
      step = 'back to the table';
      if (isAtTable) {
        await this.tableReturn.fromUnfinishedPayment();
      } else if (!answer) {
        await this.tableReturn.TryGetBackToStoredTableOrGroup().catch(() => undefined);
      }
    } catch (error) {
      this.log.error(tag, 'checkout: _checkoutService.' + step, error);
      // The guest has just paid and must be told that the result could not be read.
      this.snackBar.showFailure();
      if (isAtTable) {
        // The table's bill shows what is still open. A failure is logged where it happens.
        await this.tableReturn.TryGetBackToStoredTableOrGroup().catch(() => undefined);
      }
    }
  }

  private openInvitation(query: URLSearchParams): void {
    this.routerHelper.setRouteTargetDataByKey('groupcode', query.get('groupcode'));
    this.routerHelper.setRouteTargetDataByKey('location', Number(query.get('loc')) || 0);
    this.routerHelper.setRouteTargetDataByKey('groupname', query.get('groupname'));
    this.routerHelper.setRouteTargetDataByKey('groupcreator', query.get('groupcreator'));
    void this.router.navigateByUrl('/groupOrderInvite');
  }

  private async jump(service: number | null, location: number | null): Promise<void> {
    const isOffered = service !== ServiceMode.OrderToTable || productFeatures().pushHub;
    const isKnown = service !== null && service in ServiceMode;
    const mode = isKnown && isOffered ? (service as ServiceMode) : null;
    const webshop = await this.features.webshop();
    const isConfirmed = await webshop.confirmLink(mode, location);
    if (isConfirmed === undefined) {
      return rememberFailedLink();
    }
    if (linkedMenu() === null) {
      leaveLink();
    }
    if (!isConfirmed) {
      return;
    }
    await webshop.openWarningResetBasketDialogIfNeed(location, mode, (goOn) => {
      if (goOn) {
        webshop.navigateToWebshop(mode, location);
      } else {
        leaveLink();
      }
    });
  }
}
