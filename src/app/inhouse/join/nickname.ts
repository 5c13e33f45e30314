import { inject, Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { AsyncValidatorFn, FormControl, Validators } from '@angular/forms';
import { map } from 'rxjs';
import { CoreLogService } from '../../core/log/core-log.service';
import { UserHelperService } from '../../store/user/user-helper.service';
import { UserProfileService } from '../../store/user/user-profile.service';
import { OrderSettings } from '../../webshop/order/order-settings';

export const nicknameRules = [
  Validators.required,
  Validators.minLength(3),
  Validators.maxLength(30),
  Validators.pattern(/^[A-Za-z0-9ÄäÖöÜüß\s]*$/),
];

const plain = (name: string) => name.toUpperCase().trim();

/** Cached for each blacklist of the settings, since a name is checked at every keystroke. */
const plainLists = new WeakMap<readonly string[], string[]>();

function wordsOf(blacklist: readonly string[]): string[] {
  const words = plainLists.get(blacklist) ?? blacklist.map(plain).filter(Boolean);
  plainLists.set(blacklist, words);
  return words;
}

/** A name is refused when it is blank or holds a word of the list, in any case. */
export function isNameAllowed(name: string, blacklist: readonly string[] = []): boolean {
  const candidate = plain(name);
  return !!candidate && !wordsOf(blacklist).some((word) => candidate.includes(word));
}

/** Without the list a name passes; the table can still refuse it. */
export function frobiddenNameValidator(): AsyncValidatorFn {
  const log = inject(CoreLogService);
  const settings = inject(OrderSettings);
  const checkNickname = async (name: string) => {
    try {
      return isNameAllowed(name, (await settings.getWebshopSettings()).name_blacklist);
    } catch (error) {
      log.error('inHouseUserNameRequestComponent.checkNickname', 'read the settings', error);
      return isNameAllowed(name);
    }
  };
  return async ({ value }) => ((await checkNickname(value)) ? null : { forbiddenName: true });
}

export function injectNicknameControl(): FormControl<string> {
  return new FormControl('', {
    nonNullable: true,
    validators: nicknameRules,
    asyncValidators: frobiddenNameValidator(),
  });
}

/** False also while the name is being checked. Needs an injection context. */
export function validityOf(control: FormControl<string>): Signal<boolean> {
  const isValid = control.statusChanges.pipe(map((status) => status === 'VALID'));
  return toSignal(isValid, { initialValue: control.valid });
}

/** Proposes a customer's first name, unless the guest was faster. Needs an injection context. */
export async function prefillNickname(control: FormControl<string>): Promise<void> {
  const log = inject(CoreLogService);
  const profile = inject(UserProfileService);
  if (!inject(UserHelperService).IsRegistered) {
    return;
  }
  try {
    const { fname } = await profile.GetUserInfoViewModel();
    if (control.pristine) {
      control.setValue(fname ?? '');
      control.markAsTouched();
    }
  } catch (error) {
    log.error('inHouseUserNameRequestComponent.GetUserProfileName', 'catch', error);
  }
}
