/*
 * Shows a code as a QR picture, as text, or as both, each part appearing only when its input is
 * not empty. The picture is hidden from screen readers, which get the text instead. A gradient
 * turns behind a white square, unless the user prefers reduced motion. The square measures 200 + 2
 * × 22 = 244 px, and the frame's padding leaves a coloured rim of 6 px around it.
 */
import { Component, input } from '@angular/core';
import { InlineSVGDirective } from '../../core/icons/inline-svg.directive';
import { QRCodePipe } from '../../core/qr-code/qr-code.pipe';

/**
 * A code as QR picture and as text. Its frame is animated, so that staff can tell it from a
 * screenshot.
 */
@Component({
  selector: 'qd-qrcard',
  imports: [InlineSVGDirective, QRCodePipe],
  template: `
    @if (content()) {
      <div class="frame" aria-hidden="true"><div [innerHTML]="content() | qrCode"></div></div>
    }
    @if (text()) {
      <p><span [inlineSVG]="icon()"></span>{{ text() }}</p>
    }
  `,
  styles: `
    :host {
      display: grid;
      justify-items: center;
      gap: var(--space-4);
    }
    .frame {
      position: relative;
      padding: 6px;
      overflow: hidden;
      border-radius: var(--corner-large);

      &::before {
        content: '';
        position: absolute;
        inset: -50%;
        background: conic-gradient(var(--brand-action), var(--brand-frame), var(--brand-action));

        @media (prefers-reduced-motion: no-preference) {
          animation: turn 3s linear infinite;
        }
      }
      // Scanners need black on white, whatever the company's colours.
      div {
        position: relative;
        box-sizing: content-box;
        width: 200px;
        height: 200px;
        padding: 22px;
        border-radius: calc(var(--corner-large) - 6px);
        background: #fff;
      }
    }
    p {
      display: flex;
      align-items: center;
      gap: var(--space-2);
      padding: var(--space-2) var(--space-4);
      border-radius: var(--corner-small);
      background: var(--brand-page);
      font: var(--type-price);
      font-variant-numeric: tabular-nums;
      letter-spacing: 0.03em;
      user-select: all;
    }
  `,
})
export class QRCardComponent {
  /** What the QR code holds; without it only the text shows. */
  readonly content = input('');
  /**
   * Must be bound but may be empty, as on the voucher page until the number has arrived; the line
   * is then left out. One tap selects the whole text for copying.
   */
  readonly text = input.required<string>();
  /**
   * Stands beside the text, so it does not show when the text is empty.
   */
  readonly icon = input('tessaro-coupon.svg');
}
