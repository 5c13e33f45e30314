/*
 * Takes a table code typed by the guest and hands it to CodeOpener. The single control of the form
 * drives the screen: its events feed a state of 'ready', 'wrong' or 'empty', which sets the
 * button's aria-disabled and the validation message. A submit opens the code when the form is
 * valid and otherwise only brings up the message.
 */
import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { map } from 'rxjs';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { FormHelperService } from '../../core/views/form-helper.service';
import { CustomInputComponent } from '../../core/widgets/custom-input.component';
import { ErrorValidationComponent } from '../../core/widgets/error-validation.component';
import { FormTouchedOnClickDirective } from '../../core/widgets/form-touched-on-click.directive';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';
import { SubheaderComponent } from '../../shell/page/subheader.component';
import { ResultFrameComponent } from '../../webshop/result/result-frame.component';
import { CodeOpener } from './code-opener';

/** The web view lays the page out again only when its height changes after the keyboard has gone. */
function layOutAgain(): void {
  const { style } = document.documentElement;
  // One hundredth taller, then back after 100 ms: with --vh at 8px the root element goes to 808px
  // and returns to 800px.
  style.height = 'calc(var(--vh) * 101)';
  setTimeout(() => (style.height = 'calc(var(--vh) * 100)'), 100);
}

/** For a guest who types the table's code instead of scanning it. */
@Component({
  selector: 'qd-qrcodeInput',
  imports: [
    CustomInputComponent,
    ErrorValidationComponent,
    FormTouchedOnClickDirective,
    LangKeyDirective,
    ReactiveFormsModule,
    ResultFrameComponent,
    SubheaderComponent,
  ],
  providers: [CodeOpener, OverlaySpinnerService],
  template: `
    <qd-subheader [hasContent]="true" [useNavigateData]="true" />
    <qd-resultframe icon="tessaro-tisch-voll.svg" heading="phQRCode_Manual_Page_Title">
      <p langkey="phQRCode_Manual_Page_Description"></p>
      <form
        autocapitalize="characters"
        autocorrect="off"
        spellcheck="false"
        [formGroup]="form"
        (ngSubmit)="form.valid ? submitQRCodeData() : showErrorValidation()"
      >
        <qd-customInput
          formControlName="qrcodeText"
          formTouchedOnClick
          autocomplete="off"
          inputPlaceholder="phQRCode_PlaceHolder"
        >
          <qd-errorvalidation
            errorMessage="phQRCode_Manual_Validate"
            [controlValidation]="state() === 'wrong'"
          />
        </qd-customInput>
        <button
          type="submit"
          class="qd-button"
          langkey="phQRCode_Manual_Page_Button"
          [attr.aria-disabled]="state() !== 'ready'"
        ></button>
      </form>
    </qd-resultframe>
  `,
  styleUrl: './join-form.scss',
})
export class QRCodeInputComponent {
  private readonly formHelper = inject(FormHelperService);
  private readonly opener = inject(CodeOpener);

  /**
   * Only presence is checked here, not the shape of a code.
   */
  protected readonly form = new FormGroup({ qrcodeText: new FormControl('', Validators.required) });
  private readonly tablecode = this.form.controls.qrcodeText;
  /**
   * Events report touches as well as values, so an untouched empty field is 'empty' and the same
   * field is 'wrong' once touched. The signal is undefined until the first event, which the button
   * treats as not ready; submitting asks form.valid instead and does not depend on it.
   */
  protected readonly state = toSignal(
    this.tablecode.events.pipe(
      map(() => (this.tablecode.valid ? 'ready' : this.tablecode.touched ? 'wrong' : 'empty')),
    ),
  );

  /**
   * Can be reached because the button is only marked as disabled through aria-disabled: pressing
   * it still submits, and the guest learns what is lacking.
   */
  protected showErrorValidation(): void {
    this.formHelper.showValidationMsg(this.form);
  }

  protected async submitQRCodeData(): Promise<void> {
    // A plain FormControl may hold null, for instance after a reset, hence the fallback.
    await this.opener.open(this.tablecode.value ?? '');
    // Waits for the opener to finish; if opening throws, the page is not laid out again.
    layOutAgain();
  }
}
