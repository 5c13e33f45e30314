/*
 * Offers the available languages in a bottom sheet and stores the one that is tapped. The list of
 * codes drives the template, which derives both the label key and the flag file from each code. A
 * tap passes a changed code to the communication data and then closes the sheet.
 */
import { Component, inject } from '@angular/core';
import { MatBottomSheetRef } from '@angular/material/bottom-sheet';
import { MatRipple } from '@angular/material/core';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { CommunicationData } from '../../store/user/communication-data.service';
import { SheetFrameComponent } from '../sheet/sheet-frame.component';

/** Switches the language of all texts at once. */
@Component({
  selector: 'qd-languagedialog',
  imports: [InlineSVGDirective, MatRipple, SheetFrameComponent],
  template: `
    <qd-sheetframe [heading]="language.value('phLanguageDialog_Title')">
      <div class="languages">
        @for (code of languages; track code) {
          <h3>
            <button type="button" matRipple [matRippleCentered]="true" (click)="setLanguage(code)">
              {{ language.value('phLanguageDialog_lang_' + code) }}
              <span class="flag" [inlineSVG]="'flag-' + code + '.svg'"></span>
            </button>
          </h3>
        }
      </div>
    </qd-sheetframe>
  `,
  styles: `
    .languages {
      align-self: stretch;
      margin-top: var(--space-2);
    }
    button {
      display: flex;
      align-items: center;
      justify-content: space-between;
      width: 100%;
      min-height: 64px;
      padding: 0 var(--space-2);
      border: 0;
      border-bottom: 1px solid var(--app-line);
      background: none;
      color: inherit;
      font: var(--type-name);
      cursor: pointer;
    }
    .flag {
      width: 44px;
      clip-path: circle(45%);
    }
  `,
})
export class LanguageDialogComponent {
  private readonly bottomSheetRef = inject(MatBottomSheetRef);
  private readonly communicationData = inject(CommunicationData);
  protected readonly language = inject(CoreLanguageService);
  /**
   * Each code needs a matching text and icon: "de" leads to the key "phLanguageDialog_lang_de" and
   * the file "flag-de.svg". A new entry here needs both.
   */
  protected readonly languages = ['de', 'en'];

  /**
   * With "de" as the current language, a tap on "en" stores "en" and closes the sheet, while a tap
   * on "de" only closes it.
   */
  protected setLanguage(code: string): void {
    if (code !== this.language.getCurrentLanguage()) {
      this.communicationData.setLanguageChoice(code);
    }
    // Runs in both cases, so choosing the current language still closes the sheet. No result is
    // passed; the choice travels through the communication data.
    this.bottomSheetRef.dismiss();
  }
}
