import { Component } from '@angular/core';
import { SheetFrameComponent } from '../dialogs/sheet-frame.component';

/** What needs a customer leads here. */
@Component({
  selector: 'app-logindialog',
  imports: [SheetFrameComponent],
  template: `<qd-sheetframe />`,
})
export class LoginDialogComponent {}
