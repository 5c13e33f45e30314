import { inject, Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup } from '@angular/forms';
import { map, merge } from 'rxjs';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { FormHelperService } from '../../core/views/form-helper.service';

export const textControl = () => new FormControl<string | null>(null);

/** A form as its template sees it. Created in an injection context. */
export class FormState {
  private readonly formHelper = inject(FormHelperService);
  /** Read by every getter, so that changes made after a request are drawn too. */
  private readonly change = toSignal(this.form.events);

  constructor(private readonly form: FormGroup) {}

  get valid(): boolean {
    this.change();
    return this.form.valid;
  }

  get touched(): boolean {
    this.change();
    return this.form.touched;
  }

  showsMessage(name: string): boolean {
    this.change();
    const { invalid, touched } = this.form.controls[name];
    return invalid && touched;
  }

  /** Called when the guest taps the locked button. */
  showMessages(): void {
    this.formHelper.showValidationMsg(this.form);
    this.form.markAsTouched();
  }

  /** The button stays locked until the next change. */
  markSaved(): void {
    this.formHelper.setFormToUntouched(this.form);
  }
}

export function injectIsOnline(): Signal<boolean> {
  const { events, networkInformation } = inject(CoreCOMService).environment;
  return toSignal(
    merge(events.online.pipe(map(() => true)), events.offline.pipe(map(() => false))),
    {
      initialValue: networkInformation.isOnline,
    },
  );
}
