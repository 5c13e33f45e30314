/*
 * Shows and toggles the like of one item, ahead of the store. Each item has its own pair of
 * signals: stored, the last known state, and wanted, the guest's choice while a request runs; the
 * heart shows wanted if it is set, else stored. Taps go through favoriteClick, which writes to
 * LikeService, while changes from elsewhere come in through the constructor's subscription and
 * touch stored alone. Both take the pair before they wait, so a late answer lands on the item it
 * belongs to.
 */
import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, merge, skip, switchMap } from 'rxjs';
import { ContentType } from '../../core/enumerations';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { CoreLogService } from '../../core/log/core-log.service';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import { opinionKey } from '../../store/models/like-rating';
import { LikeService } from '../../store/user/like.service';
import { UserHelperService } from '../../store/user/user-helper.service';
import { BottomSheetHelperService } from '../../dialogs/sheet/bottom-sheet-helper.service';

/** The heart with which a customer keeps a favourite. Other guests are asked to sign in. */
@Component({
  selector: 'qd-favoritebutton',
  imports: [InlineSVGDirective, LangKeyDirective],
  template: `
    @if (presentationMode()) {
      <span [class]="classes()">
        <span class="tessaro-icon" [inlineSVG]="heart()"></span>
        @if (isLiked()) {
          <span class="visually-hidden" langkey="phAccessibility_Favourite"></span>
        }
      </span>
    } @else {
      <button
        type="button"
        [class]="classes()"
        [attr.aria-pressed]="isLiked()"
        (click)="isRegister() ? favoriteClick() : openLoginDialog()"
      >
        <span class="tessaro-icon" [inlineSVG]="heart()"></span>
        <span class="visually-hidden" langkey="phAccessibility_Favourite"></span>
      </button>
    }
  `,
  styleUrl: './favorite-button.component.scss',
})
export class FavoritebuttonComponent {
  private readonly userHelperService = inject(UserHelperService);
  private readonly likeService = inject(LikeService);
  private readonly bottomSheet = inject(BottomSheetHelperService);
  private readonly snackBar = inject(SnackBarService);
  private readonly log = inject(CoreLogService);

  /**
   * Left out, it counts as not liked. A new value from the parent replaces stored, but a choice
   * still being saved keeps showing.
   */
  readonly likeStatus = input<boolean>();
  readonly modelId = input.required<number>();
  readonly contentType = input.required<ContentType>();
  readonly customClass = input('');
  /** The heart only shows the state; taps do nothing. */
  readonly presentationMode = input(false);

  protected readonly isRegister = computed(() => this.userHelperService.IsRegistered);
  /** Belongs to one item: a screen may go on to the next while a tap is still being stored. */
  private readonly opinion = computed(() => ({
    item: [this.contentType(), this.modelId()] as const,
    stored: linkedSignal(() => !!this.likeStatus()),
    /** What the guest chose last, until it is stored. */
    wanted: signal<boolean | undefined>(undefined),
  }));
  /**
   * The ?? lets a wanted false win over a stored true; with || a heart just turned off would stay
   * on until the request ended.
   */
  protected readonly isLiked = computed(() => {
    const { stored, wanted } = this.opinion();
    return this.isRegister() && (wanted() ?? stored());
  });
  protected readonly heart = computed(() =>
    this.isLiked() ? 'tessaro-herz-ganz-voll.svg' : 'tessaro-herz-voll.svg',
  );

  /**
   * The class disabled-favorite does not disable the button: a tap still opens the sign-in.
   */
  protected readonly classes = computed(() => [
    'favorite-button',
    this.isRegister() ? '' : 'disabled-favorite',
    this.isLiked() ? 'liked' : '',
    this.customClass(),
  ]);

  constructor() {
    // A sign-in, or the likes that it brings, may come after the screen has read its content.
    const ownChanges = this.likeService.ObserveChanges.pipe(
      filter((keys) => keys.includes(opinionKey(this.contentType(), this.modelId()))),
    );
    // The first value of RegisterObserver is skipped, so just later ones cause a read. With
    // switchMap a newer change drops the answer to an older one.
    merge(this.userHelperService.RegisterObserver.pipe(skip(1)), ownChanges)
      .pipe(
        switchMap(async () => {
          const { item, stored, wanted } = this.opinion();
          // A failed read keeps the known state. Uncaught, it would end the subscription, and
          // later changes would go unseen.
          const isLiked = await this.likeService.HasLike(...item).catch(() => stored());
          return { stored, wanted, isLiked };
        }),
        takeUntilDestroyed(),
      )
      .subscribe(({ stored, wanted, isLiked }) => {
        // During a save the guest's choice takes precedence, and favoriteClick sets stored itself.
        if (wanted() === undefined) {
          stored.set(isLiked);
        }
      });
  }

  /** However fast the taps, one request runs at a time, and the last tap decides. */
  protected async favoriteClick(): Promise<void> {
    const { item, stored, wanted } = this.opinion();
    // Has to be read before the next line sets wanted, or every tap would look like one made
    // during a save.
    const isSaving = wanted() !== undefined;
    // As isLiked already counts wanted, repeated taps go back and forth.
    wanted.set(!this.isLiked());
    if (isSaving) {
      return;
    }
    // Stored false, two taps: true is sent, wanted is false by the time it is stored, so false is
    // sent too. With three taps wanted is true again and one request is enough.
    try {
      let like;
      do {
        like = wanted()!;
        await this.likeService.SetLike(like, ...item);
        stored.set(like);
      } while (wanted() !== like);
    } catch (error) {
      this.log.error('FavoritebuttonComponent.favoriteClick', 'SetLike', error);
      this.snackBar.showFailure();
    }
    // Runs after success and failure alike. After a failure the heart falls back to the last
    // stored state; if wanted stayed set, later taps would return early and send nothing.
    wanted.set(undefined);
  }

  /**
   * The tap itself is not kept as a like.
   */
  protected async openLoginDialog(): Promise<void> {
    const { LoginDialogComponent } = await import('../../account/access/login-dialog.component');
    this.bottomSheet.open(LoginDialogComponent);
  }
}
