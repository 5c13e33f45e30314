/*
 * Checks that the address form takes up changed settings while it is open, without overwriting
 * what the guest has typed. The form gets a source made of plain functions over local variables,
 * so the test can change the stored address or the list of lines and then announce it through
 * settingsChanges. It ends with a double click that must save only once.
 */
import { TestBed } from '@angular/core/testing';
import { NEVER, Subject } from 'rxjs';
import { provideSnackBar } from '../../../testing/messages';
import { settled } from '../../../testing/settled';
import { InputFieldType } from '../../core/enumerations';
import { CoreCOMService } from '../../core/environment/core-com.service';
import { OverlaySpinnerService } from '../../shell/page/overlay-spinner.service';
import { AddressFormComponent } from './address-form.component';

it('follows the settings without losing what the guest has typed', async () => {
  const environment = {
    client: {},
    events: { online: NEVER, offline: NEVER },
    networkInformation: { isOnline: true },
  };
  TestBed.configureTestingModule({
    providers: [
      OverlaySpinnerService,
      { provide: CoreCOMService, useValue: { environment } },
      provideSnackBar(vi.fn()),
    ],
  });
  const settingsChanges = new Subject<void>();
  const lines = ['address'];
  let stored = { id: 'a1', address: 'Seeweg 1', city: 'Konstanz' };
  const save = vi.fn(async () => undefined);
  const fixture = TestBed.createComponent(AddressFormComponent);
  fixture.componentRef.setInput('source', {
    settingsChanges,
    // Reads lines anew at each call, so a line pushed later appears after the next announcement.
    fields: async () =>
      lines.map((fieldName) => ({ fieldName, isRequired: true, fieldType: InputFieldType.text })),
    load: async () => stored,
    save,
  });
  const host: HTMLElement = fixture.nativeElement;
  // Waits for the source's promises and then for rendering, so that the values read belong to the
  // latest change.
  const shown = async () => {
    await settled();
    await fixture.whenStable();
    return [...host.querySelectorAll('input')].map(({ value }) => value);
  };
  const button = () => host.querySelector('button')!;
  expect(await shown()).toEqual(['Seeweg 1']);

  // Nothing has been typed yet, so the form may take over the newly stored street, and the button
  // stays disabled because there is nothing to save.
  stored = { ...stored, address: 'Seeweg 2' };
  settingsChanges.next();
  expect(await shown()).toEqual(['Seeweg 2']);
  expect(button().getAttribute('aria-disabled')).toBe('true');

  const street = host.querySelector('input')!;
  street.value = 'Hauptstr. 1';
  street.dispatchEvent(new Event('input', { bubbles: true }));
  // Now there is an edit. After the reload the typed street must win over the stored 'Seeweg 2',
  // while the new city line takes its stored value 'Konstanz'.
  lines.push('city');
  settingsChanges.next();
  expect(await shown()).toEqual(['Hauptstr. 1', 'Konstanz']);
  button().click();
  // Clicked again while the first save is still pending; the second click must not start another.
  button().click();
  // The id has no input of its own but must still be saved, as it tells which address is meant.
  expect(save.mock.calls).toEqual([[{ id: 'a1', address: 'Hauptstr. 1', city: 'Konstanz' }]]);
  await settled();
});
