import { afterRenderEffect, Component, ElementRef, inject, input, output } from '@angular/core';

/**
 * A row of names in a screen's header, which scrolls sideways where they don't all fit. The one the
 * guest chose or reached by keyboard comes to its middle.
 */
@Component({
  selector: 'qd-headertabs',
  template: `
    @for (label of labels(); track $index) {
      <!-- The mouse focuses a tab when it is pressed; a row that moved then would lose the click. -->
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
  `,
})
export class HeaderTabsComponent {
  private readonly row = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly labels = input.required<readonly string[]>();
  /** Unset where the tabs act as links and none is selected. */
  readonly selected = input<number>();
  readonly chosen = output<number>();

  constructor() {
    afterRenderEffect(() => this.center(this.selected()));
  }

  protected center(index: number | undefined): void {
    const tab = index !== undefined && (this.row.children[index] as HTMLElement | undefined);
    if (tab) {
      const margin = (this.row.clientWidth - tab.offsetWidth) / 2;
      this.row.scrollTo({ left: tab.offsetLeft - margin });
    }
  }
}
