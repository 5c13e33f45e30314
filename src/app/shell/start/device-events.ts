import { inject, Service } from '@angular/core';
import { filter, first } from 'rxjs';
import { CoreCOMService } from '../../core/environment/core-com.service';
import type { IFCMNotificationData } from '../../core/environment/push-messaging';
import { ContentType, WebShopMode } from '../../core/enumerations';
import { productFeatures } from '../../core/product-features';
import { CoreLogService } from '../../core/log/core-log.service';
import { afterFirstScreen } from '../../core/utilities/after-first-screen';
import { whileInSight } from '../../core/views/while-in-sight';
import {
  BottomSheetHelperService,
  SheetRef,
} from '../../dialogs/sheet/bottom-sheet-helper.service';
import { DataSynchronizer } from '../../store/data-synchronizer';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
import { TableSummary } from '../../webshop/order/table-summary';
import { CoreUpdateService } from './core-update.service';
import { FeatureServices } from './feature-services';
import { HomeReadyService } from '../routing/home-ready.service';
import { NavigationHelper } from '../routing/navigation-helper';
import { RootOverlay } from '../page/root-overlay';
import { ProductPreload } from './product-preload';
import { TableReturn } from './table-return';

/** How often, in milliseconds, an open browser tab looks whether a synchronisation is due. */
const tabCheck = 300_000;
/** A pause shorter than this leaves the table connection untouched. */
const pauseDelay = 5000;

const reconnectDialog = () => import('../../inhouse/table/reconnect-dialog.component');

interface ContentReference {
  ContentType?: string | number;
  ContentID?: string | number;
}

/** How the guest's products answer to the device: its pauses, its network, its messages. */
@Service()
export class DeviceEvents {
  private readonly log = inject(CoreLogService);
  private readonly helper = inject(ObjObsInjectHelper);
  private readonly environment = inject(CoreCOMService).environment;
  private readonly features = inject(FeatureServices);
  private readonly bottomSheet = inject(BottomSheetHelperService);
  private readonly homeReady = inject(HomeReadyService);
  private readonly navigationHelper = inject(NavigationHelper);
  private readonly overlay = inject(RootOverlay);
  private readonly productPreload = inject(ProductPreload);
  private readonly tableReturn = inject(TableReturn);
  private readonly tableSummary = inject(TableSummary);
  private readonly updateService = inject(CoreUpdateService);

  private lastOnline = this.environment.networkInformation.isOnline;
  /** A seat that is still being left cannot be taken again. */
  private leaving?: Promise<void>;
  private onPauseDelay?: ReturnType<typeof setTimeout>;
  private reconnectDialog?: SheetRef<unknown>;

  constructor() {
    // Preloaded, because this sheet opens when the device is offline.
    afterFirstScreen()
      .then(reconnectDialog)
      .catch(() => undefined);
  }

  follow(): void {
    const { events } = this.environment;
    events.deviceReady.pipe(first()).subscribe(() => this.onDeviceReady());
    events.pause.subscribe(() => this.onPause());
    events.resume.subscribe(() => void this.onResume());
    events.online.subscribe(() => void this.onOnline());
    events.offline.subscribe(() => {
      this.leaving = this.onOffline();
    });
    // First, because a table link that came along with a payment's return waits for it.
    events.externIntent
      // In browsers a payment returns by the start address, which is read elsewhere.
      .pipe(filter((link) => this.environment.client.isMobile && link.includes('type=checkout')))
      .subscribe((link) => void this.returnFromPayment(link));
    events.externIntent
      // The table's code is loaded only for a table link.
      .pipe(filter((link) => productFeatures().pushHub && link.includes('type=QRcodescanner')))
      .subscribe((link) => void this.tableSummary.expect(this.openTable(link)));
    void this.isBackFromPayment(0);
    this.synchronize();
    this.followTab();
  }

  private onDeviceReady(): void {
    this.homeReady.homeready.pipe(first()).subscribe(() => {
      void this.productPreload.run();
      this.followPushMessages();
    });
  }

  private followPushMessages(): void {
    const { firebaseCloudMessaging, isNewFCMUsed, notification } = this.environment;
    firebaseCloudMessaging.onNotification().subscribe((message) => {
      const { ContentType, ContentID } = message.data as ContentReference;
      if (isNewFCMUsed) {
        this.createLocalNotification(message);
      } else if (ContentType === undefined || ContentID === undefined) {
        return;
      } else if (message.wasTapped) {
        this.openContent({ ContentType, ContentID });
      } else {
        this.createLocalNotification(message, { ContentType, ContentID });
      }
    });
    notification.observeClick().subscribe(({ data }) => this.openContent(data ?? {}));
  }

  private openContent(reference: ContentReference): void {
    if (reference.ContentType !== undefined) {
      void this.navigationHelper.tryNavigateToContent(
        Number(reference.ContentType) as ContentType,
        Number(reference.ContentID) || undefined,
      );
    }
  }

  private createLocalNotification(message: IFCMNotificationData, data?: ContentReference): void {
    const { title, body } = message.notification ?? {};
    if (title) {
      this.environment.notification.globalCustomData(title, body ?? '', { ...data }, true);
    }
  }

  /** An old link that a phone hands over along with a payment's return leads nowhere. */
  private async openTable(link: string): Promise<void> {
    if (!(await this.overlay.during(this.isBackFromPayment()))) {
      await this.openLink(link);
    }
  }

  private async openLink(link: string): Promise<void> {
    try {
      await (await this.features.inHouseOrder()).onExternIntent(link);
    } catch (error) {
      const text = 'inHouseOrderService.onExternIntent(catch)';
      this.log.error('AppComponent.ngOnInit', text, error);
    }
  }

  private async returnFromPayment(link: string): Promise<void> {
    try {
      const payments = await this.features.paymentReturn();
      await this.overlay.during(payments.onExternIntent(link));
    } catch (error) {
      this.log.error('AppComponent.ngOnInit', 'paymentReturn.onExternIntent(catch)', error);
    }
  }

  /** Asks for the result of a payment that is still open; a browser's guest can reload the page. */
  private async isBackFromPayment(since?: number): Promise<boolean> {
    return (
      this.environment.client.isMobile && (await this.features.paymentReturn()).askAgain(since)
    );
  }

  private onPause(): void {
    this.onPauseDelay = setTimeout(() => {
      this.onPauseDelay = undefined;
      void this.features.inHouseOrder().then((table) => table.Pause());
    }, pauseDelay);
  }

  private async onResume(): Promise<void> {
    clearTimeout(this.onPauseDelay);
    this.onPauseDelay = undefined;
    this.synchronize();
    void this.isBackFromPayment();
    (await this.features.webshop()).restoreFromValueStorage();
    (await this.features.inHouseOrder()).Resume();
  }

  private async onOffline(): Promise<void> {
    this.lastOnline = false;
    const isSeated = this.tableSummary.current().place_no > 0;
    const webshop = await this.features.webshop();
    if (webshop.getServiceMode() !== WebShopMode.OrderToTable) {
      return;
    }
    // The sheet cannot be closed, and a guest without a seat has nothing to wait for.
    if (isSeated) {
      await this.openReconnectDialog().catch((error) =>
        this.log.error('AppComponent.onOffline', 'openReconnectDialog', error),
      );
    }
    const table = await this.features.inHouseOrder();
    // Leaving resets the order, so the mode is set again only afterwards.
    await table.leaveTable(false);
    await webshop.setServiceMode(WebShopMode.OrderToTable);
  }

  private async onOnline(): Promise<void> {
    const wasOffline = !this.lastOnline;
    this.lastOnline = true;
    this.helper.quendoServer.Auth.SignInAnonymousOrNobodyIfNeed()?.catch(() => undefined);
    this.synchronize();
    this.closeReconnectDialog();
    const isBackFromPayment = this.isBackFromPayment();
    if (wasOffline && !this.updateService.has_checked) {
      void this.updateService.check(false);
    }
    await Promise.allSettled([this.leaving]);
    try {
      const isAtTable = await this.tableReturn.TryGetBackToStoredTableOrGroup();
      if (await isBackFromPayment) {
        return;
      }
      if (isAtTable) {
        await (await this.features.inHouseOrder()).openInHauseLandingPage();
      } else if (isAtTable === false) {
        await this.tableReturn.tellOfClosedTable();
      }
    } catch (error) {
      this.log.error('AppComponent.onOnline', 'TryGetBackToStoredTableOrGroup catch', error);
    }
  }

  private async openReconnectDialog(): Promise<void> {
    this.closeReconnectDialog();
    const { ReconnectDialogComponent } = await reconnectDialog();
    // Only a new connection closes the sheet, and that may have come meanwhile.
    if (!this.lastOnline) {
      this.reconnectDialog = this.bottomSheet.open(ReconnectDialogComponent, {
        autoFocus: false,
        disableClose: true,
      });
    }
  }

  private closeReconnectDialog(): void {
    this.reconnectDialog?.dismiss();
    this.reconnectDialog = undefined;
  }

  /** A browser tab is never resumed, but may stay open for days. Its start has read everything. */
  private followTab(): void {
    if (!this.environment.client.isMobile) {
      DataSynchronizer.last_complete_synchronize_with_server = new Date();
      whileInSight(tabCheck).subscribe(
        () => void DataSynchronizer.CompleteSynchronizeWithServer(this.helper, false),
      );
    }
  }

  private synchronize(): void {
    if (this.environment.client.isMobile) {
      void DataSynchronizer.CompleteSynchronizeWithServer(this.helper, false).then(() =>
        DataSynchronizer.SendOpinions(this.helper),
      );
    }
  }
}
