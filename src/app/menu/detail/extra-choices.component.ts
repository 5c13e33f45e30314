/*
 * Lists the questions that need an answer and decides how many options of each are shown. The
 * answers live in the chosen model, from which the owner derives new groups, so this component
 * keeps only which questions are expanded.
 */
import { Component, computed, inject, input, model, signal } from '@angular/core';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { injectFocusKeeper } from '../../core/views/keep-focus';
import { WebshopService } from '../../webshop/order/webshop.service';
import {
  ChoiceExtraGroupViewModel,
  ChosenExtras,
  titleOf,
  visibleExtragroups,
} from './extra-choices';
import { ExtraOptionComponent } from './extra-option.component';

/**
 * This is both the number of options shown at first and the index of the first one that was held
 * back. The two uses have to stay equal.
 */
const firstItems = 5;

/** What the guest may have with a product, question by question. */
@Component({
  selector: 'qd-extrachoices',
  imports: [ExtraOptionComponent, InlineSVGDirective, LangKeyDirective],
  templateUrl: './extra-choices.component.html',
  styleUrl: './extra-choices.component.scss',
})
export class ExtraChoicesComponent {
  private readonly keepFocus = injectFocusKeeper();
  private readonly language = inject(CoreLanguageService);
  protected readonly webshop = inject(WebshopService);

  readonly groups = input.required<readonly ChoiceExtraGroupViewModel[]>();
  readonly chosen = model.required<ChosenExtras>();

  protected readonly visibleExtragroups = computed(() => visibleExtragroups(this.groups()));
  /** By their numbers. */
  private readonly expandedGroups = signal<readonly number[]>([]);

  /**
   * The whole list is passed, not only the visible part, because titleOf does its own filtering
   * before it counts unnamed questions.
   */
  protected titleOf(group: ChoiceExtraGroupViewModel): string {
    return titleOf(group, this.groups(), this.language.value('phMenuDetail_ExtragroupTitle'));
  }

  /**
   * With eight options this gives 5 at first and 8 once expanded. The number is looked up because
   * the group objects are made anew after each choice, while sortNr stays the same.
   */
  protected showUpToNItems({ sortNr, items }: ChoiceExtraGroupViewModel): number {
    return this.expandedGroups().includes(sortNr) ? items.length : firstItems;
  }

  /** The keyboard goes on at the first option that appears. */
  protected expandExtra(
    { sortNr }: ChoiceExtraGroupViewModel,
    button: HTMLElement,
    list: HTMLElement,
  ): void {
    this.expandedGroups.update((expanded) => [...expanded, sortNr]);
    // The sixth child does not exist until the view is redrawn, so it is looked up in a function.
    // The list therefore needs more than firstItems options when this is called.
    this.keepFocus(button, () => list.children[firstItems].querySelector('summary, .choice'));
  }
}
