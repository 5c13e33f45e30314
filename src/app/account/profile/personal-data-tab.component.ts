/*
 * Lets the customer view and change name, birthday and gender, and opens the sheet for deleting
 * the account. A customer arriving through the input is copied into the form, and from then on the
 * form holds the values until they are saved. Saving needs a connection, a loaded customer and a
 * valid form that has been touched. The date is checked separately by the calendar, which has to
 * report its verdict before the request is built.
 */
import { Component, effect, inject, input, signal, untracked, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { skipUntil, timer } from 'rxjs';
import { Gender } from '../../core/enumerations';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { CoreUtils } from '../../core/utilities/core-utils';
import { CustomCalendarComponent } from '../../core/widgets/custom-calendar.component';
import { CustomInputComponent } from '../../core/widgets/custom-input.component';
import { CustomSelectInputComponent } from '../../core/widgets/custom-select-input.component';
import { ErrorValidationComponent } from '../../core/widgets/error-validation.component';
import { FormTouchedOnClickDirective } from '../../core/widgets/form-touched-on-click.directive';
import { BottomSheetHelperService } from '../../dialogs/sheet/bottom-sheet-helper.service';
import type { UserDetailInfoViewModel } from '../../store/models/customer';
import { FormState, injectIsOnline, textControl } from '../parts/form-state';
import { ScreenAction } from '../../shell/page/screen-action';
import { DeleteAccountDialogComponent } from './delete-account-dialog.component';
import { UserProfileDetailService } from './user-profile-detail.service';

/** Milliseconds after opening from which a changed value unlocks the save button. */
const watchAfter = 300;

@Component({
  selector: 'qd-personaldatatab',
  imports: [
    CustomCalendarComponent,
    CustomInputComponent,
    CustomSelectInputComponent,
    ErrorValidationComponent,
    FormTouchedOnClickDirective,
    LangKeyDirective,
    ReactiveFormsModule,
  ],
  templateUrl: './personal-data-tab.component.html',
  styles: `
    @use '../parts/screen';

    @media (min-width: 785px) {
      .card {
        margin-left: 0;
      }
    }
  `,
})
export class PersonalDataTabComponent {
  private readonly language = inject(CoreLanguageService);
  private readonly bottomSheet = inject(BottomSheetHelperService);
  private readonly profileDetail = inject(UserProfileDetailService);
  private readonly isOnline = injectIsOnline();
  private readonly action = new ScreenAction();
  private readonly calendar = viewChild.required(CustomCalendarComponent);
  /**
   * The calendar's last verdict, kept even while no message is visible. `dateInvalid` holds
   * whether the message is shown.
   */
  private dateNotValid = false;

  /** Undefined while the customer loads, or cannot be read. */
  readonly customer = input<UserDetailInfoViewModel>();

  /**
   * Entries with the value 0 or less are not offered. `show()` matches this by turning a gender of
   * 0 into an empty choice.
   */
  protected readonly genderList = CoreUtils.GetGenderListFromEnum(Gender).filter(
    ({ value }) => value > 0,
  );
  /**
   * The label is a function and not a string, so the text is looked up at each call and follows a
   * change of language.
   */
  protected readonly firstNameLabel = this.requiredLabel('phUserProfileDetail_PlaceHolder_fName');
  protected readonly nameLabel = this.requiredLabel('phUserProfileDetail_PlaceHolder_Name');
  /**
   * The email is for display only: a disabled control is left out of the group's `value` and of
   * its validity, yet `setValue` still requires an entry for it.
   */
  protected readonly userInfoForm = new FormGroup({
    customerUserfName: textControl(),
    customerUserName: textControl(),
    customerEmail: new FormControl<string | null>({ value: null, disabled: true }),
    customerCalendar: new FormControl<number | null>(null),
    /** After a choice in the form the value is the number as text, and is sent that way. */
    userGender: new FormControl<Gender | string>(''),
  });
  protected readonly state = new FormState(this.userInfoForm);
  protected readonly dateInvalid = signal(false);

  /**
   * The customer has to be there, since saving before it has loaded would send fields that were
   * never filled.
   */
  protected get canSave(): boolean {
    return this.isOnline() && !!this.customer() && this.state.valid && this.state.touched;
  }

  constructor() {
    // Only the customer input may trigger this effect. Without `untracked`, a signal read while
    // the form is being filled would become a dependency too, and its next change would overwrite
    // what the guest has typed.
    effect(() => {
      const customer = this.customer();
      untracked(() => customer && this.show(customer));
    });
    // `valueChanges` also fires when code fills the form, not only when the guest types. Changes
    // in the first 300 milliseconds are therefore ignored, so a form filled right after opening
    // does not count as touched.
    this.userInfoForm.valueChanges
      .pipe(skipUntil(timer(watchAfter)), takeUntilDestroyed())
      .subscribe(() => this.userInfoForm.markAsTouched());
  }

  /** The message comes only with an attempt to save, and goes once the date is in order. */
  protected setCalendarValidation(dateNotValid: boolean): void {
    this.dateNotValid = dateNotValid;
    // This can hide the message but not bring it up: false stays false even for a bad date, and
    // true becomes false as soon as the date is valid. Only `saveUserInfo()` sets it to true.
    this.dateInvalid.update((isShown) => isShown && dateNotValid);
  }

  protected async saveUserInfo(): Promise<void> {
    if (!this.canSave) {
      return this.state.showMessages();
    }
    // Enter submits without leaving the date field, so the field has not validated itself yet.
    this.calendar().validateDate();
    // `dateNotValid` is written only by `setCalendarValidation()`, so the calendar must have
    // called that by the time `validateDate()` returns. Reading the field any earlier would use
    // the verdict on an older entry.
    if (this.dateNotValid) {
      return this.dateInvalid.set(true);
    }
    // Read after the validation, as one snapshot for the whole request. Names are sent without
    // surrounding spaces, and the two `!` rely on the valid form checked at the top.
    const { value } = this.userInfoForm;
    await this.action.run(
      () =>
        this.profileDetail.saveUserInfo({
          fname: value.customerUserfName!.trim(),
          name: value.customerUserName!.trim(),
          bday_ymd: value.customerCalendar,
          gender: value.userGender as Gender,
        }),
      () => {
        this.state.markSaved();
        this.action.showSuccess();
      },
    );
  }

  protected openDeleteDialog(): void {
    this.bottomSheet.open(DeleteAccountDialogComponent);
  }

  private show({ fname, name, email, bday_ymd, gender }: UserDetailInfoViewModel): void {
    // `setValue` throws if a control is missing, so each one gets an entry. Empty texts become
    // null, as does a birthday of 0 or less. A gender whose number is 0 or cannot be read becomes
    // the empty choice, while 2 or '2' is kept as it is.
    this.userInfoForm.setValue({
      customerUserfName: fname || null,
      customerUserName: name || null,
      customerEmail: email || null,
      customerCalendar: bday_ymd > 0 ? bday_ymd : null,
      userGender: Number(gender) ? gender : '',
    });
  }

  private requiredLabel(key: string): () => string {
    // Puts the mark for a required field behind the translated text, so "Name" becomes "Name *".
    return () => `${this.language.value(key)} *`;
  }
}
