/*
 * Derives from a loaded product what one information group displays and whether there is anything
 * to display. Additives, allergens and the footprint come from the product's header groups, the
 * provider and contents from its trade facts, and nutrients from their own view model. All of it
 * is computed from the two inputs, so it follows when either changes.
 */
import { Component, computed, input } from '@angular/core';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { MarkupPipe } from '../../core/markup/markup.pipe';
import { EmptyPageComponent } from '../../core/widgets/empty-page.component';
import { ProductDetailHeaderGroup, ProductDetailViewModel } from './product-detail-view-model';

/** A product's ingredients, nutrients, labelling and climate footprint. */
@Component({
  selector: 'qd-productinformation',
  imports: [EmptyPageComponent, LangKeyDirective, MarkupPipe],
  templateUrl: './product-information.component.html',
  styleUrl: './product-information.component.scss',
})
export class ProductInformationComponent {
  readonly product = input.required<ProductDetailViewModel>();
  /** Each group of the labelling shows all of it. */
  readonly group = input.required<ProductDetailHeaderGroup>();

  /**
   * Makes the enum reachable for the template, which sees only members of the class.
   */
  protected readonly groups = ProductDetailHeaderGroup;

  /** What has to be declared: headings as text keys, contents as markup. */
  protected readonly labelling = computed(() => {
    // Without trade facts these are undefined, and their two entries drop out below.
    const { item_content, item_provider_name, item_provider_addr } = this.product().eCommerce ?? {};
    const provider = [item_provider_name, item_provider_addr]
      .filter(Boolean)
      .map((line) => `<p>${line}</p>`)
      .join('');
    // Entries without content are removed, so isEmpty can go by the length alone.
    return [
      { heading: 'phProductDetail_Additives', content: this.contentOf(this.groups.Additives) },
      { heading: 'phProductDetail_Allergy', content: this.contentOf(this.groups.Allergens) },
      { heading: 'phProductDetail_Content', content: item_content },
      { heading: 'phProductDetail_Distributor', content: provider },
    ].filter(({ content }) => content);
  });

  protected readonly nutrients = computed(
    () => this.product().nutritions?.nutritionItemViewModels ?? [],
  );
  /**
   * A footprint of 0 arrives as the text '0' and does not count as empty. Groups other than CO2
   * and Nutritions share the labelling.
   */
  protected readonly isEmpty = computed(() => {
    switch (this.group()) {
      case this.groups.CO2:
        return !this.contentOf(this.groups.CO2);
      case this.groups.Nutritions:
        return !this.nutrients().length;
      default:
        return !this.labelling().length;
    }
  });

  /**
   * Gives an empty text when the product has no such group, for instance because the settings
   * leave it out.
   */
  protected contentOf(group: ProductDetailHeaderGroup): string {
    return this.product().productHeaderGroups.find(({ id }) => id === group)?.content ?? '';
  }
}
