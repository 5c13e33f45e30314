import { Component, inject, input } from '@angular/core';
import { SubheaderComponent } from '../../shell/page/subheader.component';
import { RouterHelperService } from '../../shell/routing/router-helper.service';
import { CoreLanguageService } from '../../core/language/core-language.service';

/** The bar above a list: the way back, the name of its menu entry, and the list's own controls. */
@Component({
  selector: 'qd-listheader',
  imports: [SubheaderComponent],
  template: `
    <qd-subheader [hasContent]="true" [useNavigateData]="true">
      <div>
        <h1>{{ title()?.label || language.value(name()) }}</h1>
        <ng-content />
      </div>
    </qd-subheader>
  `,
  styles: `
    :host {
      display: contents;
    }
    div {
      display: flex;
      align-items: center;
      gap: var(--space-2);
      padding-right: var(--page-edge);
    }
    h1 {
      flex: 1;
      overflow: hidden;
      font: var(--type-title);
      text-overflow: ellipsis;
      white-space: nowrap;
    }
  `,
})
export class ListHeaderComponent {
  protected readonly title = inject(RouterHelperService).pageTitle;
  protected readonly language = inject(CoreLanguageService);

  /** A text key, for a screen to which the company has given no menu entry. */
  readonly name = input.required<string>();
}
