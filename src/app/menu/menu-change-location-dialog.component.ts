/*
 * Shows a bare sheet frame as a dialog, and declares data naming a location and a service.
 */
import { Component } from '@angular/core';
import { SheetFrameComponent } from '../dialogs/sheet-frame.component';

export interface MenuChangeLocationData {
  locationID: number;
  serviceID: number;
  hasOneLocation: boolean;
}

@Component({
  selector: 'app-menuchangelocationdialog',
  imports: [SheetFrameComponent],
  template: `<qd-sheetframe />`,
})
export class MenuChangeLocationDialogComponent {}
