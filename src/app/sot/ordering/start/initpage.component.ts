/*
 * Draws a waiting page from the service's status text and the version, with no logic of its own.
 * The status role lets screen readers announce a changed text. The second to fourth dots start
 * their shared animation 0.3, 0.6 and 0.9 seconds late, so the glow travels along the row. Colours
 * and timings are written out here, so the page needs no style from the service.
 */
import { Component, inject } from '@angular/core';
import { AppSettings } from '../../../../settings/app-settings';
import { InlineSVGDirective } from '../../../core/icons/inline-svg.directive';
import { SOTService } from '../../service/sot.service';

/** Shows how far the start has come. The location's style is not there yet, so it has its own. */
@Component({
  selector: 'sot-initpage',
  imports: [InlineSVGDirective],
  host: { class: 'sot-page sot-maker' },
  template: `
    <span class="logo" inlineSVG="sot/TessaroLogo.svg"></span>
    <div class="box">
      <h1>Starte Tessaro SOT</h1>
      <p role="status">{{ sot.initalisation_status }}</p>
      <div class="dots"><i></i><i></i><i></i><i></i></div>
      <small>Version: {{ version }}</small>
    </div>
  `,
  styles: `
    .dots {
      display: flex;
      gap: 20px;
      margin-block: 12px;
    }
    i {
      width: 20px;
      height: 20px;
      border-radius: 50%;
      background: currentColor;
      opacity: 0.15;
      animation: glow 2.6s infinite;
    }
    @for $dot from 2 through 4 {
      i:nth-child(#{$dot}) {
        animation-delay: ($dot - 1) * 0.3s;
      }
    }
    @keyframes glow {
      30% {
        opacity: 1;
      }
    }
  `,
})
export class InitpageComponent {
  protected readonly sot = inject(SOTService);
  protected readonly version = AppSettings.version;
}
