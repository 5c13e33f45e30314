/*
 * Builds the foldable sections of one product's details. A computed list reads the kiosk settings
 * and the product input, and leaves out sections that are switched off or have no text. Which
 * sections are closed is kept apart from that list, by language key, so another product rebuilds
 * the sections while a closed one stays closed.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { InlineSVGDirective } from '../../../core/icons/inline-svg.directive';
import { LangKeyDirective } from '../../../core/language/lang-key.directive';
import { MarkupPipe } from '../../../core/markup/markup.pipe';
import { SOTMenuEntry } from '../../service/models/recipe-linking-view-model';
import { SOTService } from '../../service/sot.service';

/** What a product contains, in sections that fold. */
@Component({
  selector: 'sot-properties',
  imports: [InlineSVGDirective, LangKeyDirective, MarkupPipe],
  template: `
    @for (group of groups(); track group.langkey) {
      @let isOpen = !folded().includes(group.langkey);
      <section>
        <button
          type="button"
          [class.open]="isOpen"
          [attr.aria-expanded]="isOpen"
          (click)="toggle(group.langkey)"
        >
          <span inlineSVG="sot/forward.svg"></span>
          <span><span [langkey]="group.langkey"></span>* </span>
        </button>
        <ul [hidden]="!isOpen">
          @for (property of group.properties; track $index) {
            <li [innerHTML]="property | markup"></li>
          }
        </ul>
      </section>
    }
    @if (groups().length) {
      <p class="note" langkey="details_hint"></p>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    section,
    p {
      border-top: 2px solid var(--app-line);
    }
    button {
      display: flex;
      align-items: center;
      gap: 14px;
      width: 100%;
      min-height: var(--touch);
      outline-offset: -3px;
      font: var(--type-label);
    }
    .icon {
      width: 26px;
      transition: rotate var(--motion-bar) var(--ease);
    }
    .open .icon {
      rotate: 90deg;
    }
    ul {
      margin-top: -8px;
      padding: 0 0 var(--space-3) 40px;
    }
    p {
      padding-block: var(--space-3);
    }
  `,
})
export class Properties {
  private readonly sot = inject(SOTService);

  readonly product = input.required<SOTMenuEntry>();

  /**
   * Keys of the closed sections. It starts empty, so each section is open at first.
   */
  protected readonly folded = signal<string[]>([]);
  protected readonly groups = computed(() => {
    const settings = this.sot.GetSettings();
    const { details } = this.product();
    // The order here is the order on the screen. The texts are built before isShown is looked at,
    // so details.nutritions has to exist even where nutrition values are switched off. The CO2
    // entry tests for more than 0 itself, because its text ends in "g" and is therefore never
    // empty.
    const sections: [langkey: string, isShown: boolean, properties: string[]][] = [
      [
        'details_co2',
        settings.use_co2 && details.co2 > 0,
        [this.sot.formatCurrency(details.co2, false) + 'g'],
      ],
      [
        'details_nutritions',
        settings.use_nutrition_values,
        details.nutritions.nutritionItemViewModels.map(
          ({ title, value = '' }) => `${title}: ${value}`,
        ),
      ],
      ['details_allergens', settings.use_allergens, details.allergens],
      ['details_additives', settings.use_additives, details.additives],
      ['details_ingredients', settings.use_eCommerce, [details.item_Content]],
      [
        'details_distributor',
        settings.use_eCommerce,
        [details.item_Provider_Name, details.item_Provider_Addr],
      ],
    ];
    // Empty texts go first, then sections left without any. A distributor with a name but no
    // address keeps one line; with neither, the whole section disappears.
    return sections
      .map(([langkey, isShown, texts]) => ({
        langkey,
        properties: isShown ? texts.filter(Boolean) : [],
      }))
      .filter(({ properties }) => properties.length > 0);
  });

  protected toggle(langkey: string): void {
    // Makes a new array each time, since a signal compares by reference and would not report a
    // change made inside the old one.
    this.folded.update((keys) =>
      keys.includes(langkey) ? keys.filter((key) => key !== langkey) : [...keys, langkey],
    );
  }
}
