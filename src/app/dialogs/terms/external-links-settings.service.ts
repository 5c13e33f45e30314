/*
 * Opens addresses outside the app, either the configured link or one that the caller passes, and
 * shows a legal notice first where that is asked for. The settings are read at construction and
 * again after each change the store reports, and the copy in `known` lets a tap open its window
 * without waiting. Direct and confirmed openings both end in `open`, which falls back to a sheet.
 */
import { inject, Service } from '@angular/core';
import { ContentType } from '../../core/enumerations';
import { openOutside } from '../../core/environment/outside-links';
import { CoreLogService } from '../../core/log/core-log.service';
import {
  ExternalLinksSettingsDMKey,
  ExternalLinksSettingsViewModel,
} from '../../store/models/terms';
import { BottomSheetHelperService } from '../sheet/bottom-sheet-helper.service';
import type { ConfirmationData } from '../generic/confirmation-modal-dialog.component';
import { injectStore } from '../../store/inject-store';

/** The ways out of the app, with a legal notice in front where the company wants one. */
@Service()
export class ExternalLinksSettingsService {
  private readonly log = inject(CoreLogService);
  private readonly bottomSheet = inject(BottomSheetHelperService);
  private readonly store = injectStore(ContentType.ExternalLinksSettings);
  /** Loaded ahead, because browsers open a window only synchronously within a tap. */
  private known?: ExternalLinksSettingsViewModel | null;

  readonly ObserveChanges = this.store.ObserveChanges;

  constructor() {
    this.ObserveChanges.subscribe(() => void this.keepAtHand());
    void this.keepAtHand();
  }

  async GetExternalLinksSettings(): Promise<ExternalLinksSettingsViewModel | null> {
    try {
      const record = await this.store.GetObject(ExternalLinksSettingsDMKey);
      return record
        ? Object.assign(new ExternalLinksSettingsViewModel(), {
            url: record.url,
            useLegalNotice: record.use_legal_notice,
            legalTextDE: record.legal_text_de,
            legalTextEN: record.legal_text_en,
          })
        : null;
    } catch (error) {
      const tag = 'GetExternalLinksSettings.GetExternalLinksSettings';
      this.log.error(tag, 'GetObjectsByFilter', error);
      // Thrown on, so that callers can tell a failed read from a missing record, which gives
      // `null`.
      throw error;
    }
  }

  /** Without an address, the configured link with its own setting for the notice. */
  async RouteToExternalLinks(address = '', withNotice = false): Promise<void> {
    const tag = 'GetExternalLinksSettings.RouteToExternalLinks';
    let settings = this.known;
    // Empty before the first read ends, after a failed one, and when no record exists; in each
    // case the store is asked again.
    if (!settings) {
      settings = await this.GetExternalLinksSettings().catch((error) => {
        this.log.error(tag, 'GetExternalLinksSettings', error);
        throw error;
      });
    }
    const target = address || settings?.url;
    if (!target) {
      this.log.info(tag, 'GetExternalLinksSettings is null');
    } else if (settings && (address ? withNotice : settings.useLegalNotice)) {
      // An own address follows `withNotice`, the configured link follows `useLegalNotice`. Without
      // a record there is no text to show, so an own address then opens directly.
      void this.openConfirmationModal(settings, target);
    } else {
      this.open(target);
    }
  }

  async openConfirmationModal(
    settings: ExternalLinksSettingsViewModel,
    address: string,
  ): Promise<void> {
    const isConfirmed = await this.confirm({
      description: () => settings.legalText,
      isMarkup: true,
    });
    if (isConfirmed) {
      this.open(address);
    }
  }

  /** When the browser blocks the window, the address is offered as a link to tap. */
  private open(address: string): void {
    if (!openOutside(address)) {
      void this.confirm({ link: address });
    }
  }

  private async confirm(data: Partial<ConfirmationData>): Promise<true | undefined> {
    const { ConfirmationModalDialogComponent } =
      await import('../generic/confirmation-modal-dialog.component');
    // `data` is spread last, so a caller can replace the title or the button text.
    return this.bottomSheet.ask<ConfirmationData, true>(ConfirmationModalDialogComponent, {
      data: {
        title: 'phExternalLinkModal_confirmation_Title',
        buttonText: 'phExternalLinkModal_confirm_Button_Text',
        ...data,
      },
    });
  }

  private async keepAtHand(): Promise<void> {
    // A failed read drops the older copy too. The next `RouteToExternalLinks` then reads the store
    // itself and passes a failure on to its caller.
    this.known = await this.GetExternalLinksSettings().catch(() => undefined);
  }
}
