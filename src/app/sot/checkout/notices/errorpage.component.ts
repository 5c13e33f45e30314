/*
 * Draws a fixed notice in German and English, with a crossed circle and the program's version. It
 * injects nothing and has no button or timer, so the page itself offers no way on. The strokes of
 * the cross are timed in turn: the second starts one --motion-hover after the first, which is just
 * how long the first takes.
 */
import { Component } from '@angular/core';
import { AppSettings } from '../../../../settings/app-settings';
import { InlineSVGDirective } from '../../../core/icons/inline-svg.directive';

/** Says that the start has failed. It needs nothing of the location, neither texts nor style. */
@Component({
  selector: 'sot-errorpage',
  imports: [InlineSVGDirective],
  host: { class: 'sot-page sot-maker' },
  template: `
    <span class="logo" inlineSVG="sot/TessaroLogo.svg"></span>
    <div class="box" role="alert">
      <h1 lang="de">
        Leider ist ein Fehler aufgetreten, weshalb das SOT nicht gestartet werden konnte.
      </h1>
      <p lang="en">Unfortunately an error occurred which is why the SOT could not be started.</p>
      <svg class="icon sot-drawing" viewBox="0 0 64 64" aria-hidden="true">
        <circle class="drawn" cx="32" cy="32" r="28" pathLength="1" />
        <path class="drawn" d="m22 22 20 20" pathLength="1" />
        <path class="drawn" d="M42 22 22 42" pathLength="1" />
      </svg>
      <small>Version: {{ version }}</small>
    </div>
  `,
  styles: `
    svg {
      width: 144px;
      color: var(--app-error);
    }
    svg path.drawn {
      animation-duration: var(--motion-hover);
      animation-delay: var(--motion-reveal);
    }
    svg path.drawn + path.drawn {
      animation-delay: calc(var(--motion-reveal) + var(--motion-hover));
    }
  `,
})
export class ErrorpageComponent {
  /**
   * A field, because a template can reach only members of its class and not the file's imports.
   */
  protected readonly version = AppSettings.version;
}
