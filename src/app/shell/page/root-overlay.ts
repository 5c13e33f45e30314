import { Service } from '@angular/core';
import { OverlaySpinnerService } from './overlay-spinner.service';

/** The loading overlay of the app as a whole; screens have their own. */
@Service()
export class RootOverlay extends OverlaySpinnerService {}
