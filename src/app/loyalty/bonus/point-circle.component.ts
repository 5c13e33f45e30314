/*
 * Draws a ring with an arc for the percentage, a sign and, when locked or redeemable, a short
 * text. Variant and dash both follow from the two inputs, and the lock outranks the percentage in
 * each.
 */
import { Component, computed, input } from '@angular/core';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { fullpercent } from './bonus-view-models';

/** How far the points reach towards a benefit. The ring is 100 units long. */
@Component({
  selector: 'qd-pointcircle',
  imports: [InlineSVGDirective, LangKeyDirective],
  host: { '[class]': 'variant()' },
  template: `
    @switch (variant()) {
      @case ('locked') {
        <em langkey="phBonusAction_Register_Benefits"></em>
      }
      @case ('redeem') {
        <em langkey="phBonusAction_Redeem_Benefits"></em>
      }
      @default {
        <span class="visually-hidden">{{ percent() }} %</span>
      }
    }
    <span class="circle">
      <svg viewBox="0 0 46 46" aria-hidden="true">
        <path class="ring" [attr.d]="ring" />
        @if (dash() > 0) {
          <path class="arc" [attr.d]="ring" [attr.stroke-dasharray]="dash() + ', 100'" />
        }
      </svg>
      <span class="sign" [inlineSVG]="isLocked() ? 'lock.svg' : 'tessaro-bonus.svg'"></span>
    </span>
  `,
  styleUrl: './point-circle.component.scss',
})
export class PointCircleComponent {
  readonly percent = input.required<number>();
  readonly isLocked = input(false);

  /**
   * Two half circles of radius 15.9155 give a circumference of 100, so a percentage serves
   * directly as the length of the dash.
   */
  protected readonly ring =
    'M23 7.0845a15.9155 15.9155 0 0 1 0 31.831a15.9155 15.9155 0 0 1 0-31.831';
  /**
   * Also becomes the host's class. 99 is still progress, 100 is redeem.
   */
  protected readonly variant = computed(() => {
    if (this.isLocked()) {
      return 'locked';
    }
    return this.percent() >= fullpercent ? 'redeem' : 'progress';
  });
  /**
   * 35 draws 35 units and 200 is cut to 100. At 0 the template leaves the arc out.
   */
  protected readonly dash = computed(() =>
    this.isLocked() ? 0 : Math.min(this.percent(), fullpercent),
  );
}
