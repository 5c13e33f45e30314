/*
 * Lets the customer pick tastes from a list of tags and saves the selection. The list edits a
 * local copy of the tags from the input, and each change it reports unlocks the button. Saving
 * hands the current copy to the tag helper, and the follow-up locks the button again. Without a
 * connection the button stays disabled, but the selection is kept.
 */
import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { ItemTagHelperService } from '../../menu/catalogue/item-tag-helper.service';
import type { FilterTagData } from '../../menu/tags/filter-tag-dialog.component';
import { ItemTagListComponent } from '../../menu/tags/item-tag-list.component';
import { injectIsOnline } from '../parts/form-state';
import { ScreenAction } from '../../shell/page/screen-action';

@Component({
  selector: 'qd-preferencestab',
  imports: [ItemTagListComponent, LangKeyDirective],
  template: `
    <div class="card">
      <div>
        <h2 langkey="phUserProfileDetail_Tags_Title"></h2>
        <p langkey="phUserProfileDetail_Tags_Subtext"></p>
      </div>
      <qd-itemtaglist
        [itemTagType]="tags().itemTagType"
        [(itemTags)]="itemTags"
        (itemTagsChange)="isButtonActive.set(true)"
      />
      <button
        type="button"
        class="qd-button"
        langkey="phUserProfileDetail_Save_User_Info"
        [disabled]="!canSave()"
        (click)="saveUserTags()"
      ></button>
    </div>
  `,
  styles: `
    @use '../parts/screen';

    h2 {
      margin-bottom: var(--space-1);
      font: var(--type-title);
    }
    p {
      color: var(--app-ink-soft);
    }
    .card > .qd-button:not(.quiet) {
      margin-top: 0;
    }
    @media (max-width: 784px) {
      // The button stays in view.
      qd-itemtaglist {
        max-height: max(180px, 72 * var(--vh) - 230px);
      }
    }
    @media (min-width: 785px) {
      .card {
        display: grid;
        grid-template-columns: 2fr 3fr;
        column-gap: var(--space-12);
        max-width: 900px;
        margin-left: 0;
      }
      .qd-button {
        grid-column: 2;
      }
    }
  `,
})
export class PreferencesTabComponent {
  private readonly itemTagHelper = inject(ItemTagHelperService);
  private readonly isOnline = injectIsOnline();
  private readonly action = new ScreenAction();

  readonly tags = input.required<FilterTagData>();

  /**
   * A writable copy: the list's two-way binding writes here and leaves the parent's data alone.
   * When the parent passes new tags, the copy starts again from those and drops unsaved changes.
   */
  protected readonly itemTags = linkedSignal(() => this.tags().itemTags);
  /**
   * Records that the list reported a change, without comparing contents. Selecting a tag and
   * removing it again therefore leaves the button active.
   */
  protected readonly isButtonActive = signal(false);
  protected readonly canSave = computed(() => this.isOnline() && this.isButtonActive());

  protected saveUserTags(): Promise<void> {
    // The tags are read when the request runs, so it sends the latest selection. The flag is
    // lowered in the follow-up and not before the request, as the changes are unsaved until then.
    return this.action.run(
      () => this.itemTagHelper.saveUserTags(this.itemTags()),
      () => {
        this.isButtonActive.set(false);
        this.action.showSuccess();
      },
    );
  }
}
