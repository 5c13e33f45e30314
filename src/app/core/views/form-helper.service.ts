import { Service } from '@angular/core';
import { FormGroup } from '@angular/forms';

@Service()
export class FormHelperService {
  /** Lets every control show what is wrong with it. The form itself stays untouched. */
  showValidationMsg(form: FormGroup): void {
    Object.values(form.controls).forEach((control) => control.markAllAsTouched());
  }

  setFormToUntouched(form: FormGroup): void {
    form.markAsUntouched();
  }
}
