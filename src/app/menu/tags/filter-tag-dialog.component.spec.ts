import { TestBed } from '@angular/core/testing';
import { MAT_BOTTOM_SHEET_DATA, MatBottomSheetRef } from '@angular/material/bottom-sheet';
import { LoginDialogComponent } from '../../account/access/login-dialog.component';
import { ItemTagStatus, ItemTagType } from '../../core/enumerations';
import { HttpService } from '../../core/http/http.service';
import type { ProductTagDataModel } from '../../store/models/product-tag';
import { UserHelperService } from '../../store/user/user-helper.service';
import { FilterTagDialogComponent } from './filter-tag-dialog.component';
import { ItemTagHelperService } from '../catalogue/item-tag-helper.service';
import { ItemTagViewModel } from '../catalogue/item-tag-view-model';
import { provideSheets, provideSnackBar } from '../../../testing/messages';

const { like, neutral, dislike } = ItemTagStatus;
const tag = (id: number, name_de: string) =>
  new ItemTagViewModel({ id, name_de } as ProductTagDataModel, neutral);

function open(IsRegistered: boolean) {
  const parts = {
    dismiss: vi.fn(),
    openSheet: vi.fn(),
    ShowMessage: vi.fn(),
    saveItemTagsOnStorage: vi.fn(),
    saveUserTags: vi.fn(async () => {
      throw new Error('no answer');
    }),
  };
  const itemTags = [tag(1, 'Scharf'), tag(2, 'Mit Fisch'), tag(3, 'Mit Ei')];
  TestBed.configureTestingModule({
    providers: [
      {
        provide: MAT_BOTTOM_SHEET_DATA,
        useValue: { itemTags, itemTagType: ItemTagType.Text },
      },
      { provide: MatBottomSheetRef, useValue: parts },
      provideSheets(parts.openSheet),
      provideSnackBar(parts.ShowMessage),
      { provide: ItemTagHelperService, useValue: parts },
      { provide: UserHelperService, useValue: { IsRegistered } },
      // Icons stay away.
      { provide: HttpService, useValue: { Request: () => new Promise(() => undefined) } },
    ],
  });
  const fixture = TestBed.createComponent(FilterTagDialogComponent);
  const page: HTMLElement = fixture.nativeElement;
  const tap = async (selector: string) => {
    await fixture.whenStable();
    page.querySelector<HTMLElement>(selector)!.click();
    await fixture.whenStable();
  };
  return { ...parts, page, tap };
}

const thumb = (name: string) => `[aria-label="${name}"]`;
const accept = '.qd-dialog-action button';

it('answers with what the guest likes and dislikes, and says when it is not saved', async () => {
  const { tap, dismiss, saveItemTagsOnStorage, ShowMessage } = open(true);
  await tap(thumb('Scharf: Mag ich'));
  await tap(thumb('Scharf: Mag ich nicht'));
  await tap(thumb('Mit Fisch: Mag ich'));
  await tap(thumb('Mit Ei: Mag ich'));
  await tap(thumb('Mit Ei: Mag ich'));
  await tap('input');
  await tap(accept);
  const [chosen] = dismiss.mock.lastCall!;
  expect(chosen.map((tag: ItemTagViewModel) => tag.itemTagStatus)).toEqual([
    dislike,
    like,
    neutral,
  ]);
  expect(saveItemTagsOnStorage).toHaveBeenCalledWith(chosen);
  expect(ShowMessage).toHaveBeenCalledWith('failed', 'snackbar-error-message');
});

it('leads guests without an account to the login, and applies their choice for this visit', async () => {
  const { tap, page, dismiss, openSheet, saveUserTags, saveItemTagsOnStorage } = open(false);
  await tap(thumb('Scharf: Mag ich'));
  await tap('input');
  expect(page.querySelector('input')!.checked).toBe(false);
  const [chosen] = dismiss.mock.lastCall!;
  expect(chosen[0].itemTagStatus).toBe(like);
  expect(saveItemTagsOnStorage).toHaveBeenCalledWith(chosen);
  expect(saveUserTags).not.toHaveBeenCalled();
  // The login would close this sheet without an answer.
  expect(dismiss).toHaveBeenCalledBefore(openSheet);
  expect(openSheet).toHaveBeenCalledWith(LoginDialogComponent);
});
