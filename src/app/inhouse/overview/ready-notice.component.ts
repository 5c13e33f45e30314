/*
 * Tells the guest by which channel she will be notified and lets her change the phone number. The
 * chain starts at the table of the order service: it yields the customer, the customer yields the
 * channel, and for SMS the number is then fetched from the hub and put into the text. A separate
 * check of the settings decides whether anything is shown at all. After a change of number nothing
 * is set here by hand; the text follows the next customer record.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { catchError, EMPTY, from, of, switchMap } from 'rxjs';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { CoreLogService } from '../../core/log/core-log.service';
import { emphasized, fill } from '../../core/markup/fill';
import { MarkupPipe } from '../../core/markup/markup.pipe';
import type { SecureCheckData } from '../../dialogs/generic/secure-check-dialog.component';
import type { ChangePhoneNumberData } from '../../dialogs/phone/change-phone-number-dialog.component';
import { BottomSheetHelperService } from '../../dialogs/sheet/bottom-sheet-helper.service';
import { NotificationType } from '../../server/table-records';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';
import { WebshopService } from '../../webshop/order/webshop.service';
import { TableActions } from '../landing/table-actions';
import { InHouseOrderService } from '../table/in-house-order.service';
import { customerOf, usesReadyNotices } from '../table/table-views';

/**
 * Wording by channel; any other one falls back to the text for no notification.
 */
const texts: Partial<Record<NotificationType, string>> = {
  [NotificationType.WebPush]: 'phInHouse_Push_Notification',
  [NotificationType.SMS]: 'phInHouse_SMS_Notification',
};

const changeFailed: SecureCheckData = {
  title: 'phChangePhoneNumber_Failed_Title',
  description: 'phChangePhoneNumber_Failed_Desc',
  buttonTextAccept: 'phGlobal_Continue',
  icon: 'tessaro-achtung.svg',
};

/** How the guest will hear that an order is ready; nothing where the location gives no notices. */
@Component({
  selector: 'qd-readynotice',
  imports: [InlineSVGDirective, MarkupPipe],
  providers: [OverlaySpinnerService],
  template: `
    @if (useTolvin() && customer()) {
      <span class="sign" inlineSVG="tessaro-handy-notification.svg"></span>
      <p [innerHTML]="label() | markup"></p>
      @if (isSMS()) {
        <button
          type="button"
          class="qd-icon-button"
          [attr.aria-label]="language.value('phChangePhoneNumber_Title')"
          (click)="ChangePhoneNumber()"
        >
          <span inlineSVG="edit_Fill.svg"></span>
        </button>
      }
    }
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: var(--space-3);
      padding: var(--space-3);
      border-radius: var(--corner-small);
      background: var(--app-tint);
      font: var(--type-note);
    }
    :host(:empty) {
      display: none;
    }
    .sign {
      width: var(--space-8);
    }
    p {
      flex: 1;
    }
    button {
      flex: none;
      margin: calc(-1 * var(--space-2));
    }
  `,
})
export class ReadyNoticeComponent {
  private readonly log = inject(CoreLogService);
  private readonly bottomSheet = inject(BottomSheetHelperService);
  /**
   * An instance of its own, provided by this component.
   */
  private readonly overlay = inject(OverlaySpinnerService);
  private readonly actions = inject(TableActions);
  private readonly webshop = inject(WebshopService);
  private readonly inHouseOrder = inject(InHouseOrderService);
  protected readonly language = inject(CoreLanguageService);

  /** The key of what the sheet for a new number says. */
  readonly changeText = input('phInHouse_SMS_Notification');

  /**
   * False until the settings are read, so the notice does not flash up where it is not used. It
   * stays false if that read fails.
   */
  protected readonly useTolvin = signal(false);
  /** A new record with every read of the whole table, after which the number is asked for again. */
  protected readonly customer = computed(() => {
    // Without a table there is no customer, and the template stays empty.
    const table = this.inHouseOrder.Table();
    return table && customerOf(table, this.inHouseOrder.UserToken);
  });
  private readonly notificationTyp = computed(
    () => this.customer()?.notification_typ ?? NotificationType.NONE,
  );
  protected readonly isSMS = computed(() => this.notificationTyp() === NotificationType.SMS);
  /**
   * Runs for each new customer record. switchMap drops the answer to an older question, so a slow
   * reply cannot overwrite a newer number. Channels other than SMS give an empty number without a
   * request.
   */
  private readonly userPhoneNumber = toSignal(
    toObservable(this.customer).pipe(switchMap(() => (this.isSMS() ? this.readNumber() : of('')))),
    { initialValue: '' },
  );
  protected readonly label = computed(() =>
    this.withNumber(texts[this.notificationTyp()] ?? 'phInHouse_No_Notification'),
  );

  constructor() {
    // The constructor cannot wait, so the result arrives later through the signal.
    this.useNotification().then(
      (isUsed) => this.useTolvin.set(isUsed),
      (error) => this.log.error('ReadyNoticeComponent.useNotification', 'catch', error),
    );
  }

  /**
   * Ends quietly in two cases: the guest gave no number, or the change was accepted. A refused
   * change and an error both go on to the sheet that reports the failure.
   */
  protected async ChangePhoneNumber(): Promise<void> {
    try {
      const number = await this.askForNumber();
      // The order matters: without a number, setNotification is not called and no spinner appears.
      if (
        !number ||
        (await this.overlay.during(this.inHouseOrder.setNotification('SMS', number)))
      ) {
        return;
      }
    } catch (error) {
      // No return here: after logging, the guest still has to learn that the number was not
      // changed.
      this.log.error('ReadyNoticeComponent.ChangePhoneNumber', 'catch', error);
    }
    await this.actions.ask(changeFailed);
  }

  private withNumber(key: string): string {
    // The number is still empty until it has been read, and the text then appears without it.
    return fill(this.language.value(key), { phoneNumber: emphasized(this.userPhoneNumber()) });
  }

  private askForNumber(): Promise<string | undefined> {
    // The text comes from the input changeText, so the parent can word the question differently
    // from the notice itself.
    const description = this.withNumber(this.changeText());
    // The dialog is loaded only when it is needed. Dismissing it without a number is a normal
    // outcome, which the caller takes as no change.
    return this.bottomSheet.ask<ChangePhoneNumberData, string>(
      import('../../dialogs/phone/change-phone-number-dialog.component').then(
        (file) => file.ChangePhoneNumberDialogComponent,
      ),
      { autoFocus: false, data: { title: 'phChangePhoneNumber_Title', description } },
    );
  }

  private async useNotification(): Promise<boolean> {
    const settings = await this.webshop.getWebshopSettingsDataModel();
    // Both have to be at hand: the settings are awaited first, and the location of the table is
    // read only after that.
    return usesReadyNotices(settings, this.inHouseOrder.TableData.location);
  }

  private readNumber() {
    return from(this.inHouseOrder.GetNotificationInfo()).pipe(
      catchError((error) => {
        this.log.error('ReadyNoticeComponent.readNumber', 'GetNotificationInfo', error);
        // Completes without a value, so the last known number stays. Because the error is caught
        // inside switchMap, the outer stream lives on and the next customer record asks again;
        // uncaught, it would make every later read of the signal throw.
        return EMPTY;
      }),
    );
  }
}
