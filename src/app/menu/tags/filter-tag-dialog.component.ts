import { Component, inject, signal } from '@angular/core';
import { MAT_BOTTOM_SHEET_DATA, MatBottomSheetRef } from '@angular/material/bottom-sheet';
import { LoginDialogComponent } from '../../account/access/login-dialog.component';
import { ItemTagType } from '../../core/enumerations';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { BottomSheetHelperService } from '../../dialogs/sheet/bottom-sheet-helper.service';
import { SheetFrameComponent } from '../../dialogs/sheet/sheet-frame.component';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import { UserHelperService } from '../../store/user/user-helper.service';
import { ItemTagHelperService } from '../catalogue/item-tag-helper.service';
import { ItemTagListComponent } from './item-tag-list.component';
import type { ItemTagViewModel } from '../catalogue/item-tag-view-model';

export interface FilterTagData {
  itemTags: readonly ItemTagViewModel[];
  itemTagType: ItemTagType;
}

/** What the guest likes and dislikes; answers with the changed tags. */
@Component({
  selector: 'qd-filtertagdialog',
  imports: [ItemTagListComponent, SheetFrameComponent],
  template: `
    <qd-sheetframe [heading]="language.value('phFilterTagDialog_Title')">
      <p>{{ language.value('phFilterTagDialog_Description') }}</p>
      <qd-itemtaglist [(itemTags)]="itemTags" [itemTagType]="data.itemTagType" />
      <label>
        <input type="checkbox" name="save" #save (change)="saveItemTags(save)" />
        {{ language.value('phFilterTagDialog_Checkbox_Content') }}
      </label>
      <div class="qd-dialog-action">
        <button type="button" class="qd-button" (click)="setTagFilter()">
          {{ language.value('phFilterTagDialog_Button_Save') }}
        </button>
        <button type="button" class="qd-button second" (click)="closeDialog()">
          {{ language.value('phFilterTagDialog_Button_Close') }}
        </button>
      </div>
    </qd-sheetframe>
  `,
  styles: `
    qd-itemtaglist {
      align-self: stretch;
      min-height: 10rem;
      max-height: 44dvh;
    }
    label {
      display: flex;
      align-items: center;
      align-self: stretch;
      gap: var(--space-3);
      min-height: var(--touch);
      text-align: left;
    }
  `,
})
export class FilterTagDialogComponent {
  private readonly bottomSheetRef =
    inject<MatBottomSheetRef<unknown, readonly ItemTagViewModel[]>>(MatBottomSheetRef);
  private readonly bottomSheetHelper = inject(BottomSheetHelperService);
  private readonly itemTagHelper = inject(ItemTagHelperService);
  private readonly snackBar = inject(SnackBarService);
  private readonly userHelper = inject(UserHelperService);
  protected readonly language = inject(CoreLanguageService);

  protected readonly data = inject<FilterTagData>(MAT_BOTTOM_SHEET_DATA);
  protected readonly itemTags = signal(this.data.itemTags);
  private saveToUserData = false;

  /** Saving needs an account. The login closes this sheet, so the choice takes effect before. */
  protected saveItemTags(box: HTMLInputElement): void {
    if (this.userHelper.IsRegistered) {
      this.saveToUserData = box.checked;
    } else {
      box.checked = false;
      this.setTagFilter();
      this.bottomSheetHelper.open(LoginDialogComponent);
    }
  }

  protected setTagFilter(): void {
    const itemTags = this.itemTags();
    this.itemTagHelper.saveItemTagsOnStorage(itemTags);
    if (this.saveToUserData) {
      this.itemTagHelper.saveUserTags(itemTags).catch(() => this.snackBar.showFailure());
    }
    this.bottomSheetRef.dismiss(itemTags);
  }

  protected closeDialog(): void {
    this.bottomSheetRef.dismiss();
  }
}
