/*
 * Lists the service calls of the table as tiles and carries out the one that is tapped. A call
 * with a link opens that link; another one is confirmed by the guest, sent to the hub as a
 * message, and answered with a success or a failure sheet. One flag spans the whole course, from
 * the tap through the question to the reply, so a second tap meanwhile does nothing. A refused or
 * failed message ends in the failure sheet, while errors from the other steps end in the snack
 * bar.
 */
import { Component, inject } from '@angular/core';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { CoreLogService } from '../../core/log/core-log.service';
import { CoreImageDirective } from '../../core/pictures/core-image.directive';
import { SwipeDirective } from '../../core/views/swipe.directive';
import { TileComponent } from '../../core/widgets/tile.component';
import {
  ConfirmationData,
  ConfirmationModalDialogComponent,
} from '../../dialogs/generic/confirmation-modal-dialog.component';
import {
  SecureCheckData,
  SecureCheckDialogComponent,
} from '../../dialogs/generic/secure-check-dialog.component';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import {
  BottomSheetHelperService,
  SheetHeight,
} from '../../dialogs/sheet/bottom-sheet-helper.service';
import { ExternalLinksSettingsService } from '../../dialogs/terms/external-links-settings.service';
import { HubRequestStatus } from '../../server/table-records';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';
import { SubheaderComponent } from '../../shell/page/subheader.component';
import { injectSwipeBack } from '../../shell/routing/inject-swipe-back';
import type { ServiceCallDataModel } from '../../store/models/service-call';
import { followed } from '../landing/followed';
import { TableActions } from '../landing/table-actions';
import { InHouseOrderService } from '../table/in-house-order.service';
import { ServiceCallService } from '../landing/service-call.service';

const success: ConfirmationData = {
  title: 'phServiceCall_Success_Title',
  buttonText: 'phServiceCall_Button',
  icon: true,
};

const failure: SecureCheckData = {
  title: 'phServiceCall_Fail_Title',
  description: '',
  buttonTextAccept: 'phServiceCall_Button',
  icon: 'tessaro-achtung.svg',
};

/** Calls the staff to the table. */
@Component({
  selector: 'app-serviceCall',
  imports: [
    CoreImageDirective,
    LangKeyDirective,
    SubheaderComponent,
    SwipeDirective,
    TileComponent,
  ],
  providers: [OverlaySpinnerService],
  template: `
    <qd-subheader [hasContent]="true"><h1 langkey="phServiceCall_Title"></h1></qd-subheader>
    <div class="page" (swipeRight)="SwiperNavigateBack()">
      <div class="intro"><p langkey="phServiceCall_Description"></p></div>
      <div class="tiles">
        @for (call of ServiceCalls(); track call.id) {
          @let hasImage = call.last_image_update_at_ymd > 0;
          <button
            qd-tile
            [class.pictured]="hasImage"
            [heading]="call.label"
            [text]="call.description"
            [position]="$index"
            (click)="OpenDialog(call)"
          >
            @if (hasImage) {
              <span class="photo" aria-hidden="true">
                <img class="qd_image" alt="Image" [src]="call.image_photo" />
              </span>
            }
          </button>
        }
      </div>
    </div>
  `,
  styleUrl: '../landing/tile-page.scss',
  styles: `
    .photo {
      flex: none;
      // On the narrowest phones the picture makes room for long words.
      width: min(var(--sign) * 16 / 9, 100vw - 215px);
    }
    @media (width < 785px) {
      .pictured {
        --tile-text: none;
      }
    }
  `,
})
export class ServiceCallComponent {
  private readonly log = inject(CoreLogService);
  private readonly bottomSheet = inject(BottomSheetHelperService);
  private readonly snackBar = inject(SnackBarService);
  private readonly externalLinks = inject(ExternalLinksSettingsService);
  /**
   * Comes from this component's own providers, so the page has its own instance.
   */
  private readonly overlay = inject(OverlaySpinnerService);
  private readonly actions = inject(TableActions);
  private readonly inHouseOrder = inject(InHouseOrderService);
  private readonly service = inject(ServiceCallService);
  /**
   * A plain field is enough, since the template does not show it.
   */
  private isCalling = false;

  protected readonly SwiperNavigateBack = injectSwipeBack();
  /**
   * Has to stand below the service field: fields are set in order, and the first argument reads
   * the service at once. The function is there to fetch the list.
   */
  protected readonly ServiceCalls = followed(this.service.ObserveServiceCallsChanges, () =>
    this.service.GetServiceCalls(),
  ).value;

  protected async OpenDialog(call: ServiceCallDataModel): Promise<void> {
    if (this.isCalling) {
      return;
    }
    // Set before the first await, so two taps in quick succession cannot both get past the check
    // above.
    this.isCalling = true;
    try {
      // A link of blanks counts as none. In the other branch askAndSend() is already running when
      // the overlay receives its promise, so the overlay's span includes the question to the
      // guest.
      await (call.url?.trim()
        ? this.externalLinks.RouteToExternalLinks(call.url, true)
        : this.overlay.during(this.askAndSend(call)));
    } catch (error) {
      // Reached when the link, the question or the opening of a sheet fails. A failed message does
      // not get here, because send() turns it into false.
      this.log.error('ServiceCallComponent.OpenDialog', 'catch', error);
      this.snackBar.showFailure();
    } finally {
      // Runs after a refusal by the guest and after an error too; without it the tiles would stay
      // dead until the page is opened anew.
      this.isCalling = false;
    }
  }

  private async askAndSend(call: ServiceCallDataModel): Promise<void> {
    const agrees = await this.actions.ask({
      title: 'phServiceCall_SecureCheckDialog_Title',
      // The question shows the German description, or an empty text if there is none.
      description: () => call.description_de ?? '',
      buttonTextAccept: 'phServiceCall_SecureCheckDialog_AcceptBtn_Label',
      buttonTextDeny: 'phServiceCall_SecureCheckDialog_DenyBtn_Label',
      icon: 'tessaro-achtung.svg',
    });
    // The guest's no ends the course without a sheet, a log entry or a message to the hub.
    if (!agrees) {
      return;
    }
    // A message of blanks gives way to the German label. The trimmed form serves only for the
    // check: a text with blanks around it is sent as it stands.
    if (await this.send(call.pos_message?.trim() ? call.pos_message : call.label_de)) {
      const options = { data: success, panelClass: SheetHeight.medium };
      // The sheet is not waited for, so the tiles can be used again once it has been opened.
      this.bottomSheet.open(ConfirmationModalDialogComponent, options);
    } else {
      this.bottomSheet.open(SecureCheckDialogComponent, { data: failure });
    }
  }

  /**
   * Gives true only for the status Okay. A refusal and a thrown error both give false, so the
   * caller has one case of failure to show; the log keeps them apart by its texts.
   */
  private async send(message: string): Promise<boolean> {
    const tag = 'ServiceCallComponent.OpenDialog';
    try {
      const { status } = await this.inHouseOrder.ServiceCall({ message });
      if (status !== HubRequestStatus.Okay) {
        this.log.error(tag, 'ServiceCall refused', status);
      }
      return status === HubRequestStatus.Okay;
    } catch (error) {
      this.log.error(tag, 'ServiceCall', error);
      return false;
    }
  }
}
