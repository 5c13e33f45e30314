/*
 * Presents one block of ordered items and works out its heading and its seat text. The block, its
 * lines and the kind of order come in as inputs, and both texts are computed again when these
 * change. The chosen counts live in the lines, which report to their block, so this class keeps no
 * selection of its own.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, input } from '@angular/core';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { fillPlain } from '../../core/markup/fill';
import { AmountComponent } from '../../core/widgets/amount.component';
import {
  BottomSheetHelperService,
  SheetHeight,
} from '../../dialogs/sheet/bottom-sheet-helper.service';
import { WebshopService } from '../../webshop/order/webshop.service';
import {
  ItemNotAvaliableData,
  ItemNotAvaliableDialogComponent,
} from './item-not-avaliable-dialog.component';
import type { SeatOrderItemViewModel, SeatOrderViewModel } from './seat-orders';

/** What one guest has ordered, to be ticked as a whole, by line or by piece. */
@Component({
  selector: 'qd-seatorder',
  imports: [AmountComponent, InlineSVGDirective, NgTemplateOutlet],
  host: { role: 'group', '[attr.aria-label]': 'name()' },
  templateUrl: './seat-order.component.html',
  styleUrl: './seat-order.component.scss',
})
export class SeatOrderComponent {
  private readonly bottomSheet = inject(BottomSheetHelperService);
  protected readonly language = inject(CoreLanguageService);
  protected readonly webshop = inject(WebshopService);

  readonly order = input.required<SeatOrderViewModel>();
  /** Apart from the block, which stays the same one when they are sorted. */
  readonly items = input.required<SeatOrderItemViewModel[]>();
  readonly isGroupOrder = input.required<boolean>();

  /**
   * In a group order the nickname is shown whoever it belongs to, or else the text for items
   * without an owner. Otherwise only a guest's nickname is shown; a customer who is not a guest
   * gets the general guest label, and so does a block without a nickname.
   */
  protected readonly name = computed(() => {
    const { name, isGuest } = this.order();
    return this.isGroupOrder()
      ? name || this.language.value('phInHouse_Payment_No_Assignment')
      : (isGuest && name) || this.language.value('phInHouseLocalBasket_Guest_Label');
  });
  protected readonly place = computed(() => {
    // A seat of 0 counts as no seat.
    const { seat } = this.order();
    return seat && !this.isGroupOrder() ? this.SetUserPlace(seat) : '';
  });

  protected NotAvaliableDialog(): void {
    // The sheet's answer is not waited for, so it makes no difference here how the sheet is
    // closed.
    this.bottomSheet.open<unknown, ItemNotAvaliableData>(ItemNotAvaliableDialogComponent, {
      panelClass: SheetHeight.medium,
      data: {
        title: 'phInHouse_Item_Not_Avaliable_Header',
        description: 'phInHouse_Item_Not_Avaliable_Subtext',
        buttonText: 'phInHouse_Item_Not_Avaliable_Btn',
      },
    });
  }

  private SetUserPlace(placeNo: number): string {
    return fillPlain(this.language.value('phInHouse_Payment_User_Place'), { placeNo });
  }
}
