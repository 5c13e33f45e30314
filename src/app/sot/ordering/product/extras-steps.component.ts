/*
 * Shows one extra group at a time and goes on only when the requirements of that group are met.
 * The steps are worked out from the line, and index picks the one shown; as a model, it also lets
 * the parent follow and set the step. Going back from the first step leaves index alone and emits
 * back, so that the parent can decide where that leads.
 */
import { Component, computed, input, model, output, signal } from '@angular/core';
import { InlineSVGDirective } from '../../../core/icons/inline-svg.directive';
import { LangKeyDirective } from '../../../core/language/lang-key.directive';
import { SOTBasketProductViewModel } from '../../service/models/basket-line';
import { SOTProductExtraGroupViewModel } from '../../service/models/extra-view-models';
import { ExtraOptionComponent } from '../extras/extra-option.component';
import {
  areExtraGroupRequirementsMet,
  optionsOf,
  visibleExtragroups,
} from '../extras/extras-selection';
import { RequirementComponent } from '../extras/requirement.component';
import { SOTScrollerComponent } from '../widgets/sot-scroller.component';

/** Leads through the extra groups that offer a choice, one at a time. */
@Component({
  selector: 'sot-extras-steps',
  imports: [
    ExtraOptionComponent,
    InlineSVGDirective,
    LangKeyDirective,
    RequirementComponent,
    SOTScrollerComponent,
  ],
  templateUrl: './extras-steps.component.html',
  styleUrl: './extras-steps.component.scss',
})
export class ExtrasStepsComponent {
  readonly line = input.required<SOTBasketProductViewModel>();
  /** The first step has a way back, too. */
  readonly isFromRecipeLinking = input(false);
  /** Of the step that is shown. */
  readonly index = model(0);
  readonly back = output<void>();
  readonly done = output<void>();

  protected readonly highlight_required = signal(false);
  protected readonly steps = computed(() =>
    visibleExtragroups(this.line().model).map((group) => ({ group, options: optionsOf(group) })),
  );
  /**
   * With three steps this turns true at index 2. Without any step the limit is -1, so it is true
   * from the start.
   */
  protected readonly isLastStep = computed(() => this.index() >= this.steps().length - 1);

  protected isComplete(group: SOTProductExtraGroupViewModel): boolean {
    return areExtraGroupRequirementsMet(this.line(), group);
  }

  protected onNextExtraGroupClick(group: SOTProductExtraGroupViewModel): void {
    // A refused step turns the highlight on, and a successful one turns it off, so the next group
    // doesn't begin with the mark of the one before.
    this.highlight_required.set(!this.isComplete(group));
    if (!this.highlight_required()) {
      this.index.update((index) => index + 1);
    }
  }

  protected previous(): void {
    if (this.index() > 0) {
      this.index.update((index) => index - 1);
    } else {
      // At index 0 there is no earlier step, and lowering the index further would point to no
      // group.
      this.back.emit();
    }
  }
}
