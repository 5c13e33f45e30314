/*
 * Runs the real service and the real component together against mocked stores, without a real
 * bottom sheet. The Subject `dismissed` joins the two: the mocked sheet reference emits into it
 * what the component passes to dismiss, and openRating receives that as the sheet's result.
 * openSheet starts the service first and then creates the component. Within one test the service
 * stays the same instance, which is how a draft gets from one sheet to the next.
 */
import { TestBed } from '@angular/core/testing';
import { MAT_BOTTOM_SHEET_DATA, MatBottomSheetRef } from '@angular/material/bottom-sheet';
import { Subject } from 'rxjs';
import { ContentType, SnackBarPanelClass } from '../../core/enumerations';
import { IconCacheService } from '../../core/icons/icon-cache.service';
import { CoreLogService } from '../../core/log/core-log.service';
import { SnackBarMessage } from '../../dialogs/messages/snack-bar.service';
import { ObjObsInjectHelper } from '../../store/obj-obs-inject-helper';
import { RatingService } from '../../store/user/rating.service';
import { BottomSheetHelperService } from '../../dialogs/sheet/bottom-sheet-helper.service';
import { FeedbackService } from './feedback.service';
import { RatingDialogComponent } from './rating-dialog.component';
import { RatingDialogService } from './rating-dialog.service';
import { provideSnackBar } from '../../../testing/messages';

const ratingStore = { GetRating: vi.fn(), SetRating: vi.fn() };
const AddFeedback = vi.fn();
const ShowMessage = vi.fn();
/**
 * New for each test but shared by the sheets within one. openRating stops listening after the
 * first value, so `observed` turns true again only when the next sheet is being waited for.
 */
let dismissed: Subject<unknown>;
const ObserveClearUserData = new Subject<{ isSameGuest: boolean }>();

beforeEach(() => {
  // mockReset also drops what an earlier test set up, such as a rejecting SetRating.
  ratingStore.GetRating.mockReset().mockResolvedValue(undefined);
  ratingStore.SetRating.mockReset().mockResolvedValue(undefined);
  AddFeedback.mockReset().mockResolvedValue(undefined);
  ShowMessage.mockReset();
  dismissed = new Subject();
  TestBed.configureTestingModule({
    providers: [
      { provide: RatingService, useValue: ratingStore },
      { provide: FeedbackService, useValue: { AddFeedback } },
      provideSnackBar(ShowMessage),
      { provide: CoreLogService, useValue: { error: () => undefined } },
      {
        provide: ObjObsInjectHelper,
        useValue: { quendoServer: { Auth: { ObserveClearUserData } } },
      },
      {
        provide: IconCacheService,
        useValue: { getSVG: async () => document.createElement('svg') },
      },
      {
        provide: BottomSheetHelperService,
        useValue: { open: () => ({ afterDismissed: () => dismissed }) },
      },
      {
        provide: MatBottomSheetRef,
        useValue: { dismiss: (value: unknown) => dismissed.next(value) },
      },
      { provide: MAT_BOTTOM_SHEET_DATA, useFactory: () => data },
    ],
  });
});

const feedback = { contentType: ContentType.Feedback, title: 'Bewertung' };
const news = { contentType: ContentType.News, contentId: 5, title: 'Neue Karte' };
/**
 * Read by the provider's factory, which runs once per injector. A second sheet in the same test
 * therefore has to use the same data as the first.
 */
let data: typeof feedback | typeof news;

async function openSheet(sheetData: typeof data) {
  data = sheetData;
  // Not awaited here, since it settles only after the sheet has been dismissed.
  const outcome = TestBed.inject(RatingDialogService).openRating(data);
  // openRating subscribes only after its dynamic import. A Subject does not replay, so a dismissal
  // sent earlier would be lost and the outcome would never settle.
  await vi.waitFor(() => expect(dismissed.observed).toBe(true));
  const fixture = TestBed.createComponent(RatingDialogComponent);
  const host: HTMLElement = fixture.nativeElement;
  await fixture.whenStable();
  // The former rating arrives.
  await new Promise((resolve) => setTimeout(resolve));
  await fixture.whenStable();
  const comment = host.querySelector('textarea')!;
  return {
    outcome,
    comment,
    text: () => host.textContent,
    give: async (stars: number) => {
      // The first radio stands for one star, hence the index shifted by one.
      host.querySelectorAll<HTMLElement>('[type=radio]')[stars - 1].click();
      await fixture.whenStable();
    },
    write: async (text: string) => {
      comment.value = text;
      // Setting the value from a script fires no input event, so the test sends one itself.
      comment.dispatchEvent(new Event('input'));
      await fixture.whenStable();
    },
    send: async () => {
      host.querySelector<HTMLElement>('.qd-dialog-action button')!.click();
      await fixture.whenStable();
    },
  };
}

it('sends feedback once and in stars, however often the guest taps', async () => {
  const sheet = await openSheet(feedback);
  await sheet.write('Schön hier');
  await sheet.give(3);
  await sheet.send();
  // The second tap finds isSent already true and starts no second save.
  await sheet.send();
  // toEqual ignores undefined properties, so this also matches the `stars: undefined` that saved
  // feedback yields.
  expect(await sheet.outcome).toEqual({ outcome: 'saved' });
  expect(AddFeedback.mock.calls).toEqual([['Schön hier', 3]]);
  expect(ShowMessage).toHaveBeenCalledWith(
    SnackBarMessage.successfullyExecuted,
    SnackBarPanelClass.Successful,
  );
});

it('sends a rating with its content, also when the former one could not be read', async () => {
  // The component logs this and leaves hasRating false, so sending stays possible.
  ratingStore.GetRating.mockRejectedValue(new Error('unreadable'));
  const sheet = await openSheet(news);
  await sheet.give(4);
  await sheet.send();
  expect(await sheet.outcome).toEqual({ outcome: 'saved', stars: 4 });
  // The mock replaces only the injected instance. The static StarsToRating still runs and turns
  // four stars into 80.
  expect(ratingStore.SetRating).toHaveBeenCalledWith('', 80, ContentType.News, 5);
});

it('says so when the rating could not be saved', async () => {
  ratingStore.SetRating.mockRejectedValue(new Error('refused'));
  const sheet = await openSheet(news);
  await sheet.give(1);
  await sheet.send();
  expect(await sheet.outcome).toEqual({ outcome: 'failed' });
  expect(ShowMessage).toHaveBeenCalledWith(SnackBarMessage.failed, SnackBarPanelClass.Error);
});

/**
 * Leaves a draft behind by letting one feedback fail while the guest's sign-in ends. Only the
 * first call fails; later ones fall back to the resolving mock.
 */
async function failToSend(): Promise<void> {
  AddFeedback.mockImplementationOnce(async () => {
    // save calls AddFeedback before the sheet is dismissed. The timer lets openRating set isSaving
    // first; otherwise the event below would clear the draft.
    await new Promise((resolve) => setTimeout(resolve));
    ObserveClearUserData.next({ isSameGuest: false });
    throw new Error('The sign-in has ended.');
  });
  const first = await openSheet(feedback);
  await first.write('Schön hier');
  await first.give(3);
  await first.send();
  // Waits until openRating has reset isSaving, so that later sign-out events take effect again.
  await first.outcome;
}

it('shows nobody what a customer could not send who has signed out', async () => {
  await failToSend();
  // The same guest keeps the draft; the later event with false clears it, as nothing is being
  // saved by then.
  ObserveClearUserData.next({ isSameGuest: true });
  expect((await openSheet(feedback)).comment.value).toBe('Schön hier');
  ObserveClearUserData.next({ isSameGuest: false });
  expect((await openSheet(feedback)).comment.value).toBe('');
});

it('offers what could not be sent again, until it has been', async () => {
  await failToSend();
  const second = await openSheet(feedback);
  // No stars are given here: the 3 expected below comes from the restored draft.
  await second.send();
  expect(AddFeedback.mock.calls[1]).toEqual(['Schön hier', 3]);
  await second.outcome;
  expect((await openSheet(feedback)).comment.value).toBe('');
});

it('stays silent when the sheet is closed', async () => {
  const sheet = await openSheet(news);
  // Closing without sending yields no promise, which openRating reports as closed.
  dismissed.next(undefined);
  expect(await sheet.outcome).toEqual({ outcome: 'closed' });
  expect(ShowMessage).not.toHaveBeenCalled();
});

it('sends nothing without stars and names the reason only after a try', async () => {
  const sheet = await openSheet(news);
  const reason = 'Du musst zuerst die Sterne überprüfen';
  expect(sheet.text()).not.toContain(reason);
  // With 0 stars this only sets triedToSend, and the sheet stays open.
  await sheet.send();
  expect(sheet.text()).toContain(reason);
  await sheet.give(2);
  expect(sheet.text()).not.toContain(reason);
  expect(ratingStore.SetRating).not.toHaveBeenCalled();
});

it('only shows what was rated before', async () => {
  const stored = { content_type: ContentType.News, content_id: 5, rating: 99, message: 'Lecker' };
  ratingStore.GetRating.mockResolvedValue(stored);
  const sheet = await openSheet(news);
  expect(sheet.comment).toMatchObject({ value: 'Lecker', disabled: true });
  // No digit at all means that neither the counter of remaining characters nor the stored 99 is
  // shown.
  expect(sheet.text()).not.toMatch(/\d/);
  await sheet.send();
  expect(ratingStore.SetRating).not.toHaveBeenCalled();
});

// Each row gives a name, the text typed and the length that must remain. The family is a single
// character of eight units, 396 to 403, so the limit falls inside it and all of it goes, leaving
// 396 and a counter of 4.
it.each([
  ['exactly 400 characters', 'a'.repeat(400), 400],
  ['pasted text', 'a'.repeat(500), 400],
  ['an emoji across the limit', 'a'.repeat(399) + '🍕🍕', 399],
  ['a family across the limit', 'a'.repeat(396) + '👨‍👩‍👧', 396],
])('keeps whole characters of %s', async (_, text, length) => {
  const sheet = await openSheet(news);
  await sheet.write(text);
  expect(sheet.comment.value).toHaveLength(length);
  expect(sheet.text()).toContain(`${400 - length} Verbleibende Zeichen`);
});
