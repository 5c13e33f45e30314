/*
 * Lists opening hours for either a week or a set of special days. A computed signal turns both
 * kinds into the same rows of day, times and mark, so the template needs no distinction. Line
 * breaks within the times are kept by the style.
 */
import { Component, computed, input } from '@angular/core';
import { LocationOpenDayViewModel, SpecialDayViewModel } from '../data/location-view-models';

/** Days and their hours below each other, what holds today in bold. */
@Component({
  selector: 'qd-opendays',
  template: `
    <dl>
      @for (row of rows(); track $index) {
        <div [class.today]="row.isToday">
          <dt>{{ row.day }}:</dt>
          <dd>{{ row.times }}</dd>
        </div>
      }
    </dl>
  `,
  styles: `
    dl {
      display: grid;
      grid-template-columns: auto 1fr;
      margin: 0;
      text-align: left;
    }
    div {
      display: grid;
      grid-column: 1 / -1;
      grid-template-columns: subgrid;
      column-gap: var(--space-4);
      padding: 6px var(--space-3);
      border-radius: var(--corner-small);
    }
    dd {
      margin: 0;
      font-variant-numeric: tabular-nums;
      white-space: pre-line;
    }
    .today {
      background: var(--brand-page);
      font-weight: 700;
    }
  `,
})
export class OpenDaysComponent {
  /** A week starts with the current business day. */
  readonly days = input.required<LocationOpenDayViewModel[] | SpecialDayViewModel[]>();

  /**
   * A weekday counts as today by its place, so a week must not be sorted or filtered before it is
   * passed in: index 0 gets the mark, 1 to 6 do not. Special days carry their own flag, and their
   * order has no effect on it.
   */
  protected readonly rows = computed(() =>
    this.days().map((day, index) => ({
      day: day instanceof SpecialDayViewModel ? day.dateToString() : day.weekdayToString(),
      times: day.timesToString(),
      isToday: day instanceof SpecialDayViewModel ? day.active : index === 0,
    })),
  );
}
