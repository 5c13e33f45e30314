/*
 * Lets the guest replace an order time that has passed, in a bottom sheet with two forms. With
 * times left it offers them in a select and answers with the chosen one; with none it shows only
 * the closing text and the way out. Choosing updates a field, and nothing reaches the opener until
 * a button dismisses the sheet.
 */
import { Component, inject } from '@angular/core';
import { MAT_BOTTOM_SHEET_DATA, MatBottomSheetRef } from '@angular/material/bottom-sheet';
import { Router } from '@angular/router';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { ItemListComponent } from '../../core/widgets/item-list.component';
import { SheetFrameComponent } from '../../dialogs/sheet/sheet-frame.component';
import type { ServiceTimeViewModel } from '../rules/service-times';

export interface NewOrderTimeData {
  /** Empty when no time is left, neither today nor on the day that the guest had chosen. */
  times: readonly ServiceTimeViewModel[];
}

/** The chosen time has passed. Answers with a new one, or with null when the guest gives up. */
@Component({
  selector: 'qd-setnewordertimedialog',
  imports: [ItemListComponent, LangKeyDirective, SheetFrameComponent],
  template: `
    <qd-sheetframe
      icon="tessaro-achtung.svg"
      [heading]="language.value('phNewOrderTimeDialog_Title')"
    >
      @if (items.length) {
        <p langkey="phNewOrderTimeDialog_Description"></p>
        <qd-select
          [name]="language.value('phWebshop_NewTime_Label')"
          [items]="items"
          (onSelect)="choice = $event.time"
        />
      } @else {
        <p langkey="phNewOrderTimeDialog_Description_Closed"></p>
      }
      <div class="qd-dialog-action">
        @if (items.length) {
          <button
            type="button"
            class="qd-button"
            langkey="phNewOrderTimeDialog_Button_NewTime"
            (click)="bottomSheetRef.dismiss(choice)"
          ></button>
        }
        <button
          type="button"
          class="qd-button second"
          langkey="phNewOrderTimeDialog_Button_Close"
          (click)="abort()"
        ></button>
      </div>
    </qd-sheetframe>
  `,
  styles: `
    qd-select {
      margin-top: var(--space-2);
      width: 100%;
      max-width: 430px;
    }
  `,
})
export class SetNewOrderTimeDialogComponent {
  private readonly router = inject(Router);
  /**
   * Field initialisers run from top to bottom: the choice reads these times and the items read the
   * choice, so the three must keep this order.
   */
  private readonly times = inject<NewOrderTimeData>(MAT_BOTTOM_SHEET_DATA).times;
  protected readonly language = inject(CoreLanguageService);
  protected readonly bottomSheetRef =
    inject<MatBottomSheetRef<unknown, ServiceTimeViewModel | null>>(MatBottomSheetRef);

  /**
   * Preselects the first time, so confirming without touching the select answers with it. For an
   * empty list this is undefined, but then the confirming button is not rendered.
   */
  protected choice = this.times[0];
  protected readonly items = this.times.map((time) => ({
    time,
    label: time.display,
    selected: time === this.choice,
  }));

  /**
   * Giving up also leaves the page: the opener gets null first, then the router goes to the menu
   * service.
   */
  protected abort(): void {
    this.bottomSheetRef.dismiss(null);
    void this.router.navigateByUrl('/menuservice');
  }
}
