/*
 * Keeps one signal, the chosen percent, from which the tip, the total and the state of the buttons
 * are worked out. A choice only changes the display; closing goes through closeTip(), either on a
 * refusal or once a percent is chosen. The result is not the amount, so an opener that needs the
 * money has to work it out itself.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { Component, computed, inject, signal } from '@angular/core';
import { LangKeyDirective } from '../../../core/language/lang-key.directive';
import { CoreUtils } from '../../../core/utilities/core-utils';
import { dialogTitleId, TipDialogData } from '../../service/kiosk-dialogs';
import { tipAmount } from '../../service/models/order-post-model';
import { SOTPricePipe } from '../../service/sot-price.pipe';

/** Asks for a tip, and closes with the percent. */
@Component({
  selector: 'sot-tipdialog',
  imports: [LangKeyDirective, SOTPricePipe],
  host: { class: 'sot-dialog' },
  template: `
    <header>
      <svg class="box-icon sot-drawing" viewBox="0 0 64 64" aria-hidden="true">
        <path d="M32 55S6 41 6 24a13.5 13.5 0 0 1 26-5 13.5 13.5 0 0 1 26 5c0 17-26 31-26 31Z" />
      </svg>
      <h2 [id]="titleId" langkey="dialog_tip"></h2>
    </header>
    <div class="sot-buttons choices">
      @for (percent of [5, 10, 15]; track percent) {
        @let isChosen = percent === tipping_percent();
        <button
          type="button"
          class="btn clear"
          [class.action]="isChosen"
          [attr.aria-pressed]="isChosen"
          (click)="setTipping(percent)"
        >
          {{ percent }}%
        </button>
      }
    </div>
    <div>
      <p class="sot-row">
        <span><span langkey="dialog_tip_basket"></span>:</span>
        <span>{{ basketprice | sotPrice }}</span>
      </p>
      <p class="sot-row">
        <span><span langkey="dialog_tip_tip"></span>:</span>
        <span>{{ tipAmount() | sotPrice }}</span>
      </p>
      <p class="sot-total" aria-live="polite">
        <span><span langkey="dialog_tip_total"></span>:</span>
        <b>{{ totalPrice() | sotPrice }}</b>
      </p>
    </div>
    <footer class="sot-buttons">
      <button type="button" class="btn decline" (click)="setTipping(0); closeTip()">
        <span langkey="dialog_tip_no"></span>
      </button>
      <button
        type="button"
        class="btn action"
        [class.disabled]="!tipping_percent()"
        [attr.aria-disabled]="!tipping_percent()"
        (click)="tipping_percent() && closeTip()"
      >
        <span langkey="dialog_tip_continue"></span>
      </button>
    </footer>
  `,
  styles: `
    .choices > .btn {
      height: 132px;
      border-radius: var(--corner);
      background: var(--brand-page);
      color: var(--brand-ink);
      font: var(--type-title);
      font-size: 46px;

      &.action {
        background: var(--brand-ink);
        color: var(--app-card);
      }
    }
    .sot-row {
      padding: 0 4px var(--space-2);
      font-size: 27px;
    }
    .sot-total {
      padding-bottom: 0;
    }
    .decline {
      flex: none;
    }
  `,
})
export class TipDialogComponent {
  private readonly dialogRef = inject<DialogRef<number>>(DialogRef);

  protected readonly titleId = dialogTitleId(this.dialogRef);
  /**
   * A plain number read once, so the total changes only with the percent.
   */
  protected readonly basketprice = inject<TipDialogData>(DIALOG_DATA).basketprice;
  /**
   * 0 means both that nothing is chosen yet and that no tip is wanted. The continue button does
   * not close at 0, so a result of 0 comes from the refusing button.
   */
  protected readonly tipping_percent = signal(0);
  /**
   * Inside the arrow function the bare name is the imported function; the field of the same name
   * is reached only through this.
   */
  protected readonly tipAmount = computed(() =>
    tipAmount(this.basketprice, this.tipping_percent()),
  );
  /**
   * Adding decimal fractions can leave stray digits, as 0.1 + 0.2 gives 0.30000000000000004, so
   * the sum is rounded. For 8.50 with 5% the spec expects 8,93 €.
   */
  protected readonly totalPrice = computed(() =>
    CoreUtils.moneyRound(this.basketprice + this.tipAmount()),
  );

  /**
   * The refusing button calls this with 0 before closeTip(). In the other order, 15% chosen
   * earlier would become the result.
   */
  protected setTipping(percent: number): void {
    this.tipping_percent.set(percent);
  }

  protected closeTip(): void {
    this.dialogRef.close(this.tipping_percent());
  }
}
