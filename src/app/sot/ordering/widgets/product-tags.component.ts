/*
 * Turns tag ids into a row of icons by asking the service for the tags. Each icon carries its
 * tag's name as label, since the drawing alone says nothing to a screen reader.
 */
import { Component, computed, inject, input } from '@angular/core';
import { SOTService } from '../../service/sot.service';

/** The signs of a product's tags. */
@Component({
  selector: 'sot-tags',
  template: `
    @for (tag of tags(); track tag.id) {
      <span class="icon" role="img" [attr.aria-label]="tag.name" [innerHTML]="tag.svg_html"></span>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: 4px 8px;
    }
    .icon {
      width: 26px;
    }
    :host(.large) .icon {
      width: 56px;
      padding: 11px;
      border-radius: var(--corner-round);
      background: var(--app-card);
    }
  `,
})
export class ProductTagsComponent {
  private readonly sot = inject(SOTService);

  readonly ids = input.required<readonly number[]>();
  /**
   * Counts from the front: of seven tags found, the first five are shown.
   */
  readonly limit = input(5);

  protected readonly tags = computed(() =>
    this.sot.GetProductTagsByIds(this.ids()).slice(0, this.limit()),
  );
}
