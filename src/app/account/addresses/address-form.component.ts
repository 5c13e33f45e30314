/*
 * Draws an address form whose fields, stored address and saving all come from the `source` the
 * host passes in. On start and after each settings change, `reloadDataAndRender` first rebuilds
 * the inputs and validators, then loads the address unless the guest is already editing.
 * `saveUserInfo` lays the changed lines over the loaded address and hands the result back to the
 * source. The `stored` signal links the two paths: while it is undefined, submitting loads again
 * instead of saving.
 */
import { Component, DestroyRef, inject, input, OnInit, output, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormRecord, ReactiveFormsModule, Validators } from '@angular/forms';
import { concatMap, Observable, startWith } from 'rxjs';
import { CustomerFieldMaxLength } from '../../core/enumerations';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { CustomInputComponent } from '../../core/widgets/custom-input.component';
import { ErrorValidationComponent } from '../../core/widgets/error-validation.component';
import { FormTouchedOnClickDirective } from '../../core/widgets/form-touched-on-click.directive';
import { SnackBarService } from '../../dialogs/messages/snack-bar.service';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';
import type {
  CustomerInputFieldViewModel,
  UserAddressViewModel,
} from '../../store/models/customer';
import { AddressLine, addressLines } from '../access/address-lines';
import { FormState, injectIsOnline, textControl } from '../parts/form-state';
import { ScreenAction } from '../../shell/page/screen-action';

/** Where a form's inputs and its address come from, and where the address goes. */
export interface AddressSource {
  /**
   * Only the emission counts; its value is ignored.
   */
  settingsChanges: Observable<unknown>;
  /**
   * The order of this list is the order of the inputs on screen, and a line missing from it gets
   * no input.
   */
  fields(): Promise<CustomerInputFieldViewModel[]>;
  /**
   * An empty object counts as loaded and unlocks saving, which a new address needs. A rejection
   * before the first successful load leaves saving locked.
   */
  load(): Promise<UserAddressViewModel>;
  save(address: UserAddressViewModel): Promise<void>;
}

/** What the browser may fill in. */
const autocomplete: Record<AddressLine, string> = {
  co: 'organization',
  address: 'address-line1',
  addition: 'address-line2',
  zip_code: 'postal-code',
  city: 'address-level2',
  country: 'country-name',
};

/** The form of a delivery or the billing address. Further buttons are its content. */
@Component({
  selector: 'qd-addressform',
  imports: [
    CustomInputComponent,
    ErrorValidationComponent,
    FormTouchedOnClickDirective,
    LangKeyDirective,
    ReactiveFormsModule,
  ],
  template: `
    <form
      class="card"
      [formGroup]="userInfoForm"
      (input)="userInfoForm.markAsTouched()"
      (ngSubmit)="saveUserInfo()"
    >
      @for (field of inputs(); track field.line) {
        <qd-customInput
          formTouchedOnClick
          [formControlName]="field.line"
          [autocomplete]="autocomplete[field.line]"
          [inputMaxLength]="orderDataInputMaxLength[field.line]"
          [inputPlaceholder]="field.placeholder"
        >
          <qd-errorvalidation
            [errorMessage]="'phOrderDataInputs_' + field.line + '_Validate_Error'"
          />
        </qd-customInput>
      }
      <button
        type="submit"
        class="qd-button"
        langkey="phUserProfileAddress_Save_User_Info"
        [attr.aria-disabled]="!canSave"
      ></button>
      <ng-content />
    </form>
  `,
  styleUrl: '../parts/_screen.scss',
})
export class AddressFormComponent implements OnInit {
  private readonly language = inject(CoreLanguageService);
  private readonly snackBar = inject(SnackBarService);
  private readonly overlay = inject(OverlaySpinnerService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly isOnline = injectIsOnline();
  private readonly action = new ScreenAction();
  /** The address as it was loaded. Until then saving is locked: empty lines would overwrite it. */
  private readonly stored = signal<UserAddressViewModel | undefined>(undefined);

  readonly source = input.required<AddressSource>();
  readonly saved = output<void>();

  protected readonly autocomplete = autocomplete;
  protected readonly orderDataInputMaxLength = CustomerFieldMaxLength;
  protected readonly inputs = signal<{ line: AddressLine; placeholder: () => string }[]>([]);
  /** Holds every line, so that what is typed outlives a change of the settings. */
  protected readonly userInfoForm = new FormRecord(
    Object.fromEntries(addressLines.map((line) => [line, textControl()])),
  );
  /**
   * Must stay below `userInfoForm`, which it takes as an argument, and must be a field initialiser
   * because `FormState` injects a service.
   */
  protected readonly state = new FormState(this.userInfoForm);

  /**
   * A freshly loaded address cannot be saved even if it is valid, because the form is still
   * untouched; the first input event in the form changes that.
   */
  protected get canSave(): boolean {
    return this.isOnline() && !!this.stored() && this.state.valid && this.state.touched;
  }

  ngOnInit(): void {
    // `concatMap` lets one reload finish before the next starts, so two quick settings changes
    // cannot mix their fields and addresses. `source` is a required input and cannot be read
    // before this hook, and outside the injection context `takeUntilDestroyed` needs the
    // `DestroyRef` handed in.
    this.source()
      .settingsChanges.pipe(
        startWith(null),
        concatMap(() => this.overlay.during(this.reloadDataAndRender())),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe();
  }

  protected async saveUserInfo(): Promise<void> {
    // The button is only marked `aria-disabled`, so a tap on it still arrives here. Without a
    // loaded address that tap serves as a retry.
    if (!this.stored()) {
      return this.overlay.during(this.reloadDataAndRender());
    }
    if (!this.canSave) {
      return this.state.showMessages();
    }
    // Only dirty lines are sent as changes. With `zip_code` '3000' and `city` 'Bern' loaded,
    // typing '3011' sends '3011' with the stored 'Bern'; an emptied line goes out as '' and so
    // replaces the old text. Properties of the address that have no input are passed on unchanged.
    const typed = Object.entries(this.userInfoForm.controls)
      .filter(([, { dirty }]) => dirty)
      .map(([line, { value }]) => [line, value ?? '']);
    await this.action.run(
      () => this.source().save({ ...this.stored(), ...Object.fromEntries(typed) }),
      () => {
        // Comes before `saved` is emitted, as the host may leave the screen in response.
        this.state.markSaved();
        this.action.showSuccess();
        this.saved.emit();
      },
    );
  }

  private async reloadDataAndRender(): Promise<void> {
    try {
      this.showInputs(await this.source().fields());
      // Checked after the fields have arrived, since the guest may have begun to type meanwhile.
      // Once an address is stored, a touched form is not loaded again.
      if (!this.stored() || !this.state.touched) {
        this.showAddress(await this.source().load());
      }
    } catch {
      // With an address already on screen a failed refresh stays silent, and the guest can go on
      // working with it.
      if (!this.stored()) {
        this.snackBar.showFailure();
      }
    }
  }

  private showInputs(fields: CustomerInputFieldViewModel[]): void {
    const required = new Map(
      fields.map(({ fieldName, isRequired }) => [fieldName as AddressLine, isRequired]),
    );
    for (const line of addressLines) {
      const control = this.userInfoForm.controls[line];
      // `required` alone accepts a line of blanks: '   ' passes it but fails the pattern, which
      // wants at least one visible character.
      const filled = [Validators.required, Validators.pattern(/\S/)];
      // Lines that are optional or not shown lose their validators, otherwise a hidden empty line
      // would keep the form invalid.
      control.setValidators(required.get(line) ? filled : null);
      // Setting validators does not check the current value again; this call does.
      control.updateValueAndValidity();
    }
    this.inputs.set(
      [...required].map(([line, isRequired]) => ({
        line,
        // A function, so the text is looked up when it is called and not fixed at the time of the
        // reload.
        placeholder: () =>
          this.language.value('phOrderDataInputs_' + line) + (isRequired ? ' *' : ''),
      })),
    );
  }

  /** What the guest has typed and not saved stays. */
  private showAddress(address: UserAddressViewModel): void {
    this.stored.set(address);
    for (const line of addressLines) {
      const control = this.userInfoForm.controls[line];
      // A dirty line is kept only while the form is touched. After saving, the form is untouched,
      // and the next load may replace each line.
      if (!control.dirty || !this.state.touched) {
        // `setValue` does not mark the control dirty, so loaded text is not mistaken for typed
        // text when saving.
        control.setValue(address[line] || null);
      }
    }
  }
}
