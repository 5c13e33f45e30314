/*
 * Lets the guest toggle product tags in a modal and hands the resulting list of ids back as the
 * dialog's close result. The list starts from the selection passed in with the dialog data; each
 * touch on a tag replaces it, and the template reads it to mark the chosen tags and to style the
 * reset button. Nothing leaves the dialog before it closes: applying closes with the current list,
 * resetting closes at once with an empty one.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { Component, inject, signal } from '@angular/core';
import { InlineSVGDirective } from '../../../core/icons/inline-svg.directive';
import { LangKeyDirective } from '../../../core/language/lang-key.directive';
import { dialogTitleId, ProductTagFilterDialogData } from '../../service/kiosk-dialogs';
import { SOTScrollerComponent } from '../widgets/sot-scroller.component';

/** Closes with the ids of the chosen tags, in the order in which they were chosen. */
@Component({
  selector: 'productTagFilterDialog',
  imports: [InlineSVGDirective, LangKeyDirective, SOTScrollerComponent],
  host: { class: 'sot-dialog' },
  template: `
    <header>
      <span class="box-icon" inlineSVG="sot/tagFilter-ani.svg"></span>
      <h2 [id]="titleId" langkey="tags_title_filter_preferences"></h2>
      <p langkey="tags_select_preferences_text"></p>
    </header>
    @if (data.productTags.length) {
      <sot-scroller-vertical>
        <div class="tags">
          @for (tag of data.productTags; track tag.id) {
            @let isSelected = isHighlighted(tag.id);
            <button
              type="button"
              [class.tag-selected--highlight]="isSelected"
              [attr.aria-pressed]="isSelected"
              (click)="selectTag(tag.id)"
            >
              <span class="icon symbol" aria-hidden="true" [innerHTML]="tag.svg_html"></span>
              <span class="name">{{ tag.name }}</span>
              <span class="sot-check" [class.active]="isSelected" inlineSVG="sot/done.svg"></span>
            </button>
          }
        </div>
      </sot-scroller-vertical>
    }
    <footer class="sot-buttons">
      <button
        type="button"
        class="btn"
        [class.disabled]="!selectedProductTags().length"
        (click)="resetSelectedTagFilter()"
      >
        <span inlineSVG="sot/close.svg"></span>
        <span langkey="tags_button_reset_filter"></span>
      </button>
      <button type="button" class="btn action" (click)="setSelectedTagFilter()">
        <span langkey="tags_apply_filter"></span>
        <span inlineSVG="sot/forward.svg"></span>
      </button>
    </footer>
  `,
  styles: `
    :host {
      width: 880px;
    }
    .tags {
      display: grid;
      grid-template-columns: repeat(2, minmax(0, 1fr));
      gap: 16px;

      button {
        display: flex;
        align-items: center;
        gap: 16px;
        min-height: 112px;
        padding: 12px 20px 12px 24px;
        border-radius: var(--corner);
        outline-offset: -3px;
        background: var(--brand-page);
        font: var(--type-label);
      }
    }
    .symbol {
      width: 44px;
    }
    .name {
      flex: 1;
      overflow-wrap: anywhere;
    }
    .tag-selected--highlight {
      box-shadow: inset 0 0 0 4px var(--brand-ink);
    }
  `,
})
export class ProductTagFilterDialogComponent {
  /**
   * The type argument is the result on close. Escape or a backdrop click, where the opener permits
   * them, close with undefined, which the opener can tell apart from an empty list.
   */
  private readonly dialogRef = inject<DialogRef<number[]>>(DialogRef);

  protected readonly titleId = dialogTitleId(this.dialogRef);
  protected readonly data = inject<ProductTagFilterDialogData>(DIALOG_DATA);
  /**
   * A copy, so that closing never hands the caller's own array back. Field initialisers run in
   * order, so this has to stay below `data`.
   */
  protected readonly selectedProductTags = signal([...this.data.selectedProductTags]);

  protected isHighlighted(id: number): boolean {
    return this.selectedProductTags().includes(id);
  }

  protected selectTag(id: number): void {
    // Builds a new array because a signal compares by reference and would not notify if the same
    // array were changed in place. With [3, 5], touching 8 gives [3, 5, 8] and touching 3 gives
    // [5]; touching 3 once more then appends it, giving [5, 3].
    this.selectedProductTags.update((ids) =>
      ids.includes(id) ? ids.filter((other) => other !== id) : [...ids, id],
    );
  }

  protected setSelectedTagFilter(): void {
    this.dialogRef.close(this.selectedProductTags());
  }

  /**
   * The template sets a class on the button, not the disabled attribute, so this may also run with
   * nothing chosen; the result is the same empty list.
   */
  protected resetSelectedTagFilter(): void {
    this.dialogRef.close([]);
  }
}
