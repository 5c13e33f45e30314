import { Component, computed, inject, model } from '@angular/core';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { CoreLanguageService } from '../../core/language/core-language.service';
import {
  BottomSheetHelperService,
  SheetHeight,
} from '../../dialogs/sheet/bottom-sheet-helper.service';
import { FilterTagData, FilterTagDialogComponent } from './filter-tag-dialog.component';
import { ItemTagHelperService } from '../catalogue/item-tag-helper.service';
import type { ItemTagViewModel } from '../catalogue/item-tag-view-model';

/** Opens the sheet of liked and disliked tags; shows a tick when any are set. */
@Component({
  selector: 'qd-itemtagbutton',
  imports: [InlineSVGDirective],
  template: `
    <button
      type="button"
      class="qd-icon-button"
      [attr.aria-label]="language.value('phFilterTagDialog_Title')"
      (click)="openTagsModal()"
    >
      <span inlineSVG="tessaro-preferences-filter.svg"></span>
      @if (hasTagSorting()) {
        <span class="tick" inlineSVG="tessaro-check-voll.svg"></span>
      }
    </button>
  `,
  styles: `
    button {
      position: relative;
    }
    .tick {
      position: absolute;
      right: 4px;
      bottom: 5px;
      width: 18px;
      border-radius: var(--corner-round);
      background: var(--brand-page);
    }
  `,
})
export class ItemTagButtonComponent {
  private readonly bottomSheetHelper = inject(BottomSheetHelperService);
  private readonly itemTagHelper = inject(ItemTagHelperService);
  protected readonly language = inject(CoreLanguageService);

  /** Changes when the guest has confirmed another choice. */
  readonly tags = model.required<FilterTagData>();
  protected readonly hasTagSorting = computed(() =>
    this.itemTagHelper.hasTagSorting(this.tags().itemTags),
  );

  protected async openTagsModal(): Promise<void> {
    const itemTags = await this.bottomSheetHelper.ask<FilterTagData, readonly ItemTagViewModel[]>(
      FilterTagDialogComponent,
      { data: this.tags(), panelClass: SheetHeight.full },
    );
    if (itemTags) {
      this.tags.update((tags) => ({ ...tags, itemTags }));
    }
  }
}
