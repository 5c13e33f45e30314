/*
 * Prepares a product tag for display: its colour is checked, then worked into its drawing, and the
 * result is wrapped for binding as HTML.
 */
import type { DomSanitizer, SafeHtml } from '@angular/platform-browser';
import { localisedUnlessBlank } from '../../../core/language/current-locale';
import { cleanDrawing } from '../../../core/markup/clean-markup';
import type { ProductTagDataModel } from '../../../store/models/product-tag';

/** Empty for whatever else a fill could be, such as an address. */
function colorOnly(value: string | undefined): string {
  const { style } = document.createElement('span');
  // The browser drops a value that it cannot read as a colour, so 'red' stays and 'url(x)' leaves
  // the style empty.
  style.color = value ?? '';
  return style.color;
}

export class SOTProductTagViewModel {
  readonly id = this.model.id;
  readonly sort_no = this.model.sort_no;
  readonly svg_html: SafeHtml;

  private readonly color = colorOnly(this.model.color);

  constructor(
    readonly model: ProductTagDataModel,
    sanitizer: DomSanitizer,
  ) {
    // Angular no longer filters this string, so `cleanDrawing` has to run before the wrapping.
    this.svg_html = sanitizer.bypassSecurityTrustHtml(cleanDrawing(model.svg ?? '', this.color));
  }

  get name(): string {
    return localisedUnlessBlank(this.model.name_de, this.model.name_en);
  }
}
