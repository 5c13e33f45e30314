/*
 * Tells the guest that the location does not deliver to the address, and offers two ways on. Both
 * buttons end in the same helper, which starts a navigation and closes the sheet; they differ only
 * in the route. The sheet holds no state of its own.
 */
import { Component, inject } from '@angular/core';
import { MatBottomSheetRef } from '@angular/material/bottom-sheet';
import { Router } from '@angular/router';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { LangKeyDirective } from '../../core/language/lang-key.directive';
import { SheetFrameComponent } from '../../dialogs/sheet/sheet-frame.component';

/** The location does not deliver there. Gives no answer. */
@Component({
  selector: 'qd-invalidDeliveryAddress',
  imports: [LangKeyDirective, SheetFrameComponent],
  template: `
    <qd-sheetframe
      icon="tessaro-achtung.svg"
      [heading]="language.value('phInvalidDeliveryAddress_Title')"
    >
      <p langkey="phInvalidDeliveryAddress_content"></p>
      <div class="qd-dialog-action">
        <button
          type="button"
          class="qd-button"
          langkey="phMenuChangeLocationDialog_ChangeLocation"
          (click)="onChangeLocation()"
        ></button>
        <button
          type="button"
          class="qd-button second"
          langkey="phMenuChangeLocationDialog_ChangeService"
          (click)="onChangeService()"
        ></button>
      </div>
    </qd-sheetframe>
  `,
})
export class InvalidDeliveryAddressComponent {
  private readonly bottomSheetRef = inject(MatBottomSheetRef);
  private readonly router = inject(Router);
  /**
   * Protected rather than private because the template reads it for the heading.
   */
  protected readonly language = inject(CoreLanguageService);

  protected onChangeLocation(): void {
    this.leaveFor('/menulocation');
  }

  protected onChangeService(): void {
    this.leaveFor('/menuservice');
  }

  /**
   * The navigation is started but not awaited, so the sheet closes at once and stays closed even
   * if a route guard turns the navigation down.
   */
  private leaveFor(screen: string): void {
    void this.router.navigateByUrl(screen);
    this.bottomSheetRef.dismiss();
  }
}
