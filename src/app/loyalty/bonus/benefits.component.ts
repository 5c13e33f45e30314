/*
 * Shows an action's benefits as buttons with photo, name, cost and a progress circle, below a line
 * with the customer's points. The data comes in through inputs, and a tap only emits an event, so
 * the parent decides what follows.
 */
import { Component, inject, input, output } from '@angular/core';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { fillPlain } from '../../core/markup/fill';
import { CoreImageDirective } from '../../core/pictures/core-image.directive';
import type { BonusBenefitViewModel } from './bonus-view-models';
import { PointCircleComponent } from './point-circle.component';

/** The customer's points in an action, and what they buy. */
@Component({
  selector: 'qd-benefits',
  imports: [CoreImageDirective, LangKeyDirective, PointCircleComponent],
  template: `
    <div class="head">
      <strong langkey="phBonusAction_Benefits"></strong>
      @if (!isLocked()) {
        <p class="points" aria-live="polite">
          <span langkey="phBonusAction_Current_Points"></span>&ngsp;<b>{{ points() }}</b>
        </p>
      }
    </div>
    @for (benefit of benefits(); track $index) {
      <button type="button" (click)="chosen.emit()">
        <span class="photo"
          ><img class="qd_image" [src]="benefit.image_photo" [boxWidth]="140" alt=""
        /></span>
        <span class="name">{{ benefit.label_de }}</span>
        <span class="cost">{{ createBonusActionPointsText(benefit.cost) }}</span>
        <qd-pointcircle [percent]="benefit.benefitpercantage" [isLocked]="isLocked()" />
      </button>
    }
  `,
  styleUrl: './benefits.component.scss',
})
export class BenefitsComponent {
  private readonly language = inject(CoreLanguageService);

  /**
   * The view model has no id, so the rows are tracked by their position.
   */
  readonly benefits = input.required<readonly BonusBenefitViewModel[]>();
  /**
   * Fills the line in the head only; each circle draws the percentage that its benefit brings
   * along.
   */
  readonly points = input.required<number>();
  /** For a guest, who collects no points. */
  readonly isLocked = input(false);
  /**
   * Carries no value: the parent learns that a benefit was tapped, but not which one.
   */
  readonly chosen = output<void>();

  /**
   * The parameter is the cost of one benefit, not the customer's points held in the input of the
   * same name.
   */
  protected createBonusActionPointsText(points: number): string {
    return fillPlain(this.language.value('phBonusAction_Cost_Points'), { points });
  }
}
