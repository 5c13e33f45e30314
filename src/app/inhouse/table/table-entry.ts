import { inject, Service } from '@angular/core';
import { NavigationBehaviorOptions, Router } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import { AppEnvironmentConfig } from '../../../settings/app-environment-config';
import { SnackBarPanelClass, WebShopMode } from '../../core/enumerations';
import { ClientType } from '../../core/environment/client-info';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { CoreLogService } from '../../core/log/core-log.service';
import { CoreUtils } from '../../core/utilities/core-utils';
import { within } from '../../core/utilities/time-limit';
import type { WarningData } from '../../dialogs/generic/warning-dialog.component';
import { SnackBarMessage, SnackBarService } from '../../dialogs/messages/snack-bar.service';
import type { WebshopLocationViewModel } from '../../locations/data/location-view-models';
import { LocationService } from '../../locations/data/location.service';
import { ServiceTimeNotice } from '../../locations/sheets/service-time-notice';
import { RootOverlay } from '../../shell/page/root-overlay';
import { RouterHelperService } from '../../shell/routing/router-helper.service';
import { forgetStartParameters } from '../../shell/routing/start-parameters';
import { Basket } from '../../webshop/order/basket';
import { ResetWarning } from '../../webshop/order/reset-warning';
import { WebshopService } from '../../webshop/order/webshop.service';
import { DistanceCheck } from './distance-check';
import { InHouseOrderData, Seat } from './seat';
import { SeatCache } from './seat-cache';
import { TableCodes, TableQRCodeData } from './table-codes';
import { TableConnection } from './table-connection';
import { TableExit } from './table-exit';
import { TableHub } from './table-hub';
import { TableJoin } from './table-join';
import { invalidCode, TableSheets } from './table-sheets';

const unknownLocation: WarningData = {
  title: 'phInHouse_NoLocation_Warning_Title',
  content: 'phInHouse_NoLocation_Warning_Description',
  btnLabel: 'phInHouse_NoLocation_Warning_Button_Text',
};

const noPointOfSale: WarningData = {
  title: 'phInHouse_NoConnection_Title',
  content: 'phInHouse_NoConnection_Description',
  btnLabel: 'phInHouse_Cancel_Btn',
};

/** Milliseconds that a guest with a new table's link waits for the restaurant of the former one. */
const formerTablePatience = 8000;
/** The last table link that has started the app. */
const startLinkKey = 'TableStartLink';

/** The code in a table link whose query follows the mark; null for any other text. */
export function tableCodeOf(link: string, mark = '?'): string | null {
  const start = link.indexOf(mark);
  const [query] = link.slice(start + mark.length).split('#');
  const values = new URLSearchParams(query);
  return start >= 0 && values.get('type') === 'QRcodescanner' ? (values.get('QRcode') ?? '') : null;
}

/** Opens the installed app at a table. */
export function appLinkOf(code: string): string {
  const { IntentScheme } = AppEnvironmentConfig;
  return `${IntentScheme}://type=QRcodescanner&QRcode=${encodeURIComponent(code)}`;
}

/** From a scanned, typed or linked code to the table's landing page. */
@Service()
export class TableEntry {
  private readonly log = inject(CoreLogService);
  private readonly environment = inject(CoreCOMService).environment;
  private readonly overlay = inject(RootOverlay);
  private readonly router = inject(Router);
  private readonly routerHelper = inject(RouterHelperService);
  private readonly snackBar = inject(SnackBarService);
  private readonly locations = inject(LocationService);
  private readonly serviceTime = inject(ServiceTimeNotice);
  private readonly resetWarning = inject(ResetWarning);
  private readonly webshop = inject(WebshopService);
  private readonly basket = inject(Basket);
  private readonly cache = inject(SeatCache);
  private readonly codes = inject(TableCodes);
  private readonly connection = inject(TableConnection);
  private readonly distance = inject(DistanceCheck);
  private readonly exit = inject(TableExit);
  private readonly hub = inject(TableHub);
  private readonly join = inject(TableJoin);
  private readonly seat = inject(Seat);
  private readonly sheets = inject(TableSheets);
  private submission?: Promise<void>;
  /** Ends when the former link has led to its table's seat or first screen. */
  private opening?: Promise<void>;
  /** Counts the links: the guest sits where the last one leads. */
  private links = 0;

  async onExternIntent(link: string): Promise<void> {
    const { client, splashscreen } = this.environment;
    const code = tableCodeOf(link, client.isMobile ? '://' : '?');
    if (code === null) {
      return;
    }
    if (client.isMobile) {
      splashscreen.hide();
    } else if (!client.isBrowserSafari && !client.isBrowserMobileSafari) {
      try {
        window.open(appLinkOf(code), '_self');
      } catch (error) {
        this.log.error('InHouseOrderService.onExternIntent', 'open the app', error);
      }
    }
    const count = ++this.links;
    await this.opening;
    const isAtTable = ({ tableData }: InHouseOrderData) => tableData.qrCode === code;
    const isAllowed = await this.mayOpen(isAtTable, await this.isOldLink(link));
    if (count !== this.links) {
      return;
    }
    if (isAllowed) {
      this.opening = this.overlay.during(this.tryOpenTableCode(code));
      await this.opening;
    } else {
      // A reload would ask again.
      forgetStartParameters('type', 'QRcode');
    }
  }

  async tryOpenTableCode(code: string): Promise<void> {
    try {
      const table = await this.codes.GetTableQRCodeData(code);
      if (!table) {
        return this.sheets.OpenWarningNoLocation();
      }
      if (!(await this.locationOf(table))?.checkOpenTime(new Date())) {
        return this.sheets.OpenWarningLocationClosed();
      }
      await firstValueFrom(this.webshop.getFullyLoadedObservable);
      // A guest who types the code may write it in small letters.
      await this.exit.leaveFor(table.qrCode);
      await this.webshop.setServiceMode(WebShopMode.OrderToTable);
      const settings = await this.webshop.getWebshopSettingsDataModel();
      if (await this.join.TryUseCachedData(table.qrCode)) {
        await this.openInHauseLandingPage();
      } else if (settings.in_house_order?.grouporder?.is_active) {
        await this.handOver(code, '/orderModeSelector');
      } else if (!settings.payment_inhouse_without_order) {
        await this.handOver(code, '/inHouseUserNameRequest');
      } else {
        await this.submitTableCodeData(code, '');
      }
    } catch (error) {
      this.log.error('InHouseOrderService.tryOpenTableCode', 'catch', error);
      this.snackBar.showFailure();
    }
  }

  /** Ends on the landing page, in a sheet or in a message. A second call meanwhile starts nothing. */
  submitTableCodeData(code: string, nickname: string, checksOpening = true): Promise<void> {
    this.submission ??= this.submit(code, nickname, checksOpening)
      .catch((error) => {
        this.log.error('WebshopService.submitQRCodeData', 'try catch', error);
        this.snackBar.showFailure();
      })
      .finally(() => (this.submission = undefined));
    return this.submission;
  }

  async openInHauseLandingPage(options?: NavigationBehaviorOptions): Promise<void> {
    const { groupCode, tableData, userNickname } = this.seat.data();
    if (groupCode) {
      await this.router.navigateByUrl('/groupOrderServiceSelector', options);
    } else {
      await this.openInHauseServiceSelector(tableData.qrCode, userNickname, options);
    }
  }

  async openInHauseServiceSelector(
    code: string,
    nickname: string,
    options?: NavigationBehaviorOptions,
  ): Promise<void> {
    const isOtherTable = this.seat.data().tableData.qrCode !== code;
    // The router also answers false when the page is open already.
    const page = '/inHauseServiceSelector';
    if (!(await this.router.navigateByUrl(page, options)) && this.router.url !== page) {
      this.log.error('InHouseOrderService.openInHauseServiceSelector', 'navigation refused');
      throw new Error('navigation refused');
    }
    if (isOtherTable) {
      await this.submitTableCodeData(code, nickname);
    }
  }

  /** Asks the guest first when a basket or a seat elsewhere would be lost. */
  mayJoinGroup(code: string): Promise<boolean> {
    return this.mayOpen(({ groupCode }) => groupCode === code);
  }

  /**
   * Asks first when a basket or a seat elsewhere would be lost. A link that only comes again does
   * nothing then.
   */
  private async mayOpen(
    leadsTo: (seat: InHouseOrderData) => boolean,
    isOld = false,
  ): Promise<boolean> {
    const isElsewhere =
      this.seat.isHeld || (await this.overlay.during(this.returnToOtherSeat(leadsTo, isOld)));
    if (leadsTo(this.seat.data())) {
      return true;
    }
    return isOld
      ? !isElsewhere && !this.webshop.shippingCartItems.length
      : this.resetWarning.allowsChange(0, WebShopMode.OrderToTable);
  }

  /**
   * The link may have started the app, and the guest may still sit elsewhere. True also if that
   * restaurant cannot be reached.
   */
  private async returnToOtherSeat(
    leadsTo: (seat: InHouseOrderData) => boolean,
    isOld: boolean,
  ): Promise<boolean> {
    let isPatient = true;
    const isElsewhere = (seat: InHouseOrderData) =>
      isPatient && !this.seat.isHeld && !leadsTo(seat) && !seat.hasLeft;
    const getBack = async () => {
      // The join has logged why.
      const isOutOfReach = await this.join.TryGetBackToStoredTableOrGroup(isElsewhere).then(
        () => false,
        () => true,
      );
      if (this.seat.isHeld) {
        // What the guest has not ordered yet is asked about, too.
        await this.basket.flush();
      }
      return isOutOfReach || this.seat.isHeld;
    };
    const stored = isOld ? null : await this.cache.LoadCachedData().catch(() => null);
    if (!stored || leadsTo(stored)) {
      return getBack();
    }
    return within(formerTablePatience, getBack(), new Error('no answer in time')).catch(() => {
      isPatient = false;
      // Also ends the return that a phone's app begins at its start.
      this.connection.Disconnect().catch(() => undefined);
      return true;
    });
  }

  /** Android hands the link that started the app to every later start, too. */
  private async isOldLink(link: string): Promise<boolean> {
    const { client, events, valueStorage } = this.environment;
    if (client.type !== ClientType.android || link !== events.startLink) {
      return false;
    }
    // The same code may be scanned again in this run.
    events.startLink = undefined;
    const known = await valueStorage.get(0, startLinkKey).catch(() => undefined);
    await valueStorage.set(0, startLinkKey, link).catch(() => undefined);
    return link === known;
  }

  private async handOver(code: string, page: string): Promise<void> {
    this.routerHelper.setRouteTargetDataByKey('tablecode', code);
    // The page may be open already, for another table.
    const state = { tablecode: code };
    await this.router.navigateByUrl(page, { onSameUrlNavigation: 'reload', state });
  }

  private locationOf({ location }: TableQRCodeData): Promise<WebshopLocationViewModel | null> {
    // The lookup has logged why.
    return this.locations
      .GetWebshopLocationInfoViewModel(WebShopMode.OrderToTable, location)
      .catch(() => null);
  }

  private async submit(code: string, nickname: string, checksOpening: boolean): Promise<void> {
    const table = await this.codes.GetTableQRCodeData(code);
    const location = table && (await this.locationOf(table));
    if (!location) {
      this.sheets.warn(table ? unknownLocation : invalidCode, () => this.openServiceChoice());
    } else if (checksOpening && !location.checkOpenTime(new Date())) {
      this.openAvaliableServiceTime(location);
    } else {
      await this.initialInhausOrdering(code, nickname, location);
    }
  }

  private async initialInhausOrdering(
    code: string,
    nickname: string,
    location: WebshopLocationViewModel,
  ): Promise<void> {
    const tag = 'WebshopService.initialInhausOrdering';
    const { in_house_order } = await this.webshop.getWebshopSettingsDataModel();
    if (!in_house_order) {
      this.log.error(tag, 'no in_house_order in webshoSettings');
    } else if (
      in_house_order.check_gps &&
      !(await this.distance.ChecklocationDistance(location, in_house_order.gps_radius))
    ) {
      return;
    }
    try {
      const name = CoreUtils.IsNullOrWhiteSpace(nickname) ? await this.join.firstName() : nickname;
      await this.hub.signInToOrder();
      await this.connection.turns.run(() => this.connection.Connect(location.tes_cus_nr));
      if (!(await this.hub.ask('GetStatus')).has_pos_connection) {
        void this.connection.close();
        this.sheets.warn(noPointOfSale);
        return;
      }
      if ((await this.join.SetTableCode(code, name)).success) {
        return await this.openInHauseLandingPage();
      }
      this.log.error(tag, 'SetTableCode not success', code);
    } catch (error) {
      this.log.error(tag, 'SetTableCode.catch', error);
    }
    this.snackBar.ShowMessage(SnackBarMessage.scanAgain, SnackBarPanelClass.Error);
  }

  private openAvaliableServiceTime({ open, openDays }: WebshopLocationViewModel): void {
    const serviceMode = WebShopMode.OrderToTable;
    this.serviceTime.open({ isLocationOpen: open, locationOpenDays: openDays, serviceMode }).then(
      (goesOn) => goesOn && this.openServiceChoice(),
      () => this.snackBar.showFailure(),
    );
  }

  private openServiceChoice(): void {
    void this.router.navigateByUrl('/menuservice');
  }
}
