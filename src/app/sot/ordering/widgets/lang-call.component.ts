/*
 * Draws a bar with a service button and, where there is a choice, a language button that toggles a
 * panel of flags. The service button goes straight to the service, while the panel's state lives
 * in this component alone. The panel ends 96px above the bottom, the height of the bar, so the
 * language button stays in reach and can close it too. The two heights must be changed together.
 */
import { Component, inject, signal } from '@angular/core';
import { InlineSVGDirective } from '../../../core/icons/inline-svg.directive';
import { LangKeyDirective } from '../../../core/language/lang-key.directive';
import { SOTService } from '../../service/sot.service';
import { LanguageFlagsComponent } from './language-flags.component';
import { SOTTextPipe } from './sot-text.pipe';

/** The foot of the basket column. Its language panel covers the column. */
@Component({
  selector: 'sot-langcall',
  imports: [InlineSVGDirective, LangKeyDirective, LanguageFlagsComponent, SOTTextPipe],
  template: `
    <div class="bar sot-dark">
      <button type="button" (click)="sot.OpenServiceDialog()">
        <span inlineSVG="sot/service.svg"></span>
        <span langkey="button_service"></span>
      </button>
      @if (show_langauges_btn) {
        <button type="button" [attr.aria-expanded]="isOpen()" (click)="isOpen.set(!isOpen())">
          <span inlineSVG="sot/language.svg"></span>
          <span langkey="button_language"></span>
        </button>
      }
    </div>
    @if (isOpen()) {
      <div class="panel">
        <button
          type="button"
          class="shade"
          [attr.aria-label]="'button_cancel' | sotText"
          (click)="isOpen.set(false)"
        ></button>
        <sot-language-flags (chosen)="isOpen.set(false)" />
      </div>
    }
  `,
  styles: `
    .bar {
      display: flex;
      height: 96px;

      button {
        display: flex;
        flex: 1;
        align-items: center;
        justify-content: center;
        gap: 12px;
        font: var(--type-label);
        font-size: 25px;
      }
      button + button {
        border-left: 2px solid color-mix(in srgb, currentColor 18%, transparent);
      }
    }
    .panel {
      position: absolute;
      inset: 0 0 96px;
      z-index: 2;
      animation: fade-in var(--motion-bar) var(--ease);
    }
    .shade {
      width: 100%;
      height: 100%;
      background: var(--app-band);
    }
    sot-language-flags {
      position: absolute;
      inset: auto 32px 32px auto;
      flex-direction: column-reverse;
    }
  `,
})
export class LangCall {
  protected readonly sot = inject(SOTService);

  /**
   * Read once when the component is made. With a single language the button is left out, and as
   * nothing else opens the panel, it then stays closed.
   */
  protected readonly show_langauges_btn = this.sot.GetSettings().languages.length > 1;
  /**
   * Closed again by a touch on the shade, by a chosen flag or by the language button. Closing
   * removes the panel from the page instead of hiding it.
   */
  protected readonly isOpen = signal(false);
}
