/*
 * Draws one button per label and emits the index of the one that was clicked, leaving it to the
 * parent to pass the selection back in. The host element is itself the scrolling row, so the class
 * works on its DOM directly: center() scrolls a tab to the middle, move() serves the arrows, and
 * findEnds() decides which arrows are shown. Effects after rendering, a ResizeObserver and a
 * scroll listener call these again whenever selection, sizes or position change.
 */
import {
  afterRenderEffect,
  Component,
  DestroyRef,
  ElementRef,
  inject,
  input,
  output,
  signal,
} from '@angular/core';

/**
 * A row of names in a screen's header, which scrolls sideways where they don't all fit. The one the
 * guest chose or reached by keyboard comes to its middle.
 */
@Component({
  selector: 'qd-headertabs',
  template: `
    @for (label of labels(); track $index) {
      <!-- The mouse gives focus when it is pressed; a row that moved then would lose the click. -->
      <button
        #tab
        type="button"
        [attr.aria-current]="$index === selected() || null"
        (click)="center($index); chosen.emit($index)"
        (focus)="tab.matches(':focus-visible') && center($index)"
      >
        {{ label }}
      </button>
    }
    <span
      aria-hidden="true"
      class="arrow before"
      [class.shown]="hasMoreBefore()"
      (mousedown)="$event.preventDefault()"
      (click)="move(-1)"
    ></span>
    <span
      aria-hidden="true"
      class="arrow"
      [class.shown]="hasMoreAfter()"
      (mousedown)="$event.preventDefault()"
      (click)="move(1)"
    ></span>
  `,
  styles: `
    :host {
      position: relative;
      display: flex;
      gap: var(--space-2);
      overflow: auto hidden;
      padding-right: 28px;
      mask: linear-gradient(90deg, #000 calc(100% - 28px), transparent);
      scrollbar-width: none;

      @media (prefers-reduced-motion: no-preference) {
        scroll-behavior: smooth;
      }
    }
    button {
      flex: none;
      padding: 9px var(--space-4);
      border: 2px solid transparent;
      border-radius: var(--corner-round);
      background: none padding-box;
      color: var(--app-ink-soft);
      font: var(--type-label);
      cursor: pointer;

      &[aria-current] {
        background-color: var(--brand-ink);
        color: #fff;
      }
      &:focus-visible {
        outline-offset: -3px;
        box-shadow: none;
      }
      @media (min-width: 785px) {
        padding: 11px 20px;
        font-size: 1.2rem;
      }
    }
    .arrow {
      display: none;
    }

    // A finger or a key moves the row; a mouse needs arrows. They lie over its ends, in place of
    // the fade, and leave the same room behind the last tab.
    @media (hover: hover) and (pointer: fine) {
      :host {
        padding-right: 0;
        mask: none;
      }
      .arrow {
        position: sticky;
        right: 0;
        display: grid;
        flex: none;
        place-items: center;
        width: var(--touch);
        margin-left: calc(28px - var(--touch) - var(--space-2));
        background: var(--brand-page);
        cursor: pointer;
        opacity: 0;
        visibility: hidden;
        // While it vanishes, it takes the rest of a double click, which would choose a tab.
        transition:
          opacity var(--motion-bar),
          visibility var(--motion-settle);

        &::before {
          content: '';
          position: absolute;
          inset: 0 100% 0 auto;
          width: 28px;
          background: inherit;
          mask: linear-gradient(90deg, transparent, #000);
          pointer-events: none;
        }
        &::after {
          content: '';
          width: 11px;
          height: 11px;
          border: solid;
          border-width: 2px 2px 0 0;
          rotate: 45deg;
        }
        &:active {
          visibility: visible;
        }
      }
      .before {
        right: calc(100% - var(--touch));
        margin-left: calc(0px - var(--touch) - var(--space-2));
        rotate: 180deg;
      }
      .shown {
        opacity: 1;
        visibility: visible;
      }
    }
  `,
})
export class HeaderTabsComponent {
  private readonly row = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly labels = input.required<readonly string[]>();
  /**
   * An index into labels. While it is undefined no tab is marked and nothing is centred.
   */
  readonly selected = input<number>();
  readonly chosen = output<number>();

  /**
   * Both arrows stay hidden until findEnds() has measured the row for the first time.
   */
  protected readonly hasMoreBefore = signal(false);
  protected readonly hasMoreAfter = signal(false);

  constructor() {
    const { row } = this;
    // Runs after rendering because the position and width of a button can be read only once it is
    // in the DOM. Reading selected() here makes it run again with each new selection.
    afterRenderEffect(() => this.center(this.selected()));

    // An observer also reports once when it starts to watch an element, which gives the arrows
    // their first state. Later reports come when the row or a tab changes its size, which can push
    // the selected tab out of the middle.
    const sizes = new ResizeObserver(() => {
      this.center(this.selected());
      this.findEnds();
    });
    afterRenderEffect(() => {
      // Read just to be tracked: without it this effect would not run again for new labels, and
      // their buttons would go unobserved.
      this.labels();
      // The children are watched too, since a longer label widens the content while the row itself
      // keeps its size.
      [row, ...row.children].forEach((part) => sizes.observe(part));
    });
    inject(DestroyRef).onDestroy(() => sizes.disconnect());

    // Covers every way of scrolling, be it a finger, the arrows or center(). Passive, as the
    // handler does not hold the scrolling back.
    row.addEventListener('scroll', () => this.findEnds(), { passive: true });
  }

  protected center(index: number | undefined): void {
    // An index works on children because the buttons come first and the two arrows last.
    // Undefined, or an index beyond all children, leaves the row where it is.
    const tab = index !== undefined && (this.row.children[index] as HTMLElement | undefined);
    if (tab) {
      // Half of the room left beside the tab: in a row 400 wide, a tab of 100 gets 150 on each
      // side, so one at offset 500 scrolls the row to 350. Offsets count from the host, as it is
      // positioned. Near the start the target turns negative, and the browser stops at 0.
      const margin = (this.row.clientWidth - tab.offsetWidth) / 2;
      this.row.scrollTo({ left: tab.offsetLeft - margin });
    }
  }

  protected move(direction: 1 | -1): void {
    // Moves by 60% of the visible width, so that part of what was in sight remains: 300 pixels in
    // a row 500 wide.
    this.row.scrollBy({ left: direction * this.row.clientWidth * 0.6 });
  }

  private findEnds(): void {
    const { scrollLeft, clientWidth, scrollWidth } = this.row;
    // The first few pixels don't count as scrolled. With a row 400 wide and 1000 of content, the
    // arrow before appears above 5, and the one after vanishes at 572.
    this.hasMoreBefore.set(scrollLeft > 5);
    // The room behind the last tab is nothing to scroll to.
    this.hasMoreAfter.set(scrollLeft + clientWidth < scrollWidth - 28);
  }
}
