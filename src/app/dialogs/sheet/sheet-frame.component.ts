import { afterEveryRender, Component, ElementRef, inject, input } from '@angular/core';
import { MatBottomSheetRef } from '@angular/material/bottom-sheet';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { BottomSheetCloseButtonComponent } from './bottom-sheet-close-button.component';

let headings = 0;

/**
 * The frame of every sheet: the cross, a sign, the heading, then what the sheet says, then its
 * buttons (`<div class="qd-dialog-action">`).
 */
@Component({
  selector: 'qd-sheetframe',
  imports: [BottomSheetCloseButtonComponent, InlineSVGDirective],
  host: { class: 'qd-bottomsheet-container qd-typography' },
  template: `
    @if (closable()) {
      <qd-bottomsheetclosebottom [bottomSheetRef]="bottomSheetRef" />
    }
    <div class="qd-bottomsheet-content-center">
      @if (icon(); as icon) {
        <span class="qd-bottomsheet-title-icon" [inlineSVG]="icon"></span>
      }
      @if (heading(); as heading) {
        <h2>{{ heading }}</h2>
      }
      <ng-content />
    </div>
  `,
  styles: `
    :host {
      display: block;
      padding: var(--space-2) 20px calc(20px + env(safe-area-inset-bottom));
    }
    .qd-bottomsheet-content-center {
      display: flex;
      flex-direction: column;
      align-items: center;
      gap: var(--space-2);
      text-align: center;
      overflow-wrap: break-word;

      &:first-child {
        padding-top: var(--space-6);
      }
    }
    .qd-bottomsheet-title-icon {
      width: 56px;
      margin-top: calc(var(--space-4) * -1);
      color: var(--brand-strong);
    }
  `,
})
export class SheetFrameComponent {
  protected readonly bottomSheetRef = inject(MatBottomSheetRef);
  /** File name in the icon folder. */
  readonly icon = input<string>();
  readonly heading = input<string>();
  /** False for the sheets that only their own buttons or their opener close. */
  readonly closable = input(true);

  constructor() {
    const frame = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // Tells screen readers the sheet's name, which may arrive late: its heading, else what it says.
    afterEveryRender(() => {
      const heading = frame.querySelector('h2') ?? frame.querySelector('p');
      if (heading && !heading.id) {
        heading.id = 'qd-sheet-heading-' + ++headings;
        frame.closest('[role=dialog]')?.setAttribute('aria-labelledby', heading.id);
      }
    });
  }
}
