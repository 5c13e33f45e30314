/*
 * Shows a single term in a sheet, which gets the term's id as its data. The constructor asks for
 * the term once, and until the answer comes the frame has neither heading nor text. Success fills
 * `termViewModel`, which feeds both; failure sets `isMissing`, which the template checks first.
 */
import { Component, inject, signal } from '@angular/core';
import { MAT_BOTTOM_SHEET_DATA } from '@angular/material/bottom-sheet';
import { MarkupPipe } from '../../core/markup/markup.pipe';
import { SheetFrameComponent } from '../sheet/sheet-frame.component';
import { EmptyPageComponent } from '../../core/widgets/empty-page.component';
import { SnackBarService } from '../messages/snack-bar.service';
import type { TermViewModel } from '../../store/models/terms';
import { TermDialogService } from './term-dialog.service';

/** One term of the company, to be read without leaving the screen beneath. */
@Component({
  selector: 'termdialog',
  imports: [EmptyPageComponent, MarkupPipe, SheetFrameComponent],
  template: `
    <qd-sheetframe [heading]="termViewModel()?.label">
      @if (isMissing()) {
        <qd-emptypage emptyTitle="phEmptyPage_Title" emptyContent="phEmptyPage_Message" />
      } @else if (termViewModel(); as term) {
        <div
          id="termContent"
          class="qd-rich-text"
          tabindex="0"
          [innerHTML]="term.textHtml | markup"
        ></div>
      }
    </qd-sheetframe>
  `,
  styles: `
    #termContent {
      width: 100%;
      min-height: 30dvh;
      max-height: calc(92dvh - 170px);
      padding: var(--space-4);
      overflow-y: auto;
      overscroll-behavior: contain;
      border: 1px solid var(--app-line);
      border-radius: var(--corner-small);
      text-align: start;
    }
  `,
})
export class termDialogComponent {
  /**
   * The type is only asserted here: openers must pass the bare number as `data`, as
   * `TermService.openTermModel` does.
   */
  private readonly termViewModelId = inject<number>(MAT_BOTTOM_SHEET_DATA);
  protected readonly termViewModel = signal<TermViewModel | undefined>(undefined);
  protected readonly isMissing = signal(false);

  constructor() {
    // Injected up front, because `inject` works only while the constructor runs and the failure
    // callback comes later.
    const snackBar = inject(SnackBarService);
    inject(TermDialogService)
      .GetTermViewModelBuId(this.termViewModelId)
      .then(
        (term) => this.termViewModel.set(term),
        () => {
          // Reached by a failed read and by an unknown id alike, since the service rejects for
          // both.
          this.isMissing.set(true);
          snackBar.showFailure();
        },
      );
  }
}
