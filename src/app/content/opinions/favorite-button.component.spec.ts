/*
 * Tests the heart button against a stubbed LikeService whose requests stay open until the test
 * ends them. That makes it possible to tap, or to change the item, while a like is still being
 * stored. A test calls show, taps, and then calls answer to let the running request succeed or
 * fail.
 */
import { TestBed } from '@angular/core/testing';
import { NEVER, Subject } from 'rxjs';
import { ContentType } from '../../core/enumerations';
import { IconCacheService } from '../../core/icons/icon-cache.service';
import { CoreLogService } from '../../core/log/core-log.service';
import { LikeService } from '../../store/user/like.service';
import { UserHelperService } from '../../store/user/user-helper.service';
import { FavoritebuttonComponent } from './favorite-button.component';
import { provideSheets, provideSnackBar } from '../../../testing/messages';

/** Ends a running request: with nothing, or with the reason why it failed. */
let reply: (failure?: Error) => void;
/**
 * Stands in for ObserveChanges; a test sends the keys of changed likes through it.
 */
const likeChanges = new Subject<string[]>();
const SetLike = vi.fn();
const ShowMessage = vi.fn();
const open = vi.fn();

/**
 * The required inputs are set before the first wait, since reading them unset would throw.
 */
async function show(inputs: { likeStatus?: boolean; presentationMode?: boolean } = {}) {
  TestBed.configureTestingModule({
    providers: [
      {
        provide: LikeService,
        useValue: { SetLike, ObserveChanges: likeChanges, HasLike: async () => true },
      },
      {
        provide: UserHelperService,
        useValue: { IsRegistered: isRegistered, RegisterObserver: NEVER },
      },
      provideSheets(open),
      provideSnackBar(ShowMessage),
      { provide: CoreLogService, useValue: { error: () => undefined } },
      {
        provide: IconCacheService,
        useValue: { getSVG: async () => document.createElement('svg') },
      },
    ],
  });
  const fixture = TestBed.createComponent(FavoritebuttonComponent);
  fixture.componentRef.setInput('modelId', 7);
  fixture.componentRef.setInput('contentType', ContentType.News);
  for (const [name, value] of Object.entries(inputs)) {
    fixture.componentRef.setInput(name, value);
  }
  await fixture.whenStable();
  const host: HTMLElement = fixture.nativeElement;
  // Found by class, not by tag, because in presentation mode the heart is a span.
  const heart = host.querySelector<HTMLElement>('.favorite-button')!;
  return {
    tap: async () => {
      heart.click();
      await fixture.whenStable();
    },
    answer: async (failure?: Error) => {
      reply(failure);
      // A timer runs after the pending promise steps, so by then the component has handled the
      // reply and perhaps sent its next request.
      await new Promise((resolve) => setTimeout(resolve));
      await fixture.whenStable();
    },
    isLiked: () => heart.classList.contains('liked'),
    showNext: async () => {
      fixture.componentRef.setInput('modelId', 8);
      await fixture.whenStable();
    },
  };
}

/**
 * Copied into the stub when show runs, so a test has to set it before that.
 */
let isRegistered: boolean;
beforeEach(() => {
  isRegistered = true;
  [ShowMessage, open].forEach((spy) => spy.mockReset());
  SetLike.mockReset().mockImplementation(
    () =>
      new Promise<void>((resolve, reject) => {
        // Each SetLike call replaces reply, so answer ends the latest request.
        reply = (failure) => (failure ? reject(failure) : resolve());
      }),
  );
});

it('sends one like at a time and ends with the last tap', async () => {
  const { tap, answer, isLiked } = await show({ likeStatus: false });
  await tap();
  await tap();
  await tap();
  await tap();
  // Four taps from false give true, false, true, false, yet just the first has been sent.
  expect(isLiked()).toBe(false);
  expect(SetLike.mock.calls).toEqual([[true, ContentType.News, 7]]);
  await answer();
  // The first request stored true while the guest wants false, so one more follows; the taps in
  // between are skipped.
  expect(SetLike.mock.calls.slice(1)).toEqual([[false, ContentType.News, 7]]);
  await answer();
  expect(SetLike).toHaveBeenCalledTimes(2);
  expect(isLiked()).toBe(false);
});

it('keeps the heart with its item when the screen goes on to another', async () => {
  const { tap, answer, isLiked, showNext } = await show({ likeStatus: false });
  await tap();
  await answer();
  await tap();
  await tap();
  // Item 7 is stored as liked, the request to unlike it is open, and the last tap wants it liked
  // again.
  expect(isLiked()).toBe(true);
  await showNext();
  // Item 8 starts from likeStatus, which is false, not from the choice made for item 7.
  expect(isLiked()).toBe(false);
  await answer();
  expect(isLiked()).toBe(false);
  // The third request still goes to item 7, although the screen has moved on to item 8.
  expect(SetLike.mock.calls.map(([like, , id]) => [like, id])).toEqual([
    [true, 7],
    [false, 7],
    [true, 7],
  ]);
});

it('turns the heart back when the like could not be stored, and works again', async () => {
  const { tap, answer, isLiked } = await show({ likeStatus: true });
  await tap();
  expect(isLiked()).toBe(false);
  await answer(new Error('offline'));
  // The stored value was still true, so dropping the failed choice brings it back.
  expect(isLiked()).toBe(true);
  expect(ShowMessage).toHaveBeenCalledOnce();
  await tap();
  await answer();
  expect(isLiked()).toBe(false);
});

it.each([
  ['asks a guest without an account to sign in', {}, 1],
  ['only shows the heart in a list to choose from', { presentationMode: true }, 0],
])('%s', async (_, inputs, sheets) => {
  isRegistered = false;
  const { tap, isLiked } = await show({ likeStatus: true, ...inputs });
  await tap();
  // The sign-in dialog is imported on the tap, so the sheet opens a little later.
  await vi.waitFor(() => expect(open).toHaveBeenCalledTimes(sheets));
  // The like status is true here, but without an account the heart stays off.
  expect(isLiked()).toBe(false);
  expect(SetLike).not.toHaveBeenCalled();
});

it('follows the likes that a sign-in brings after the screen was drawn', async () => {
  const { isLiked } = await show({ likeStatus: false });
  // The key must equal what opinionKey gives for item 7. The stubbed HasLike then answers true.
  likeChanges.next([`${ContentType.News}|7`]);
  await vi.waitFor(() => expect(isLiked()).toBe(true));
});
