import { Component, computed, inject, input, model, signal } from '@angular/core';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { WebshopService } from '../../webshop/order/webshop.service';
import {
  ChoiceExtraGroupViewModel,
  ChosenExtras,
  titleOf,
  visibleExtragroups,
} from './extra-choices';
import { ExtraOptionComponent } from './extra-option.component';

const firstItems = 5;

/** What the guest may have with a product, question by question. */
@Component({
  selector: 'qd-extrachoices',
  imports: [ExtraOptionComponent, InlineSVGDirective, LangKeyDirective],
  templateUrl: './extra-choices.component.html',
  styleUrl: './extra-choices.component.scss',
})
export class ExtraChoicesComponent {
  private readonly language = inject(CoreLanguageService);
  protected readonly webshop = inject(WebshopService);

  readonly groups = input.required<readonly ChoiceExtraGroupViewModel[]>();
  readonly chosen = model.required<ChosenExtras>();

  protected readonly visibleExtragroups = computed(() => visibleExtragroups(this.groups()));
  /** By their numbers. */
  private readonly expandedGroups = signal<readonly number[]>([]);

  protected titleOf(group: ChoiceExtraGroupViewModel): string {
    return titleOf(group, this.groups(), this.language.value('phMenuDetail_ExtragroupTitle'));
  }

  protected showUpToNItems({ sortNr, items }: ChoiceExtraGroupViewModel): number {
    return this.expandedGroups().includes(sortNr) ? items.length : firstItems;
  }

  protected expandExtra({ sortNr }: ChoiceExtraGroupViewModel): void {
    this.expandedGroups.update((expanded) => [...expanded, sortNr]);
  }
}
