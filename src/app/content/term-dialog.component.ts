import { Component } from '@angular/core';
import { SheetFrameComponent } from '../dialogs/sheet-frame.component';

/** One term of the company. */
@Component({
  selector: 'termdialog',
  imports: [SheetFrameComponent],
  template: `<qd-sheetframe />`,
})
export class termDialogComponent {}
