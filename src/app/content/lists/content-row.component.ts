import { Component, computed, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { MarkupPipe } from '../../core/markup/markup.pipe';
import { CoreImageDirective } from '../../core/pictures/core-image.directive';
import { ViewType, ViewTypeService } from '../../core/views/view-type.service';

export interface ContentRowItem {
  id: number;
  label: string;
  /** Markup. */
  text: string;
  image_photo: string;
}

/**
 * A row of a content list: picture, title and, on wide screens, the beginning of the text. Above the
 * title stands what is marked `caption`, at the row's end any other content, such as a heart.
 */
@Component({
  selector: 'qd-contentrow',
  imports: [CoreImageDirective, InlineSVGDirective, MarkupPipe, RouterLink],
  host: { '[id]': '"scrollTargetId-" + item().id' },
  template: `
    <article>
      <div class="photo">
        <img
          class="qd_image"
          [src]="item().image_photo"
          [boxWidth]="isSmallView() ? 129 : 330"
          alt=""
        />
      </div>
      <div class="words">
        <ng-content select="[caption]" />
        <h2>
          <a class="qd-card-target" [routerLink]="[detailPath(), item().id]">{{ item().label }}</a>
        </h2>
        @if (!isSmallView()) {
          <div class="preview qd-rich-text" inert [innerHTML]="item().text | markup"></div>
          <span class="kind" [inlineSVG]="icon()"></span>
        }
      </div>
      <div class="end"><ng-content /></div>
    </article>
  `,
  styleUrl: './content-row.component.scss',
})
export class ContentRowComponent {
  private readonly view = inject(ViewTypeService);

  readonly item = input.required<ContentRowItem>();
  /** The item's screen, without its id. */
  readonly detailPath = input.required<string>();
  /** The sign of the item's kind. */
  readonly icon = input.required<string>();

  protected readonly isSmallView = computed(() => this.view.viewType === ViewType.Small);
}
