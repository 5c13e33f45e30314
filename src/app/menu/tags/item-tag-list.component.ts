import { Component, inject, input, model } from '@angular/core';
import { ItemTagStatus, ItemTagType } from '../../core/enumerations';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { DrawingPipe } from '../../core/markup/markup.pipe';
import type { ItemTagViewModel } from '../catalogue/item-tag-view-model';

/** Where guests say what they like and dislike. Every tap gives a new list. */
@Component({
  selector: 'qd-itemtaglist',
  imports: [DrawingPipe, InlineSVGDirective],
  template: `
    <ul>
      @for (tag of itemTags(); track tag.id) {
        <li>
          @if (itemTagType() === ItemTagType.Icon) {
            <span class="tag-icon" [innerHTML]="tag.svgIcon | drawing"></span>
          }
          <span class="tag-label">{{ tag.label }}</span>
          @for (thumb of thumbs; track thumb.status) {
            <button
              type="button"
              class="qd-icon-button"
              [attr.aria-label]="tag.label + ': ' + language.value(thumb.name)"
              [attr.aria-pressed]="tag.itemTagStatus === thumb.status"
              (click)="setItemTagStatus(tag, thumb.status)"
            >
              <span [inlineSVG]="thumb.icon"></span>
            </button>
          }
        </li>
      }
    </ul>
  `,
  styles: `
    :host {
      display: block;
      overflow-y: auto;
      text-align: left;

      // The fade lies after the last row, so it shows only while the list can scroll further.
      &::after {
        content: '';
        position: sticky;
        bottom: 0;
        display: block;
        height: var(--space-8);
        background: linear-gradient(transparent, var(--app-card));
        pointer-events: none;
      }
    }
    ul {
      margin: 0;
      padding: 0;
      list-style: none;
    }
    li {
      display: flex;
      align-items: center;
      gap: var(--space-2);
      min-height: calc(var(--touch) + var(--space-3));
    }
    .tag-icon {
      width: 28px;
      height: 28px;
      contain: strict;
      color: var(--brand-strong);
      fill: currentColor;
    }
    .tag-label {
      flex: 1;
      font: var(--type-label);
    }
    button {
      color: var(--app-ink-soft);
      transition: background var(--motion-press);

      &[aria-pressed='true'] {
        background: var(--brand-ink);
        color: var(--app-card);
      }
    }
  `,
})
export class ItemTagListComponent {
  protected readonly language = inject(CoreLanguageService);
  protected readonly ItemTagType = ItemTagType;
  protected readonly thumbs = [
    { status: ItemTagStatus.like, icon: 'thumb-up.svg', name: 'phAccessibility_Like' },
    {
      status: ItemTagStatus.dislike,
      icon: 'thumb-down.svg',
      name: 'phMenu_DislikeSeperator_title',
    },
  ];

  readonly itemTags = model.required<readonly ItemTagViewModel[]>();
  readonly itemTagType = input(ItemTagType.Text);

  /** A second tap on the same thumb takes it back. */
  protected setItemTagStatus(tag: ItemTagViewModel, status: ItemTagStatus): void {
    const isSame = tag.itemTagStatus === status;
    const changed = tag.withStatus(isSame ? ItemTagStatus.neutral : status);
    this.itemTags.update((tags) => tags.map((other) => (other === tag ? changed : other)));
  }
}
