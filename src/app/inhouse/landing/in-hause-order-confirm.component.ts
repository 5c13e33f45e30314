/*
 * Thanks the guest after an order, naming the group or the table, and adds the extra text that the
 * settings hold for the location. The main text is computed from the language and the state in
 * InHouseOrderService. The extra text is read once, started by the constructor, and appears when
 * it arrives; if that read fails, the page simply does without it. The button leaves the way back
 * to InHouseOrderService.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { WebShopMode } from '../../core/enumerations';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { CoreLogService } from '../../core/log/core-log.service';
import { emphasized, fill } from '../../core/markup/fill';
import { MarkupPipe } from '../../core/markup/markup.pipe';
import { WebshopService } from '../../webshop/order/webshop.service';
import { ResultFrameComponent } from '../../webshop/result/result-frame.component';
import { InHouseOrderService } from '../table/in-house-order.service';

/** Thanks the guest for an order that the table has taken. */
@Component({
  selector: 'inHauseOrderConfirm',
  imports: [LangKeyDirective, MarkupPipe, ResultFrameComponent],
  template: `
    <qd-resultframe
      icon="tessaro-bestellen-bestaetigung2.svg"
      heading="phOrderResult_ThankYouForYourOrder"
    >
      <p [innerHTML]="confirmation() | markup"></p>
      @if (orderConfirm_Subtext(); as subtext) {
        <p class="subtext">{{ subtext }}</p>
      }
      <button
        type="button"
        class="qd-button wide"
        langkey="phInHouse_Continue_Btn"
        (click)="openInHouseLandingPage()"
      ></button>
    </qd-resultframe>
  `,
  styles: `
    .subtext {
      color: var(--app-ink-soft);
      white-space: pre-line;
    }
    button {
      max-width: 360px;
      margin-top: var(--space-2);
      animation: step-arrives var(--motion-settle);
    }
  `,
})
export class InHauseOrderConfirmComponent {
  private readonly log = inject(CoreLogService);
  private readonly language = inject(CoreLanguageService);
  private readonly webshop = inject(WebshopService);
  private readonly inHouseOrder = inject(InHouseOrderService);

  protected readonly orderConfirm_Subtext = signal('');
  /**
   * The group name chooses the text: an order with one gets the group's wording, an order without
   * one the table's. The result is bound as HTML, so the values are put in through emphasized.
   */
  protected readonly confirmation = computed(() => {
    const { GroupName, UiData } = this.inHouseOrder;
    const key = GroupName ? 'phGroupOrder_Confirm_HTML' : 'phInHouse_Order_Confirm_HTML';
    return fill(this.language.value(key), {
      group_name: emphasized(GroupName),
      table_no: emphasized(UiData.table_no),
    });
  });

  constructor() {
    // A constructor cannot await, so the rejection has to be caught here; this is also where the
    // errors thrown in readSubtext end up.
    this.readSubtext().catch((error) =>
      this.log.error('InHauseOrderConfirmComponent.readSubtext', 'catch', error),
    );
  }

  protected openInHouseLandingPage(): void {
    void this.inHouseOrder.openInHauseLandingPage();
  }

  private async readSubtext(): Promise<void> {
    const { ordertypes } = await this.webshop.getWebshopSettingsDataModel();
    // Taken after the settings have arrived, so it is the table's location at that moment.
    const { location } = this.inHouseOrder.TableData;
    const ordertype = ordertypes.find(({ id }) => id === WebShopMode.OrderToTable);
    // Without a location or an order type for tables no entry can be looked up, which is logged as
    // an error. A location that merely has no entry is accepted below.
    if (!location || !ordertype) {
      throw new Error(location ? 'no order type for tables' : 'no location');
    }
    const settings = ordertype.location_settings.find((entry) => entry.location === location);
    // An empty text keeps the template from rendering the paragraph at all.
    this.orderConfirm_Subtext.set(settings?.order_confirmation_extra_text ?? '');
  }
}
