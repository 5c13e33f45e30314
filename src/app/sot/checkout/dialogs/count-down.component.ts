/*
 * Runs a one-second interval that lowers a count, while the ring is drawn from the same numbers by
 * CSS. start() and stop() are the two places that change the running state, and both check it
 * first, so a repeated call does nothing. The tick that reaches zero stops the interval and adds
 * "done". The button goes through play() and pause(); the interval belongs to the component and
 * ends with it.
 */
import { Component, input, OnDestroy, OnInit, output, signal } from '@angular/core';
import { controlName } from '../../ordering/widgets/control-names';

export type CountdownStatus = 'start' | 'stop' | 'done';

/** Counts whole seconds down inside a ring. At zero it reports "stop", and then "done". */
@Component({
  selector: 'sot-countdown',
  template: `
    @let isRunning = statusClass() === 'running';
    <div class="dial" role="timer" [class]="statusClass()">
      <svg viewBox="0 0 100 100" aria-hidden="true">
        <circle cx="50" cy="50" r="46" />
        <circle
          class="rest"
          cx="50"
          cy="50"
          r="46"
          pathLength="1"
          [style.stroke-dashoffset]="count() / length - 1"
          [style.animation-duration]="circle_animation_duration"
          [style.animation-delay.s]="resumedAt() - length"
        />
      </svg>
      {{ count() }}
    </div>
    @if (controls()) {
      <button
        type="button"
        class="sot-sign"
        [attr.aria-label]="controlName(isRunning ? 'pause' : 'play')"
        (click)="isRunning ? pause() : play()"
      >
        <svg class="icon sot-drawing" viewBox="0 0 32 32" aria-hidden="true">
          <path [attr.d]="isRunning ? 'M11 6v20M21 6v20' : 'M10 6v20l16-10Z'" />
        </svg>
      </button>
    }
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: var(--space-3);
    }
    .dial {
      position: relative;
      display: grid;
      place-items: center;
      width: var(--dial, 144px);
      aspect-ratio: 1;
      font: 700 calc(var(--dial, 144px) * 0.4) var(--brand-font-display);
      font-variant-numeric: tabular-nums;

      svg {
        position: absolute;
        inset: 0;
        rotate: -90deg;
        fill: none;
        stroke: var(--app-line);
        stroke-width: 8;
      }
    }
    .rest {
      stroke: var(--brand-strong);
      stroke-dasharray: 1;
    }
    @media (prefers-reduced-motion: no-preference) {
      .running .rest {
        animation: run-out linear forwards;
      }
    }
    button {
      border-radius: var(--corner-round);
      background: var(--app-card);
    }
    @keyframes run-out {
      from {
        stroke-dashoffset: 0;
      }
      to {
        stroke-dashoffset: -1;
      }
    }
  `,
})
export class CountDown implements OnInit, OnDestroy {
  /** Read once, at the start. */
  readonly countdown_sec = input(10);
  /** Whether the guest may pause it. */
  readonly controls = input(true);
  readonly statusChanged = output<CountdownStatus>();

  protected readonly controlName = controlName;
  protected readonly count = signal(0);
  protected readonly statusClass = signal<'running' | 'paused'>('paused');
  /** The count at the last start: the ring goes on from that whole second. */
  protected readonly resumedAt = signal(0);
  /**
   * Total seconds, fixed in ngOnInit. The template divides by it: with 7 of 10 left, the ring's
   * offset is 7 / 10 - 1 = -0.3. After a resume at 7 the animation delay is 7 - 10 = -3 s, so the
   * animation begins three seconds in.
   */
  protected length = 0;

  private ticker?: ReturnType<typeof setInterval>;

  protected get circle_animation_duration(): string {
    return `${this.length}s`;
  }

  /**
   * Bound inputs are not yet set in the constructor, so the length is read here. The count must be
   * set before start(), which copies it to resumedAt.
   */
  ngOnInit(): void {
    this.length = this.countdown_sec();
    this.count.set(this.length);
    this.start();
  }

  ngOnDestroy(): void {
    clearInterval(this.ticker);
  }

  protected pause(): void {
    this.stop();
  }

  /**
   * At zero the button does nothing, so no "start" follows "done".
   */
  protected play(): void {
    if (this.count() > 0) {
      this.start();
    }
  }

  private start(): void {
    // Without this check a second call would overwrite ticker, and the first interval could no
    // longer be cleared.
    if (this.statusClass() === 'paused') {
      this.statusClass.set('running');
      this.resumedAt.set(this.count());
      this.ticker = setInterval(() => this.tick(), 1000);
      this.statusChanged.emit('start');
    }
  }

  /**
   * The part of a second already elapsed is dropped: paused after 3.6 s, a count from 10 stands at
   * 7, and the next start waits a full second before 6.
   */
  private stop(): void {
    if (this.statusClass() === 'running') {
      clearInterval(this.ticker);
      this.statusClass.set('paused');
      this.statusChanged.emit('stop');
    }
  }

  private tick(): void {
    this.count.update((count) => Math.max(count - 1, 0));
    if (this.count() === 0) {
      // Clears the interval before anyone hears "done", since another tick at zero would report it
      // again.
      this.stop();
      this.statusChanged.emit('done');
    }
  }
}
