/*
 * Draws one of two signs as an SVG and animates it in CSS alone, without timers or state in the
 * class. Each shape has a `pathLength` of 1, so a single dash of length 1 covers it whatever its
 * real size, and moving the dash offset from 1 to 0 draws the line. The circle has finished
 * filling at 0.8s, just when the strokes inside it begin.
 */
import { Component, input } from '@angular/core';

/** A check mark or a cross, animated once as if being drawn. */
@Component({
  selector: 'qd-drawnmark',
  host: { '[class]': 'kind()', 'aria-hidden': 'true' },
  template: `
    <svg viewBox="0 0 52 52">
      <circle cx="26" cy="26" r="25" pathLength="1" />
      @if (kind() === 'check') {
        <path d="M14.1 27.2l7.1 7.2 16.7-16.8" pathLength="1" />
      } @else {
        <path d="M36 16 16 36" pathLength="1" />
        <path class="last" d="M16 16 36 36" pathLength="1" />
      }
    </svg>
  `,
  styles: `
    :host {
      display: block;
      width: 6.5rem;
      --ground: var(--app-good);
      --line: #fff;
    }
    :host(.cross) {
      width: 70px;
      --ground: #dd0931;
    }
    svg {
      display: block;
      animation: swell 0.3s ease-in-out 0.9s;
    }
    circle,
    path {
      fill: none;
      stroke-width: 3;
      stroke-linecap: round;
      stroke-dasharray: 1;
      animation: draw 0.3s cubic-bezier(0.65, 0, 0.45, 1) 0.8s both;
    }
    path {
      stroke: var(--line);
    }
    circle {
      // WebKit cannot animate from "none" to a colour.
      fill: transparent;
      stroke: var(--ground);
      stroke-width: 2;
      animation:
        draw 0.6s cubic-bezier(0.65, 0, 0.45, 1) both,
        ground 0.4s ease-in-out 0.4s forwards;
    }
    .last {
      animation-delay: 1s;
    }
    @keyframes draw {
      from {
        stroke-dashoffset: 1;
      }
    }
    @keyframes ground {
      to {
        fill: var(--ground);
      }
    }
    @keyframes swell {
      50% {
        scale: 1.1;
      }
    }
    @media (prefers-reduced-motion: reduce) {
      svg,
      circle,
      path {
        animation-duration: 1ms;
        animation-delay: 0s;
      }
    }
  `,
})
export class DrawnMarkComponent {
  /**
   * Picks the paths and is also the host's class name, so `cross` must stay in step with
   * `:host(.cross)`, which overrides the size and colour that `check` keeps.
   */
  readonly kind = input.required<'check' | 'cross'>();
}
