/*
 * Shows the time left until an instant as groups of digits with unit names. Each refresh compares
 * the end with the clock, puts the digits into a signal from which the shown units are derived,
 * and reports whether to go on. An interval repeats this until no time is left or the component is
 * destroyed.
 */
import {
  Component,
  computed,
  DestroyRef,
  inject,
  input,
  OnInit,
  output,
  signal,
} from '@angular/core';
import { CoreLanguageService } from '../../core/language/core-language.service';
import { countdownDigits } from './countdown';

/**
 * Milliseconds between two looks at the clock. As it is well under a second, a new second normally
 * shows with little delay.
 */
const tick = 200;

/** Counts down to an instant, and says once when it has come. */
@Component({
  selector: 'date-countdown',
  host: { role: 'timer' },
  template: `
    @for (unit of displayUnits(); track $index) {
      <div class="unit">
        <div class="digits">
          @for (digit of unit.unitNumbers; track $index) {
            <span>{{ digit }}</span>
          }
        </div>
        <small>{{ unit.name }}</small>
      </div>
      @if (!$last) {
        <span class="divider" aria-hidden="true">{{ divider() }}</span>
      }
    }
  `,
  styles: `
    :host {
      display: flex;
      justify-content: center;
      gap: var(--space-2);
      padding: var(--space-2) 0;
      font: var(--type-title);
      font-variant-numeric: tabular-nums;
      line-height: 46px;
      text-align: center;
    }
    .digits {
      display: flex;
      gap: 3px;

      span {
        width: 32px;
        border-radius: var(--corner-small);
        background: var(--brand-frame);
        color: var(--brand-on-frame);
      }
    }
    small {
      display: block;
      margin-top: var(--space-1);
      color: var(--app-ink-soft);
      font: var(--type-mini);
    }
  `,
})
export class DateCountdownComponent implements OnInit {
  private readonly language = inject(CoreLanguageService);
  private readonly destroyRef = inject(DestroyRef);

  readonly end = input.required<Date>();
  /** In the order in which they are shown: a list, or names separated by "|". */
  readonly units = input.required<string[], string | string[]>({
    transform: (units) =>
      typeof units === 'string' ? units.split('|').map((unit) => unit.trim()) : units,
  });
  readonly divider = input('');
  readonly reached = output<Date>();

  /** A tick that changes no digit redraws nothing. */
  private readonly digits = signal<string[]>([], { equal: (a, b) => String(a) === String(b) });
  protected readonly displayUnits = computed(() =>
    this.digits().map((digits, index) => {
      const key = 'phCounter_UnitNames.' + this.units()[index];
      // A lookup that gives back the key itself counts as having no name, and the label stays
      // empty.
      const name = this.language.value(key);
      return { name: name === key ? '' : name, unitNumbers: [...digits] };
    }),
  );

  ngOnInit(): void {
    // Required inputs cannot be read in the constructor, so the first refresh runs here. For an
    // end already past it emits at once, and no timer is started.
    if (this.refresh()) {
      const timer = setInterval(() => this.refresh() || clearInterval(timer), tick);
      this.destroyRef.onDestroy(() => clearInterval(timer));
    }
  }

  /** Whether there is time left. */
  private refresh(): boolean {
    const now = new Date();
    const remaining = +this.end() - +now;
    // Set before reached is emitted, so the digits already stand at zero when a listener hears of
    // it.
    this.digits.set(countdownDigits(remaining, this.units()));
    if (remaining <= 0) {
      this.reached.emit(now);
    }
    return remaining > 0;
  }
}
