import { Service } from '@angular/core';

/**
 * Moves the tabs of the group with the id "headerTabs", which scroll sideways where they don't all
 * fit. The component library only scrolls a label to the nearest edge.
 */
@Service()
export class MaterialTabHelperService {
  /** Brings the label of a tab change into the middle of the window. */
  TabHeaderTranslateAnimation({ index }: { index: number }): void {
    this.TabHeaderTranslateAnimationWithIndex(index);
  }

  TabHeaderTranslateAnimationWithIndex(index = 0): void {
    const label = this.label(index);
    const header = label?.closest('.mat-mdc-tab-header');
    if (label && header) {
      header.scrollTo({ left: this.calcScrollToCenterValue(label, header.scrollLeft) });
    }
  }

  /** Selects a tab without leaving the focus on it. */
  handleTabFocusChange(index: number): void {
    const label = this.label(index);
    label?.click();
    label?.blur();
  }

  private calcScrollToCenterValue(label: HTMLElement, scrollPosition: number): number {
    const { left, width } = label.getBoundingClientRect();
    return scrollPosition + left - (window.innerWidth - width) / 2;
  }

  private label(index: number): HTMLElement | undefined {
    return document.querySelectorAll<HTMLElement>('#headerTabs [role=tab]')[index];
  }
}
