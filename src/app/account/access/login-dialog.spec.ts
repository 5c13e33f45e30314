/*
 * Renders the login dialog with its real buttons and follows a click through to the registration
 * screen. The collaborators are replaced by recorders that write into one list, so the test fixes
 * the order of the steps too.
 */
import { TestBed } from '@angular/core/testing';
import { MAT_BOTTOM_SHEET_DATA, MatBottomSheetRef } from '@angular/material/bottom-sheet';
import { Router } from '@angular/router';
import { IconCacheService } from '../../core/icons/icon-cache.service';
import { TermService } from '../../dialogs/terms/term.service';
import { RouterHelperService } from '../../shell/routing/router-helper.service';
import { LoginDialogComponent } from './login-dialog.component';

// The second row hands in an area, which must appear in the text; the first hands in null and gets
// the general wording. The last column is the tab that the button must choose, 0 to register and 1
// to sign in.
it.each([
  ['Jetzt registrieren', null, 'um diese Funktion nutzen', 0],
  ['Anmelden', 'Favoriten', 'um den Bereich Favoriten nutzen', 1],
])('"%s" leads to the registration and back', async (button, area, reason, tab) => {
  // Every recorder notes its name followed by its arguments, so one comparison covers who was
  // called, with what and when.
  const done: unknown[] = [];
  const record =
    (name: string) =>
    (...what: unknown[]) =>
      void done.push([name, ...what]);
  TestBed.configureTestingModule({
    providers: [
      { provide: MAT_BOTTOM_SHEET_DATA, useValue: area },
      { provide: MatBottomSheetRef, useValue: { dismiss: record('closed') } },
      { provide: Router, useValue: { url: '/news', navigateByUrl: record('opened') } },
      {
        provide: RouterHelperService,
        useValue: { setRouteTargetDataByKey: record('handed over') },
      },
      { provide: TermService, useValue: { GetImpressumTermViewModel: async () => [] } },
      { provide: IconCacheService, useValue: { getSVG: async () => document.createElement('i') } },
    ],
  });
  const sheet = TestBed.createComponent(LoginDialogComponent);
  await sheet.whenStable();
  const element: HTMLElement = sheet.nativeElement;
  expect(element.querySelector('h2')!.textContent).toBe('Nur für Brivola Mitglieder!');
  expect(element.textContent).toContain(reason);

  const buttons = [...element.querySelectorAll('button')];
  buttons.find(({ textContent }) => textContent === button)!.click();
  // The return address and the tab must be handed over before the navigation, since the
  // registration screen may read them as it opens. '/news' is kept as the return address because
  // it is not one of the sign-in screens.
  expect(done).toEqual([
    ['handed over', 'returnUrl', '/news'],
    ['handed over', 'tabIndex', tab],
    ['opened', '/registration', { onSameUrlNavigation: 'reload' }],
    ['closed'],
  ]);
});
