/*
 * Checks that the error notice counts its dialogs, using a fake MatDialog whose dialogs close on
 * command.
 */
import { TestBed } from '@angular/core/testing';
import { MatDialog } from '@angular/material/dialog';
import { Subject } from 'rxjs';
import { settled } from '../../../testing/settled';
import { AppOverlayContainer } from '../sheet/app-overlay-container';
import { DialogErrorNotice } from './dialog-error-notice';

it('is open until the last of its dialogs has closed', async () => {
  const dialogs: Subject<void>[] = [];
  // The assignment appends a new Subject and returns it, so dialogs[0] belongs to the dialog
  // opened first.
  const open = () => ({ afterClosed: () => (dialogs[dialogs.length] = new Subject<void>()) });
  TestBed.configureTestingModule({
    providers: [
      { provide: MatDialog, useValue: { open } },
      { provide: AppOverlayContainer, useValue: {} },
    ],
  });
  const notice = TestBed.inject(DialogErrorNotice);
  notice.show('First', '');
  notice.show('Second', '');
  // show() returns before its dynamic imports have loaded, so the test has to wait for both
  // dialogs.
  await vi.waitFor(() => expect(dialogs).toHaveLength(2), 5000);
  // The later dialog closes first: the count falls from 2 to 1 and the notice stays open.
  dialogs[1].next();
  await settled();
  expect(notice.isOpen).toBe(true);
  dialogs[0].next();
  await settled();
  expect(notice.isOpen).toBe(false);
});
