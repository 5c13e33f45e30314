/*
 * Collects digits from the key field and closes with them only when the length and the first digit
 * are right. The key field sends presses up and gets the text and the refusal mark back down, so
 * the two signals here are the whole state. The checks decide on submit, not while typing;
 * cancelling closes without a result.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { Component, computed, inject, signal } from '@angular/core';
import { InlineSVGDirective } from '../../../core/icons/inline-svg.directive';
import { LangKeyDirective } from '../../../core/language/lang-key.directive';
import { dialogTitleId } from '../../service/kiosk-dialogs';
import { KeyFieldComponent } from './key-field.component';

/** Takes a coupon's code: exactly so many digits, of which the first is no zero. */
@Component({
  selector: 'sot-couponnumberpaddialog',
  imports: [InlineSVGDirective, KeyFieldComponent, LangKeyDirective],
  host: { class: 'sot-dialog' },
  template: `
    <header>
      <span class="box-icon" inlineSVG="sot/coupon-ani.svg"></span>
      <h2 [id]="titleId" langkey="coupons_manual_enter_text"></h2>
    </header>
    <sot-key-field
      [entry]="couponString()"
      [length]="requiredCouponLength"
      [isRefused]="!couponStringValid()"
      (typed)="addNumber($event)"
      (erased)="removeLast()"
    />
    @if (!couponStringValid()) {
      <p class="visually-hidden" role="alert" langkey="coupons_invalid_code"></p>
    }
    <footer class="sot-buttons">
      <button type="button" class="btn" (click)="cancel()">
        <span class="btn-icon" inlineSVG="sot/close.svg"></span>
        <span langkey="button_cancel"></span>
      </button>
      <button
        type="button"
        class="btn action"
        [class.disabled]="!validateLength()"
        (click)="submit()"
      >
        <span langkey="button_continue"></span>
        <span class="btn-icon" inlineSVG="sot/forward.svg"></span>
      </button>
    </footer>
  `,
})
export class CouponNumberPadDialogComponent {
  private readonly dialogRef = inject<DialogRef<string>>(DialogRef);

  protected readonly titleId = dialogTitleId(this.dialogRef);
  /**
   * The dialog's data is the bare number of digits, not an object.
   */
  protected readonly requiredCouponLength = inject<number>(DIALOG_DATA);
  protected readonly couponString = signal('');
  protected readonly couponStringValid = signal(true);
  /**
   * In the template this only sets a class on the button, which stays clickable, so submit() has
   * to check again.
   */
  protected readonly validateLength = computed(
    () => this.couponString().length === this.requiredCouponLength,
  );
  private readonly validateFirstChar = computed(() => !this.couponString().startsWith('0'));

  protected addNumber(digit: number): void {
    // typed is a string, so + appends the digit; with six wanted, a seventh is cut off. The
    // refusal mark is left as it is.
    this.couponString.update((typed) => (typed + digit).slice(0, this.requiredCouponLength));
  }

  protected removeLast(): void {
    // An erase on an empty entry changes nothing, so a refusal mark stays as well.
    if (this.couponString()) {
      this.couponString.update((typed) => typed.slice(0, -1));
      this.couponStringValid.set(true);
    }
  }

  protected submit(): void {
    if (this.validateLength() && this.validateFirstChar()) {
      this.dialogRef.close(this.couponString());
    } else {
      // Flips the mark with each failed attempt: 012345 shows it after the first press and loses
      // it after the second.
      this.couponStringValid.update((isValid) => !isValid);
    }
  }

  protected cancel(): void {
    this.dialogRef.close();
  }
}
