/*
 * Declares a language dialog that renders an empty sheet frame, without state or actions.
 */
import { Component } from '@angular/core';
import { SheetFrameComponent } from './sheet-frame.component';

@Component({
  selector: 'qd-languagedialog',
  imports: [SheetFrameComponent],
  template: `<qd-sheetframe />`,
})
export class LanguageDialogComponent {}
